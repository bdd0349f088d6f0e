namespace Halvost.UI;

public sealed partial class MarketWorkerComps
{
    MarketWorker? shown;
    bool isWalking;
    MarketTask? offered;

    public void Show(MarketSim sim, MarketWorker worker)
    {
        var isBoxed = worker.State == MarketWorkerState.Box;
        if (shown != worker)
        {
            Root.SetActive(true);
            TableMgr.Tables.TbUnitStyle.Get(worker.StyleId).SetSpine(mSpineCharacter, onLoaded: () =>
            {
                if (mSpineCharacter.HasSlot("weapon")) mSpineCharacter.SetAttachment("weapon", (string?)null);
                MarketScene.Walk(mSpineCharacter, isWalking);
            });
            // Named here, the worker himself would be garbage of each frame.
            mBtnBox.onClick = () => Open(shown!);
        }
        mBtnBox.Node.SetActive(isBoxed);
        mSpineCharacter.Node.SetActive(!isBoxed);
        if (shown != worker || isWalking != sim.IsWalking(worker)) MarketScene.Walk(mSpineCharacter, isWalking = sim.IsWalking(worker));
        shown = worker;
        MarketScene.Place(Root, mSpineCharacter, worker, Aside(worker));
        var progress = sim.Progress(worker);
        mTransProgress.SetActive(progress is not null);
        mImgArc.FillAmount = progress ?? 0;
        Offer(worker.State == MarketWorkerState.Offering ? sim.TaskOf(worker) : null);
    }

    /// <summary>Several may stand at one place of the desk: there each keeps a little to his own side. At the workbenches everybody has room.</summary>
    static Vector2 Aside(MarketWorker worker)
    {
        var (desk, bench) = (MarketPlaces.Market.Worker[0].Y, MarketPlaces.Market.Sites[0][0].Y);
        return new Vector2((worker.Id - 1.5f) * 22, worker.Id % 2 * -10) * Math.Clamp((worker.Y - bench) / (desk - bench), 0, 1);
    }

    /// <summary>What he carries to the desk, with its price.</summary>
    void Offer(MarketTask? task)
    {
        if (offered == task) return;
        offered = task;
        mTransItem.SetActive(task is not null);
        if (task is null) return;
        SpriteLoadHelper.LoadSprite(mImgItem, MarketScene.ItemIcon(task.Type));
        mTmpTaskPrice.Value = Amounts.Of(PropsType.MarketCoin, task.Price);
        mTransItem.LocalScale = new(0.4f);
        mTransItem.DoScale(1, 0.25).SetEase(Ease.OutBack);
    }

    void Open(MarketWorker worker)
    {
        MarketSim.OpenBox(worker);
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
        Effects.Play("merge", Root, new(0, -14));
        mSpineCharacter.Node.LocalScale = new(0.3f);
        mSpineCharacter.Node.DoScale(1, 0.35).SetEase(Ease.OutBack);
    }

    public void Hide()
    {
        shown = null;
        Offer(null);
        Root.SetActive(false);
    }
}
