using System.Text;
using System.Text.RegularExpressions;
using Halvost.Tests.Guild;

namespace Halvost.Tests.Home;

/// <summary>What stands open when a day begins shows the same as if it were opened then.</summary>
[Trait("Long", "")]
public sealed partial class OpenOverMidnightTests : IDisposable
{
    public enum Night { Awake, Asleep, LineLost }

    const int stage = 150;

    readonly string folder = Directory.CreateTempSubdirectory("midnight").FullName;
    readonly List<string> dialogs = [];

    public void Dispose() => Directory.Delete(folder, true);

    internal static readonly (string Name, Action Open)[] Pages =
    [
        .. Simple(typeof(UIMain), typeof(UIMainTab), typeof(UIMainCombine), typeof(UIMenu), typeof(UIActivity), typeof(UIActivityDiary), typeof(UIActivityGrowUp), typeof(UITotalRechargeRewards),
            typeof(UITaskDay), typeof(UIPictorialBook), typeof(UITurntable), typeof(UIMainGrowExt), typeof(UIFirstCharge), typeof(UIChapterGift), typeof(UIAdBuffer), typeof(UIAssignmentBoomDetail),
            typeof(UIMail), typeof(UISetting), typeof(UIPet), typeof(UISlimeTab), typeof(UISquare), typeof(UIDungeons), typeof(UIMine), typeof(UITaskDayMine), typeof(UIReSearch),
            typeof(UIPassCard), typeof(UIFund), typeof(UIArena), typeof(UIProgressRanking), typeof(UIFarmMall), typeof(UIFarmRankReward), typeof(UIGameMarketMain),
            typeof(UIGuildDetail), typeof(UIGuildMall), typeof(UIGuildQuest), typeof(UIChat), typeof(UIAutoMergeAdvPack), typeof(UIDragonFightInfo), typeof(UIDragonFightPass), typeof(UIOffline)),
        ("UIGameMarketMain shop", () => OpenMarketShop().Forget()),
        .. Over<UIArena>(typeof(UIArenaMall), typeof(UIArenaReward), typeof(UIArenaGift), typeof(UIArenaLog)),
        .. Over<UIMine>(typeof(UIMineGame)),
        .. Over<UIGuildDetail>(typeof(UIGuildTree), typeof(UIGuildVip), typeof(UIGuildDetailMgr), typeof(UIDragonPacks)),
        // Each contest lasts for three days.
        .. Enumerable.Range(1, 3).Select(day => ($"UITopRanking {day}", (Action)(() => UniWindowHelper.GetWindow<UIMain>()!.Comps.mBtnTRLoop.onClick!()))),
        .. Enumerable.Range(0, 4).Select(row => ($"UIDungeonInfo {row}", (Action)(() => UniWindowHelper.OpenWindowAsync(new UIDungeonInfo.Args(TableMgr.Tables.TbDungeonEnter.DataList[row]))))),
        ("UIFarm", static () => FarmService.Inst.VisitSelfFarm()),
        .. Over<UIFarm>(typeof(UIFarmVisit)),
        .. new[] { UIShop.SummonPage, UIShop.GiftPage, UIShop.GemPage, UIShop.StardustPage }.Select(page => ($"UIShop {page}", (Action)(() => UniWindowHelper.OpenWindowAsync(new UIShop.Args(page))))),
        .. new[] { UISecretShop.PageDay, UISecretShop.PageTotalIap, UISecretShop.PageVipCard }.Select(page => ($"UISecretShop {page}", (Action)(() => UniWindowHelper.OpenWindowAsync(new UISecretShop.Args(page))))),
    ];

    static IEnumerable<(string, Action)> Simple(params Type[] windows) => windows.Select(window => (window.Name, (Action)(() => UniWindowHelper.OpenWindowAsync(window))));

    static IEnumerable<(string, Action)> Over<T>(params Type[] windows) where T : UIWindow => windows.Select(window => (window.Name, (Action)(() => OpenOver<T>(window).Forget())));

