namespace Halvost.UI;

/// <summary>Where the people of a server meet.</summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed class UISquare : UIWindow<UISquareComps>
{
    /// <summary>Of them, so many at most look the other way.</summary>
    const int mostTurned = 3;

    readonly record struct Place(UIButtonSuper Button, Node Lock, Node Unlock, RedPointComps Badge, string RedDot, SystemUnLockType System, Func<Type> Window);

    Place[] places = [];
    double sinceTick;

    protected override void OnCreate()
    {
        places =
        [
            new(Comps.mBtnArena, Comps.mTransArenaLock, Comps.mTransArenaUnlock, Comps.mRedPointCompsArena, RedDotMgr.Arena, SystemUnLockType.BattleArena, () => typeof(UIArena)),
            new(Comps.mBtnRanking, Comps.mTransRankingLock, Comps.mTransRankingUnlock, Comps.mRedPointCompsRanking, RedDotMgr.FixRank, SystemUnLockType.Ranking, () => typeof(UIProgressRanking)),
            new(Comps.mBtnFarm, Comps.mTransFarmLock, Comps.mTransFarmUnlock, Comps.mRedPointCompsFarm, RedDotMgr.Farm, SystemUnLockType.FlowerRoom, () => typeof(UIFarm)),
            new(Comps.mBtnUnion, Comps.mTransUnionLock, Comps.mTransUnionUnlock, Comps.mRedPointCompsUnion, RedDotMgr.Guild, SystemUnLockType.Union,
                () => GuildService.Inst.Data is null ? typeof(UIGuildAddList) : typeof(UIGuildDetail)),
        ];
        foreach (var place in places) place.Button.onClick = () => UniWindowHelper.TryOpenWindow(place.System, place.Window());
        Comps.mBtnFarm.onClick = () => FarmService.Inst.EnterFarm();
        Comps.mBtnChat.onClick = () => UniWindowHelper.OpenWindowAsync<UIChat>();
        // The titles of those behind lie over the tall hats of those in front.
        for (var i = Comps.mSquareRoleCellCompsRoleList.Count - 1; i >= 0; i--) Comps.mSquareRoleCellCompsRoleList[i].Root.SetAsLastSibling();
    }

    protected override void OnRefresh()
    {
        foreach (var place in places) this.BindRedDot(place.RedDot, place.Badge);
        Listen<SystemUnLockChange>(_ => ShowLocks());
        Listen<ChatUpdateEvent>(_ => ShowChat());
        ShowLocks();
        ShowChat();
        ShowFarm();
        ShowRoles().Forget();
    }

    protected override void OnUpdate()
    {
        const double tick = 1;
        if ((sinceTick += Time.UnscaledDeltaTime) < tick) return;
        sinceTick %= tick;
        ShowFarm();
    }

    /// <summary>How the farm does, told by the plot that is furthest.</summary>
    void ShowFarm()
    {
        const int ripeText = 5006040, robbedText = 5006041, emptyText = 5006042;
        var land = SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.FlowerRoom) ? null : DataMgr.Inst.GetDisplayland();
        Comps.mTransFarmLine.SetActive(land is not null);
        if (land is null) return;
        var isGrowing = land.LandState == LandState.Grow;
        Comps.mSliderFarmTime.Node.SetActive(isGrowing);
        Comps.mTransFarmTip.SetActive(!isGrowing);
        if (isGrowing)
        {
            var (left, total) = ItemPotComps.TimeOf(land);
            (Comps.mSliderFarmTime.Value, Comps.mTmpFarmTime.Value) = (1 - left / (float)total, TimeHelper.InWords(left));
        }
        else
        {
            var (text, colour) = land.LandState switch { LandState.Mature => (ripeText, "green"), LandState.Stealing => (robbedText, "red"), _ => (emptyText, "dark") };
            Comps.mTmpFarmTip.Value = L10nHelper.Text(text, land.LandState == LandState.Mature ? L10nHelper.Text(TableMgr.Tables.TbPlant.Get(land.PlantId).Name) : "");
            SpriteLoadHelper.LoadSprite(Comps.mImgFarmTip, $"kit/label-{colour}");
        }
    }

    void ShowLocks()
    {
        foreach (var place in places)
        {
            var isLocked = SystemUnLockMgr.Inst.CheckSystemIsLocked(place.System);
            place.Lock.SetActive(isLocked);
            place.Unlock.SetActive(!isLocked);
        }
    }

    void ShowChat() => Comps.mTmpChat.Value = ChatService.Inst.NewMsg;

    // ---- people ----

    async Task ShowRoles()
    {
        var cells = Comps.mSquareRoleCellCompsRoleList;
        foreach (var cell in cells) cell.Root.SetActive(false);
        var rankings = ProgressRankingService.Inst;
        var isKnown = rankings.PowerPlayer.Count > 0;
        if (!isKnown && !(await rankings.RequestGetRankingPower()).Ok || !IsOpen) return;

        var strongest = rankings.PowerPlayer.Take(cells.Count).ToArray();
        // Few stand in their order, for the best places are the first.
        if (strongest.Length == cells.Count) Random.Shared.Shuffle(strongest);
        var turned = 0;
        for (var i = 0; i < strongest.Length; i++)
        {
            var isTurned = turned < mostTurned && Random.Shared.Next(100) > 50;
            if (isTurned) turned++;
            cells[i].Show(strongest[i], isTurned);
            if (isKnown) continue;
            // The plaza has been seen empty.
            cells[i].Root.LocalScale = Vector2.Zero;
            cells[i].Root.DoScale(1, 0.2).SetEase(Ease.OutBack).SetDelay(i * 0.023);
        }
    }
}

public sealed partial class SquareRoleCellComps
{
    public void Show(RankingPlayer player, bool isTurned) => Show(player.BaseData ?? new(), player.LeaderId, isTurned);

    public void Show(PlayerBaseData card, int leaderId, bool isTurned)
    {
        Root.SetActive(true);
        mBtnRole.onClick = () => UIUserInfo.Open(card.PlayerUid).Forget();
        mTmpName.Value = Text.Escape(UIHelper.GetShowName(card));
        UIHelper.RefreshTitle(mImgTitle, card.TitleId);
        if (TableMgr.Tables.TbLeader.GetOrDefault(leaderId) is { } leader) TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(mSpineRole, flipX: isTurned);
    }
}
