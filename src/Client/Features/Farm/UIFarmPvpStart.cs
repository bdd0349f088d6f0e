namespace Halvost.UI;

/// <summary>Shows both pets, and begins the duel.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmPvpStart : UIWindow<UIFarmPvpStartComps>
{
    public sealed record Args(FarmDuel Duel) : WindowArgs<UIFarmPvpStart>;

    static readonly StatsType[] all = Enum.GetValues<StatsType>();

    protected override bool IsSeeThrough => true;

    protected override void OnRefresh()
    {
        Comps.mTransroot.SetActive(false);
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
        Comps.mArenaMatchCellCompsItemPlayL.Show(UserService.Inst.PlayerData.BaseData, own, store.GetPetFightPower(own), false);
        Comps.mArenaMatchCellCompsItemPlayR.Show(other.BaseData, other.PetId, store.GetPetFightPower(other.PetId, other.PetLevel, other.Stats), true);
        Comps.Play();
        await Tasks.DelayUnscaled(DuelEntrance.Seconds);
        if (!IsOpen) return;
        var battle = new FarmBatteData(own, all.ToDictionary(type => type, type => store.GetFarmStatsValue(own, type)), other.PetId, all.ToDictionary(type => type, type => store.GetFarmStatsValue(other.PetId, type, other.PetLevel, other.Stats)));
        await BattleFarmPvpMgr.Made.EnterFarmBattle(battle, other);
        if (IsOpen) Close();
    }
}

public sealed partial class UIFarmPvpStartComps : IDuelEntrance;

/// <summary>Over the duel: both sides, the clock, and the way out.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UIFarmPvp : UIWindow<UIFarmPvpComps>
{
    public sealed record Args(int PetId, S2CDeportationStart Rival) : WindowArgs<UIFarmPvp>;

    protected override void OnCreate() => Comps.mBtnExit.onClick = () => BattleFarmPvpMgr.Inst.Leave();

    protected override void OnRefresh()
    {
        Listen<FarmBattleTimeUpdateEvent>(e => Comps.ShowTime((int)Math.Ceiling(e.ReaminningTime)));
        Listen<BattleUnitDoDeltaHpEvent>(e => Comps.OnHurt(BattleType.FarmPvp, e));
        var (own, store) = (UserService.Inst.PlayerData.BaseData, DataMgr.Inst);
        var (pet, other) = Given<Args>()!;
        Comps.Begin(own, TableMgr.Tables.TbCommon.Data.DeportationTime);
        Comps.mDuelSideCompsRival.Show(other.BaseData);
        Comps.mFarmFighterCompsLeft.Show(own, pet, store.GetPetFightPower(pet), false);
        Comps.mFarmFighterCompsRight.Show(other.BaseData, other.PetId, store.GetPetFightPower(other.PetId, other.PetLevel, other.Stats), true);
    }
}

public sealed partial class UIFarmPvpComps : IDuelHeader;

public sealed partial class FarmFighterComps
{
    public void Show(PlayerBaseData owner, int petId, BigInteger power, bool isRival)
    {
        TableMgr.Tables.TbUnitStyle.Get(TableMgr.Tables.TbPet.Get(petId).UnitStyleId).SetSpine(mSpinePet, flipX: isRival);
        mTmpName.Value = Text.Escape(UIHelper.GetShowName(owner));
        mTmpPower.Value = BigIntegerFormatter.AAFormat(power);
        UIHelper.RefreshTitle(mImgTitle, owner.TitleId);
    }
}

/// <summary>The plot's window hears of it when the player has seen it.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmPvpResult : UIWindow<UIFarmPvpResultComps>
{
    public sealed record Args(bool IsWin) : WindowArgs<UIFarmPvpResult>;

    protected override bool IsSeeThrough => true;

    bool IsWin => Given<Args>()!.IsWin;

    protected override void OnCreate()
    {
        Comps.mBtnWin.Ends(End);
        Comps.mBtnFail.Ends(End);
    }

    void End()
    {
        FarmDeportationResultEvent.SendEventMessage(IsWin);
        Close();
    }

    protected override void OnRefresh()
    {
        Comps.mTransWin.SetActive(IsWin);
        Comps.mTransFail.SetActive(!IsWin);
        SounndPlayEvent.SendEventMessage(IsWin ? SoundType.CommonEnhanceAll : SoundType.CommonTouchDisable);
    }
}
