namespace Halvost.UI;

/// <summary>The dungeons: the way in, the fight, and what it brings.</summary>
static class StagesGallery
{
    /// <summary>Somebody who has won some levels of three dungeons.</summary>
    static async Task<UIDungeons> Open(Action<S2CServerLogin>? change = null)
    {
        await MainGallery.Open(login =>
        {
            var won = login.StageData.MaxPassedStageIds;
            (won[(int)StageType.Gem], won[(int)StageType.Coin], won[(int)StageType.Relic]) = (4, 3, 0);
            login.StageData.TraitStageMaxDamage = "0";
            GalleryPlayer.SetProp(login, PropsType.GemKey, 3);
            change?.Invoke(login);
        });
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Stage, -1);
        return await GalleryPlayer.Sees<UIDungeons>(0);
    }

    static async Task<UIDungeonInfo> Info(StageType type, int level, Action<S2CServerLogin>? change = null)
    {
        await Open(change);
        DataMgr.Inst.SelectStageId(type, level);
        return (UIDungeonInfo)(await UniWindowHelper.OpenWindowAsync(new UIDungeonInfo.Args(TableMgr.Tables.TbDungeonEnter.Get(type))))!;
    }

    [GalleryEntry("dungeons", Seconds = 0.5)]
    static Task Page(GalleryStage stage) => Open();

    /// <summary>Only the first is open, and today's visits are over.</summary>
    [GalleryEntry("dungeons-new", Seconds = 0.5)]
    static Task New(GalleryStage stage) => Open(login =>
    {
        foreach (var system in (SystemUnLockType[])[SystemUnLockType.CoinStage, SystemUnLockType.RelicStage, SystemUnLockType.TraitStage])
            login.SystemUnlockData.UnlockedSystems.Remove((int)system);
        login.StageData.StagePassNumDaily[(int)StageType.Gem] = 2;
        GalleryPlayer.SetProp(login, PropsType.GemKey, 0);
    });

    [GalleryEntry("dungeon-info", Seconds = 0.5)]
    static Task First(GalleryStage stage) => Info(StageType.Gem, 5);

    [GalleryEntry("dungeon-info-won", Seconds = 0.5)]
    static async Task Won(GalleryStage stage)
    {
        var window = await Info(StageType.Coin, 2);
        await Tasks.Delay(0.3);
        window.Comps.mStageEffectCompsTagsList[0].mBtnBg.onClick!();
    }

    [GalleryEntry("dungeon-info-last", Seconds = 0.5)]
    static Task Last(GalleryStage stage) => Info(StageType.Relic, 20, login => login.StageData.MaxPassedStageIds[(int)StageType.Relic] = 20);

    [GalleryEntry("dungeon-info-dream", Seconds = 0.5)]
    static Task Dream(GalleryStage stage) => Info(StageType.Trait, 1, login =>
    {
        login.StageData.MaxPassedStageIds[(int)StageType.Trait] = 7;
        login.StageData.TraitStageMaxDamage = "48210000";
        login.StageData.TraitEffects.Add([2, 5]);
    });

    /// <summary>In the middle of a fight, with the first skills and pets of the tables.</summary>
    static async Task Fight(StageType type, int level, params int[] effects)
    {
        var tables = TableMgr.Tables;
        await Open(login =>
        {
            login.SkillData = new() { UsingSkillIds = { tables.TbSkill.DataList.Take(5).Select(skill => skill.Id) } };
            login.PetData = new() { UsingPetIds = { tables.TbPet.DataList.Take(4).Select(pet => pet.Id), 0 } };
            foreach (var id in login.SkillData.UsingSkillIds) login.SkillData.SkillsLevel[id] = 1;
            foreach (var id in login.PetData.UsingPetIds.Where(id => id != 0)) login.PetData.PetsLevel[id] = 1;
        });
        EnterDungeonEvent.SendEventMessage(type, level, effects);
    }

    [GalleryEntry("dungeon-gem", Seconds = 3)]
    static Task Gem(GalleryStage stage) => Fight(StageType.Gem, 12, 2);

    [GalleryEntry("dungeon-family", Seconds = 0.5)]
    static async Task Family(GalleryStage stage)
    {
        await Fight(StageType.Gem, 12, 2);
        await Tasks.Delay(0.5);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIDungeons>()!.Comps.mSkillStrategyNumCompsPetStrategyList[0].mBtnRarity.Node);
    }

    [GalleryEntry("dungeon-coin", Seconds = 2.5)]
    static Task Coin(GalleryStage stage) => Fight(StageType.Coin, 4, 5);

    [GalleryEntry("dungeon-relic", Seconds = 2.5)]
    static Task Relic(GalleryStage stage) => Fight(StageType.Relic, 2);

    [GalleryEntry("dungeon-dream", Seconds = 8)]
    static Task DreamFight(GalleryStage stage) => Fight(StageType.Trait, 1, 2, 7);

    /// <summary>The boss of the dream awake, with little left of one of his lives.</summary>
    [GalleryEntry("film-dream", Seconds = 0.1)]
    static async Task DreamFilm(GalleryStage stage)
    {
        await Fight(StageType.Trait, 1, 2, 7);
        await Tasks.WaitUntil(() => BattleMgr.Inst.Stage is TraitStage && BattleMgr.Inst.Updater.LogicTickPassTime > 7);
        var (units, boss) = (BattleMgr.Inst.Units, BattleMgr.Inst.Units.CurEnemies[0]);
        units.DoUnitDeltaHp(units.Leader!, boss, new(boss.GetStats(StatsType.HP) / 10 - boss.CurHp, DeltaHpType.NormalAtk, IsFinal: true));
        stage.Roll();
        await Tasks.Delay(0.5);
        units.DoUnitDeltaHp(units.Leader!, boss, new(-boss.CurHp - boss.GetStats(StatsType.HP) / 8, DeltaHpType.Skill, IsFinal: true, IsCrit: true));
    }

    /// <summary>Some seconds have gone by.</summary>
    static async Task Question(bool isMain)
    {
        if (isMain) await MainGallery.Open(login => login.StageData.CurMainStageWaveIndex = TableMgr.Tables.TbMainStage.Get(login.StageData.CurMainStageId).WaveCount);
        else await Fight(StageType.Gem, 12, 2);
        await Tasks.Delay(0.5);
        await UniWindowHelper.OpenWindowAsync(new UIContinueBoss.Args(isMain, 1000));
    }

    [GalleryEntry("boss-continue", Seconds = 3.5)]
    static Task Continue(GalleryStage stage) => Question(isMain: true);

    [GalleryEntry("dungeon-continue", Seconds = 0.5)]
    static Task More(GalleryStage stage) => Question(isMain: false);

    [GalleryEntry("boss-advice", Seconds = 0.5)]
    static async Task Advice(GalleryStage stage)
    {
        await MainGallery.Open();
        WindowPopupMgr.Inst.PushWindow<UIStageFailedTips>();
    }

    /// <summary>From the last blow to what it brings.</summary>
    [GalleryEntry("dungeon-won", Seconds = 5)]
    static async Task Victory(GalleryStage stage)
    {
        var gold = TableMgr.Tables.TbGoldStage.Get(2).ClearReward;
        GalleryPlayer.Answer<C2SSettleDungeon>(_ => new S2CSettleDungeon { StageData = StageService.Inst.StageData, DropDatas = { new DeltaProps { Id = gold.DropsId, Num = $"{gold.Num}" }, Item(PropsType.Gem, 100) } });
        await Fight(StageType.Coin, 2, 7);
        await Tasks.WaitUntil(() => BattleMgr.Inst.Stage is CoinStage && BattleMgr.Inst.Units.CurEnemies is [var boss] && boss.CurHp * 3 < boss.GetStats(StatsType.HP));
        stage.Roll();
    }

    /// <summary>What it brings, on its way to the counts at the top.</summary>
    [GalleryEntry("film-dungeon-won", Seconds = 0.1)]
    static async Task VictoryFilm(GalleryStage stage)
    {
        await Victory(stage);
        var rewards = await GalleryPlayer.Sees<UIDungeonRewards>();
        await Tasks.Delay(1);
        await GalleryFinger.Tap(rewards.Comps.mOBtnConfirm.Node);
    }

    static DeltaProps Item(PropsType type, BigInteger number) => new() { Id = TableMgr.Tables.TbProps.Get(type, 0)!.Id, Num = $"{number}" };

    [GalleryEntry("dungeon-rewards", Seconds = 1.6)]
    static async Task Rewards(GalleryStage stage)
    {
        await Open();
        QuitDungeonEvent.SendEventMessage(StageType.Coin, 3, [Item(PropsType.Gold, 207_600), Item(PropsType.Gem, 50), Item(PropsType.WeaponEnhanceScroll, 3), Item(PropsType.RingEnhanceScroll, 1)], 0);
    }
}
