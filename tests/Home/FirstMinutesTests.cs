namespace Halvost.Tests.Home;

/// <summary>A new player finds his way by himself, leaves, and comes back to where he was.</summary>
[Trait("Long", "")]
public sealed class FirstMinutesTests(ITestOutputHelper output) : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("first-minutes").FullName;

    static CfgAdConfig DoubleSpeed => TableMgr.Tables.TbAdConfig.GetByAdType(AdType.BattleSpeedX2)!;

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void AStrangerPlaysClosesAndFindsEverythingAgain()
    {
        var pictures = WholeGame.Pictures("first-minutes");
        var left = "";
        DateTime now;
        using (var game = new WholeGame(folder, new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc), "en", pictures))
        {
            Enter(game);
            game.Wait(2);
            game.Save("opening");
            game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
            game.Wait(3);
            game.Save("first-look");
            var player = new Stranger(game);
            // Within a minute he has armed himself, led by the hand.
            var (start, gems) = (Time.UnscaledNow, DataMgr.Inst.GetPropsNum(PropsType.Gem));
            for (; !DataMgr.Inst.Data.DoneGuides.Contains(1); player.Play(0.3)) Assert.True(Time.UnscaledNow < start + 60, "the first lesson does not end");
            output.WriteLine($"first lesson: {Time.UnscaledNow - start:0} seconds");
            Assert.Equal((2, gems + 40), (DataMgr.Inst.GetUsingEquipmentLevel(EquipmentType.Weapon), DataMgr.Inst.GetPropsNum(PropsType.Gem)));
            player.Play(output.WriteLine);
            game.Wait(4);
            game.Save("next-stage");
            // Of a double speed he has five minutes left.
            DataMgr.Inst.AddAdCount(AdType.BattleSpeedX2, isFree: true);
            DataMgr.Inst.SetAdTimeLeft(DoubleSpeed.Id, 305);
            UniWindowHelper.GetWindow<UIMain>()!.RefBattleAccelerate();
            game.Wait(5.1);
            game.Close(() => left = Describe());
            now = game.Now;
        }
        output.WriteLine(left);
        using (var game = new WholeGame(folder, now.AddSeconds(5), "en", pictures))
        {
            Enter(game);
            Assert.Equal(left, Describe());
            Assert.InRange(DataMgr.Inst.Data.AdData.SeeTimes[DoubleSpeed.Id], 297, 300);
            // He has not grown by coming back.
            var power = UniWindowHelper.GetWindow<UITips>()!.Comps.mGroupTipsPowerChange.Node;
            for (var end = Time.UnscaledNow + 2; Time.UnscaledNow < end; game.Wait(0.1)) Assert.False(power.IsActive);
            game.Save("back-again");
        }
    }

    /// <summary>The ninth task sends him to the shop, and he has been given what it asks for.</summary>
    [Fact]
    public void AStrangerFindsTheShopAndComesBackWithSkills()
    {
        using var game = new WholeGame(folder, new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc), "en");
        Enter(game);
        game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
        var player = new Stranger(game);
        while (!GuideMgr.Inst.IsMainGuiding) game.Wait(0.5);
        player.Play(0.3);
        // He hesitates before a pair: there are never two hands.
        for (var i = 0; i < 60; i++, game.Wait(0.1)) Assert.False(UniWindowHelper.GetWindow<UIMainCombine>()!.Comps.mImgHand.Node.IsActive);
        var summons = TableMgr.Tables.TbAssignment.DataList.First(task => task.TaskActionType == TaskActionType.ShopGet);
        for (var end = Time.UnscaledNow + 600; AssignmentService.Inst.AssignmentData.CurId <= summons.Id; player.Play(5))
            Assert.True(Time.UnscaledNow < end, $"after ten minutes: {player.Story}\n{Describe()}");
        output.WriteLine($"{Time.UnscaledNow:0} seconds, {player.Story}\n{Describe()}");
        Assert.NotEmpty(SkillService.Inst.SkillData.SkillsLevel);
    }

    internal static void Enter(WholeGame game)
    {
        game.Until(() => UniWindowHelper.GetWindow<UILogin>() is { IsCreated: true } login && login.Comps.mTmpClickTips.Node.IsActive, "the login window");
        game.Save("login");
        game.Tap(UniWindowHelper.GetWindow<UILogin>()!.Comps.mOBtnMask.Node);
        Assert.False(UniWindowHelper.GetWindow<UILogin>() is { IsOpen: true, Comps.mTmpClickTips.Node.IsActive: true }, "nothing answers the tap");
        game.Until(() => UniWindowHelper.GetWindow<UIMain>() is { IsCreated: true } && UniWindowHelper.GetWindow<UIMainCombine>() is { IsCreated: true } && !UniWindowHelper.HasWindow<UILogin>(), "the home screen");
    }

    /// <summary>What a player would miss.</summary>
    internal static string Describe()
    {
        var (data, stage) = (DataMgr.Inst, StageService.Inst.StageData);
        var boards = Enum.GetValues<EquipmentType>().Select(type => $"{type} {data.GetUsingEquipmentLevel(type)}: {string.Join(' ', data.GetCombineCells(type))}");
        var task = AssignmentService.Inst.AssignmentData;
        return $"stage {stage.CurMainStageId}, gold {data.GetPropsNum(PropsType.Gold)}, gems {data.GetPropsNum(PropsType.Gem)}, power {data.GetFightPower()}, task {task.CurId} at {task.Progress}\n{string.Join('\n', boards)}";
    }
}

