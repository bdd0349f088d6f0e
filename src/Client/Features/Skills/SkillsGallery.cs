namespace Halvost.UI;

/// <summary>Skills, by how many of them the player has.</summary>
static class SkillsGallery
{
    /// <summary>The page as the tab bar opens it.</summary>
    /// <param name="owned">How many of the listed ones, from the first on.</param>
    static async Task<UISkills> Open(int owned, int slots, params int[] worn)
    {
        var skills = TableMgr.Tables.TbSkill.DataList.FindAll(skill => skill.Valid);
        await MainGallery.Open(login =>
        {
            login.SkillData = new() { SkillSiteCount = slots };
            for (var i = 0; i < 6; i++) login.SkillData.UsingSkillIds.Add(i < worn.Length ? skills[worn[i]].Id : 0);
            for (var i = 0; i < owned; i++)
            {
                login.SkillData.SkillsLevel[skills[i].Id] = i == 0 ? 100 : 1 + (owned - i) * 2;
                GalleryPlayer.SetProp(login, PropsType.Skill, i % 3 == 0 ? 24 : i % 4, skills[i].Id);
            }
        });
        GalleryPlayer.Answer<C2SUsingSkillsUpdate>(_ => new S2CUsingSkillsUpdate());
        GalleryPlayer.Answer<C2SSkillUpgrade>(request =>
        {
            var reply = new S2CSkillUpgrade();
            foreach (var skill in skills)
                if (request.Id == 0 ? DataMgr.Inst.CheckSkillCanUpgrade(skill.Id) : skill.Id == request.Id) reply.SkillsLevel[skill.Id] = DataMgr.Inst.GetSkillLevel(skill.Id) + 1;
            return reply;
        });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, UISlimeTab.Skills);
        return await GalleryPlayer.Sees<UISkills>();
    }

    static Task<UISkills> Middle() => Open(14, 5, 12, 9, 2, 3, 10);

    [GalleryEntry("skills", Seconds = 0.4)]
    static Task Skills(GalleryStage stage) => Middle();

    /// <summary>One skill and one place.</summary>
    [GalleryEntry("skills-new", Seconds = 0.4)]
    static Task New(GalleryStage stage) => Open(1, 1);

    [GalleryEntry("skills-pick", Seconds = 0.4)]
    static async Task Pick(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mPropCompsskillList[4].mOBtnUp.Node);
    }

    [GalleryEntry("skills-strategy", Seconds = 0.4)]
    static async Task Strategy(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mSkillStrategyNumCompsActiveStrategyList[0].mBtnRarity.Node);
    }

    [GalleryEntry("skills-upgraded", Seconds = 1)]
    static async Task Upgraded(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mBtnUpgradeAll.Node);
    }

    static async Task Info(int index, bool onlyShow)
    {
        await Middle();
        await UniWindowHelper.OpenWindowAsync(new UISkillInfo.Args(DataMgr.Inst.Skills.Listed[index], onlyShow));
    }

    [GalleryEntry("skill-info", Seconds = 0.5)]
    static Task InfoOwned(GalleryStage stage) => Info(3, false);

    [GalleryEntry("skill-info-locked", Seconds = 0.5)]
    static Task InfoLocked(GalleryStage stage) => Info(16, false);

    [GalleryEntry("skill-info-top", Seconds = 0.5)]
    static Task InfoTop(GalleryStage stage) => Info(0, true);

    [GalleryEntry("skill-strategies", Seconds = 0.5)]
    static async Task Strategies(GalleryStage stage)
    {
        await Middle();
        await UniWindowHelper.OpenWindowAsync<UISkillStrategy>();
        await Tasks.Delay(0.4);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UISkillStrategy>()!.Comps.mSkillStrategyCompsStrategyList[1].mTmpName.Node);
    }

    [GalleryEntry("line-ups", Seconds = 0.4)]
    static async Task LineUps(GalleryStage stage)
    {
        await Middle();
        await UniWindowHelper.OpenWindowAsync<UIStrategyRecommend>();
    }

    [GalleryEntry("line-ups-family", Seconds = 0.4)]
    static async Task LineUpFamily(GalleryStage stage)
    {
        await LineUps(stage);
        var window = UniWindowHelper.GetWindow<UIStrategyRecommend>()!.Comps;
        await Tasks.NextFrame();
        await GalleryFinger.Tap(window.mBtnLevelList[3].Node);
        await Tasks.NextFrame();
        await GalleryFinger.Tap(window.mStrategyRecCompsStrategyList[1].mSkillStrategyNumCompsActiveStrategyList[0].mBtnRarity.Node);
    }
}
