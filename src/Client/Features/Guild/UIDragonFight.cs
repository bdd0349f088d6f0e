using System.Globalization;
using Cfg;
using Halvost.Battle;

namespace Halvost.UI;

public sealed partial class UIDragonFightComps : IFamilyBubble;

/// <summary>Over the running fight: the dragon's life, the time, the player's skills and families, speed, and the way out.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIDragonFight : UIWindow<UIDragonFightComps>
{
    const int NameText = 730002, LevelText = 730004, ResetText = 730008;
    const double BarSeconds = 0.2;

    BattleDragonData Data => (BattleDragonData)UserData!;

    protected override void OnCreate()
    {
        Comps.mBtnSpeedUp.onClick += () =>
        {
            BattleSpeedChangeEvent.SendEventMessage(BattleDragonFightMgr.Inst.NextSpeed);
            ShowSpeed(BattleDragonFightMgr.Inst.SpeedUpNum);
        };
        Comps.mBtnQuit.onClick += () => BattleDragonFightMgr.Inst.ExitBattle();
    }

    protected override void OnRefresh()
    {
        Listen<BattleUnitDoDeltaHpEvent>(e =>
        {
            if (e is { BattleType: BattleType.DragonFight, Sufferer: Enemy dragon }) MoveBar(BattleDragonFightMgr.HpRatio(dragon));
        });
        Listen<DragonFightBattleInfoUpdate>(OnInfo);
        ShowLevel();
        StageEffectComps.Show(Comps.mStageEffectCompsTagsList, BattleDragonFightMgr.GetStageEffects(Data));
        Comps.mSkillBtnsCompsSkillBtns.RefreshSkillBtns(BattleDragonFightMgr.Inst.ServiceMgr);
        CountDown();
        var skills = Fill(Comps.mSkillStrategyNumCompsSkillStrategyList, DataMgr.Inst.Skills, RarityType.Legendary);
        var pets = Fill(Comps.mSkillStrategyNumCompsPetStrategyList, DataMgr.Inst.Pets, RarityType.Uncommon);
        Comps.mHGroupSkills.Node.SetActive(skills > 0);
        Comps.mHGroupPets.Node.SetActive(pets > 0);
        Comps.mTmpNoStrategy.Node.SetActive(skills + pets == 0);
        Comps.mTransStrategyInfoPanel.SetActive(false);
    }

    protected override void OnUpdate() => Comps.mSkillBtnsCompsSkillBtns.SkillBtnsUpdate();

    static string Words(int text) => L10nHelper.GetLanguage(text) ?? "";

    void ShowLevel() => Comps.mTmpDragonLevel.Value = $"{Words(NameText)} {string.Format(CultureInfo.InvariantCulture, Words(LevelText), Data.DragonLevel)}";

    void ShowSpeed(int number)
    {
        Comps.mTransSpeedUpX1.SetActive(number == 1);
        Comps.mTransSpeedUpX2.SetActive(number == 2);
        Comps.mTransSpeedUpX3.SetActive(number == 3);
    }

    void CountDown()
    {
        var text = Comps.mTmpRemainingTime;
        Tween.Kill(text);
        AtClose(() => Tween.Kill(text));
        var left = (int)((DragonFightService.Inst.DragonFightData?.RefreshTime ?? 0) - TimeHelper.GetTimeStamp());
        text.Node.SetActive(left > 0);
        if (left > 0) Tween.Countdown(left, rest => text.Value = $"{Words(ResetText)} {TimeHelper.Seconds2MaxUnit(rest)}").SetId(text);
    }

    int Fill(IReadOnlyList<SkillStrategyNumComps> cells, Loadout kind, RarityType frame)
    {
        var next = 0;
        foreach (var (family, points) in kind.UsedFamilies.Take(cells.Count))
        {
            var cell = cells[next++];
            cell.Show(family, points, frame);
            cell.mBtnRarity.onClick = () => Comps.ShowFamily(cell.mImgIcon, family, points, kind, kind.IsUsing);
        }
        for (var i = next; i < cells.Count; i++) cells[i].Root.SetActive(false);
        return next;
    }

    // ---- what is left of the dragon ----

    void OnInfo(DragonFightBattleInfoUpdate e)
    {
        Comps.mTmpTime.Value = TimeHelper.Seconds2ClockTime((int)e.ReaminningTime);
        if (e.HpRatio < 0) return;
        ShowLevel();
        if (e.IsInit)
        {
            ShowSpeed(BattleDragonFightMgr.Inst.SpeedUpNum);
            JumpBar(e.HpRatio);
            Comps.mImgHpMaskBar.Color = Color.White.WithAlpha(0);
            return;
        }
        // It gets up again: a flash over the empty bar, which the next blow shows full.
        var flash = Comps.mImgHpMaskBar;
        Tween.Kill(flash);
        flash.Color = Color.White;
        flash.DoFade(0, BarSeconds).SetDelay(BarSeconds).SetEase(Ease.Linear);
        Tween.Kill(Comps.mTmpDragonLevel.Node);
        Comps.mTmpDragonLevel.Node.LocalScale = new(1.4f);
        Comps.mTmpDragonLevel.Node.DoScale(1, 0.35).SetEase(Ease.OutBack);
        UniSoundHelper.PlayMoment("BossDeath", SoundGroupType.BattleStress);
    }

    void JumpBar(float ratio)
    {
        Tween.Kill(Comps.mSliderHpBar);
        Tween.Kill(Comps.mSliderHpDeltaHpBar);
        Comps.mSliderHpBar.Value = Comps.mSliderHpDeltaHpBar.Value = ratio;
    }

    void MoveBar(float ratio)
    {
        if (ratio > Comps.mSliderHpBar.Value) JumpBar(ratio);
        Comps.mSliderHpBar.DoValue(ratio, BarSeconds).SetEase(Ease.Linear);
        Comps.mSliderHpDeltaHpBar.DoValue(ratio, BarSeconds).SetDelay(BarSeconds).SetEase(Ease.Linear);
    }
}
