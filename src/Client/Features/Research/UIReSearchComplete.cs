namespace Halvost.UI;

/// <summary>Announces a completed research.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIReSearchComplete : UIWindow<UIReSearchCompleteComps>
{
    public sealed record Args(int Id) : WindowArgs<UIReSearchComplete>;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnDone.Ends(Close);

    protected override void OnRefresh()
    {
        AtClose(UITips.HoldPower());
        var row = TableMgr.Tables.TbReSearch.Get(Given<Args>()!.Id);
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear, 256, false);
        UniSoundHelper.PlayMoment("ResearchDone");
        SpriteLoadHelper.LoadSprite(Comps.mImgDone, row.IconPath);
        Comps.mTmpDoneNumber.Value = UIReSearch.Bonus(row, DataMgr.Inst.GetReSearchLevel(row.Id));
        Comps.mDAnimDone.Restart();
    }
}
