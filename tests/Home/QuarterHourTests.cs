namespace Halvost.Tests.Home;

public sealed class QuarterHourTests(ITestOutputHelper output) : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("quarter-hour").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>For whoever wants to see how the game goes on: pictures of every half minute, and a line of the state. Every badge leads to one of the page behind it.</summary>
    [Fact]
    public void Watch()
    {
        using var game = new WholeGame(folder, new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc), "en", WholeGame.Pictures("quarter-hour"));
        FirstMinutesTests.Enter(game);
        var player = new Stranger(game);
        game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
        var events = new EventGroup();
        var lessons = new List<int>();
        events.AddListener<GuideStartEvent>(e => lessons.Add(e.GuideId));
        events.AddListener<CombineDrop2EquipmentEvent>(_ => Assert.DoesNotContain(WindowManager.Stack, window =>
            window.WindowLayer < Constants.UITopOrder && window.GetType().Name is not ("UIMain" or "UIMainCombine" or "UIMainTab" or "UIResBar" or nameof(UINewLevelEquipments))));
        for (var half = 1; half <= 30; half++)
        {
            player.Play(30);
            game.Save($"half-minute-{half:00}");
            output.WriteLine($"{half / 2.0:0.0} min: {player.Story}\n{FirstMinutesTests.Describe()}");
            if (half % 5 == 0) FollowBadges(game);
            // The last third plays by itself as well.
            if (half == 20) game.Tap(UniWindowHelper.GetWindow<UIMainCombine>()!.Comps.mBtnAuto.Node);
        }
        events.Clear();
        output.WriteLine($"lessons: {string.Join(' ', lessons)}");
        Assert.Distinct(lessons);
        Assert.Contains(DataMgr.Inst.Data.SkillData.UsingSkillIds, id => id > 0);
        Assert.Equal(1, LocalDataMgr.Inst.GetInt(Constants.AutoSkillKey, 0, isGlobal: false));
        Assert.Contains(DataMgr.Inst.Data.PetData.UsingPetIds, id => id > 0);
    }

    /// <summary>Behind each lit badge lies a page with one.</summary>
    void FollowBadges(WholeGame game)
    {
        if (GuideMgr.Inst.IsMainGuiding) return;
        UIWindow[] home = [UniWindowHelper.GetWindow<UIMain>()!, UniWindowHelper.GetWindow<UIMainTab>()!];
        foreach (var badge in home.SelectMany(Badges).ToArray())
        {
            UniWindowHelper.BackToMain();
            game.CloseGreetings();
            // Hands that rest call for the next lesson.
            if (GuideMgr.Inst.IsMainGuiding) return;
            if (UniWindowHelper.GetWindow<UICommGet>() is { IsOpen: true, IsCreated: true } reward) game.Tap(reward.Comps.mBtngetReward.Node);
            // The board plays on, and finds better pieces.
            while (UniWindowHelper.HasWindow<UINewLevelEquipments>()) game.Close<UINewLevelEquipments>(game.Comes<UINewLevelEquipments>().Comps.mBtnUse.Node);
            List<UIButtonSuper> buttons = [];
            for (var at = badge; buttons.Count == 0; at = at.Parent!) at.GetInChildren(buttons);
            game.Tap(buttons[0].Node);
            game.Wait(1);
            // The battle has just won something.
            if (UniWindowHelper.HasWindow<UICommGet>()) continue;
            var behind = WindowManager.Stack.Except(home).Where(HasSign).Select(window => window.GetType().Name).ToArray();
            output.WriteLine($"badges lead to {string.Join(", ", behind)}");
            if (behind.Length == 0) game.Save("badge-that-leads-nowhere");
            Assert.NotEmpty(behind);
        }
        UniWindowHelper.BackToMain();
    }

    /// <summary>Lists light signs of their own, which no tree of badges knows.</summary>
    static bool HasSign(UIWindow window)
    {
        List<Image> images = [];
        window.Root.GetInChildren(images);
        return images.Exists(image => image.Node.IsActive && image.Sprite?.Name is "kit/dot" or "kit/badge-ad" or "kit/badge-shop" or "kit/row-claimable");
    }

    static IEnumerable<Node> Badges(UIWindow window)
    {
        List<RedDotSceneView> badges = [];
        window.Root.GetInChildren(badges);
        return badges.Select(badge => badge.Node).Where(badge => badge.IsActive);
    }
}
