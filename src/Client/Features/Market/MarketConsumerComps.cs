namespace Halvost.UI;

public sealed partial class MarketConsumerComps
{
    bool isWalking;

    /// <summary>Whom the cell shows now.</summary>
    public MarketConsumer? Shown { get; private set; }

    /// <summary>The customer as he is now. Another one takes his place as a whole.</summary>
    public void Show(MarketConsumer consumer)
    {
        if (Shown != consumer)
        {
            Root.SetActive(true);
            mDAnimDialog.Node.SetActive(false);
            TableMgr.Tables.TbUnitStyle.Get(consumer.StyleId).SetSpine(mSpineCharacter, onLoaded: () => MarketScene.Walk(mSpineCharacter, isWalking));
            SpriteLoadHelper.LoadSprite(mImgBubble, $"market/bubble-{consumer.Task.Type + 1}");
            SpriteLoadHelper.LoadSprite(mImgItem, MarketScene.ItemIcon(consumer.Task.Type));
        }
        if (Shown != consumer || isWalking != consumer.IsWalking) MarketScene.Walk(mSpineCharacter, isWalking = consumer.IsWalking);
        Shown = consumer;
        MarketScene.Place(Root, mSpineCharacter, consumer);
        var isWaiting = consumer.State == MarketConsumerState.WaitingOffer;
        if (mDAnimDialog.Node.ActiveSelf == isWaiting) return;
        mDAnimDialog.Node.SetActive(isWaiting);
        if (isWaiting) mDAnimDialog.Restart();
    }

    public void Hide()
    {
        Shown = null;
        Root.SetActive(false);
    }
}