/// <summary>Does what the screen offers: takes rewards, merges what is equal, opens chests, asks for the boss when he has grown.</summary>
partial class Stranger
{
    const double patience = 600;

    protected readonly WholeGame game;
    readonly EventGroup events = new();
    readonly List<(int First, int Second)> pairs = [];
    readonly HashSet<string> seen = [];
    int claimed, bosses, defeats, shownStep;
    BigInteger powerAtDefeat;
    double rests = 15;

    public Stranger(WholeGame game)
    {
        this.game = game;
        events.AddListener<AssignmentComplete>(_ =>
        {
            claimed++;
            // He reads what comes next.
            rests = Time.UnscaledNow;
        });
        events.AddListener<StagePassedEvent>(_ => bosses++);
        events.AddListener<GuideStepStartEvent>(e => shownStep = e.GuideStepId);
        events.AddListener<StageFailedEvent>(_ =>
        {
            defeats++;
            powerAtDefeat = DataMgr.Inst.GetFightPower();
        });
    }

    protected static UIMain Home => UniWindowHelper.GetWindow<UIMain>()!;
    protected static UIMainCombine Board => UniWindowHelper.GetWindow<UIMainCombine>()!;

    public void Play(Action<string> tell)
    {
        var (start, power) = (Time.UnscaledNow, DataMgr.Inst.GetFightPower());
        while (claimed < 3 || bosses < 1)
        {
            Assert.True(Time.UnscaledNow < start + patience, $"after ten minutes he has beaten {bosses} bosses and claimed {claimed} tasks");
            Act();
            game.Wait(0.3);
            Look();
        }
        Assert.True(DataMgr.Inst.GetFightPower() > power, "he has not grown stronger");
        tell($"{Time.UnscaledNow - start:0} seconds, power {power} > {DataMgr.Inst.GetFightPower()}");
        events.Clear();
    }

    public string Story => $"{claimed} tasks, {bosses} bosses, {defeats} defeats";

    /// <summary>Between two touches.</summary>
    protected virtual double Pause => 0.3;

    public void Play(double seconds)
    {
        for (var end = Time.UnscaledNow + seconds; Time.UnscaledNow < end; game.Wait(Pause)) Act();
    }

