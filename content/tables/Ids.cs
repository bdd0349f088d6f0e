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

        public const int AutoMergeKey = ((int)PropsType.AutoMergeKey + 1) * PerKind;
        public const int RandomTicket = ((int)PropsType.RandomTicket + 1) * PerKind;
        public const int RandomEnhanceScroll = ((int)PropsType.RandomEnhanceScroll + 1) * PerKind;
        public const int Scissors = ((int)PropsType.Scissors + 1) * PerKind;
        public const int IdleGold = ((int)PropsType.IdleGold + 1) * PerKind;
        public const int LeaderSkinShards = ((int)PropsType.LeaderSkinShards + 1) * PerKind;

        /// <param name="index">The number of the thing within its kind; of a skin or a title it is the item itself.</param>
        public static int Of(PropsType type, int index = 0) => ((int)type + 1) * PerKind + index % PerKind;

        /// <summary>The scrolls of the four kinds of equipment in turn.</summary>
        public static int Scroll(int number) => Of(PropsType.WeaponEnhanceScroll + number % 4);

        /// <summary>The tickets of the three summons in turn.</summary>
        public static int Ticket(int number) => Of(PropsType.MagicGearTicket + number % 3);

        /// <summary>The three gifts for a first payment; each is the key of its row in TbFirstChargeGift too.</summary>
        public static int FirstCharge(int number) => Of(PropsType.FirstChargeGift, number);
    }

    /// <summary>Each is the Index of its item and the id of its row.</summary>
    public static class Leaders
    {
        public const int Rowan = 1, Mira = 2, Juno = 3, Iris = 4, Bram = 5, Sable = 6;

        /// <param name="number">From 1. The id of the skin's item and of its row.</param>
        public static int Skin(int leader, int number) => Props.Of(PropsType.LeaderSkin, leader * 10 + number);
    }

    /// <summary>Skills of the skills window have the number of their type.</summary>
    public static class Skills
    {
        public static int Of(SkillType type) => (int)type;

        public static int Leader(int leader) => 100 + leader;
        public static int Weapon(int number) => 200 + number;
        public static int Armor(int number) => 300 + number;
        public static int Relic(int number) => 400 + number;
    }

    /// <summary>Pets: ten times the place of the family, plus 1 for the smallest of it, 2 and 3.</summary>
    public static class Pets
    {
        public const int Slime = 10, Dryad = 20, Golem = 30, Bird = 40, Bat = 50, Boar = 60, DragonEgg = 70, Wolf = 80, Dragon = 90,
            Ghost = 100, WingedHorse = 110, WheelBeast = 120;
    }

    public static int Relic(RelicType type) => (int)type + 1;

    /// <summary>Rows of TbActivityChest: the game looks for the flying chest in row 5, and the chests that fly name the rows after it.</summary>
    public static class ActivityChests
    {
        public const int Wood = 1, Iron = 2, Silver = 3, Flying = 5,
            FlyGold = 6, FlyGem = 7, FlySkillCd = 8, FlyGear = 9, FlySkill = 10, FlyPet = 11, Idle = 13;
    }

    /// <summary>Things on sale: ten thousand ids for every page, a hundred for every part of it. The game itself knows two of them.</summary>
    public static class Shop
    {
        public const int GiftSkills = 1, GiftPets = 2, GiftGear = 3;
        /// <summary>The game opens it by this number.</summary>
        public const int AutoMergeAdv = 30010;
        public const int Pass = 60001, PassPlus = 60002;
        public const int RemoveAd = 30001;
        public const int SecretDayGift = 90101;
        /// <summary>The game looks for its end by this number.</summary>
        public const int SevenDayGift = 90102;
        public const int SecretDaily1 = 90103, SecretDaily3 = 90104, SecretDaily6 = 90105;
        public const int SecretTotalGift = 90201;
        public const int CardsGift = 90401, VipCard = 90402, MonthCard = 90403, WeekCard = 90404;

        public static int Blessing(int number) => 100 + number;
        public static int ArenaGift(int number) => 110_100 + number;
        /// <summary>Packs of the chapters.</summary>
        public static int GuidePack(int chapter) => 200 + chapter;
        public const int DragonPass = 300;
        public static int DragonPack(int number) => DragonPass + number;
        /// <summary>Each holds a relic that cannot be drawn.</summary>
        public const int CushionPack = 20010, NecklacePack = 20;
        /// <summary>How a relic is drawn, and then enhanced.</summary>
        /// <param name="level">From which it rises.</param>
        public static int Relic(int relic, int level) => 500_000 + relic * 100 + level;
        public static int Leader(int leader) => Of(ShopItemPage.Unlock, leader, (int)SystemUnLockType.RoleSkill);
        /// <summary>What a video brings for them.</summary>
        public static readonly int HeroCrystals = Of(ShopItemPage.Unlock, 90, (int)SystemUnLockType.RoleSkill);
        /// <summary>Some more time against a boss who has nearly fallen.</summary>
        public static readonly int SecondChance = Of(ShopItemPage.Unlock, 1, (int)SystemUnLockType.ContinueBoss);
        /// <summary>What a video brings when a tool has run out.</summary>
        public static int MineTool(PropsType tool) => Of(ShopItemPage.Unlock, (int)tool, (int)SystemUnLockType.Mine);
        /// <summary>What the timed tasks bring: a thing for each, then the hero.</summary>
        public static int TimedTask(int place) => Of(ShopItemPage.Unlock, place + 1, (int)SystemUnLockType.CatBomb);
        /// <summary>What the market's own shop gives.</summary>
        public static int Market(int item) => 1_000_000 + item;
        public static int Fund(FundType type) => Of(ShopItemPage.FundSeries, (int)type + 1);
        public static int RankPack(RankActivity activity, int number) => Of(ShopItemPage.RankActivityGift, number, (int)activity);
        public static int Of(ShopItemPage page, int number, int subPage = 0) => (int)page * 10_000 + subPage * 100 + number;
    }

    /// <summary>Lessons for new players.</summary>
    public static class Guides
    {
        public const int First = 1, Hints = 2, Skills = 11, Enhancement = 12, Idle = 13, Pets = 14, Gear = 16, Dungeons = 17, Relics = 19, Square = 20, Market = 21, Boss = 22, Farm = 30, Dreamland = 23, Traits = 24, Bomb = 113;
        /// <summary>The game looks whether it is done.</summary>
        public const int Mine = 900;
    }

    /// <summary>Looks of everything that fights or walks about.</summary>
    public static class Styles
    {
        public static int Leader(int leader) => leader;
        /// <param name="pet">From <see cref="Pets"/>.</param>
        public static int Pet(int pet) => 1000 + pet;
        public static int Enemy(int model) => 2000 + model;
        public const int GemGuard = 3001, GoldBoss = 3002, Statue = 3003, TraitBoss = 3004, GuildDragon = 3005;
        public static int Customer(int number) => 4000 + number;
    }

    public static class Bullets
    {
        public const int LeaderSlash = 1, LeaderArrow = 2, LeaderMagic = 3, EnemyShot = 11, PetSpit = 21, PetSplash = 22;
        public const int Egg = 101, Press = 102, Lightning = 103, Spark = 104, Coin = 105, ImpRunner = 106, Bird = 107, BoomSlime = 108,
            FlamePillar = 109, HydraBolt = 110, BatBomb = 111, Meteor = 112, SmallMeteor = 113, Scythe = 114, Dread = 115, IceShard = 116,
            CloudBolt = 117, Spirit = 118, HellFist = 119, ArrowRain = 120, Soldier = 121, DragonFire = 122;
    }

    public static class EnemyStats
    {
        public static int Wave(int mainStage) => 10_000 + mainStage;
        public static int Boss(int mainStage) => 20_000 + mainStage;
        /// <param name="wave">Ten times the level, plus the wave from 1.</param>
        public static int Gem(int wave) => 30_000 + wave;
        public static int Gold(int level) => 40_000 + level;
        public static int Relic(int level) => 50_000 + level;
        public static int Trait(int wave) => 60_000 + wave;
        public static int GuildDragon(int level) => 70_000 + level;
    }

    public static class Ads
    {
        public static int Of(AdType type) => (int)type + 1;
        /// <summary>A video opens one entry of the book, so each has a row.</summary>
        public static int Book(int entry) => 1000 + entry;
        /// <summary>So with the days of the diary.</summary>
        public static int Diary(int day) => 1100 + day;
    }
}
