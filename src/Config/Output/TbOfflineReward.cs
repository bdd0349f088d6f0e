namespace Cfg.Output;

public sealed partial class TbOfflineReward
{
    /// <summary>The income of a player at this main stage. A stage beyond all rows falls back to the first.</summary>
    public CfgOfflineReward GetByStage(int stageId)
    {
        foreach (var row in DataList)
        {
            if (row.Id >= stageId)
                return row;
        }

        return DataList[0];
    }
}
