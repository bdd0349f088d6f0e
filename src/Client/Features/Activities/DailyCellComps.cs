namespace Halvost.UI;

public sealed partial class DailyCellComps
{
    const float MaskAlpha = 0.6f;

    /// <param name="day">Counted from 0.</param>
    /// <param name="signed">Days that have been claimed.</param>
    public void Show(int day, int signed, Drops gift, double delay)
    {
        var item = TableMgr.Tables.TbProps.Get(gift.DropsId);
        mTmpTitle.Value = L10nHelper.Text(TextId.DayNumber, day + 1);
        mItemPropNumCompsItem.Init(item.Id, gift.Num, showTips: true);
        mItemPropNumCompsItem.mTmpNum.Node.SetActive(gift.Num > 1);
        mTmpName.Value = L10nHelper.Text(item.Name);
        mImgMask.Node.SetActive(day < signed);
        mImgMask.Color = mImgMask.Color.WithAlpha(MaskAlpha);
        mImgFlag.Node.SetActive(day < signed);
        mImgFlag.Node.LocalScale = new(1);
        mImgLight.Node.SetActive(day == signed);
        mImgLight.Color = Color.White;
        Tween.Kill(mTransanim);
        mTransanim.LocalScale = default;
        mTransanim.DoScale(1, 0.2).SetDelay(delay).SetEase(Ease.OutBack);
    }

    /// <summary>The gift is taken.</summary>
    public void Stamp()
    {
        mImgFlag.Node.SetActive(true);
        mImgFlag.Node.LocalScale = new(2);
        mImgFlag.Node.DoScale(1, 0.2).SetDelay(0.07).SetEase(Ease.OutBack);
        Tween.DelayedCall(0.1, () =>
        {
            mTransanim.DoPunchScale(-0.12f, 0.3).SetEase(Ease.InSine);
            mImgLight.DoFade(0, 0.1).OnComplete(() =>
            {
                mImgMask.Node.SetActive(true);
                mImgMask.Color = mImgMask.Color.WithAlpha(0);
                mImgMask.DoFade(MaskAlpha, 0.1);
            });
        }).SetId(mTransanim);
    }
}
