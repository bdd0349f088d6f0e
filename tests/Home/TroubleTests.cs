using Halvost.Tests.Guild;
using Halvost.Tests.Net;
using Halvost.Tests.Shop;

namespace Halvost.Tests.Home;

/// <summary>
/// Somebody taps around on every page and in every dungeon, and in the middle of it an answer or a request is lost, midnight
/// comes, or the machine sleeps. Afterwards both sides agree, and the purse shows what is owned.
/// </summary>
[Trait("Kind", "slow")]
public sealed class TroubleTests : IDisposable
{
    const int visits = 200, mighty = 100_000_000;

    readonly string folder = Directory.CreateTempSubdirectory("trouble").FullName;
    readonly EventGroup events = new();
    readonly List<string> story = [];
    WholeGame game = null!;
    Proxy wire = null!;
    Random random = null!;

    public void Dispose()
    {
        events.Clear();
        Directory.Delete(folder, true);
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void NothingIsLostOrHiddenForGood(int seed)
    {
        random = new(seed);
        var start = new DateTime(2026, 5, 5, 4, 17, 30, DateTimeKind.Utc);
        using (game = new(folder, start, "en"))
        {
            FirstMinutesTests.Enter(game);
            DragonWeekTests.Join(game.World, game.Player);
            game.World.Do(game.Player, call => MakeRich(call.Player));
            game.Close(() => { });
        }
        using (game = new(folder, start.AddDays(1), "en"))
        using (wire = new(game.World.Port))
        {
            FirstMinutesTests.Enter(game);
            events.AddListener<BattleUnitCreated>(e =>
            {
                if (e.Unit is Leader && BattleMgr.Inst.Stage is { IsDungeon: true }) foreach (var type in (StatsType[])[StatsType.ATK, StatsType.HP]) e.Unit.SetBaseStats(type, mighty, true);
            });
            // From the next connection on.
            NetworkMgr.Server = ("127.0.0.1", wire.Port);
            Forward().Forget();
            foreach (var link in game.World.Links.ToList()) link.Close();
            Settle();
            var dungeons = BattleStage.Kinds.Where(kind => kind.Value.IsAssignableTo(typeof(DungeonStage))).Select(kind => ($"{kind.Key}", (Action)(() => EnterDungeonEvent.SendEventMessage(kind.Key, 1, []))));
            (string Name, Action Open)[] places = [.. OpenOverMidnightTests.Pages.Where(page => page.Name is not (nameof(UIMain) or nameof(UIMainTab) or nameof(UIMainCombine))), .. dungeons, .. dungeons];
            for (var i = 0; i < visits; i++)
            {
                var (name, open) = places[random.Next(places.Length)];
                story.Clear();
                story.Add(name);
                BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, true);
                open();
                game.Wait(1.5);
                if (BattleMgr.Inst.Stage is { IsDungeon: true }) Fight();
                else for (var taps = random.Next(1, 7); taps > 0; taps--) TapAnything();
                Settle();
            }
        }
    }

    static void MakeRich(Player player)
    {
        var stages = player.Data.StageData;
        (stages.MaxPassedStageIds[(int)StageType.Main], stages.CurMainStageId) = (149, 150);
        player.Data.PlayerData.GuideData.DoneGuides.Clear();
        player.Data.PlayerData.GuideData.DoneGuides.Add(TableMgr.Tables.TbGuide.DataList.Select(guide => guide.Id));
        foreach (var item in TableMgr.Tables.TbProps.DataList.Where(item => item.Type != PropsType.Leader)) player.Bag.Add(item.Id, 100_000);
    }

    async Task Forward()
    {
        for (var mine = wire; mine == wire; await Tasks.NextFrame()) mine.Pump();
    }

    // ---- trouble ----

    void Fight()
    {
        BringTrouble();
        for (var end = Time.UnscaledNow + 90; BattleMgr.Inst.Stage is { IsDungeon: true } && Time.UnscaledNow < end; game.Wait(0.2)) Answer(yes: true);
        game.Wait(2 * random.NextDouble());
    }

