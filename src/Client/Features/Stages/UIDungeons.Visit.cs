namespace Halvost.UI;

// While a dungeon is fought in the main battle.
public sealed partial class UIDungeons
{
    const int FightFirstText = 5024016;
    const double CoinSeconds = 0.4;

    EnterDungeonEvent? visit;
    float lastCoinStageProgress = 1;

    /// <summary>For whoever wants to go elsewhere meanwhile.</summary>
    internal static void SendFightFirstTips() => ShowCommonTipsEvent.SendEventMessage(FightFirstText);

    void OnEnter(EnterDungeonEvent e)
    {
        // A second visit takes the place of the first.
        ReleaseScene();
        ShowVisit(e);
        UniWindowHelper.CloseWindow<UIMainTab>();
    }

    void OnQuit(QuitDungeonEvent e)
    {
        ReleaseScene();
        ShowVisit(null);
        if (!UniWindowHelper.HasWindow<UIMainTab>()) UniWindowHelper.OpenWindowAsync<UIMainTab>();
        RefreshPage();
        // Whoever has no visit left has nothing to do there.
        var next = curCfgDungeonEnter is { } door && DataMgr.Inst.GetDungeonEntries(door.Type) > 0 ? new UIDungeonInfo.Args(door) : null;
        if (e.Won)
        {
            if (e.StageType == StageType.Trait) WindowPopupMgr.Inst.PushWindow(new UITraitSettlement.Args(e.StageId, e.SCDrops, e.TraitDamage));
            else WindowPopupMgr.Inst.PushWindow(new UIDungeonRewards.Args(UIDungeonRewards.RewardsType.Dungeon, e.SCDrops));
        }
        if (next is not null) WindowPopupMgr.Inst.PushWindow(next);
    }

    /// <param name="e">None: the page.</param>
    void ShowVisit(EnterDungeonEvent? e)
    {
        visit = e;
        Comps.mTransPage.SetActive(e is null);
        Comps.mTransChallenging.SetActive(e is not null);
        Comps.mTransStrategyInfoPanel.SetActive(false);
        // Battle and skills stay in sight and in reach.
        SetFullScreen(e is null);
        Tween.Kill(Comps.mTmpCoinStageNum);
        (Comps.mTmpCoinStageNum.Value, lastCoinStageProgress) = ("", 1);
        if (e is null || TableMgr.Tables.TbDungeonEnter.GetOrDefault(e.StageType) is not { } row) return;
        SpriteLoadHelper.LoadSprite(Comps.mImgCurCover, row.CoverPath);
        Comps.mTmpCurTitle.Value = L10nHelper.Text(row.Name);
        Comps.mTmpCurDesc.Value = L10nHelper.Text(row.Desc);
        Comps.mTransCoinStageTips.SetActive(e.StageType == StageType.Coin);
        Comps.ShowUsedFamilies();
    }

    /// <summary>The window that asked for the visit has loaded its scene.</summary>
    void ReleaseScene()
    {
        if (visit is { } last) AssetMgr.Inst.ReleaseAssets(AssetMgr.GetStageSceneAssetPaths(last.StageType, last.StageId)?.Distinct());
        visit = null;
    }

    // ---- gold, as the boss loses it ----

    void OnStageInfo(UpdateStageInfoEvent e)
    {
        if (e is not { StageType: StageType.Coin, Progress: >= 0 } || visit is null) return;
        var isFirst = e.CurrentStageId > StageService.Inst.GetMaxStageId(StageType.Coin, 0);
        var all = Dungeon.Of(StageType.Coin).Rewards(e.CurrentStageId, isFirst).Find(reward => TableMgr.Tables.TbProps.Get(reward.DropsId).Type == PropsType.Gold)?.Num ?? 0;
        Tween.Kill(Comps.mTmpCoinStageNum);
        Tween.Values(lastCoinStageProgress, e.Progress, CoinSeconds, (float left) => Comps.mTmpCoinStageNum.Value = BigIntegerFormatter.AAFormat((BigInteger)MathF.Round((1 - left) * 10000) * all / 10000))
            .SetEase(Ease.Linear).SetId(Comps.mTmpCoinStageNum);
        lastCoinStageProgress = e.Progress;
    }
}

public sealed partial class UIDungeonsComps : IFamilyPanel;
