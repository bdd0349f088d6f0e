namespace Halvost.Battle;

/// <summary>The bar over a unit, and what the unit says.</summary>
public sealed class UnitHUD : Component, IUpdated
{
    const float inset = 2, above = 16;
    // The lost part stays for a moment, so that one sees how much it was.
    const double trailWait = 0.12, trailSpeed = 2.2;

    Node bar = null!, value = null!, cut = null!;
    Image fill = null!;
    Text hpText = null!;
    UnitSpeech speech = null!;
    BattleSigns? signs;
    float width, height, shownRatio, ratio;
    double trailTimer;
    int hpPos;
    bool isLong, hasBar;

    protected override void OnCreate()
    {
        bar = Picture("Bar", Node, "kit/hp-track").Node;
        cut = Picture("Cut", bar, "kit/hp-fill-white").Node;
        fill = Picture("Value", bar, "kit/hp-fill-green");
        value = fill.Node;
        cut.Pivot = value.Pivot = cut.AnchorMin = cut.AnchorMax = value.AnchorMin = value.AnchorMax = new(0, 0.5f);
        cut.AnchoredPosition = value.AnchoredPosition = new(inset, 0);
        hpText = new Node("Text", bar).Add(new Text { FontSize = 19, Outline = 3, Overflow = TextOverflow.Visible });
        speech = new Node("Bubble", Node).Add(new UnitSpeech());
        speech.Hush();
    }

    static Image Picture(string name, Node parent, string sprite) => new Node(name, parent).Add(new Image { Sprite = Templates.Sprites?.Invoke(sprite), RaycastTarget = false });

    /// <param name="hpType">0 a short bar that shows itself at the first hit, 1 a boss's long one with a number, 2 none.</param>
    public void Init(BattleSigns signs, int unitHeight, int hpType, bool isOwnSide)
    {
        this.signs = signs;
        Node.SetParent(signs.Root);
        Node.SetActive(true);
        var common = TableMgr.Tables.TbCommon.Data;
        (hpPos, isLong, hasBar) = (unitHeight, hpType == 1, hpType != 2);
        var size = isLong ? common.LongHpSize : common.ShortHpSize;
        (width, height) = (size.X - 2 * inset, size.Y - 2 * inset);
        bar.SizeDelta = size;
        bar.AnchoredPosition = Vector2.Zero;
        fill.Sprite = Templates.Sprites?.Invoke(isOwnSide ? "kit/hp-fill-green" : "kit/hp-fill-red");
        hpText.Node.SetActive(isLong);
        bar.SetActive(isLong);
        if (isLong) signs.Bosses.Add(this);
        speech.Hush();
        Lift = 0;
    }

    protected override void OnDisable()
    {
        signs?.Bosses.Remove(this);
        speech.Hush();
    }

    public void Follow(Node unit)
    {
        Node.AnchoredPosition = unit.AnchoredPosition + new Vector2(0, Lift + hpPos + (isLong ? 2 * above : above));
        if (!isLong) return;
        bar.AnchoredPosition = Vector2.Zero;
        bar.AnchoredPosition = new(signs!.WayOut(Area), 0);
    }

    /// <summary>Of a larger one who stands in for the unit.</summary>
    public float Lift { get; set; }

    /// <summary>Where numbers begin, above the unit's feet: over a short bar, and so far under a boss's that they end there.</summary>
    public float NumberHeight => isLong ? hpPos + 2 * above - bar.SizeDelta.Y / 2 - DamageNumber.Reach : hpPos + 2 * above + 14;

    /// <summary>Where its bar is, in the space of the signs.</summary>
    internal RectF Area => RectF.FromMinMax(Node.AnchoredPosition + bar.AnchoredPosition - bar.SizeDelta / 2, Node.AnchoredPosition + bar.AnchoredPosition + bar.SizeDelta / 2);

    public void SwitchBarInvisible(bool show) => bar.SetActive(show && hasBar);

    public void SetHpRatio(float to, bool animate)
    {
        ratio = Math.Clamp(to, 0, 1);
        if (animate)
        {
            if (trailTimer <= 0) trailTimer = trailWait;
            bar.SetActive(hasBar && ratio > 0);
        }
        else shownRatio = ratio;
        if (ratio <= 0) speech.Hush();
        Stretch(value, ratio);
        Stretch(cut, shownRatio);
    }

    void Stretch(Node part, float share)
    {
        part.SetActive(share > 0);
        part.SizeDelta = new(Math.Max(height, width * share), height);
    }

    public void SetHpValue(BigInteger hp)
    {
        if (isLong) hpText.Value = BigIntegerFormatter.AAFormat(hp);
    }

    /// <param name="toRight">Where there is room: those who come from the right, and pets behind their leader, speak to the left.</param>
    public void PlayDialog(int textId, bool toRight) => speech.Say(textId, toRight, bar.ActiveSelf ? height + 6 : -above, signs!);

    public void Update()
    {
        if (shownRatio > ratio && (trailTimer -= Time.DeltaTime) <= 0)
        {
            shownRatio = Math.Max(ratio, shownRatio - (float)(trailSpeed * Time.DeltaTime));
            Stretch(cut, shownRatio);
        }
        else if (shownRatio < ratio) shownRatio = ratio;
    }
}
