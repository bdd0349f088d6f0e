namespace Halvost.Game;

public sealed partial class DataMgr
{
    readonly StatsModel stats = new();
    readonly StatsEffects[] statsOld = [.. Enum.GetValues<StatsSystem>().Select(_ => new StatsEffects())];
    BigInteger finalPower;

    public StatsEffects GetStatsSystemEffects(StatsSystem source) => stats[source];

    /// <summary>The source as it was before its last change, for windows that show what a change added.</summary>
    public StatsEffects GetStatsSystemEffectsOld(StatsSystem source) => statsOld[(int)source];

    public void RecordStatsSystemEffectsOld(StatsSystem source) => statsOld[(int)source].CopyFrom(stats[source]);

    public BigInteger GetStatSystemTotalAddition(StatsSystem source, StatsType type, bool isRatio) => stats[source].Get(type, isRatio);

    public BigInteger GetInitialBaseStatsValue(StatsType type) => StatsModel.BaseValue(type);

    public BigInteger GetFinalStatsValue(StatsType type, params ReadOnlySpan<StatsSystem> except) => stats.FinalValue(type, except);

    public BigInteger GetFightPower(params ReadOnlySpan<StatsSystem> except) => stats.FightPower(except);

    public BigInteger GetFightPower(BigInteger atk, BigInteger hp, BigInteger aspd, BigInteger chc, BigInteger chd, BigInteger ds, BigInteger ts) =>
        StatsModel.FightPower(atk, hp, aspd, chc, chd, ds, ts);

    public void InitStats()
    {
        finalPower = GetFightPower();
        foreach (var source in sources.Values) source.Mark.Hear(this);
    }

    readonly Dictionary<StatsSystem, (StatsAttribute Mark, Action<StatsEffects> Fill)> sources = [];

    /// <summary>A method that fills a source of stats with what it adds now.</summary>
    [AttributeUsage(AttributeTargets.Method)]
    abstract class StatsAttribute(StatsSystem source) : Attribute
    {
        public StatsSystem Source => source;
        public abstract Action Announce { get; }
        public abstract void Hear(DataMgr data);
    }

    /// <typeparam name="TEvent">Says that the source has changed; others may send it too.</typeparam>
    sealed class StatsAttribute<TEvent>(StatsSystem source) : StatsAttribute(source) where TEvent : Signal<TEvent>, new()
    {
        public override Action Announce => Signal<TEvent>.SendEventMessage;
        public override void Hear(DataMgr data) => data.Hear<TEvent>(data.OnStatsChange);
    }

    /// <summary>Works out changed sources anew and announces them, and with them the new fight power.</summary>
    public void RefreshStats(params ReadOnlySpan<StatsSystem> changed)
    {
        var news = new List<Action>();
        foreach (var source in changed)
        {
            if (!sources.TryGetValue(source, out var found)) throw new InvalidOperationException($"no method of DataMgr is marked [Stats] for {source}");
            var (mark, fill) = found;
            RecordStatsSystemEffectsOld(source);
            stats[source].Clear();
            fill(stats[source]);
            if (!news.Contains(mark.Announce)) news.Add(mark.Announce);
        }
        foreach (var announce in news) announce();
    }

    void OnStatsChange(IEventMessage message)
    {
        var power = GetFightPower();
        var delta = power - finalPower;
        finalPower = power;
        if (!delta.IsZero) FightPowerChangeEvent.SendEventMessage(power, delta);
    }

    /// <summary>The player as his opponents fight him. Blessings don't count there.</summary>
    public PlayerBattleData GetPlayerBattleData()
    {
        var (skills, pets, gear) = (Data.SkillData, Data.PetData, Data.EquipData);
        var battle = new PlayerBattleData
        {
            LeaderId = Data.LeaderId, LeaderSkinId = GetLeaderUsingSkin(Data.LeaderId), LeaderLevel = GetLeaderLevel(Data.LeaderId),
            UsingSkillIds = { skills.UsingSkillIds }, UsingSkillLevels = { skills.UsingSkillIds.Select(id => id == 0 ? 0 : GetSkillLevel(id)) },
            UsingPetIds = { pets.UsingPetIds }, UsingPetLevels = { pets.UsingPetIds.Select(id => id == 0 ? 0 : GetPetLevel(id)) },
            UsingWeaponId = gear.UsingWeaponId, UsingWeaponLevel = GetWeaponLevel(gear.UsingWeaponId),
            UsingArmorrId = gear.UsingArmorId, UsingArmorrLevel = GetArmorLevel(gear.UsingArmorId),
        };
        foreach (var (type, level) in Data.Equipments) battle.UsingEquipments[(int)type] = level;
        foreach (var row in TableMgr.Tables.TbStats.DataList) battle.Stats[(int)row.StatsType] = Text(GetFinalStatsValue(row.StatsType, StatsSystem.Blessing));
        return battle;
    }

    /// <summary>The player's own card, in the shape in which others are shown.</summary>
    public S2CGetPlayerInfo GetUserInfo()
    {
        var (deco, gear) = (Data.PlayerDecoData, Data.EquipData);
        var info = new S2CGetPlayerInfo
        {
            BaseData = new()
            {
                PlayerUid = Data.UId, NickName = Data.NickName, PlatformData = new(), HeadId = deco.UsingHeadId, HeadBoxId = deco.UsingHeadBoxId,
                TitleId = deco.UsingPlayerTitleId, LeaderId = Data.LeaderId, Power = BigIntegerFormatter.AAFormat(GetFightPower()), Region = Data.Region,
            },
            EquipmentEnhanceData = EquipmentEnhanceService.Inst.EquipmentEnhanceData,
            TraitData = TraitService.Inst.Data,
        };
        foreach (var (type, level) in Data.Equipments) info.UsingEquipments[(int)type] = level;
        foreach (var row in TableMgr.Tables.TbStats.DataList) info.Stats[(int)row.StatsType] = Text(GetFinalStatsValue(row.StatsType));
        if (gear.UsingWeaponId != 0) info.WeaponId[gear.UsingWeaponId] = GetWeaponLevel(gear.UsingWeaponId);
        if (gear.UsingArmorId != 0) info.ArmorId[gear.UsingArmorId] = GetArmorLevel(gear.UsingArmorId);
        foreach (var id in Data.PetData.UsingPetIds.Where(id => id > 0)) info.PetIds[id] = GetPetLevel(id);
        foreach (var id in Data.SkillData.UsingSkillIds.Where(id => id > 0)) info.SkillIds[id] = GetSkillLevel(id);
        return info;
    }

    static string Text(BigInteger number) => number.ToString(CultureInfo.InvariantCulture);
}
