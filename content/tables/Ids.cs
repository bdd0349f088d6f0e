using Cfg;

namespace Halvost.Content.Tables;

/// <summary>Ids that other tables refer to. What is not in here or made by a function here does not exist.</summary>
static class Ids
{
    /// <summary>
    /// Items: ten thousand ids for every kind, the first of them for kinds with a single item. A skin's
    /// item, its Index and its row in TbLeaderSkin have one number; so have a title's three.
    /// </summary>
    public static class Props
    {
        const int PerKind = 10_000;

        public const int Gold = ((int)PropsType.Gold + 1) * PerKind;
        public const int Gem = ((int)PropsType.Gem + 1) * PerKind;
        public const int OreCube = ((int)PropsType.OreCube + 1) * PerKind;
        public const int Crystal = ((int)PropsType.Crystal + 1) * PerKind;
        public const int Teardrop = ((int)PropsType.Teardrop + 1) * PerKind;
        public const int CP = ((int)PropsType.CP + 1) * PerKind;
        public const int PP = ((int)PropsType.PP + 1) * PerKind;
        public const int RelicCoin = ((int)PropsType.RelicCoin + 1) * PerKind;
        public const int TraitCoin = ((int)PropsType.TraitCoin + 1) * PerKind;
        public const int StarAsh = ((int)PropsType.StarAsh + 1) * PerKind;
        public const int MarketCoin = ((int)PropsType.MarketCoin + 1) * PerKind;
        public const int MarketPoint = ((int)PropsType.MarketPoint + 1) * PerKind;
        public const int MagicGearTicket = ((int)PropsType.MagicGearTicket + 1) * PerKind;
        public const int SkillTicket = ((int)PropsType.SkillTicket + 1) * PerKind;
        public const int PetTicket = ((int)PropsType.PetTicket + 1) * PerKind;
        public const int WeaponEnhanceScroll = ((int)PropsType.WeaponEnhanceScroll + 1) * PerKind;
        public const int ShieldEnhanceScroll = ((int)PropsType.ShieldEnhanceScroll + 1) * PerKind;
        public const int NecklaceEnhanceScroll = ((int)PropsType.NecklaceEnhanceScroll + 1) * PerKind;
        public const int RingEnhanceScroll = ((int)PropsType.RingEnhanceScroll + 1) * PerKind;
        public const int GemKey = ((int)PropsType.GemKey + 1) * PerKind;
        public const int GoldKey = ((int)PropsType.GoldKey + 1) * PerKind;
        public const int RelicKey = ((int)PropsType.RelicKey + 1) * PerKind;
        public const int TraitKey = ((int)PropsType.TraitKey + 1) * PerKind;
        public const int Pickaxe = ((int)PropsType.Pickaxe + 1) * PerKind;
        public const int Drill = ((int)PropsType.Drill + 1) * PerKind;
        public const int Bomb = ((int)PropsType.Bomb + 1) * PerKind;
        public const int Fertilizer = ((int)PropsType.Fertilizer + 1) * PerKind;
        public const int GreenHouseExp = ((int)PropsType.GreenHouseExp + 1) * PerKind;
        public const int GreenHouseVIPExp = ((int)PropsType.GreenHouseVIPExp + 1) * PerKind;
        public const int FarmVipPot = ((int)PropsType.FarmVipPot + 1) * PerKind;
        public const int FarmVipThief = ((int)PropsType.FarmVipThief + 1) * PerKind;
        public const int FarmVipSpeedThief = ((int)PropsType.FarmVipSpeedThief + 1) * PerKind;
        public const int FarmVipGuard = ((int)PropsType.FarmVipGuard + 1) * PerKind;
        public const int FlowerUncommon = ((int)PropsType.FlowerUncommon + 1) * PerKind;
        public const int FlowerEpic = ((int)PropsType.FlowerEpic + 1) * PerKind;
        public const int FlowerMythic = ((int)PropsType.FlowerMythic + 1) * PerKind;
        public const int FlowerUncommonExp = ((int)PropsType.FlowerUncommonExp + 1) * PerKind;
        public const int FlowerEpicExp = ((int)PropsType.FlowerEpicExp + 1) * PerKind;
        public const int FlowerMythicExp = ((int)PropsType.FlowerMythicExp + 1) * PerKind;
        public const int RandomRoll = ((int)PropsType.RandomRoll + 1) * PerKind;
        public const int AssignRoll = ((int)PropsType.AssignRoll + 1) * PerKind;
        public const int ArenaCoin = ((int)PropsType.ArenaCoin + 1) * PerKind;
        public const int ArenaMedal = ((int)PropsType.ArenaMedal + 1) * PerKind;
        public const int AutoMergeAdv = ((int)PropsType.AutoMergeAdv + 1) * PerKind;
        public const int ResearchScroll = ((int)PropsType.ResearchScroll + 1) * PerKind;
        public const int PremiumPass = ((int)PropsType.PremiumPass + 1) * PerKind;
        public const int PremiumPassPlus = ((int)PropsType.PremiumPassPlus + 1) * PerKind;
        public const int DragonCrystal = ((int)PropsType.DragonCrystal + 1) * PerKind;
        public const int GuildCoin = ((int)PropsType.GuildCoin + 1) * PerKind;
        public const int GuildTreeCoin = ((int)PropsType.GuildTreeCoin + 1) * PerKind;
        public const int DragonBall = ((int)PropsType.DragonBall + 1) * PerKind;

        /// <param name="index">The number of the thing within its kind.</param>
        public static int Of(PropsType type, int index = 0) => ((int)type + 1) * PerKind + index;
    }
}
