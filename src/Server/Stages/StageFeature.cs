namespace Halvost.Server;

/// <summary>How far the player has come.</summary>
sealed class StageFeature : Feature
{
    public override int Order => 10;

    public override void Create(Player player)
    {
        var data = player.Data.StageData = new StageData { CurMainStageId = 1, TraitStageMaxDamage = "0" };
        // A missing entry would read as the first stage passed.
        foreach (var type in Enum.GetValues<StageType>()) data.MaxPassedStageIds[(int)type] = 0;
    }

    public override void NewDay(Player player, BegunDay day)
    {
        player.Data.StageData.StagePassNumDaily.Clear();
        player.Data.StageData.GotTraitDailyItem = false;
    }

    public override void Refresh(Player player)
    {
        var effects = player.Data.StageData.TraitEffects;
        effects.Clear();
        effects.Add(DreamRun.Effects(GameCalendar.DayNumber(player.Now)));
    }

    public override string? Command(Call call, GmCmdType type, IReadOnlyList<string> words)
    {
        if (type != GmCmdType.JumpStage || words.Count == 0 || !int.TryParse(words[0], NumberStyles.None, CultureInfo.InvariantCulture, out var id)) return null;
        Call.Require(TableMgr.Tables.TbMainStage.DataMap.ContainsKey(id), reason: "no such stage");
        var data = call.Player.Data.StageData;
        (data.CurMainStageId, data.CurMainStageWaveIndex, data.CurMainInLoop) = (id, 0, false);
        data.MaxPassedStageIds[(int)StageType.Main] = id - 1;
        if (words is not [_, "armed"]) return $"at stage {id}";
        call.World.Population.Arm(call.Player, id - 1);
        return $"at stage {id}, armed like those who are there; log in again";
    }
}
