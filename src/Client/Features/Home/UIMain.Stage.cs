namespace Halvost.UI;

// Where the battle stands.
public sealed partial class UIMain
{
    const double WaveSeconds = 0.3;

    void ListenToBattle()
    {
        Listen<UpdateStageInfoEvent>(OnStageInfo);
        Listen<UIMainCutAnimEvent>(OnCut);
        Listen<StagePassedEvent>(e =>
        {
            if (e.StageType == StageType.Main) ShowOutcome(Comps.mDAnimVic);
        });
        Listen<StageFailedEvent>(e =>
        {
            if (!e.IsBoss) return;
            Comps.mTmpWhy.Value = L10nHelper.Text(e.Why);
            ShowOutcome(Comps.mDAnimFail);
        });
        Listen<EnterDungeonEvent>(_ => Comps.mTransEnters.SetActive(false));
        Listen<QuitDungeonEvent>(_ => Comps.mTransEnters.SetActive(true));
        KeepSignsInSight();
    }

    /// <summary>Neither numbers nor speech hide under the ways in.</summary>
    void KeepSignsInSight()
    {
        if (BattleMgr.Inst.ServiceMgr.GetService<IBattleSceneHelper>().Signs is not { } signs) return;
        signs.Covers.Add(Comps.mBtnAssignment.Node);
        AddAll(Comps.mBtnAdBuffer.Node.Parent!);
        foreach (var group in Comps.mTransEnters) AddAll(group);
        signs.Lids.AddRange([Comps.mBtnBoss.Node, Comps.mGroupBtnBossTips.Node, Comps.mTransStageTimer, .. Comps.mStageEffectCompsTagsList.Select(tag => tag.Root)]);
        signs.Lids.AddRange([Comps.mDAnimVic.Node, Comps.mDAnimFail.Node, Comps.mTmpOpenedName.Node, Comps.mTmpOpenedWords.Node, Comps.mItemBoomHeadCompsBoomHead.mRectWay]);
        AtClose(signs.Covers.Clear);
        AtClose(signs.Lids.Clear);

        void AddAll(Node group)
        {
            foreach (var entry in group) signs.Covers.Add(entry);
        }
    }

    void OnStageInfo(UpdateStageInfoEvent e)
    {
        SwitchStageUI(e.StageType);
        if (e.StageType != StageType.Main)
        {
            RefreshDungeon(e);
            return;
        }
        var isBoss = e.RemainningTime != -1;
        RefreshMainStageTitle(e.CurrentStageId);
        RefreshMainWaveUI(e.CurrentStageWaveIndex, e.InLoop, isBoss);
        RefreshMainBossTimer(e.RemainningTime);
        isBossFought = isBoss;
        if (isBoss) ShowBomb();
        RefreshMainBossDrops(e.CurrentStageId, isBoss);
        CheckStageScissorsIcon();
        DataMgr.Inst.CheckChapterGiftRedPoint();
    }

    void RefreshMainStageTitle(int stageId)
    {
        var row = TableMgr.Tables.TbMainStage.Get(stageId);
        Comps.mTmpStage.Write($"{L10nHelper.GetLanguage(row.Name)} {row.Chapter}-{row.Level}");
    }

    void RefreshMainWaveUI(int waveIndex, bool inLoop, bool startBoss)
    {
        Comps.mTransWave.SetActive(!inLoop && !startBoss);
        Comps.mTransReapeat.SetActive(inLoop);
        SwitchBtnBoss(inLoop);
        var nodes = Comps.mImgWaveNodes;
        var isKnown = waveIndex >= 0 && waveIndex <= nodes.Count;
        Comps.mImgWaveRatio.DoFillAmount(isKnown ? (float)waveIndex / nodes.Count : 0, WaveSeconds);
        for (var i = 0; i < nodes.Count; i++)
        {
            var lit = Templates.Sprites?.Invoke(isKnown && i <= waveIndex ? "kit/node-on" : "kit/node-off");
            if (nodes[i].Sprite == lit) continue;
            nodes[i].Sprite = lit;
            if (i != waveIndex) continue;
            Tween.Kill(nodes[i].Node);
            nodes[i].Node.LocalScale = new(1.6f);
            nodes[i].Node.DoScale(1, WaveSeconds).SetEase(Ease.OutBack);
        }
    }

    /// <param name="remaining">Seconds; -1 for no boss.</param>
    void RefreshMainBossTimer(int remaining)
    {
        Comps.mTransBossTimer.SetActive(remaining != -1);
        if (remaining == -1) return;
        var limit = TableMgr.Tables.TbCommon.Data.BossLimitTime + BattleHelper.ToInt(DataMgr.Inst.GetFinalStatsValue(StatsType.BattleTimeLimit)) / BattleHelper.One;
        var bar = Comps.mSliderBossTimer;
        Tween.Kill(bar);
        if (remaining == limit) bar.Value = 1;
        bar.DoValue((remaining - 1f) / limit, 1).SetEase(Ease.Linear);
        Comps.mTmpBossTimer.SetNumber(remaining);
    }

    void RefreshMainBossDrops(int stageId, bool isBoss)
    {
        var isNew = stageId > DataMgr.Inst.Data.MaxMainStageId;
        Comps.mTransBossDrops.SetActive(isBoss && isNew);
        if (!isNew) return;
        var drops = TableMgr.Tables.TbMainStage.Get(stageId).BossDrops;
        for (var i = 0; i < Comps.mImgBossDropsList.Count; i++)
        {
            var image = Comps.mImgBossDropsList[i];
            image.Node.SetActive(i < drops.Count);
            if (i >= drops.Count) continue;
            SpriteLoadHelper.LoadSprite(image, TableMgr.Tables.TbProps.Get(drops[i].DropsId).Icon);
            image.Node[0].Get<Text>()!.Value = "x" + BigIntegerFormatter.AAFormat(drops[i].Num);
        }
    }
}
