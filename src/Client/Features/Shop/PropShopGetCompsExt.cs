namespace Halvost.UI;

/// <summary>Fills and turns the card of something summoned.</summary>
public static class PropShopGetCompsExt
{
    const double Rise = 0.1, Turn = 0.1;

    /// <summary>Half tones above the note of a common one: up the scale that all sounds keep to.</summary>
    static readonly int[] notes = [0, 2, 4, 7, 9, 12, 14];

    /// <summary>Face down and unseen.</summary>
    public static void Reset(this PropShopGetComps card)
    {
        Tween.Kill(card);
        card.mImgHigh.Node.LocalScale = card.mTransFace.LocalScale = card.mTransFront.LocalScale = card.mImgflare.Node.LocalScale = default;
        card.mTransNew.SetActive(false);
        card.mOBtnCard.Node.SetActive(false);
        card.mImgflare.Node.Rotation = 0;
    }

    /// <param name="num">A single one has no number.</param>
    public static void Fill(this PropShopGetComps card, CfgProps item, BigInteger? num = null)
    {
        card.mImgsmallEquipIcon.ShowKind(item.Type);
        card.mTmpNum.Value = num > 1 ? Amounts.InCell(item.Type, num.Value) : "";
        SpriteLoadHelper.LoadRarityBg(card.mImgquaily, item.Rarity);
        SpriteLoadHelper.LoadSprite(card.mImgequipicon, item.Icon);
        card.mImgHigh.Color = card.mImgflare.Color = Constants.RarityColors[Math.Max(0, (int)item.Rarity - 1)] with { A = 0.9f };
    }

    /// <param name="wait">Seconds for which the card lies there before it is turned. Whoever has it wait plays the sound that it deserves.</param>
    /// <param name="isHigh">It goes on glowing.</param>
    public static void Anim(this PropShopGetComps card, RarityType rarity, double wait, bool isHigh, bool isNew)
    {
        card.mTransFace.LocalScale = new(0, 1);
        var flight = Sequence.Create().Append(card.mTransFront.DoScale(1, Rise).SetEase(Ease.OutBack));
        if (wait > 0) flight.Append(card.mTransFront.DoPunchRotation(14, wait, 12));
        flight.Append(card.mTransFront.DoScaleX(0, Turn)).AppendCallback(() =>
        {
            if (wait == 0) Events.Send(new SounndPlayEvent(SoundType.CommonRewardArrange, 128, false, null) { Pitch = MathF.Pow(2, notes[Math.Max(0, (int)rarity - 1)] / 12f) });
            card.mTransNew.SetActive(isNew);
            if (rarity > RarityType.Common) Flare(card);
            if (isHigh) Glow(card);
        }).Append(card.mTransFace.DoScaleX(1, Turn).SetEase(Ease.OutBack)).SetId(card);
    }

    static void Flare(PropShopGetComps card)
    {
        var flare = card.mImgflare;
        flare.Node.LocalScale = new(1.3f);
        flare.Node.DoRotate(-60, 0.4).SetId(card);
        flare.DoFade(0, 0.3).SetDelay(0.1).SetId(card);
    }

    static void Glow(PropShopGetComps card)
    {
        card.mImgHigh.Node.LocalScale = new(1);
        card.mImgHigh.DoFade(0.45f, 0.6).SetLoops(-1, true).SetId(card);
    }
}
