using Cfg;
using Halvost.Battle;

namespace Halvost.UI;

/// <summary>What the player has ready for the battle that it watches: six skills, the weapon, the armour.</summary>
public sealed partial class SkillBtnsComps
{
    const int SkillSites = 6, WeaponSite = 6;

    BattleServiceMgr? serviceMgr;

    public void RefreshSkillBtns(BattleServiceMgr serviceMgr)
    {
        this.serviceMgr = serviceMgr;
        var data = DataMgr.Inst.Data;
        InitAutoUI();
        for (var i = 0; i < mBtnSkillCompsSkillList.Count; i++)
        {
            var (site, button) = (i, mBtnSkillCompsSkillList[i]);
            var system = i < SkillSites ? SystemUnLockType.Skill : i == WeaponSite ? SystemUnLockType.Weapon : SystemUnLockType.Armor;
            var isLocked = SystemUnLockMgr.Inst.CheckSystemIsLocked(system) || i < SkillSites && i >= data.SkillData.UnlockedSkillSiteCount;
            button.mOBtnLocked.Node.SetActive(isLocked);
            button.mOBtnEmpty.Node.SetActive(!isLocked);
            button.mOBtnLocked.onClick = () => OnClickedSkillLocked(site, system);
            button.mOBtnEmpty.onClick = () => OnClickedSkillEmpty(site);
        }
    }

    public void SkillBtnsUpdate() { }

    public void InitAutoUI() => mTransAutoLock.SetActive(SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Skill));

    void OnClickedSkillLocked(int site, SystemUnLockType system)
    {
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(system, out var tip)) ShowCommonTipsEvent.SendEventMessage(tip);
    }

    void OnClickedSkillEmpty(int site) => OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, site < SkillSites ? 1 : 0);
}
