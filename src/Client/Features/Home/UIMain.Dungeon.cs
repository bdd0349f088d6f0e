namespace Halvost.UI;

// In a dungeon: its name, the time, its rules, and what is left of the enemy.
public sealed partial class UIMain
{
    /// <summary>In the dream: the chest that was fought for last.</summary>
    int lastDungeonStageIndex;

    void SwitchStageUI(StageType type)
    {
        var isMain = type == StageType.Main;
        var inGroups = !isMain && Dungeon.Of(type).EnemiesInWave > 1;
        Comps.mTransMainStage.SetActive(isMain);
        Comps.mTransDungeonStage.SetActive(!isMain && !inGroups);
        Comps.mTransRelicStage.SetActive(inGroups);
        Comps.mTransStageTimer.SetActive(!isMain);
        Comps.mImgDungeonIcon.Node.SetActive(!isMain);
        Comps.mTransTraitChest.SetActive(type == StageType.Trait);
        ShowBomb();
    }

    void RefreshDungeon(UpdateStageInfoEvent e)
    {
        var (row, dungeon) = (TableMgr.Tables.TbDungeonEnter.Get(e.StageType), Dungeon.Of(e.StageType));
        var name = L10nHelper.Text(row.Name);
        SpriteLoadHelper.LoadSprite(Comps.mImgDungeonIcon, row.FlagPath);
        if (e.RemainningTime >= 0) Comps.mTmpStageTime.Value = TimeHelper.Seconds2ClockTime(e.RemainningTime);
        if (dungeon.EnemiesInWave > 1)
        {
            Comps.mTmpRelicStageTitle.Write($"{name} {e.CurrentStageId}");
            Comps.mTmpRelicStageWave.Write($"{e.CurrentStageWaveIndex}/{dungeon.Waves(e.CurrentStageId)}");
            return;
        }
        // The day's rules may be others by now.
        StageEffectComps.Show(Comps.mStageEffectCompsTagsList, BattleMgr.Exists && BattleMgr.Inst.Stage is DungeonStage ? BattleMgr.Inst.Data.StageEffects : DataMgr.GetStageEffects(e.StageType, e.CurrentStageId));
        if (e.StageType == StageType.Trait)
        {
            Comps.mTmpDungeonStageTitle.Value = name;
            RefreshTraitChest(e.CurrentStageWaveIndex, e.Progress);
            return;
        }
        Comps.mTmpDungeonStageTitle.Write($"{name} {e.CurrentStageId}");
        RefreshDungeonProgess(e.Progress, false);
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
