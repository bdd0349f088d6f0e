namespace Halvost.UI;

public sealed partial class UIDragonFightComps : IFamilyPanel, IDuelHeader;

/// <summary>Over the running fight: the dragon's life, the time, the player's skills and families, speed, and the way out.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIDragonFight : UIWindow<UIDragonFightComps>
{
    public sealed record Args(BattleDragonData Data) : WindowArgs<UIDragonFight>;

    const int ResetText = 730008;

    DuelSideComps Dragon => Comps.mDuelSideCompsRival;

    BattleDragonData Data => Given<Args>()!.Data;

    protected override void OnCreate()
    {
        Comps.mBtnSpeedUp.onClick += () =>
        {
            BattleSpeedChangeEvent.SendEventMessage(BattleDragonFightMgr.Inst.NextSpeed);
            ShowSpeed(BattleDragonFightMgr.Inst.SpeedUpNum);
        };
        Comps.mBtnQuit.onClick += () => BattleDragonFightMgr.Inst.Leave();
    }

    protected override void OnRefresh()
    {
        Listen<BattleUnitDoDeltaHpEvent>(e => Comps.OnHurt(BattleType.DragonFight, e));
        Listen<DragonFightBattleInfoUpdate>(OnInfo);
        Comps.Begin(Data.PlayerBaseData, TableMgr.Tables.TbDragonFight.Data.LimitTime);
        SpriteLoadHelper.LoadSprite(Dragon.mPlayerHeadCompsFighter.mImgHead, "icon/dragon");
        ShowLevel();
        StageEffectComps.Show(Comps.mStageEffectCompsTagsList, BattleDragonFightMgr.GetStageEffects(Data));
        Comps.mSkillBtnsCompsSkillBtns.RefreshSkillBtns(BattleDragonFightMgr.Inst.ServiceMgr);
        CountDown();
        Comps.ShowUsedFamilies();
    }

    protected override void OnUpdate() => Comps.mSkillBtnsCompsSkillBtns.SkillBtnsUpdate();

    void ShowLevel() => Dragon.mTmpName.Value = $"{L10nHelper.Text(TextId.Dragon)} {L10nHelper.Text(TextId.Level, Data.DragonLevel)}";

    void ShowSpeed(int number)
    {
        Comps.mTransSpeedUpX1.SetActive(number == 1);
        Comps.mTransSpeedUpX2.SetActive(number == 2);
        Comps.mTransSpeedUpX3.SetActive(number == 3);
    }

    void CountDown()
    {
        var text = Comps.mTmpRemainingTime;
        var end = DragonFightService.Inst.DragonFightData?.RefreshTime ?? 0;
        text.Node.SetActive(end > TimeHelper.GetTimeStamp());
        this.CountDown(text, end, left => $"{L10nHelper.Text(ResetText)} {TimeHelper.Seconds2Left(left)}");
    }

    // ---- what is left of the dragon ----

    void OnInfo(DragonFightBattleInfoUpdate e)
    {
        Comps.ShowTime((int)e.ReaminningTime);
        if (e.HpRatio < 0) return;
        ShowLevel();
        if (e.IsInit)
        {
            ShowSpeed(BattleDragonFightMgr.Inst.SpeedUpNum);
            Dragon.Bar.Begin(e.HpRatio);
            return;
        }
        // It gets up again.
        Dragon.Bar.Flash();
        var name = Dragon.mTmpName.Node;
        Tween.Kill(name);
        // It is mirrored.
        name.LocalScale = new(-1.15f, 1.15f);
        name.DoScale(new Vector2(-1, 1), 0.35).SetEase(Ease.OutBack);
    }
}