    /// <summary>A picture of everything that comes for the first time.</summary>
    void Look()
    {
        Picture(Home.Comps.mTransBossTimer.IsActive, "boss");
        Picture(Home.Comps.mDAnimVic.Node.IsActive, "victory");
        Picture(Home.Comps.mBtnBoss.Node.IsActive, "boss-again");
        Picture(UniWindowHelper.GetWindow<UINewLevelEquipments>() is { IsOpen: true, IsCreated: true }, "new-piece");
        Picture(claimed == 1, "first-reward");
    }

    void Picture(bool isThere, string name)
    {
        if (!isThere || !seen.Add(name)) return;
        // What grows into place is there by then.
        game.Wait(0.4);
        game.Save(name);
    }

    /// <summary>Touches only what a lesson leaves open. False when none leads him.</summary>
    protected bool Follow()
    {
        if (!GuideMgr.Inst.IsMainGuiding) return false;
        if (UniWindowHelper.GetWindow<UIGuide>() is not { IsOpen: true, IsCreated: true, Comps: var guide }) return true;
        // It has stepped aside.
        if (!guide.mTransForce.ActiveSelf) return false;
        if (guide.mUEPShowArea.Node.IsActive)
        {
            Lessons("touch");
            TouchInHole(guide.mUEPShowArea);
        }
        else if (guide.mUEPStartMaskDragArea.Node.IsActive)
        {
            Lessons("drag");
            game.Drag(guide.mUEPStartMaskDragArea.Node, guide.mUnmaskTargetMaskDragArea.Node);
        }
        else if (guide.mOBtnDialogMask.Node.IsActive)
        {
            Lessons("talk");
            game.Tap(guide.mOBtnDialogMask.Node);
        }
        return true;
    }

    protected virtual void TouchInHole(UIEventPasser hole) => game.Tap(hole.Node);

    /// <summary>Nobody taps without end: now and then he only looks.</summary>
    protected bool IsResting()
    {
        const double active = 15, rest = 2.5;
        if (Time.UnscaledNow >= rests + rest) rests += active;
        return Time.UnscaledNow >= rests;
    }

    int step;

    void Lessons(string what)
    {
        if (step != shownStep) Picture(true, $"lesson-{step = shownStep}-{what}");
    }

    protected virtual void Act()
    {
        if (Answers() || Follow() || IsResting()) return;
        var type = Board.SelectingType;
        var hasTask = AssignmentService.Inst.GetAssignment(out var task, out var isDone, out _);
        if (UniWindowHelper.GetWindow<UINewLevelEquipments>() is { IsOpen: true, IsCreated: true } piece) game.Tap(piece.Comps.mBtnUse.Node);
        else if (UniWindowHelper.GetWindow<UICommGet>() is { IsOpen: true, IsCreated: true } reward) game.Tap(reward.Comps.mBtngetReward.Node);
        else if (UniWindowHelper.GetWindow<UIEquipmentEnhance>() is { IsOpen: true, IsCreated: true } places) Enhance(places.Comps, hasTask && !isDone ? task : null);
        else if (UniWindowHelper.GetWindow<UIShopGet>() is { IsOpen: true, IsCreated: true } summoned) game.Tap(summoned.Comps.mBtnClose.Node);
        else if (UniWindowHelper.GetWindow<UIShop>() is { IsOpen: true, IsCreated: true } shop) Summon(shop, hasTask && !isDone ? task : null);
        else if (IsInTheMine(hasTask && !isDone ? task : null)) return;
        else if (WholeGame.Popup is { } offer) game.Tap(offer.Root.FindDeep("Close")!);
        else if (hasTask && (isDone || IsElsewhere(task!))) game.Tap(Home.Comps.mBtnAssignment.Node);
        else if (Home.Comps.mBtnBoss.Node.IsActive && DataMgr.Inst.GetFightPower() > powerAtDefeat) game.Tap(Home.Comps.mBtnBoss.Node);
        else if (Pair(type) is var (first, second)) game.Drag(Board.GetIndexGridItem(first).Root, Board.GetIndexGridItem(second).Root);
        else if (DataMgr.Inst.GetGridsEmptyIndex(type) == -1 && Lock(type) is { } cell && cell.mTmpCost.Color == Color.White) game.Tap(cell.Root);
        // A red price says that he must wait for more gold.
        else if (Board.Comps.mTmpChestCost.Color == Color.White) game.Tap(Board.Comps.mBtnOpen.Node);
    }

