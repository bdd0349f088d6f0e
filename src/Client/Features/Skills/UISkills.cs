using System.Globalization;
using Cfg;
using Cfg.Battle;
using Halvost.Rules;

namespace Halvost.UI;

/// <summary>
/// The player's skills: what the leader uses, and all there are. It draws what the data store has; the store changes it.
/// User data: whether the page around it has just opened.
/// </summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed partial class UISkills : UIWindow<UISkillsComps>, IGuideTargets
{
    const int LevelText = 10001, AllOwnedText = 420008, SummonPage = 10;
    const string AdviceWindow = "UIStrategyRecommend";

    static DataMgr Store => DataMgr.Inst;

    /// <summary>In the order of the table.</summary>
    internal static List<CfgSkill> Listed => TableMgr.Tables.TbSkill.DataList.FindAll(skill => skill.Valid);

    protected override void OnCreate()
    {
        Comps.mOBtnCancelUp.onClick = CancelPick;
        Comps.mBtnCancel.onClick = CancelPick;
        Comps.mOBtnCloseInfo.onClick = () => Comps.mTransStrategyInfoPanel.SetActive(false);
        Comps.mBtnSummon.onClick = OnSummon;
        Comps.mBtnStrategy.onClick = () => UniWindowHelper.OpenWindowAsync<UISkillStrategy>();
        Comps.mBtnRecommend.onClick = () => UniWindowHelper.OpenWindowAsync(AdviceWindow);
        Comps.mBtnUpgradeAll.onClick = () => UpgradeAll().Forget();
    }

    protected override void OnRefresh()
    {
        Listen<SkillSiteCountUpdateEvent>(_ => RefreshSlots());
        Listen<SkillUpgradeEvent>(_ => RefreshAll());
        Listen<SkillUnlockEvent>(_ => RefreshAll());
        // The stats follow the levels.
        Listen<SkillStatsEnhanceUpdateEvent>(_ => RefreshOwnedEffect());
        Listen<PropsNumUpdateEvent>(e =>
        {
            if (e.Cfg.Type == PropsType.Skill) RefreshList();
        });
        Listen<UsingSkillChangeEvent>(e =>
        {
            RefreshAll();
            if (e.SkillId != 0) FlyStrategyIcon(e.Index, e.SkillId);
        });
        Listen<UISkillInfoEquipEvent>(OnEquip);
        Listen<SystemUnLockChange>(_ => ShowRecommend());
        this.BindRedDot(RedDotMgr.SlimeSkillUpgradeAll, Comps.mRedPointCompsItemRedPoint);
        ShowRecommend();
        if (UserData is true) Comps.mDAnimPanel.Restart();
        RefreshAll();
    }

    protected override void OnClose()
    {
        CancelPick();
        Tween.Kill(Comps.mImgFloatStrategyIcon.Node);
        Comps.mImgFloatStrategyIcon.Node.SetActive(false);
        Comps.mTransStrategyInfoPanel.SetActive(false);
    }

    void ShowRecommend() => Comps.mBtnRecommend.Node.SetActive(
        UniWindowHelper.FindType(AdviceWindow) is not null && !SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Recommend));

    void RefreshAll()
    {
        RefreshSlots();
        RefreshList();
        RefreshStrategies();
        RefreshOwnedEffect();
    }

    void RefreshOwnedEffect() =>
        Comps.mTmpOwnedEffect.Value = string.Format(CultureInfo.InvariantCulture, L10nHelper.GetLanguage(AllOwnedText) ?? "",
            BigIntegerFormatter.AAFormatPercent(Store.GetStatSystemTotalAddition(StatsSystem.Skills, StatsType.ATK, isRatio: true)) + "%");

    // ---- every skill ----

    void RefreshList()
    {
        var skills = Listed;
        for (var i = 0; i < Comps.mPropCompsskillList.Count; i++)
        {
            var cell = Comps.mPropCompsskillList[i];
            cell.Root.SetActive(i < skills.Count);
            if (i >= skills.Count) continue;
            var (skill, isUsing) = (skills[i], Store.IsSkillUsing(skills[i].Id));
            FillCell(cell, skill, isUsing);
            cell.SetUsingTgl(isUsing);
            cell.mBtnEquip.onClick = () => OpenInfo(skill);
            cell.mOBtnUp.onClick = () => OnSwitchSkill(isDown: false, skill.Id);
            cell.mOBtnDown.onClick = () => OnSwitchSkill(isDown: true, skill.Id);
        }
    }

    static void FillCell(PropComps cell, CfgSkill skill, bool isUsing)
    {
        cell.InitIcon(skill.IconPath);
        if (TableMgr.Tables.TbSkillStrategy.GetOrDefault(skill.StrategyType) is { } strategy) cell.InitStrategyIcon(strategy.IconPath);
        cell.InitData(PropsType.Skill, Store.IsSkillOwned(skill.Id), isUsing, skill.Rarity, Store.GetSkillLevel(skill.Id), Store.GetSkillNum(skill.Id));
    }

    static void OpenInfo(CfgSkill skill) => UniWindowHelper.OpenWindowAsync<UISkillInfo>(skill, false);

    /// <summary>The cell of the owned skill with the highest number, for who is to be shown one.</summary>
    public PropComps? GetBestSkillPropComps()
    {
        var skills = Listed;
        var best = -1;
        for (var i = 0; i < Math.Min(skills.Count, Comps.mPropCompsskillList.Count); i++)
            if (Store.IsSkillOwned(skills[i].Id) && (best < 0 || skills[i].Id > skills[best].Id)) best = i;
        return best < 0 ? null : Comps.mPropCompsskillList[best];
    }

    /// <summary>The best skill for who wears none yet; nobody has to be led to take one off.</summary>
    public Node? FindTarget(GuidePlace place)
    {
        if (place != GuidePlace.BestSkill || Listed.Exists(skill => Store.IsSkillUsing(skill.Id)) || GetBestSkillPropComps() is not { } best) return null;
        Comps.mSRectSkills.CenterOn(best.Root);
        return best.mBtnEquip.Node;
    }

    // ---- buttons ----

    static void OnSummon()
    {
        // Leads to the shop, which closes this page; before there is one, the tab bar says so.
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Shop, SummonPage);
    }

    async Task UpgradeAll()
    {
        if (!Store.HasSkillCanUpgrade()) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhanceAll, 256, false);
        var old = Store.Data.SkillData.SkillsLevel.ToDictionary();
        await Store.UpgradeAllSkillLevelToMax();
        var risen = new Dictionary<int, (int Old, int New)>();
        foreach (var (id, level) in Store.Data.SkillData.SkillsLevel)
            if (old.GetValueOrDefault(id) < level) risen[id] = (old.GetValueOrDefault(id), level);
        if (risen.Count > 0) _ = UniWindowHelper.OpenWindowAsync<UIPropUpGradle>(PropsType.Skill, risen);
    }
}
