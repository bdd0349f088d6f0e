using Buf;
using Halvost.Engine;

namespace Halvost.Battle;

/// <summary>The log of every battle, by which the server checks it.</summary>
public sealed partial class BattleRecordMgr : Singleton<BattleRecordMgr>
{
    public enum RecordType { MainLine, FarmPvp, ArenaPvp, DragonFight }

    readonly List<BattleRecord>[] typeRecords = [[], [], [], []];

    /// <summary>Waves of a dungeon, packed for its settlement.</summary>
    public List<StageVerifyData> StageVerifyDatas { get; } = [];

    public List<BattleRecord> GetRecords(RecordType type) => typeRecords[(int)type];
    public void ClearRecords(RecordType type) => typeRecords[(int)type].Clear();
    public void ClearStageVerifyDatas() => StageVerifyDatas.Clear();
}
