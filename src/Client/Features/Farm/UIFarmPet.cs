using Cfg.Pet;

namespace Halvost.UI;

/// <summary>Chooses the farm's guard.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmPet : UIPopup<UIFarmPetComps>
{
    const int currentText = 661074, otherText = 661075;
    const float beside = 152;

    /// <summary>With the first of them the other is compared.</summary>
    static readonly StatsType[] lines = [StatsType.ATK, StatsType.ASPD, StatsType.HP];

    List<CfgPet> pets = [];
    int chosen;

    static int Guard => FarmService.Inst.Data.PetId;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mPetCardCompsPetList[0].mTmpName.Value = L10nHelper.Text(currentText);
        Comps.mPetCardCompsPetList[1].mTmpName.Value = L10nHelper.Text(otherText);
        Comps.mBtnUse.onClick = () => Use().Forget();
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        pets = TableMgr.Tables.TbPet.DataList.FindAll(pet => pet.Valid);
        Comps.mSRectAll.VerticalPosition = 1;
        Fill();
        // Who has none is shown the strongest that he could take.
        var best = pets.Where(pet => DataMgr.Inst.IsPetOwned(pet.Id)).MaxBy(pet => DataMgr.Inst.GetPetFightPower(pet.Id));
        Select(Guard > 0 || best is null ? Guard : best.Id);
    }

    void Fill()
    {
        for (var i = 0; i < Comps.mPropCompsPetList.Count; i++)
        {
            var cell = Comps.mPropCompsPetList[i];
            cell.Root.SetActive(i < pets.Count);
            if (i >= pets.Count) continue;
            var pet = pets[i];
            cell.InitIcon(pet.IconPath);
            cell.InitData(PropsType.Pet, DataMgr.Inst.IsPetOwned(pet.Id), pet.Id == Guard, pet.Rarity, DataMgr.Inst.GetPetLevel(pet.Id), DataMgr.Inst.GetPetNum(pet.Id));
            cell.mTransLevelBar.SetActive(false);
            cell.mTransarrow.SetActive(false);
            cell.mTmplvProgress.Node.SetActive(false);
            cell.mImgStrategyIconMask.Node.SetActive(false);
            cell.mBtnEquip.onClick = () => Select(pet.Id);
        }
    }

    /// <param name="id">0 while there is neither guard nor pet.</param>
    void Select(int id)
    {
        chosen = id;
        for (var i = 0; i < Math.Min(pets.Count, Comps.mPropCompsPetList.Count); i++) Comps.mPropCompsPetList[i].mTransselect.SetActive(pets[i].Id == id);
        var (current, other, isOwned) = (Comps.mPetCardCompsPetList[0], Comps.mPetCardCompsPetList[1], id > 0 && DataMgr.Inst.IsPetOwned(id));
        var (hasGuard, isOther) = (Guard > 0, id != Guard);
        current.Root.SetActive(hasGuard);
        other.Root.SetActive(isOther);
        if (hasGuard) Show(current, Guard);
        if (isOther) Show(other, id);
        current.Root.AnchoredPosition = new(isOther ? -beside : 0, 0);
        other.Root.AnchoredPosition = new(hasGuard ? beside : 0, 0);
        Comps.mTmpNoGuard.Node.SetActive(!hasGuard && !isOther);
        Comps.mTransCurrent.SetActive(hasGuard && !isOther);
        Comps.mBtnUse.Node.SetActive(isOther && isOwned);
        Comps.mTransLocked.SetActive(isOther && !isOwned);
    }

    static void Show(PetCardComps card, int id)
    {
        var store = DataMgr.Inst;
        var isCompared = Guard > 0 && id != Guard;
        card.mPetStageCompsItemPetStage.Show(id);
        card.mImgArrow.Node.SetActive(isCompared && store.GetPetFightPower(id) > store.GetPetFightPower(Guard));
        Text[] texts = [card.mTmpeffect1, card.mTmpeffect2, card.mTmpeffect3];
        Image[] arrows = [card.mImgArrow1, card.mImgArrow2, card.mImgArrow3];
        for (var i = 0; i < lines.Length; i++)
        {
            var value = store.GetFarmStatsValue(id, lines[i]);
            texts[i].Value = StatsValueFormatter.Format(lines[i], value);
            arrows[i].Node.SetActive(isCompared && value > store.GetFarmStatsValue(Guard, lines[i]));
        }
    }

    async Task Use()
    {
        if (!(await FarmService.Inst.RequestUsePet(chosen)).Ok) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonEquip);
        UniWindowHelper.GetWindow<UIFarm>()?.RefreshPet();
        if (!IsOpen) return;
        Fill();
        Select(Guard);
    }
}
