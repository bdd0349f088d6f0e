namespace Halvost.UI;

public sealed partial class ItemFlyChestComps
{
    const float Side = 210, Low = -80, High = 40, Near = 3;

    /// <summary>The screen's edge, and the chest's own breadth.</summary>
    const float Out = -460;

    public bool IsFlying { get; private set; }

    public void InitData(CfgProps chest) => SpriteLoadHelper.LoadOverrideSprite(mImgChest, chest.Icon);

    static CfgCommon Common => TableMgr.Tables.TbCommon.Data;

    public void Move(Action left) => Move(Common.FlyChestMoveTime, Common.FlyChestMoveCount, left);
    public void MoveMarket(Action left) => Move(Common.MarketFlyChestMoveTime, Common.MarketFlyChestMoveCount, left);

    /// <summary>Crosses the screen to and fro, rising and sinking, then leaves.</summary>
    /// <param name="seconds">Of one crossing.</param>
    /// <param name="left">It has gone, and nobody wanted it.</param>
    void Move(float seconds, int crossings, Action left)
    {
        if (IsFlying) return;
        IsFlying = true;
        Root.SetActive(true);
        Root.LocalPosition = new(Side, Low);
        Root.LocalScale = default;
        Root.DoScale(1, 0.3).SetEase(Ease.OutBack);
        Rise(seconds);
        Root.DoLocalMoveX(-Side, seconds).SetEase(Ease.Linear).SetLoops(crossings, true).SetId(this)
            .OnStepComplete(() => Rise(seconds)).OnComplete(() =>
            {
                Tween.Kill(mOBtnChest);
                Root.DoLocalMoveX(Out, 1).SetEase(Ease.InQuad).SetId(this).OnComplete(() =>
                {
                    StopMove();
                    left();
                });
            });
    }

    void Rise(float seconds)
    {
        Tween.Kill(mOBtnChest);
        Root.DoLocalMoveY(Math.Abs(Root.LocalPosition.Y - Low) < Near ? High : Low, seconds).SetEase(Ease.InOutSine).SetId(mOBtnChest);
    }

    public void StopMove()
    {
        IsFlying = false;
        Tween.Kill(this);
        Tween.Kill(mOBtnChest);
        Root.SetActive(false);
    }
}
