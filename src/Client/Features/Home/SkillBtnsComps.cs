/*
 * Runs the row of battle buttons: what stands on each site, how long a skill still works or cools
 * down, and the switch for automatic skills. RefreshSkillBtns has to come first, as it stores the
 * battle's services, which the click handlers and the auto switch read without a check. After that
 * SkillBtnsUpdate only moves the masks and turns the running and cooling layers on and off. The
 * auto choice lives in the local data and is sent to the battle by InitAutoUI.
 */
namespace Halvost.UI;

/// <summary>What the player has ready for the battle that it watches: six skills, the weapon, the armour.</summary>
public sealed partial class SkillBtnsComps
{
    /// <summary>
    /// Sites 0 to 5 are skills, 6 is the weapon, and whatever follows is treated as armour.
    /// </summary>
    const int SkillSites = 6, WeaponSite = 6;

    BattleServiceMgr? serviceMgr;

    IBattleDataHelper Battle => serviceMgr!.GetService<IBattleDataHelper>();

    public void RefreshSkillBtns(BattleServiceMgr serviceMgr)
    {
        // Must be stored before InitAutoUI, which reads the battle's type through it.
        this.serviceMgr = serviceMgr;
        var (data, tables) = (DataMgr.Inst.Data, TableMgr.Tables);
        InitAutoUI();
        for (var i = 0; i < mBtnSkillCompsSkillList.Count; i++)
        {
            // The handlers below keep this copy. They would all share the loop's own i and report
            // its final value.
            var (site, button) = (i, mBtnSkillCompsSkillList[i]);
            var system = i < SkillSites ? SystemUnLockType.Skill : i == WeaponSite ? SystemUnLockType.Weapon : SystemUnLockType.Armor;
            // The second half applies to skills only: with 3 unlocked sites, 0 to 2 are open and 3
            // to 5 are locked even though the skill system is open.
            var isLocked = SystemUnLockMgr.Inst.CheckSystemIsLocked(system) || i < SkillSites && i >= data.SkillData.UnlockedSkillSiteCount;
            // A list of used skills that is shorter than the site counts as 0, and 0 means that
            // nothing is there.
            var id = i < SkillSites ? i < data.SkillData.UsingSkillIds.Count ? data.SkillData.UsingSkillIds[i] : 0 : i == WeaponSite ? data.EquipData.UsingWeaponId : data.EquipData.UsingArmorId;
            button.mOBtnLocked.Node.SetActive(isLocked);
            button.mOBtnEmpty.Node.SetActive(!isLocked && id == 0);
            button.mOBtnNormal.Node.SetActive(!isLocked && id != 0);
            if (i >= SkillSites) ShowKind(button.mImgEmpty, i == WeaponSite ? "gear/weapon-0@white" : "gear/shield-0@white");
            // Both layers start hidden; the next SkillBtnsUpdate shows them again if the skill is
            // running or cooling.
            button.mTransActive.SetActive(false);
            button.mTransCD.SetActive(false);
            button.mOBtnLocked.onClick = () => OnClickedSkillLocked(site);
            button.mOBtnEmpty.onClick = () => OnClickedSkillEmpty(site);
            if (isLocked || id == 0) continue;
            // Null stands for gear from here on, and each ?? below then falls back to the weapon's
            // or armour's row.
            var skill = i < SkillSites ? tables.TbSkill.Get(id) : null;
            var rarity = skill?.Rarity ?? (i == WeaponSite ? tables.TbWeapon.Get(id).Rarity : tables.TbArmor.Get(id).Rarity);
            foreach (var frame in (ReadOnlySpan<Image>)[button.mImgNormal, button.mImgActiveBg, button.mImgCD]) SpriteLoadHelper.LoadRarityBg(frame, rarity);
            // Rarities count from 1, the colours from 0.
            button.mImgActiveMask.Color = Constants.RarityColors[(int)rarity - 1].WithAlpha(0.7f);
            var icon = skill?.IconPath ?? (i == WeaponSite ? tables.TbWeapon.Get(id).IconPath : tables.TbArmor.Get(id).IconPath);
            SpriteLoadHelper.LoadSprite(button.mImgNormalIcon, icon);
            SpriteLoadHelper.LoadSprite(button.mImgActiveIcon, icon);
            // Gear has no grey icon here, so its normal one is used again.
            SpriteLoadHelper.LoadSprite(button.mImgCDIcon, skill?.GrayIconPath ?? icon);
            // The magic of gear comes by itself.
            if (skill is null) continue;
            button.mOBtnNormal.onClick = () => OnClickedSkillInvoke(site);
        }
    }

