using MineBoard = Halvost.Rules.MineBoard;

namespace Halvost.Tests.Home;

public sealed class MineVisitTests(ITestOutputHelper output)
{
    /// <summary>By pointer events alone: the task leads to the mine, the cat to the first tile, and twenty tiles later the reward is there.</summary>
    [Theory, InlineData("en"), InlineData("zh"), InlineData("ko")]
    public void WhoHasOpenedTheMineIsLedThereAndDigs(string language)
    {
        var folder = Directory.CreateTempSubdirectory("visit").FullName;
        var now = new DateTime(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc);
        int uid, stage, taskBefore;
        using (var game = new WholeGame(folder, now, language))
        {
            FirstMinutesTests.Enter(game);
            uid = game.Player.Uid;
            game.Close(() => { });
        }
        using (var game = new WholeGame(folder, now.AddHours(1), language, WholeGame.Pictures($"first-visit-{language}")))
        {
            (stage, taskBefore) = (MainLine.StageOf(SystemUnLockType.Mine), MainLine.TaskOf(TaskActionType.MineTile) - 1);
            var guides = TableMgr.Tables.TbGuide.DataList.Select(guide => guide.Id).ToList();
            game.World.Do(game.World.Find(uid)!, call =>
            {
                var data = call.Player.Data;
                data.StageData.MaxPassedStageIds[(int)StageType.Main] = stage;
                data.StageData.CurMainStageId = stage + 1;
                data.AssignmentData = new() { CurId = taskBefore, Progress = TableMgr.Tables.TbAssignment.Get(taskBefore).NumRequire };
                data.PlayerData.GuideData.DoneGuides.Clear();
                data.PlayerData.GuideData.DoneGuides.Add(guides.Where(id => id != 900));
            });
            FirstMinutesTests.Enter(game);
            var player = new Stranger(game);
            for (var end = Time.UnscaledNow + 180; AssignmentService.Inst.AssignmentData.CurId <= taskBefore + 1; player.Play(0.3))
                Assert.True(Time.UnscaledNow < end, FirstMinutesTests.Describe());
            Assert.Contains(900, DataMgr.Inst.Data.DoneGuides);
            output.WriteLine($"{Time.UnscaledNow:0} seconds, {DataMgr.Inst.GetMineDepth()} m, {DataMgr.Inst.GetPropsNum(PropsType.Pickaxe)} pickaxes left");
        }
        Directory.Delete(folder, true);
    }
}

partial class Stranger
{
    /// <summary>From the mine's door to the board, as long as a task asks for tiles and there are pickaxes.</summary>
    bool IsInTheMine(CfgAssignment? task)
    {
        var isDigging = task?.TaskActionType == TaskActionType.MineTile && DataMgr.Inst.GetPropsNum(PropsType.Pickaxe).Sign > 0;
        if (UniWindowHelper.GetWindow<UIMineGame>() is { IsOpen: true, IsCreated: true } mine)
        {
            Picture(true, "shaft");
            if (isDigging && Tile() is var (x, y)) game.Tap(mine.CellPlace(x, y));
            else game.Tap(mine.Comps.mBtnexit.Node);
            return true;
        }
        if (UniWindowHelper.GetWindow<UIMine>() is not { IsOpen: true, IsCreated: true } door) return false;
        Picture(true, "mine");
        game.Tap(isDigging ? door.Comps.mItemMineCompsMine.mBtnGo.Node : UniWindowHelper.GetWindow<UIMainTab>()!.Root.FindDeep("Close")!);
        return true;
    }

    static (int X, int Y)? Tile()
    {
        for (var y = 0; y < MineBoard.Rows; y++)
            for (var x = 0; x < MineBoard.Columns; x++)
                if (MineBoard.Allows(MineService.Inst.Data, PropsType.Pickaxe, x, y)) return (x, y);
        return null;
    }
}
