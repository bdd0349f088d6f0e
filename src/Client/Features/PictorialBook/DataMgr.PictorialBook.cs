using Cfg.Illustrated;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    public int GetPictorialBookLevel(int id) => Data.PictorialBookLevels.TryGetValue(id, out var level) ? level : 0;

    /// <summary>What the player has of the things in the book.</summary>
    public static BookPieces BookPieces => new(SkillService.Inst.SkillData, PetService.Inst.PetData, MagicPropsService.Inst.MagicPropsData);

    public bool IsPictorialBookUnlocked(int id) => SystemUnLockMgr.Inst.CheckItemIsUnlocked(TableMgr.Tables.TbPictorialBook.Get(id).LockCfg);

    public void InitPictorialBook() => RefPictorialBookAddition();

    public void RefPictorialBookAddition() => RefreshStats(StatsSystem.PictorialBook);

    /// <summary>Raises an entry as far as its pieces go. A refusal tells why.</summary>
    public async Task<bool> UpgradePictorialBookLevel(int id)
    {
        if (!(await PictorialBookService.Inst.RequestUpgradePictorialBookLevel(id)).Ok) return false;
        PictorialBookUpgradeEvent.SendEventMessage();
        return true;
    }

    [Stats<BookStatsUpdateEvent>(StatsSystem.PictorialBook)]
    void FillBookStats(StatsEffects sum) => StatsSources.PictorialBook(sum, PictorialBookService.Inst.Data);

    public void RefPictorialBookRedPoint() => Badge(CheckBookBadge).Ask();

    [Badge(PropsType.Weapon, PropsType.Armor, PropsType.Skill, PropsType.Pet)]
    void CheckBookBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.Atlas);
        Check(RedDotMgr.PictorialBookGear, PropsType.Gear);
        Check(RedDotMgr.PictorialBookSkill, PropsType.Skill);
        Check(RedDotMgr.PictorialBookPet, PropsType.Pet);

        void Check(string node, PropsType tab)
        {
            var entries = TableMgr.Tables.TbPictorialBook.DataList;
            ShowOnly(node, !isOpen ? null : entries.Exists(e => e.PropsType == tab && IsReady(e)) ? RedDotType.RedDot : IsShowPictorialBookAdRedPoint(tab) ? RedDotType.Ad : null);
        }

        bool IsReady(CfgPictorialBook entry) => SystemUnLockMgr.Inst.CheckItemIsUnlocked(entry.LockCfg) && BookPieces.Reach(entry) > GetPictorialBookLevel(entry.Id);
    }

    /// <summary>Some entry of the tab still waits for a video or a purchase.</summary>
    public bool IsShowPictorialBookAdRedPoint(PropsType propsType) => TableMgr.Tables.TbPictorialBook.DataList.Exists(e =>
        e.PropsType == propsType && e.LockCfg.LockType != LockType.None && !SystemUnLockMgr.Inst.CheckItemIsUnlocked(e.LockCfg));
}
