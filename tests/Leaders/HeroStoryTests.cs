using Halvost.Tests.Home;

namespace Halvost.Tests.Leaders;

/// <summary>Somebody to whom heroes have just opened finds his second hero by what the screen offers.</summary>
public sealed class HeroStoryTests() : ByHand("hero-story")
{
    static int Stage => MainLine.StageOf(SystemUnLockType.RoleSkill);

    static CfgLeader Second => TableMgr.Tables.TbLeader.DataList.First(hero => hero.UnlockGem > 0);
    static CfgLeader Gift => TableMgr.Tables.TbLeader.DataList.Last();
    static UILeaderSelectComps Heroes => UniWindowHelper.GetWindow<UILeaderSelect>()!.Comps;

    static void Prepare(Player player)
    {
        var data = player.Data;
        data.StageData.MaxPassedStageIds[(int)StageType.Main] = Stage;
        data.StageData.CurMainStageId = Stage + 1;
        data.AssignmentData = new() { CurId = TableMgr.Tables.TbAssignment.DataList.First(task => task.TaskActionType == TaskActionType.UngradeSlime).Id };
        data.PlayerData.GuideData.DoneGuides.Add(TableMgr.Tables.TbGuide.DataList.Select(guide => guide.Id));
        foreach (var (type, count) in (ReadOnlySpan<(PropsType, int)>)[(PropsType.Gem, 1200), (PropsType.Crystal, 100)]) player.Bag.Add(type, count - player.Bag.Count(type));
        // The pieces of somebody who is so far.
        foreach (var packet in data.CombineData.Packets.Values) (packet.Cells[0], packet.UsingIndex) = (10, 0);
    }

    [Fact]
    public void ThroughTheMainTaskToASecondHeroAndBackAfterARestart()
    {
        DateTime now;
        RoleData left;
        using (var game = Start(new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc)))
        {
            var player = game.Player;
            game.World.Do(player, call => Prepare(call.Player));
            game.Close(() => { });
            now = game.Now;
        }
        using (var game = Start(now.AddSeconds(5), "hero-story"))
        {
            game.Wait(3);
            // Offers that greet him.
            while (WindowManager.Stack.LastOrDefault(window => window.WindowLayer is >= Constants.UIMiddleOrder and < Constants.UITopOrder)?.Root.FindDeep("Close") is { IsActive: true } close)
            {
                game.Tap(close);
                game.Wait(1);
            }
            game.Save("task-41");
            game.Tap(UniWindowHelper.GetWindow<UIMain>()!.Comps.mBtnAssignment.Node);
            game.Until(() => UniWindowHelper.GetWindow<UILeaderSelect>() is { IsOpen: true }, "the heroes");
            game.Tap(Heroes.mLeaderInfoCompsLeaderList[TableMgr.Tables.TbLeader.DataList.IndexOf(Second)].Root);
            game.Tap(Heroes.mBtnBuy.Node);
            game.Until(() => UniWindowHelper.GetWindow<UITips>()!.IsAsking, "the question");
            game.Wait(0.5);
            game.Save("question");
            game.Tap(UniWindowHelper.GetWindow<UITips>()!.Comps.mBtnConfirmTipsConfirm.Node);
            game.Until(() => UniWindowHelper.GetWindow<UILeaderNewObtain>() is { IsOpen: true }, "the new hero");
            game.Wait(2.3);
            game.Save("new-hero");
            game.Tap(UniWindowHelper.GetWindow<UILeaderNewObtain>()!.Comps.mBtnConfirm.Node);
            for (var level = 2; level <= 5; level++)
            {
                game.Tap(Heroes.mBtnUpgrade.Node);
                game.Until(() => DataMgr.Inst.GetLeaderLevel(Second.Id) == level, $"level {level}");
            }
            game.Until(() => UniWindowHelper.GetWindow<UILeaderNewEff>() is { IsOpen: true }, "the new skill");
            game.Wait(1.3);
            game.Save("new-skill");
            game.Tap(UniWindowHelper.GetWindow<UILeaderNewEff>()!.Comps.mBtnConfirm.Node);
            game.Tap(Heroes.mBtnUse.Node);
            game.Until(() => BattleMgr.Inst.ServiceMgr.GetService<IBattleUnitHelper>().GetLeader(BattleCamp.Player)?.CfgId == Second.Id, "her fight");
            var skills = (BattleSkillMgr)BattleMgr.Inst.ServiceMgr.GetService<IBattleSkillHelper>();
            Assert.Equal(Second.Skill, skills.GetSkillData(BattleCamp.Player)!.LeaderSkill!.Cfg.Id);
            game.Wait(3);
            game.Save("she-fights");
            game.Tap(UniWindowHelper.GetWindow<UIMain>()!.Comps.mBtnAssignment.Node);
            game.Until(() => TableMgr.Tables.TbAssignment.Get(AssignmentService.Inst.AssignmentData.CurId).TaskActionType != TaskActionType.UngradeSlime, "the next task");

            // Somebody else has a hero for him.
            var gift = new C2SGmTool { GmCmd = new() { Type = GmCmdType.ChangeProps, Params = { $"{Bag.IdOf(PropsType.Leader, Gift.Id)}", "1" } } };
            NetworkMgr.Inst.Request<S2CGmTool>(gift).Forget();
            game.Until(() => DataMgr.Inst.IsLeaderOwned(Gift.Id), "the gift");
            left = RoleService.Inst.RoleData.Clone();
            game.Close(() => { });
            now = game.Now;
        }
        using (var game = Start(now.AddSeconds(5)))
        {
            Assert.Equal(left, RoleService.Inst.RoleData);
            Assert.Equal([1, 5, 1], left.RolesDetail.OrderBy(role => role.Key).Select(role => role.Value.Level));
            game.Until(() => BattleMgr.Inst.ServiceMgr.GetService<IBattleUnitHelper>().GetLeader(BattleCamp.Player)?.CfgId == Second.Id, "her fight");
        }
    }
}
