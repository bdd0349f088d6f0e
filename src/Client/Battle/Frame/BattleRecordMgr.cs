namespace Halvost.Battle;

/// <summary>The log of every battle, by which the server checks it.</summary>
public sealed partial class BattleRecordMgr : Singleton<BattleRecordMgr>
{
    public enum RecordType { MainLine, FarmPvp, ArenaPvp, DragonFight }

    /// <summary>A request must stay below a quarter of a megabyte, and the merge board travels with it.</summary>
    public const int MostRecords = 1000;

    /// <summary>Of all waves of a dungeon, which travel together.</summary>
    const int mostBytes = 200_000;

    readonly List<BattleRecord>[] typeRecords = [[], [], [], []];
    readonly Dictionary<(BattleRoleType, int, BattleOp, BattleRoleType, int, int, int), BattleRecord> sums = [];

    /// <summary>Waves of a dungeon, packed for its settlement.</summary>
    public List<StageVerifyData> StageVerifyDatas { get; } = [];

    public List<BattleRecord> GetRecords(RecordType type) => typeRecords[(int)type];
    public void ClearRecords(RecordType type) => typeRecords[(int)type].Clear();
    public void ClearStageVerifyDatas() => StageVerifyDatas.Clear();

    /// <summary>The log of a unit's battle.</summary>
    internal static RecordType TypeOf(Unit unit) => TypeOf(BattleEvent.TypeOf(unit));

    internal static RecordType TypeOf(BattleType type) => type switch
    {
        BattleType.FarmPvp => RecordType.FarmPvp,
        BattleType.ArenaPvp => RecordType.ArenaPvp,
        BattleType.DragonFight => RecordType.DragonFight,
        _ => RecordType.MainLine,
    };

    public static BattleRoleType GetRoleType(Unit? role) => role switch
    {
        Leader or FarmPet { IsPlayer: true } => BattleRoleType.Leader,
        Pet => BattleRoleType.Pet,
        _ => BattleRoleType.Enemy,
    };

    public void OnUnitDeltaHp(RecordType recordType, in DeltaHpInfo info, Unit atker, Unit target)
    {
        var op = info.Type switch
        {
            DeltaHpType.NormalAtk => BattleOp.Atk,
            DeltaHpType.Skill => BattleOp.SkillHit,
            DeltaHpType.Relic => BattleOp.RelicEffect,
            _ => BattleOp.None,
        };
        var record = GetRecord(Role(atker, GetRoleType(atker), 0), op, Role(target, GetRoleType(target), target is Enemy enemy ? enemy.Index : 0), info);
        if (info.Type == DeltaHpType.Skill) record.IntParams.Add(info.TypeId);
        Add(recordType, record);
    }

    public void OnUnitHPR(RecordType recordType, in DeltaHpInfo info, Unit unit) => OnRecovered(recordType, info, unit, BattleOp.Hpr);
    public void OnUnitRHPR(RecordType recordType, in DeltaHpInfo info, Unit unit) => OnRecovered(recordType, info, unit, BattleOp.Rhpr);

    void OnRecovered(RecordType recordType, in DeltaHpInfo info, Unit unit, BattleOp op)
    {
        var role = Role(unit, unit is Leader ? BattleRoleType.Leader : BattleRoleType.Enemy, 0);
        Add(recordType, GetRecord(role, op, role, info));
    }

    static BattleRole Role(Unit unit, BattleRoleType type, int index) => new() { Type = type, Id = unit.CfgId, Index = index, NewHp = Text(unit.CurHp) };

    public static BattleRecord GetRecord(BattleRole releaser, BattleOp op, BattleRole target, in DeltaHpInfo info) => new()
    {
        Frame = (int)Time.Frame, Time = TimeHelper.GetTimeStampMs(), Releaser = releaser, OpType = op, Target = target, DeltaValue = Text(info.DeltaHp),
    };

    static string Text(BigInteger number) => number.ToString(CultureInfo.InvariantCulture);

    void Add(RecordType type, BattleRecord record)
    {
        var records = typeRecords[(int)type];
        if (records.Count >= MostRecords)
        {
            Merge(records, records.Count / 2);
            // Nothing but deaths: an enemy dies once, so this is no battle of ours.
            if (records.Count >= MostRecords) records.RemoveAt(0);
        }
        records.Add(record);
    }

    /// <summary>
    /// Sums up the oldest lines: one for all hits of the same kind by the same unit on the same target, in the place
    /// of the last of them. Deaths stay as they are, they are what the server pays for.
    /// </summary>
    void Merge(List<BattleRecord> records, int old, bool keepsDeaths = true)
    {
        sums.Clear();
        var kept = old;
        for (var i = old - 1; i >= 0; i--)
        {
            var record = records[i];
            if (!keepsDeaths || !IsDeath(record))
            {
                var key = (record.Releaser.Type, record.Releaser.Id, record.OpType, record.Target.Type, record.Target.Id, record.Target.Index, record.IntParams.FirstOrDefault());
                if (sums.TryGetValue(key, out var sum))
                {
                    sum.DeltaValue = Text(Value(sum) + Value(record));
                    continue;
                }
                sums[key] = record;
            }
            records[--kept] = record;
        }
        records.RemoveRange(0, kept);
    }

    static BigInteger Value(BattleRecord record) => BigInteger.Parse(record.DeltaValue, CultureInfo.InvariantCulture);

    static bool IsDeath(BattleRecord record) => record.Target.NewHp is ['-', ..] or "0";

    /// <summary>Packs what a wave of a dungeon has logged.</summary>
    public void Record2StageVerifyData(StageVerifyType verifyType, StageType type, int stageId, int waveIndex)
    {
        var records = GetRecords(RecordType.MainLine);
        StageVerifyDatas.Add(new() { VerifyType = verifyType, StageType = (int)type, StageId = stageId, WaveIndex = waveIndex, Records = { records } });
        records.Clear();
        if (StageVerifyDatas.Sum(static part => part.CalculateSize()) <= mostBytes) return;
        foreach (var part in StageVerifyDatas)
        {
            List<BattleRecord> lines = [.. part.Records];
            Merge(lines, lines.Count);
            part.Records.Clear();
            part.Records.Add(lines);
        }
        if (type == StageType.Trait && StageVerifyDatas.Sum(static part => part.CalculateSize()) > mostBytes) Join();
    }

    /// <summary>Makes one of all parts. In the dream it is the damage that counts, not who has fallen.</summary>
    void Join()
    {
        List<BattleRecord> lines = [.. StageVerifyDatas.SelectMany(part => part.Records)];
        Merge(lines, lines.Count, keepsDeaths: false);
        StageVerifyDatas.RemoveRange(0, StageVerifyDatas.Count - 1);
        StageVerifyDatas[0].Records.Clear();
        StageVerifyDatas[0].Records.Add(lines);
    }
}
