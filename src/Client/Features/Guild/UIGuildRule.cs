namespace Halvost.UI;

/// <summary>The bonuses of each guild level, beginning with the one that the guild has.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIGuildRule : GuildPopup<UIGuildRuleComps>
{
    const int LevelText = 5009017, OwnText = 5009123;

    int level;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnLeft.onClick = () => Show(level - 1);
        Comps.mBtnRight.onClick = () => Show(level + 1);
    }

    protected override void OnOpen() => Show(Service.Level);

    void Show(int at)
    {
        var rows = TableMgr.Tables.TbGuildLevel.DataList;
        level = Math.Clamp(at, rows[0].Level, rows[^1].Level);
        Comps.mBtnLeft.interactable = level > rows[0].Level;
        Comps.mBtnRight.interactable = level < rows[^1].Level;
        Comps.mTmpLevel.Value = string.Format(System.Globalization.CultureInfo.InvariantCulture, L10nHelper.Text(LevelText), level);
        Comps.mTmpOwn.Value = level == Service.Level ? L10nHelper.Text(OwnText) : "";
        var bonuses = TableMgr.Tables.TbGuildLevel.Get(level).Buff;
        for (var i = 0; i < Comps.mGuildRuleRowCompsRules.Count; i++)
        {
            var row = Comps.mGuildRuleRowCompsRules[i];
            row.Root.SetActive(i < bonuses.Count);
            if (i < bonuses.Count) row.Show(bonuses[i]);
        }
    }
}

public sealed partial class GuildRuleRowComps
{
    public void Show(StatsAdd bonus)
    {
        var stat = TableMgr.Tables.TbStats.Get(bonus.Type);
        SpriteLoadHelper.LoadSprite(mImgIcon, stat.Icon);
        mTmpWords.Value = $"{L10nHelper.GetLanguage(stat.Name)} +{(bonus.IsRatio ? BigIntegerFormatter.AAFormatPercent(bonus.Value) + "%" : StatsValueFormatter.Format(bonus.Type, bonus.Value))}";
    }
}