    void TapAnything()
    {
        if (Answer(random.Next(4) > 0)) return;
        var buttons = WindowManager.Stack.Where(window => window is { IsOpen: true, IsCreated: true } and not (UITips or UIWaiting or UIFloat)).TakeLast(2).SelectMany(window => MonkeyTests.Buttons(window.Root)).Where(button => button.IsActive).ToList();
        if (buttons.Count == 0) return;
        var button = buttons[random.Next(buttons.Count)];
        story.Add(button.Name);
        BringTrouble();
        game.Tap(button);
        game.Wait(random.NextDouble());
        if (random.Next(10) == 0) UniWindowHelper.BackToMain();
    }

    void BringTrouble()
    {
        var kind = random.Next(12);
        switch (kind)
        {
            case < 5:
                wire.Rule = frame =>
                {
                    // Of each request the way there, the way back, or the moment after it.
                    var isHit = frame.ToServer == (kind == 0) && frame.Id is not (Msg.C2SHeartbeat or Msg.S2CHeartbeat or Msg.C2SMainStageUpdate or Msg.S2CMainStageUpdate) && !$"{frame.Id}".StartsWith("S2CMsg", StringComparison.Ordinal);
                    if (!isHit || kind > 2) wire.Forward(frame);
                    if (!isHit) return;
                    story.Add($"the line breaks with {frame.Id}");
                    wire.Rule = null;
                    if (kind > 2) CutIn(random.Next(60)).Forget();
                    else wire.Cut();
                };
                break;
            case 5:
                story.Add("midnight");
                ((StepClock)Platform.Clock).Skipped += GameCalendar.DayStart(game.World.Clock.Now) + GameCalendar.Day - 1 - game.World.Clock.Now;
                break;
            case 6 when random.Next(3) == 0:
                story.Add("a sleep");
                ((StepClock)Platform.Clock).Start += TimeSpan.FromHours(random.Next(1, 60));
                break;
        }
    }

    async Task CutIn(int frames)
    {
        for (; frames > 0; frames--) await Tasks.NextFrame();
        wire.Cut();
    }

    // ---- afterwards ----

    void Settle()
    {
        wire.Rule = null;
        var wrong = "no new connection";
        try
        {
            for (var end = Time.UnscaledNow + 120; wrong is not null; game.Wait(0.3))
            {
                Assert.True(Time.UnscaledNow < end, wrong);
                Answer(yes: !game.World.Links.Any(link => link is { IsReady: true, IsClosed: false }));
                // Who does nothing need not notice that the line is lost.
                if (!NetworkMgr.Inst.IsConnected) EmailService.Inst.RequestEmailList(quiet: true).Forget();
                foreach (var window in WindowManager.Stack.Where(window => window is { IsCreated: true } and not (UIMain or UIMainCombine or UIMainTab or UIResBar or UITips or UIWaiting or UIFloat)).ToList()) window.Close();
                // The battle earns and counts.
                BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, false);
                if (game.World.Links.Any(link => link is { IsReady: true, IsClosed: false })) wrong = BothSides.Differ(game.Player) ?? Hidden();
            }
        }
        catch (Exception e) { Assert.Fail($"{string.Join(", ", story)}\n{string.Join(", ", WindowManager.Stack.Select(window => window.GetType().Name))}\n{e.Message}"); }
    }

    /// <summary>The question that stands. False when there is none.</summary>
    bool Answer(bool yes)
    {
        var question = UniWindowHelper.GetWindow<UITips>()!.Comps;
        if (!question.mBtnConfirmTipsConfirm.Node.IsActive) return false;
        game.Tap(yes || !question.mBtnConfirmTipsClose.Node.IsActive ? question.mBtnConfirmTipsConfirm.Node : question.mBtnConfirmTipsClose.Node);
        return true;
    }

    /// <summary>What the purse still keeps to itself though nothing is left to be shown; the bomb's rewards wait until they are cut loose.</summary>
    static string? Hidden()
    {
        if (DataMgr.Inst.AssignmentBoomTaskIsOpenning()) return null;
        return TableMgr.Tables.TbProps.DataList.Where(row => !DataMgr.Inst.GetPrePropsDelta(row.Id, PrePropsDeltaType.Flying).IsZero)
            .Select(row => $"of {row.Type} {row.Index} the purse hides {-DataMgr.Inst.GetPrePropsDelta(row.Id, PrePropsDeltaType.Flying)}").FirstOrDefault();
    }
}
