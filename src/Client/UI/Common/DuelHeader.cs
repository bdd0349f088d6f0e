namespace Halvost.UI;

/// <summary>The kit's <c>DuelHeader</c>.</summary>
public interface IDuelHeader
{
    DuelSideComps mDuelSideCompsOwn { get; }
    DuelSideComps mDuelSideCompsRival { get; }
    Text mTmpTime { get; }
}

static class DuelHeader
{
    /// <summary>The last seconds are counted aloud.</summary>
    const int last = 10;

    public static DuelSideComps SideOf(this IDuelHeader header, BattleCamp camp) => camp == BattleCamp.Player ? header.mDuelSideCompsOwn : header.mDuelSideCompsRival;

    /// <param name="seconds">Of the whole duel.</param>
    public static void Begin(this IDuelHeader header, PlayerBaseData own, int seconds)
    {
        header.mDuelSideCompsRival.Mirror();
        header.mDuelSideCompsOwn.Show(own);
        header.ShowTime(seconds);
    }

    public static void ShowTime(this IDuelHeader header, int seconds)
    {
        var (text, isLast) = (header.mTmpTime, seconds is > 0 and <= last);
        text.SetNumber(seconds);
        text.Color = isLast ? Palette.Gold : Color.White;
        Tween.Kill(text.Node);
        text.Node.LocalScale = Vector2.One;
        if (!isLast) return;
        text.Node.LocalScale = new(1.3f);
        text.Node.DoScale(1, 0.3).SetEase(Ease.OutBack);
    }

    /// <summary>Whoever is hit in that battle has less.</summary>
    public static void OnHurt(this IDuelHeader header, BattleType battle, BattleUnitDoDeltaHpEvent e)
    {
        if (e.BattleType == battle) header.SideOf(e.Sufferer.Camp).Bar.Move(e.Sufferer.HpRatio);
    }
}

public sealed partial class DuelSideComps
{
    public LifeBar Bar => new(mSliderHp, mSliderLost, mImgLight);

    /// <summary>The rival's bar is red, and empties towards the other edge of the screen.</summary>
    internal void Mirror()
    {
        Root.LocalScale = new(-1, 1);
        mPlayerHeadCompsFighter.Root.LocalScale = mTmpName.Node.LocalScale = new(-1, 1);
        SpriteLoadHelper.LoadSprite(mSliderHp.Fill!.Get<Image>()!, "kit/bar-fill-red");
    }

    public void Show(PlayerBaseData player)
    {
        UIHelper.RefreshShowHead(mPlayerHeadCompsFighter, player.HeadId, player.HeadBoxId);
        mTmpName.Value = Text.Escape(UIHelper.GetShowName(player));
        Bar.Begin(1);
    }
}
