namespace Halvost.UI;

public sealed partial class CombineGridComps
{
    static readonly Color tooExpensive = new(1, 0.35f, 0.35f);

    CanvasGroup group = null!;

    /// <summary>The piece, without the place it lies on.</summary>
    public Node Piece => mImgRarity.Node;

    partial void OnBound() => group = Piece.GetOrAdd<CanvasGroup>();

    /// <summary>0 while the piece itself is somewhere else.</summary>
    public void Fade(float alpha) => group.Alpha = alpha;

    public void ShowPiece(EquipmentType type, int level, bool isUsing, bool isBetter)
    {
        if (TableMgr.Tables.TbEquipment.Get(type, level) is not { } row) return;
        SpriteLoadHelper.LoadRarityBg(mImgRarity, row.Rarity);
        SpriteLoadHelper.LoadSprite(mImgIcon, row.GetIconPath());
        mTmpLevel.Value = level.ToString(CultureInfo.InvariantCulture);
        Mark(isUsing, isBetter);
    }

    public void Mark(bool isUsing, bool isBetter)
    {
        mTransUsing.SetActive(isUsing);
        mImgBetter.Node.SetActive(isBetter);
    }

    public void ShowPrice(BigInteger cost, BigInteger gold)
    {
        mTmpCost.Value = BigIntegerFormatter.AAFormat(cost);
        mTmpCost.Color = gold >= cost ? Color.White : tooExpensive;
    }

    /// <summary>A proxy takes the look of the piece that it carries.</summary>
    public void Carry(CombineGridComps cell)
    {
        (mImgRarity.Sprite, mImgIcon.Sprite, mTmpLevel.Value) = (cell.mImgRarity.Sprite, cell.mImgIcon.Sprite, cell.mTmpLevel.Value);
        Mark(cell.mTransUsing.ActiveSelf, cell.mImgBetter.Node.ActiveSelf);
    }

    /// <summary>At home, at its own size, whatever was moving it.</summary>
    public void Settle()
    {
        Tween.Kill(Piece);
        (Piece.AnchoredPosition, Piece.LocalScale, Piece.Rotation) = (default, Vector2.One, 0);
    }

    public void FlyIn(Vector2 fromWorld, double seconds, float fromScale = 1)
    {
        Settle();
        Piece.WorldPosition = fromWorld;
        Piece.DoAnchorPos(default, seconds).SetEase(Ease.OutQuad);
        if (fromScale == 1) return;
        Piece.LocalScale = new(fromScale);
        Piece.DoScale(1, seconds * 1.8).SetEase(Ease.OutBack);
    }

    public void Pop(float from, double seconds = 0.22)
    {
        Settle();
        Piece.LocalScale = new(from);
        Piece.DoScale(1, seconds).SetEase(Ease.OutBack);
    }

    public void Nod()
    {
        if (!Tween.IsTweening(Piece)) Piece.DoPunchRotation(8, 0.6, 6, 0.9);
    }

    /// <summary>Where a piece may be dropped, or what could merge.</summary>
    public void Hint(bool on, int blinks = -1)
    {
        var node = mImgEffHint.Node;
        if (!on && !node.ActiveSelf) return;
        Tween.Kill(mImgEffHint);
        node.SetActive(on);
        if (!on) return;
        mImgEffHint.Color = Color.White;
        var fade = mImgEffHint.DoFade(0.45f, 0.35).SetEase(Ease.InOutSine).SetLoops(blinks < 0 ? -1 : blinks * 2, true);
        if (blinks > 0) fade.OnComplete(() => node.SetActive(false));
    }

    public void Blink(Color color, double seconds)
    {
        var blink = mImgEffBlink;
        Tween.Kill(blink);
        blink.Node.SetActive(true);
        blink.Color = color;
        blink.DoFade(0, seconds).SetEase(Ease.Linear).OnComplete(() => blink.Node.SetActive(false));
    }

    public void ShowMerge(Color color)
    {
        Pop(1.35f, 0.25);
        Blink(color.WithAlpha(0.7f), 0.12);

        var (edge, flare) = (mImgEffEdgeLight, mImgEffFlare);
        Tween.Kill(edge);
        edge.Node.SetActive(true);
        edge.Color = color;
        edge.DoFade(0.5f, 0.15).SetEase(Ease.Linear).SetLoops(3, true).OnComplete(() => edge.Node.SetActive(false));

        Tween.Kill(flare);
        Tween.Kill(flare.Node);
        flare.Node.SetActive(true);
        (flare.Color, flare.Node.LocalScale, flare.Node.Rotation) = (color, Vector2.One, 0);
        flare.Node.DoRotate(-60, 0.4).SetEase(Ease.Linear);
        flare.DoFade(0, 0.3).SetEase(Ease.Linear).SetDelay(0.15);
        flare.Node.DoScale(0, 0.3).SetEase(Ease.Linear).SetDelay(0.15).OnComplete(() => flare.Node.SetActive(false));
    }

    public void StopEffects()
    {
        Settle();
        Fade(1);
        Hint(false);
        foreach (var light in (ReadOnlySpan<Image>)[mImgEffBlink, mImgEffEdgeLight, mImgEffFlare])
        {
            Tween.Kill(light);
            Tween.Kill(light.Node);
            light.Node.SetActive(false);
        }
    }
}
