using Cfg;
using Cfg.Global;

namespace Halvost.UI;

public sealed partial class ItemFlyChestComps
{
    const float Side = 210, Low = -80, High = 40, Near = 3;

    /// <summary>The screen's edge, and the chest's own breadth.</summary>
    const float Out = -460;

    public bool IsFlying { get; private set; }

    public void InitData(CfgProps chest) => SpriteLoadHelper.LoadOverrideSprite(mImgChest, chest.Icon);

    /// <summary>Crosses the screen to and fro, rising and sinking, then leaves.</summary>
    /// <param name="left">It has gone, and nobody wanted it.</param>
    public void Move(Action left)
    {
        if (IsFlying) return;
        var common = TableMgr.Tables.TbCommon.Data;
        IsFlying = true;
        Root.SetActive(true);
        Root.LocalPosition = new(Side, Low);
        Root.LocalScale = default;
        Root.DoScale(1, 0.3).SetEase(Ease.OutBack);
        Rise(common.FlyChestMoveTime);
        Root.DoLocalMoveX(-Side, common.FlyChestMoveTime).SetEase(Ease.Linear).SetLoops(common.FlyChestMoveCount, true).SetId(this)
            .OnStepComplete(() => Rise(common.FlyChestMoveTime)).OnComplete(() =>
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
