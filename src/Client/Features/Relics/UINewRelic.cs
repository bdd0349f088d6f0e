namespace Halvost.UI;

/// <summary>Presents a relic that the player has just found.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UINewRelic : UIWindow<UINewRelicComps>
{
    public sealed record Args(int RelicId) : WindowArgs<UINewRelic>;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnRelic.Ends(Close);

    protected override void OnRefresh()
    {
        AtClose(UITips.HoldPower());
        var row = TableMgr.Tables.TbRelic.Get(Given<Args>()!.RelicId);
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear, 256);
        UniSoundHelper.PlayMoment("RelicFound");
        SpriteLoadHelper.LoadSprite(Comps.mImgRelic, row.IconPath);
        Comps.mTmpRelicNumber.Value = L10nHelper.Text(row.Name);
        Comps.mTmpClassName.Value = L10nHelper.Text(TableMgr.Tables.TbRelicClass.Get(row.Class).Name);
        Comps.mTmpClassName.Color = Constants.RarityColors[(int)row.Rarity - 1];
        Comps.mTmpDesc.Value = DataMgr.Inst.GetRelicDesc(row);
        Comps.mDAnimRelic.Restart();
        Comps.mDAnimWords.Restart();
    }
}
