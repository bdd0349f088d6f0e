namespace Halvost.Tests.Home;

/// <summary>From page to page by their bars, each for the first time.</summary>
[Trait("Long", "")]
public sealed class PageChangeTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("pages").FullName;
    readonly List<string> bare = [];
    WholeGame game = null!;

    public void Dispose()
    {
        game.Dispose();
        Directory.Delete(folder, true);
    }

    [Fact]
    public void NoFrameIsWithoutAPage()
    {
        Start();
        var tabs = UniWindowHelper.GetWindow<UIMainTab>()!.Comps.mMainTabTogCompsItem.Select(tab => tab.mBtnTab.Node).ToList();
        game.Tap(tabs[0]);
        game.Wait(0.5);
        Visit(tabs.Skip(1), IsHomeBare);
        Visit([tabs[UIMainTab.Tab_Slime]], IsHomeBare);
        var own = UniWindowHelper.GetWindow<UISlimeTab>()!.Comps.mCharacterTabCompsTabList.Select(tab => tab.mBtnTab.Node).ToList();
        Visit(own.Skip(1), IsHomeBare);
        // The one that is there stays, and who taps on leaves none open below.
        Visit([own[^1], own[0], own[1], own[1]], IsHomeBare, frames: 2);
        game.Wait(0.5);
        Assert.Single(WindowManager.Stack, window => window is { WindowLayer: Constants.UIBottomOrder, FullScreen: true });

        UniWindowHelper.BackToMain();
        var bar = game.Open<UIPictorialBookTab>(UniWindowHelper.GetWindow<UIMain>()!.Comps.mBtnAssignmentDay.Node);
        Visit(bar.Comps.mCharacterTabCompsTabList.Select(tab => tab.mBtnTab.Node).Skip(1), () =>
            WindowManager.Stack.Single(window => window is UITaskDay or UIPictorialBook or UITurntable) is not { IsCreated: true } page || page.Root.FindDeep("Content")!.LocalScale.X < 1);
        Assert.True(bare.Count == 0, string.Join('\n', bare));
    }

    static bool IsHomeBare() => UniWindowHelper.GetWindow<UIMain>()!.IsVisible;

    void Visit(IEnumerable<Node> tabs, Func<bool> isBare, int frames = 40)
    {
        foreach (var tab in tabs)
        {
            Input.Press(Field.At(tab));
            Pass(4);
            Input.Release(Field.At(tab));
            Pass(frames);

            void Pass(int frames)
            {
                for (; frames > 0; frames--)
                {
                    game.Step();
                    if (isBare()) bare.Add($"{tab.Parent}: {string.Join(' ', WindowManager.Stack)}");
                }
            }
        }
    }

    /// <summary>Somebody to whom all is open.</summary>
    void Start()
    {
        var start = new DateTime(2026, 5, 5, 4, 17, 30, DateTimeKind.Utc);
        game = new(folder, start, "en");
        FirstMinutesTests.Enter(game);
        game.World.Do(game.Player, call =>
        {
            var data = call.Player.Data;
            (data.StageData.MaxPassedStageIds[(int)StageType.Main], data.StageData.CurMainStageId) = (149, 150);
            data.PlayerData.GuideData.DoneGuides.Add(TableMgr.Tables.TbGuide.DataList.Select(guide => guide.Id));
        });
        game.Close(() => { });
        game.Dispose();
        game = new(folder, start.AddMinutes(1), "en");
        FirstMinutesTests.Enter(game);
        game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
        game.CloseGreetings();
    }
}