    /// <summary>How long each skill still works or cools down. Called every frame.</summary>
    public void SkillBtnsUpdate()
    {
        if (serviceMgr?.FindService<IBattleSkillHelper>() is not { } helper) return;
        var skills = helper.GetUsingSkills(BattleCamp.Player);
        // Stops at the shorter of the two lists; buttons beyond the battle's skills stay as
        // RefreshSkillBtns left them.
        for (var i = 0; i < mBtnSkillCompsSkillList.Count && i < skills.Count; i++)
        {
            if (skills[i] is not { } skill) continue;
            var button = mBtnSkillCompsSkillList[i];
            // A timer of 0 already counts as cooling; only a negative one means that the skill is
            // not.
            var (runs, cools) = (skill.IsRunning, skill.CDTimer >= 0);
            // Nodes are switched only when the state changes, as this runs every frame. The normal
            // button gives way while the skill runs.
            if (button.mTransActive.ActiveSelf != runs)
            {
                button.mTransActive.SetActive(runs);
                button.mOBtnNormal.Node.SetActive(!runs);
            }
            if (button.mTransCD.ActiveSelf != cools) button.mTransCD.SetActive(cools);
            // The mask shrinks as the timer rises: 2 of 8 seconds leaves 0.75.
            if (runs) button.mImgActiveMask.FillAmount = 1 - (float)(skill.DurationTimer / skill.Duration);
            if (cools) button.mImgCDMask.FillAmount = 1 - (float)(skill.CDTimer / skill.Cd);
        }
    }

    /// <summary>An empty place for gear says which.</summary>
    static void ShowKind(Image image, string sprite)
    {
        SpriteLoadHelper.LoadSprite(image, sprite);
        image.Node.SizeDelta = new(44);
        image.Color = Color.White.WithAlpha(0.22f);
    }

    public void InitAutoUI()
    {
        var isLocked = SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Skill);
        mTransAutoLock.SetActive(isLocked);
        // Set before the check, so that a locked switch can still be clicked and tell why.
        mBtnAuto.onClick = OnBtnAutoClicked;
        if (isLocked) return;
        mTransAutoActive.SetActive(IsAuto);
        // Sent on every call and not just after a click, so a battle that was only now handed over
        // learns the stored choice.
        SkillAutoSwitchEvent.SendEventMessage(Battle.BattleType, BattleCamp.Player, IsAuto);
    }

    internal static bool IsAuto => LocalDataMgr.Inst.GetInt(Constants.AutoSkillKey, 0, isGlobal: false) == 1;

    void OnBtnAutoClicked()
    {
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Skill, out var tip))
        {
            ShowCommonTipsEvent.SendEventMessage(tip);
            return;
        }
        // Only the stored value is flipped; InitAutoUI reads it back, then updates the button and
        // tells the battle.
        LocalDataMgr.Inst.SetInt(Constants.AutoSkillKey, IsAuto ? 0 : 1, isGlobal: false);
        InitAutoUI();
    }

    void OnClickedSkillLocked(int site)
    {
        if (Battle.BattleType == BattleType.MainLine) DataMgr.Inst.SendSkillUnlockTips(site);
    }

    void OnClickedSkillEmpty(int site)
    {
        if (Battle.BattleType == BattleType.MainLine)
            OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, site < SkillSites ? UISlimeTab.Skills : UISlimeTab.Leader);
    }

    void OnClickedSkillInvoke(int site)
    {
        // Without a leader on the player's side the click does nothing.
        if (serviceMgr!.GetService<IBattleUnitHelper>().GetLeader(BattleCamp.Player) is { } leader) SkillInvokeEvent.SendByIndex(leader, site);
    }
}
