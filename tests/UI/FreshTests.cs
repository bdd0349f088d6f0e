namespace Halvost.Tests.UI;

/// <summary>What a window shows while it stays open is what it would show if it were opened now.</summary>
[Trait("Long", "")]
public sealed class FreshTests : IDisposable
{
    const int Much = 1_000_000;

    /// <summary>Where people come, go and talk, lights run, and a gift is taken by itself; and the log of the platform.</summary>
    static readonly Type[] lively = [typeof(UIChat), typeof(UISquare), typeof(UITurntable), typeof(UIDaily), typeof(UISdkLog)];

    /// <summary>These open without being told what to show, too.</summary>
    static readonly Type[] shops = [typeof(UIShop), typeof(UISecretShop), typeof(UIFarmMall)];

    /// <summary>What windows ask for, and what may come and go while they are open.</summary>
    static readonly PropsType[] goods =
    [
        PropsType.Gem, PropsType.OreCube, PropsType.Crystal, PropsType.Teardrop, PropsType.CP, PropsType.PP, PropsType.RelicCoin, PropsType.StarAsh, PropsType.GuildCoin,
        .. Range(PropsType.MagicGearTicket, PropsType.PetTicket), .. Range(PropsType.WeaponEnhanceScroll, PropsType.Fertilizer), .. Range(PropsType.FlowerUncommon, PropsType.FlowerMythic),
        .. Range(PropsType.RandomRoll, PropsType.ArenaMedal), PropsType.ResearchScroll, PropsType.DragonBall,
    ];

    readonly Field game = new(start: new DateTime(2025, 1, 8, 4, 0, 0, DateTimeKind.Utc), isSeen: true);

    public void Dispose() => game.End();

    static IEnumerable<PropsType> Range(PropsType first, PropsType last) => Enumerable.Range((int)first, last - first + 1).Select(type => (PropsType)type);

    [Theory, InlineData(Much), InlineData(0)]
    public void OpenWindowsFollowWhatThePlayerHas(int count)
    {
        WindowPopupMgr.Inst.MayShow = () => false;
        UniSoundHelper.InitGroups();
        Guild.DragonWeekTests.Join(game.World, game.Player);
        game.Change(player =>
        {
            game.World.Population.Arm(player, 120);
            (player.Data.StageData.CurMainStageId, player.Data.StageData.MaxPassedStageIds[(int)StageType.Main]) = (121, 120);
            player.Unlock(TableMgr.Tables.TbSystemUnLock.DataList.Select(row => row.Type));
        });
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, false);
        game.Open<UIMain>();
        List<string> stale = [];
        var seen = 0;
        foreach (var window in typeof(UIMain).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(UIWindow)) && type.IsDefined(typeof(WindowAttribute), false)
            // Those that are told what to show, and what stands above all.
            && (type.GetNestedType("Args") is null || shops.Contains(type)) && type.Namespace == typeof(UIMain).Namespace && !lively.Contains(type) && WindowManager.Get(type) is null))
        {
            Hold(Much - count);
            if (!Open(window)) continue;
            seen++;
            Hold(count);
            game.Step(60);
            var (shown, said) = (Sight.Of(WindowManager.Get(window)!), ChatService.Inst.NewMsg);
            UniWindowHelper.CloseWindow(window);
            game.Step(30);
            Open(window);
            // Somebody may have said something meanwhile.
            stale.AddRange(Sight.Of(WindowManager.Get(window)!).Where(part => shown.GetValueOrDefault(part.Key) is var was && was != part.Value && was?.Contains(said, StringComparison.Ordinal) != true).Select(part => $"{part.Key}: {part.Value}, still {shown.GetValueOrDefault(part.Key)}"));
            UniWindowHelper.CloseWindow(window);
            game.Step(30);
        }
        Assert.True(seen > 60, $"{seen}");
        Assert.True(stale.Count == 0, string.Join('\n', stale));
    }

    bool Open(Type window)
    {
        UniWindowHelper.OpenWindowAsync(new WindowArgs(window));
        game.Step(120);
        return WindowManager.Get(window) is { IsOpen: true, IsPrepared: true };
    }

    /// <summary>Of each of the goods, on both sides.</summary>
    void Hold(int count)
    {
        var changes = TableMgr.Tables.TbProps.DataList.Where(item => goods.Contains(item.Type)).Select(item => (item.Id, Change: count - game.Player.Bag.Count(item.Id))).Where(item => !item.Change.IsZero).ToList();
        game.Do(player =>
        {
            foreach (var (id, change) in changes) player.Bag.Add(id, change);
        });
        HandleDeltaEvent.Send([.. changes.Select(item => Bag.Delta(item.Id, item.Change))]);
        game.Step(2);
    }
}
