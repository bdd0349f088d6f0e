namespace Halvost.UI;

// In a dungeon: its name, the time, its rules, and what is left of the enemy.
public sealed partial class UIMain
{
    /// <summary>In the dream: the chest that was fought for last.</summary>
    int lastDungeonStageIndex;

    void SwitchStageUI(StageType type)
    {
        Comps.mTransMainStage.SetActive(type == StageType.Main);
        Comps.mTransDungeonStage.SetActive(type is StageType.Gem or StageType.Coin or StageType.Trait);
        Comps.mTransRelicStage.SetActive(type == StageType.Relic);
        Comps.mTransStageTimer.SetActive(type != StageType.Main);
        for (var i = 0; i < Comps.mTransDungeonIcons.ChildCount; i++) Comps.mTransDungeonIcons[i].SetActive(i == (int)type);
        Comps.mTransTraitChest.SetActive(type == StageType.Trait);
        ShowBomb();
    }

    void RefreshDungeon(UpdateStageInfoEvent e)
    {
        var tables = TableMgr.Tables;
        var name = L10nHelper.Text(tables.TbDungeonEnter.GetOrDefault(e.StageType)?.Name ?? 0);
        if (e.RemainningTime >= 0) Comps.mTmpStageTime.Value = TimeHelper.Seconds2ClockTime(e.RemainningTime);
        switch (e.StageType)
        {
            case StageType.Gem:
                Comps.mTmpDungeonStageTitle.Write($"{name} {e.CurrentStageId}");
                RefreshDungeonEffects(tables.TbGemStage.Get(e.CurrentStageId).StageEffects);
                RefreshDungeonProgess(e.Progress, false);
                break;
            case StageType.Coin:
                Comps.mTmpDungeonStageTitle.Write($"{name} {e.CurrentStageId}");
                RefreshDungeonEffects(tables.TbGoldStage.Get(e.CurrentStageId).StageEffects);
                RefreshDungeonProgess(e.Progress, false);
                break;
            case StageType.Relic:
                Comps.mTmpRelicStageTitle.Write($"{name} {e.CurrentStageId}");
                Comps.mTmpRelicStageWave.Write($"{e.CurrentStageWaveIndex}/{tables.TbRelicStage.Data.WaveCount}");
                break;
            case StageType.Trait:
                Comps.mTmpDungeonStageTitle.Value = name;
                // The day's rules may be others by now.
                RefreshDungeonEffects(BattleMgr.Exists && BattleMgr.Inst.Stage is TraitStage ? BattleMgr.Inst.Data.StageEffects : [.. StageService.Inst.StageData.TraitEffects]);
                RefreshTraitChest(e.CurrentStageWaveIndex, e.Progress);
                break;
        }
    }

    void RefreshTraitChest(int wave, float progress)
    {
        RefreshDungeonProgess(progress, wave != 0 && wave != lastDungeonStageIndex);
        if (wave > 0 && wave == lastDungeonStageIndex) return;
        Comps.mTmpTraitStageWave.SetNumber(wave > 0 ? wave : wave + 1);
        lastDungeonStageIndex = Math.Max(wave, 0);
        if (wave <= 0) return;
        Tween.Kill(Comps.mTransTraitChest);
        Comps.mTransTraitChest.LocalScale = new(1.3f);
        Comps.mTransTraitChest.DoScale(1, 0.3).SetEase(Ease.OutBack);
    }

    void RefreshDungeonEffects(IReadOnlyList<int> ids) => StageEffectComps.Show(Comps.mStageEffectCompsTagsList, ids);

    /// <param name="progress">What is left of the enemy; -2 for a new one, other numbers below 0 change nothing.</param>
    /// <param name="flash">The next enemy has taken the place of the one that fell.</param>
    void RefreshDungeonProgess(float progress, bool flash)
    {
        var bar = new LifeBar(Comps.mSliderDungeonHpBar, Comps.mSliderDungeonDeltaHpBar, Comps.mImgTraitMaskBar);
        if (progress == -2) bar.Begin(1);
        else if (flash) bar.Flash();
        else if (progress >= 0) bar.Move(progress);
    }
}