    static async Task OpenMarketShop()
    {
        await UniWindowHelper.OpenWindowAsync<UIGameMarketMain>();
        UniWindowHelper.GetWindow<UIGameMarketMain>()!.Comps.mMarketTabCompsItemList[2].mBtnTab.onClick!();
    }

    static async Task OpenOver<T>(Type window) where T : UIWindow
    {
        await UniWindowHelper.OpenWindowAsync<T>();
        await Tasks.Delay(0.3);
        await UniWindowHelper.OpenWindowAsync(window);
    }

    [Theory, InlineData(Night.Awake), InlineData(Night.Asleep), InlineData(Night.LineLost)]
    public void APageThatStaysOpenShowsTheNewDay(Night night)
    {
        using var game = Start(out var player);
        using var heard = new Heard(dialogs);
        // The guild's welcome comes once.
        Evening(game, player);
        UniWindowHelper.OpenWindowAsync<UIGuildDetail>();
        game.Wait(1);
        List<string> wrong = [], closed = [];
        var left = new Queue<(string, Action)>(Pages);
        while (left.TryDequeue(out var page))
        {
            var (name, open) = page;
            Evening(game, player);
            dialogs.Clear();
            Show(game, name, open);
            Pass(game, player, night);
            if (night == Night.Asleep && dialogs.Count > 0) wrong.Add($"{name}: {string.Join(", ", dialogs)}");
            if (Find(name) is not { } stayed)
            {
                closed.Add(name);
                continue;
            }
            if (!Compare(game, name, open, stayed, wrong)) left.Enqueue(page);
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        // The tasks of a day end with it, and one of three nights is the last of a contest.
        Assert.Equal([nameof(UITaskDay), nameof(UITaskDayMine), nameof(UITopRanking)], closed.Select(name => name.Split(' ')[0]));
    }

    static void Show(WholeGame game, string name, Action open)
    {
        open();
        game.Until(() => Find(name) is not null, name);
        game.Wait(1.2);
    }

    /// <summary>Opens it anew, and tells what differs. False when somebody has spoken meanwhile, who is then in one of the two looks only: it takes another evening.</summary>
    static bool Compare(WholeGame game, string name, Action open, UIWindow stayed, List<string> wrong)
    {
        var (seen, said) = (Look(stayed), LastLine());
        UniWindowHelper.BackToMain();
        game.Wait(0.3);
        Show(game, name, open);
        var differences = Differ(seen, Look(Find(name)!));
        UniWindowHelper.BackToMain();
        if (differences.Count == 0) return true;
        if (LastLine() != said) return false;
        wrong.Add($"{name}\n  {string.Join("\n  ", differences.Take(12))}");
        return true;

        static ChatInfo? LastLine() => ChatService.Inst.GetChats(ChatChannel.World).LastOrDefault();
    }

    static UIWindow? Find(string name) => WindowManager.Stack.FirstOrDefault(window => window.GetType().Name == name.Split(' ')[0] && window is { IsOpen: true, IsCreated: true });

    /// <summary>The battle goes on below every page, and a victory opens things meanwhile.</summary>
    [Fact]
    public void APageThatStaysOpenHearsWhatOpens()
    {
        using var game = Start(out var player);
        Evening(game, player);
        // The guild's welcome comes once.
        UniWindowHelper.OpenWindowAsync<UIGuildDetail>();
        game.Wait(1);
        List<string> wrong = [];
        // Contests have no way in until they are open.
        var left = new Queue<(string, Action)>(Pages.Where(page => !page.Name.StartsWith(nameof(UITopRanking), StringComparison.Ordinal)));
        while (left.TryDequeue(out var page))
        {
            var (name, show) = page;
            Evening(game, player);
            var open = SystemUnlockService.Inst.SystemUnlockData.UnlockedSystems;
            int[] all = [.. open];
            open.Clear();
            Show(game, name, show);
            open.Add(all);
            SystemUnlockService.Inst.Announce([]);
            game.Wait(1);
            if (Find(name) is not { } stayed) continue;
            if (!Compare(game, name, show, stayed, wrong)) left.Enqueue(page);
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>Each morning a gift, and one window for it however long nobody looked.</summary>
    [Fact]
    public void AGameThatStaysOpenOffersTheSignInOfEachDay()
    {
        using var game = Start(out var player);
        Evening(game, player);
        game.CloseGreetings();
        var (taken, offers) = (Daily7Service.Inst.GetSignCnt(), 0);
        var events = new EventGroup();
        events.AddListener<WindowClosedEvent>(e => offers += e.Window == typeof(UIDaily) ? 1 : 0);
        for (var day = 0; day < 8; day++)
        {
            // Once two nights pass on the screen that saves power.
            if (day == 3)
            {
                UniWindowHelper.OpenWindowAsync<UIPowerModel>();
                game.Wait(1);
                Skip(game, 2);
                game.Wait(5);
            }
            Skip(game, 2);
            game.Wait(5);
            UniWindowHelper.CloseWindow<UIPowerModel>();
            offers = 0;
            game.CloseGreetings();
            // Pages of the shop, too.
            UniWindowHelper.BackToMain();
            game.CloseGreetings();
            var due = taken < TableMgr.Tables.TbCommon.Data.Daily7.Count ? 1 : 0;
            taken += due;
            Assert.Equal((day, due, taken), (day, offers, Daily7Service.Inst.GetSignCnt()));
        }
        events.Clear();
    }

    /// <summary>Somebody who is well on his way, on the second day.</summary>
    WholeGame Start(out Player player)
    {
        var start = new DateTime(2026, 5, 5, 4, 17, 30, DateTimeKind.Utc);
        using (var first = new WholeGame(folder, start, "en"))
        {
            FirstMinutesTests.Enter(first);
            var newcomer = first.Player;
            DragonWeekTests.Join(first.World, newcomer);
            first.World.Do(newcomer, call => Advance(call.Player));
            first.Close(() => { });
        }
        var game = new WholeGame(folder, start.AddDays(1), "en");
        FirstMinutesTests.Enter(game);
        player = game.Player;
        return game;
    }

    static void Advance(Player player)
    {
        var data = player.Data;
        (data.StageData.MaxPassedStageIds[(int)StageType.Main], data.StageData.CurMainStageId) = (stage - 1, stage);
        data.PlayerData.GuideData.DoneGuides.Clear();
        data.PlayerData.GuideData.DoneGuides.Add(TableMgr.Tables.TbGuide.DataList.Select(guide => guide.Id));
    }

    /// <summary>In the evening he has used up what a day brings, and his game knows it.</summary>
    static void Evening(WholeGame game, Player player)
    {
        Skip(game, 2 * 3600);
        game.World.Do(player, call => UseUp(call.Player));
        var login = ServicesMgr.Inst.RequestServerLogin(player.ServerId);
        game.Until(() => login.IsCompleted, "the evening's login");
        DataMgr.Inst.StartAssignmentBoomTask(TableMgr.Tables.TbAssignmentBoom.DataList[0]);
        AssignmentBoomTaskStartEvent.SendEventMessage();
        // Of those that began with a day the last hour would turn between two looks.
        DataMgr.Inst.Data.GameMarketData.EndTimeStamp = TimeHelper.GetTimeStamp() + 3 * GameCalendar.Day + 1234;
        // Greetings, and what a night has brought.
        for (var quiet = Time.UnscaledNow + 0.5; Time.UnscaledNow < quiet; game.Wait(0.1))
        {
            if (WholeGame.Popup is not { } popup) continue;
            popup.Close();
            quiet = Time.UnscaledNow + 0.5;
        }
    }

    /// <summary>The clocks go on to so many seconds before midnight.</summary>
    static void Skip(WholeGame game, int left) =>
        ((StepClock)Platform.Clock).Skipped += GameCalendar.DayStart(game.World.Clock.Now) + GameCalendar.Day - left - game.World.Clock.Now;

    static void UseUp(Player player)
    {
        var data = player.Data;
        foreach (var type in Enum.GetValues<StageType>()) data.StageData.StagePassNumDaily[(int)type] = 2;
        data.StageData.GotTraitDailyItem = data.RankingData.RankPowerDailyReward = data.TotalRechargeData.GotDailyFreeItem = true;
        foreach (var blessing in data.BattleBlessingData.BuffData.Values) (blessing.DayCnt, blessing.Time) = (3, 0);
        data.TurntableData.FreeCnt = 2;
        (data.FarmData.FreeWaterCnt, data.FarmData.FreeRefreshCnt) = (3, 1);
        foreach (var item in TableMgr.Tables.TbShopItem.DataList) data.ShopData.ShopDays[item.Id] = 1;
        for (var kind = 0; kind < 3; kind++) data.ShopSummonData.VipSummonCount[kind] = 1;
    }

    int nights;

    void Pass(WholeGame game, Player player, Night night)
    {
        var line = player.Link;
        Skip(game, 3);
        game.Wait(1);
        // What ends after whole days must not do so between two looks.
        if (night == Night.Asleep) ((StepClock)Platform.Clock).Start += TimeSpan.FromMinutes(9 * 60 + ++nights + 0.5);
        for (var end = Time.UnscaledNow + 4; night == Night.LineLost && Time.UnscaledNow < end; game.Step())
            foreach (var link in game.World.Links) link.Close();
        if (night == Night.Awake) game.Wait(3);
        else game.Until(() => player.Link is { IsReady: true, IsClosed: false } && player.Link != line, "the new login", 60, () => { });
        game.Wait(1);
    }

    // ---- what one sees ----

    /// <summary>Texts, and what is there and can be touched, by its place.</summary>
    static List<string> Look(UIWindow window)
    {
        var seen = new List<string>();
        Walk(window.Root, "");
        return seen;

        void Walk(Node node, string path)
        {
            if (!node.ActiveSelf) return;
            var line = new StringBuilder(path);
            if (node.Get<Text>() is { } text) line.Append(" \"").Append(Clock().Replace(text.Value, "$1#")).Append('"');
            if (node.Get<Button>() is { } button) line.Append(button.interactable ? " button" : " dead button");
            if (node.Get<Image>() is { Shown: { } sprite }) line.Append(' ').Append(sprite.Name);
            seen.Add(line.ToString());
            for (var i = 0; i < node.ChildCount; i++) Walk(node[i], $"{path}/{node[i].Name}");
        }
    }

    /// <summary>Seconds pass between two looks.</summary>
    [GeneratedRegex(@"(\d+:)?\d\d:\d\d|\d+s\b")]
    private static partial Regex Clock();

    /// <summary>What others do and the battle go on by the second, and the shop's fans turn.</summary>
    [GeneratedRegex("/(Ranks?(?!/Content/FundCell)|MyRankNum|RanksList|TopsList|SeeRank|Own|chat|Chat/Chat|NewMsg|Summons/Panels/HGroup/Frame|Rate|SkillBtns|CutScreen/Curtain|MainStage|RoleList)[/ ]")]
    private static partial Regex Others();

    static List<string> Differ(List<string> one, List<string> other) =>
        [.. one.Except(other).Select(line => "- " + line).Concat(other.Except(one).Select(line => "+ " + line)).Where(line => !Others().IsMatch(line))];

    /// <summary>Confirms each dialog.</summary>
    sealed class Heard : IDisposable
    {
        readonly EventGroup events = new();

        public Heard(List<string> dialogs) => events.AddListener<ShowConfirmEvent>(e =>
        {
            dialogs.Add(e.Tips);
            e.OnConfirm?.Invoke();
        });

        public void Dispose() => events.Clear();
    }
}
