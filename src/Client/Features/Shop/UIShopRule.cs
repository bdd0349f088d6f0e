namespace Halvost.UI;

/// <summary>The odds of a summon level by rarity.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIShopRule : UIPopup<UIShopRuleComps>
{
    public sealed record Args(int Level) : WindowArgs<UIShopRule>;

    const int LevelText = 513004;

    int level;

    static int MinLv => TableMgr.Tables.TbShopSummon.DataList[0].Level;
    static int MaxLv => TableMgr.Tables.TbShopSummon.DataList[^1].Level;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnLeft.onClick = () => Show(level - 1);
        Comps.mBtnRight.onClick = () => Show(level + 1);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Show(Given<Args>()!.Level);
    }

    void Show(int shown)
    {
        level = Math.Clamp(shown, MinLv, MaxLv);
        Comps.mTmpLevel.Value = L10nHelper.Text(LevelText, level);
        Comps.mBtnLeft.Node.SetActive(level > MinLv);
        Comps.mBtnRight.Node.SetActive(level < MaxLv);
        var odds = TableMgr.Tables.TbShopSummon.DataList.First(row => row.Level == level).SummonPossibilities;
        for (var i = 0; i < Comps.mShopProbabilityRuleCompsRows.Count; i++)
        {
            var row = Comps.mShopProbabilityRuleCompsRows[i];
            var rarity = odds[i].Rarity;
            SpriteLoadHelper.LoadRarityBg(row.mImgRarity, rarity);
            row.mTmpName.Value = rarity.GetLanguage();
            row.mTmpName.Color = Constants.RarityInks[(int)rarity - 1];
            // In millionths.
            row.mTmpOdds.Value = (odds[i].Possibility / 10000m).ToString("#0.0000", CultureInfo.InvariantCulture) + "%";
        }
    }
}
