/*
 * Works out the badges for gear, skills, pets, leaders, mastery, the book, research, traits,
 * relics and decorations. Each check is run by its Deferred, compares the player's counts and
 * levels with the tables, and writes the result to the red dot tree through Show or ShowOnly. A
 * check that asks for a system still writes when that system is closed, with false or null, so
 * that an old badge goes out. Nodes for single leaders, skins, relics and decorations are added by
 * Node when they are first needed. Research also asks for its own next run while its timer is
 * going.
 */
using Cfg;
using Cfg.Illustrated;
using Halvost.Rules;
using Halvost.UI;

namespace Halvost.Game;

// Badges of what makes the leader stronger.
public sealed partial class DataMgr
{
    void CheckGearBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.GearSummon);
        var shards = TableMgr.Tables.TbShardsUpgrade;
        // A level without a row gives null, and a comparison with null is false, so such a piece
        // never lights the badge. With a GearCost of 5, five pieces light it and four don't.
        Show(RedDotMgr.SlimeWeaponEnhance, isOpen && TableMgr.Tables.TbWeapon.DataList.Exists(r => GetWeaponNum(r.Id) >= shards.GetByLevel(GetWeaponLevel(r.Id))?.GearCost));
        Show(RedDotMgr.SlimeArmorEnhance, isOpen && TableMgr.Tables.TbArmor.DataList.Exists(r => GetArmorNum(r.Id) >= shards.GetByLevel(GetArmorLevel(r.Id))?.GearCost));
    }

    void CheckSkillBadge() => Show(RedDotMgr.SlimeSkillUpgradeAll, IsOpen(SystemUnLockType.Skill) && HasSkillCanUpgrade());

    void CheckPetBadge() => Show(RedDotMgr.PetUpgradeAll, IsOpen(SystemUnLockType.Pet) && HasPetCanUpgrade());

    /// <summary>
    /// Builds a small tree: LeaderChange, below it a node for each leader, below that its level,
    /// break and new signs and its skins. Level and break can't both be lit, since one needs
    /// LearNeedBreak to be false and the other true.
    /// </summary>
    void CheckLeaderBadge()
    {
        var (isOpen, common) = (IsOpen(SystemUnLockType.RoleSkill), TableMgr.Tables.TbCommon.Data);
        foreach (var item in TableMgr.Tables.TbProps.OfType(PropsType.Leader))
        {
            // Index is the leader's own id, which levels, stars and NewLeaders go by; it is not
            // the id of the item row.
            var (node, id) = (Node(RedDotMgr.LeaderChange, RedDotMgr.GetPropsRedDotName(item)), item.Index);
            var (canRise, atCap) = (isOpen && IsLeaderOwned(id), LearNeedBreak(id));
            Show(Node(node, node + "_Level"), canRise && !atCap && GetPropsNum(PropsType.Crystal) >= common.LeaderUpgrade.GetValue(GetLeaderLevel(id)));
            // The star is held against LeaderMaxBreak before the cost is looked up. With a maximum
            // of 5, a leader at star 4 asks for cost 5, and one at star 5 asks for none.
            Show(Node(node, node + "_Break"), canRise && atCap && GetLeaderStar(id) < common.LeaderMaxBreak && GetPropsNum(PropsType.Teardrop) >= common.LeaderBreak.GetValue(GetLeaderStar(id) + 1));
            Show(Node(node, node + "_New"), isOpen && NewLeaders.Contains(id));
        }
        // Runs after the leaders, because the first loop puts each leader's node under
        // LeaderChange and a skin only names that node as its parent. A skin without a row or
        // without a leader is passed over.
        foreach (var item in TableMgr.Tables.TbProps.OfType(PropsType.LeaderSkin))
            if (TableMgr.Tables.TbLeaderSkin.GetOrDefault(item.Index) is { } skin && TableMgr.Tables.TbProps.Get(PropsType.Leader, skin.LeaderId) is { } leader)
                Show(Node(RedDotMgr.GetPropsRedDotName(leader), RedDotMgr.GetPropsRedDotName(item)), isOpen && NewLeaderSkins.Contains(item.Index));
    }

    void CheckMasteryBadge()
    {
        // Both counts are read once here, since Any compares them with node after node. Common
        // nodes are paid with CP, promotion nodes with PP.
        var (common, promotion) = (GetPropsNum(PropsType.CP), GetPropsNum(PropsType.PP));
        var isOpen = IsOpen(SystemUnLockType.MasteryCommon);
        Show(RedDotMgr.SlimeTabMasteryCommon, isOpen && Any(false));
        Show(RedDotMgr.SlimeTabMasteryPromotion, isOpen && Any(true));
        bool Any(bool isPromotion) => TableMgr.Tables.TbMastery.DataList.Exists(node =>
            node.IsPromotion == isPromotion && (isPromotion ? promotion : common) >= node.Cost && MasteryTree.CanRise(node, Data.MasteryLevels));
    }

    void CheckBookBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.Atlas);
        Check(RedDotMgr.PictorialBookGear, PropsType.Gear);
        Check(RedDotMgr.PictorialBookSkill, PropsType.Skill);
        Check(RedDotMgr.PictorialBookPet, PropsType.Pet);

        // An entry that is ready outranks one that waits behind a lock, so the tab shows the ad
        // sign only when nothing can be raised. Null for a closed system clears both kinds.
        void Check(string node, PropsType tab)
        {
            var entries = TableMgr.Tables.TbPictorialBook.DataList;
            ShowOnly(node, !isOpen ? null : entries.Exists(e => e.PropsType == tab && IsReady(e)) ? RedDotType.RedDot : IsShowPictorialBookAdRedPoint(tab) ? RedDotType.Ad : null);
        }

        // A locked entry is never ready, even if its pieces would do; it can only count towards
        // the ad sign.
        bool IsReady(CfgPictorialBook entry) => SystemUnLockMgr.Inst.CheckItemIsUnlocked(entry.LockCfg) &&
            BookPieces.AreAbove(entry, GetPictorialBookLevel(entry.Id), SkillService.Inst.SkillData, PetService.Inst.PetData, MagicPropsService.Inst.MagicPropsData);
    }

    /// <summary>Some entry of the tab still waits for a video or a purchase.</summary>
    public bool IsShowPictorialBookAdRedPoint(PropsType propsType) => TableMgr.Tables.TbPictorialBook.DataList.Exists(e =>
        e.PropsType == propsType && e.LockCfg.LockType != LockType.None && !SystemUnLockMgr.Inst.CheckItemIsUnlocked(e.LockCfg));

    void CheckResearchBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.Research);
        if (isOpen && IsReSearching())
        {
            // While research runs, only its timer decides and costs are not looked at. With 90
            // left the dot is off and the check asks to run again in 90; once less than 1 is left,
            // the dot shows that the result is waiting.
            var left = GetReSearchCompleteTime();
            if (left >= 1) researchBadge.AskIn(left);
            Show(RedDotMgr.ReSearch, left < 1);
            return;
        }
        var ore = GetPropsNum(PropsType.OreCube);
        // The test for the maximum level comes first, so the cost of the next level isn't looked
        // up for a finished one. At level 2 the price compared is that of level 3.
        Show(RedDotMgr.ReSearch, isOpen && TableMgr.Tables.TbReSearch.DataList.Exists(r =>
            !ReSearchIsMaxLevel(r.Id) && ReSearchIsUnlock(r) && ore >= r.ResourceCost.GetValue(GetReSearchLevel(r.Id) + 1)));
    }

    /// <summary>
    /// Only the first amount of each entry is compared. The test of Count must stay before it, as
    /// an empty list has no element 0.
    /// </summary>
    void CheckTraitBadge() => Show(RedDotMgr.Trait, IsOpen(SystemUnLockType.Characteristic) &&
        TableMgr.Tables.TbCommon.Data.TraitConsume.Any(c => c.Value.Count > 0 && GetPropsNum(c.Key) >= c.Value[0]));

    void CheckRelicBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.Relic);
        // When GetNextRelic gives null there is nothing to draw, and the badge stays dark however
        // many coins there are.
        Show(RedDotMgr.RelicDraw, isOpen && GetNextRelic() is { } next && GetPropsNum(PropsType.RelicCoin) >= next.Cost);
        foreach (var type in TableMgr.Tables.TbRelicClass.DataList)
        {
            var parent = Node(RedDotMgr.RelicItem, GetRelicRedDotName(type.Class));
            // Until one relic of the class is owned, every relic node of that class is cleared,
            // lock signs included. After that, a possible enhancement comes before the sign of
            // what opens the relic.
            var hasAny = isOpen && type.Ids.Exists(IsRelicOwned);
            foreach (var id in type.Ids)
                ShowOnly(Node(parent, GetRelicRedDotName(type.Class, id)), !hasAny ? null : CanRelicDoEnhance(id) ? RedDotType.RedDot : LockBadge(TableMgr.Tables.TbRelic.Get(id).LockCfg));
        }
    }

    /// <summary>
    /// Without an id it names the node of the class, with one the node of a single relic: id 7 adds
    /// "_7" to the class's name. The value -1 is therefore not usable as a relic id.
    /// </summary>
    public static string GetRelicRedDotName(RelicClass type, int id = -1) => id == -1 ? $"{RedDotMgr.RelicItem}_{type}" : $"{RedDotMgr.RelicItem}_{type}_{id}";

    /// <summary>What opens it, while it is closed.</summary>
    static RedDotType? LockBadge(LockCfg @lock) => SystemUnLockMgr.Inst.CheckItemIsUnlocked(@lock) ? null : @lock.LockType switch
    {
        LockType.Ad => RedDotType.Ad,
        LockType.Pay => RedDotType.Pay,
        LockType.Package => RedDotType.Package,
        _ => null,
    };

    void CheckDecoBadge()
    {
        Check(RedDotMgr.PlayerHead, PropsType.Head);
        Check(RedDotMgr.PlayerHeadBox, PropsType.HeadBox);
        Check(RedDotMgr.PlayerTitle, PropsType.PlayerTitle);

        // No system is asked for here; being in NewPlayerDecos is enough. That set goes by the
        // item's Id, whereas new leaders and skins go by Index.
        void Check(string parent, PropsType type)
        {
            foreach (var item in TableMgr.Tables.TbProps.OfType(type)) Show(Node(parent, RedDotMgr.GetPropsRedDotName(item)), NewPlayerDecos.Contains(item.Id));
        }
    }
}
