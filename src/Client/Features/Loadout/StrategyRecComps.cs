using Cfg.Strategy;

namespace Halvost.UI;

/// <summary>A recommended line-up.</summary>
public sealed partial class StrategyRecComps
{
    static DataMgr Store => DataMgr.Inst;

    public CfgStrategyRecommend Cfg { get; private set; } = null!;

    /// <param name="bubble">Of the window: tells what a family gives.</param>
    public void Init(CfgStrategyRecommend row, IFamilyBubble bubble)
    {
        Cfg = row;
        mTmpTitle.Value = L10nHelper.Text(row.Name);
        mTmpDesc.Value = L10nHelper.Text(row.Des);
        mBtnApply.onClick = OnClickApply;
        Show(mOwnPropsCompsSkillsList, row.SkillRec, Store.Skills, Store.IsSkillUsing);
        Show(mOwnPropsCompsPetsList, row.PetRec, Store.Pets, Store.IsPetUsing);
        Show(mOwnPropsCompsMagicPropsList[..1], Piece(row.MWRec), Store.Weapons, id => Store.Data.EquipData.UsingWeaponId == id);
        Show(mOwnPropsCompsMagicPropsList[1..], Piece(row.MARec), Store.Armors, id => Store.Data.EquipData.UsingArmorId == id);
        Show(mSkillStrategyNumCompsActiveStrategyList, Store.Skills, row.SkillRec, RarityType.Legendary, bubble);
        Show(mSkillStrategyNumCompsActivePetStrategyList, Store.Pets, row.PetRec, RarityType.Uncommon, bubble);
        mBtnApply.ShowApply("kit/button-gold", Store.Skills.BringsNew(row.SkillRec) || Store.Pets.BringsNew(row.PetRec) || Store.Weapons.BringsNew(row.MWRec) || Store.Armors.BringsNew(row.MARec));
    }

    /// <summary>0 stands for none.</summary>
    static List<int> Piece(int id) => id > 0 ? [id] : [];

    static void Show<T>(List<OwnPropsComps> cells, List<int> things, Collectibles<T> all, Func<int, bool> isUsing) where T : class, ICollectible
    {
        for (var i = 0; i < cells.Count; i++)
        {
            var cell = cells[i];
            cell.Root.SetActive(i < things.Count);
            if (i >= things.Count) continue;
            var thing = all.Member(things[i]);
            cell.Show(all.Type, thing);
            cell.mTransNotOwn.SetActive(!all.IsOwned(thing.Id));
            cell.mTransIsUsing.SetActive(isUsing(thing.Id));
        }
    }

    static void Show(List<SkillStrategyNumComps> cells, Loadout loadout, List<int> members, RarityType frame, IFamilyBubble bubble)
    {
        var next = 0;
        foreach (var (family, points) in loadout.FamiliesOf(members))
        {
            if (next >= cells.Count) break;
            var cell = cells[next++];
            cell.Show(family, points, frame);
            cell.mBtnRarity.onClick = () => bubble.ShowFamily(cell.mImgIcon, family, points, loadout, loadout.IsUsing);
        }
        for (; next < cells.Count; next++) cells[next].Root.SetActive(false);
    }

    /// <summary>Puts on what he has of it, and leaves him what is better or fills what it leaves free.</summary>
    void OnClickApply()
    {
        Store.ApplySkills(Cfg.SkillRec);
        Store.ApplyPets(Cfg.PetRec);
        Store.Weapons.Suggest(Cfg.MWRec);
        Store.Armors.Suggest(Cfg.MARec);
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhance);
    }
}
