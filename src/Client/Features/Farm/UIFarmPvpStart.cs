namespace Halvost.UI;

/// <summary>Shows both pets, and begins the duel.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmPvpStart : UIWindow<UIFarmPvpStartComps>
{
    public sealed record Args(FarmDuel Duel) : WindowArgs<UIFarmPvpStart>;

    const double pause = 3;

    static readonly StatsType[] all = Enum.GetValues<StatsType>();

    protected override bool IsSeeThrough => true;

    protected override void OnRefresh()
    {
        Comps.mDAnimPanel.Rewind();
        Comps.mDAnimPanel.Node.SetActive(false);
        Begin(Given<Args>()!.Duel).Forget();
    }

    async Task Begin(FarmDuel duel)
    {
        var (own, store) = (FarmService.Inst.Data.PetId, DataMgr.Inst);
        var (_, other) = await FarmService.Inst.RequestDeportationStart(duel.Thief);
        if (!IsOpen) return;
        // Whose pet has gone meanwhile leaves without a fight.
        if (other is not { PetId: > 0 } || own == 0)
        {
            Close();
            return;
        }
        Show(Comps.mFarmPvpStartInfoCompsLeft, own, UserService.Inst.PlayerData.BaseData, store.GetPetFightPower(own), false);
        Show(Comps.mFarmPvpStartInfoCompsRight, other.PetId, other.BaseData, store.GetPetFightPower(other.PetId, other.PetLevel, other.Stats), true);
        Comps.mDAnimPanel.Node.SetActive(true);
        Comps.mDAnimPanel.Restart();
        await Tasks.DelayUnscaled(pause);
        if (!IsOpen) return;
        var battle = new FarmBatteData(own, all.ToDictionary(type => type, type => store.GetFarmStatsValue(own, type)), other.PetId, all.ToDictionary(type => type, type => store.GetFarmStatsValue(other.PetId, type, other.PetLevel, other.Stats)));
        await BattleFarmPvpMgr.Made.EnterFarmBattle(battle, other);
        if (IsOpen) Close();
    }

    static void Show(FarmPvpStartInfoComps side, int petId, PlayerBaseData owner, BigInteger power, bool isTurned)
    {
        TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbPet.Get(petId).UnitStyleId).SetSpine(side.mSpinePet, flipX: isTurned);
        side.mTmpName.Value = Text.Escape(UIHelper.GetShowName(owner));
        side.mTmpPower.Value = BigIntegerFormatter.AAFormat(power);
    }
}

/// <summary>Over the duel: both sides, the clock, and the way out.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UIFarmPvp : UIWindow<UIFarmPvpComps>
{
    public sealed record Args(int PetId, S2CDeportationStart Rival) : WindowArgs<UIFarmPvp>;

    static readonly Vector2 fullBar = new(252, 40);

    protected override void OnCreate() => Comps.mBtnExit.onClick = () => BattleFarmPvpMgr.Inst.ExitBattle();

    protected override void OnRefresh()
    {
        Listen<FarmBattleTimeUpdateEvent>(e => ShowTime(e.ReaminningTime));
        var (own, store) = (UserService.Inst.PlayerData.BaseData, DataMgr.Inst);
        var (pet, other) = Given<Args>()!;
        Comps.mTmpLeftName.Value = Comps.mTmpBottomLeftName.Value = Text.Escape(UIHelper.GetShowName(own));
        Comps.mTmpRightName.Value = Comps.mTmpBottomRightName.Value = Text.Escape(UIHelper.GetShowName(other.BaseData));
        UIHelper.RefreshShowHead(Comps.mPlayerHeadCompsLeft, own.HeadId, own.HeadBoxId);
        UIHelper.RefreshShowHead(Comps.mPlayerHeadCompsRight, other.BaseData.HeadId, other.BaseData.HeadBoxId);
        UIHelper.RefreshTitle(Comps.mImgTitleLeft, own.TitleId);
        UIHelper.RefreshTitle(Comps.mImgTitleRight, other.BaseData.TitleId);
        Comps.mTmpLeftPower.Value = BigIntegerFormatter.AAFormat(store.GetPetFightPower(pet));
        Comps.mTmpRightPower.Value = BigIntegerFormatter.AAFormat(store.GetPetFightPower(other.PetId, other.PetLevel, other.Stats));
        ShowTime(TableMgr.Tables.TbCommon.Data.DeportationTime);
        RefreshHpBar(true, 1);
        RefreshHpBar(false, 1);
    }

    void ShowTime(float seconds) => Comps.mTmpBattleTime.Value = Math.Ceiling(seconds).ToString("0", System.Globalization.CultureInfo.InvariantCulture);

    public void RefreshHpBar(bool isLeft, float ratio) => (isLeft ? Comps.mRectLeftHp : Comps.mRectRightHp).SizeDelta = fullBar with { X = fullBar.X * ratio };
}

/// <summary>The plot's window hears of it when the player has seen it.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmPvpResult : UIWindow<UIFarmPvpResultComps>
{
    public sealed record Args(bool IsWin) : WindowArgs<UIFarmPvpResult>;

    protected override bool IsSeeThrough => true;

    bool IsWin => Given<Args>()!.IsWin;

    protected override void OnCreate() => Comps.mBtnWin.onClick = Comps.mBtnFail.onClick = () =>
    {
        FarmDeportationResultEvent.SendEventMessage(IsWin);
        Close();
    };

    protected override void OnRefresh()
    {
        Comps.mTransWin.SetActive(IsWin);
        Comps.mTransFail.SetActive(!IsWin);
        SounndPlayEvent.SendEventMessage(IsWin ? SoundType.CommonEnhanceAll : SoundType.CommonTouchDisable);
    }
}
