/*
 * Shows the odds of each grade for one kind of flower. OnRefresh takes the flower from Args and
 * starts at the player's present level; the arrows call ShowRule with the level beside it.
 */
namespace Halvost.UI;

/// <summary>How likely a gift brings each grade, level by level.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UICharacteristicRule : UIPopup<UICharacteristicRuleComps>
{
    public sealed record Args(PropsType Flower) : WindowArgs<UICharacteristicRule>;

    const int LevelText = 5025011;

    PropsType _propsType;
    int _lv;

    /// <summary>
    /// Takes the ends of the table as the limits, so its rows have to be in order of level.
    /// </summary>
    static int MinLv => TableMgr.Tables.TbTraitRoll.DataList[0].Id;
    static int MaxLv => TableMgr.Tables.TbTraitRoll.DataList[^1].Id;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnLeft.onClick = () => ShowRule(_lv - 1);
        Comps.mBtnRight.onClick = () => ShowRule(_lv + 1);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        _propsType = Given<Args>()!.Flower;
        SpriteLoadHelper.LoadSprite(Comps.mImgFlower, TableMgr.Tables.TbProps.Get(_propsType, 0)!.Icon);
        ShowRule(TraitGifts.LevelOf(DataMgr.Inst.GetPropsNum(TableMgr.Tables.TbCommon.Data.TraitFlowerExpPropId[_propsType])).Level);
    }

    void ShowRule(int level)
    {
        // Keeps the level within the table, and the arrows vanish at its ends. Levels between have
        // to be without gaps, as Get is asked for each.
        _lv = Math.Clamp(level, MinLv, MaxLv);
        Comps.mTmpLevel.Value = L10nHelper.Text(LevelText, _lv);
        Comps.mBtnLeft.Node.SetActive(_lv > MinLv);
        Comps.mBtnRight.Node.SetActive(_lv < MaxLv);
        var odds = TableMgr.Tables.TbTraitRoll.Get(_lv).RarityRate[_propsType];
        for (var i = 0; i < Comps.mTraitRateCompsRatesList.Count; i++)
        {
            var row = Comps.mTraitRateCompsRatesList[i];
            row.Root.SetActive(i < odds.Count);
            if (i >= odds.Count) continue;
            SpriteLoadHelper.LoadGrade(row.mImgGradle, odds[i].Quality);
            // Chances are in ten-thousandths: 2500 fills a quarter of the bar and reads 25%.
            row.mSliderShare.Value = odds[i].Possibility / 10_000f;
            row.mTmpRate.Value = $"{odds[i].Possibility / 100}%";
        }
    }
}