    protected bool Answers()
    {
        if (UniWindowHelper.GetWindow<UITips>() is not { IsAsking: true } asks) return false;
        game.Tap(asks.Comps.mBtnConfirmTipsConfirm.Node);
        return true;
    }

    /// <summary>Until the task is done, or there is no gold for more.</summary>
    void Enhance(UIEquipmentEnhanceComps window, CfgAssignment? task)
    {
        Picture(true, "enhance");
        game.Tap(task?.TaskActionType == TaskActionType.EquipmentEnhance && window.mTmpGold.Color == Color.White ? window.mBtnBed.Node : window.mBtnClose.Node);
    }

    /// <summary>As long as the task asks for it and there is something to pay with.</summary>
    void Summon(UIShop shop, CfgAssignment? task)
    {
        Picture(true, "shop");
        var button = task is { TaskActionType: TaskActionType.ShopGet } ? shop.Panels[Array.IndexOf(ItemShopGreenBtnComps.PropsTypes, task.PropsType)].mItemShopGreenBtnCompsGet11 : null;
        game.Tap(button?.IsAllowConsume() == true ? button.mBtnGet.Node : UniWindowHelper.GetWindow<UIMainTab>()!.Root.FindDeep("Close")!);
        if (button is not null) game.Wait(3);
        Picture(UniWindowHelper.HasWindow<UIShopGet>(), "summoned");
    }

    /// <summary>The task speaks of shields while swords are on the board: he taps it to see what it means.</summary>
    static bool IsElsewhere(CfgAssignment task) => task.TaskActionType == TaskActionType.EquipmentEnhance ? CanEnhance(task) : task.TaskActionType == TaskActionType.ShopGet ? CanSummon(task) :
        task.TaskActionType == TaskActionType.MineTile ? DataMgr.Inst.GetPropsNum(PropsType.Pickaxe).Sign > 0 :
        task.TaskActionType is TaskActionType.EquipmentSummon or TaskActionType.EquipmentMerge or TaskActionType.EquipmentLevel && task.EquipmentType != Board.SelectingType;

    static bool CanSummon(CfgAssignment task) =>
        DataMgr.Inst.GetPropsNum(ItemShopGreenBtnComps.TicketTypes[Array.IndexOf(ItemShopGreenBtnComps.PropsTypes, task.PropsType)]).Sign > 0 ||
        DataMgr.Inst.UIGemNum >= TableMgr.Tables.TbCommon.Data.ShopGetGemBtn1.Consume;

    static bool CanEnhance(CfgAssignment task)
    {
        var level = DataMgr.Inst.GetEquipmentEnhancePosLevel((int)task.EquipmentType, task.EnhancePos);
        return DataMgr.Inst.UIGoldNum >= TableMgr.Tables.TbEquipmentEnhance.Get(task.EquipmentType).Stats[level][task.EnhancePos].Cost;
    }

    /// <summary>The cell that can be opened next.</summary>
    protected static CombineGridComps? Lock(EquipmentType type) =>
        DataMgr.Inst.GetGridsNextLockGrid(type) is >= 0 and < UIMainCombine.CellCount and var next ? Board.GetIndexGridItem(next) : null;

    protected (int First, int Second)? Pair(EquipmentType type)
    {
        DataMgr.Inst.GetCoupleGridIndexs(type, pairs);
        return pairs.Count > 0 ? pairs[0] : null;
    }
}
