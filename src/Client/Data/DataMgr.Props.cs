namespace Halvost.Game;

/// <summary>Why an item is shown with another count than the server's.</summary>
public enum PrePropsDeltaType
{
    /// <summary>On its way to the resource bar: already owned, not yet shown.</summary>
    Flying,
    /// <summary>Won or spent in the main line, not yet confirmed by an update of the stage.</summary>
    MainLine,
}

public sealed partial class DataMgr
{
    readonly PendingProps[] prePropsDelta = [new(), new()];

    /// <summary>Won, and still to be shown. A new login changes nothing about that.</summary>
    readonly List<IReadOnlyCollection<(CfgProps Props, BigInteger Num)>> untold = [];

    public BigInteger GetPropsNum(int propsId) => TableMgr.Tables.TbProps.GetOrDefault(propsId) is { } row && MarketNum(row.Type) is { } ours ? ours : UserService.Inst.GetPropsNum(propsId);
    public BigInteger GetPropsNum(PropsType type, int index = 0) => MarketNum(type) ?? UserService.Inst.GetPropsNum(type, index);

    /// <summary>What he has and needs only once: another one would turn into gems.</summary>
    public bool HasKeepsake(CfgProps item) => Keepsakes.IsOne(item) && (item.Type == PropsType.Leader ? IsLeaderOwned(item.Index) : GetPropsNum(item.Id).Sign > 0);

    /// <summary>The count to show. What is not shown yet may be spent already.</summary>
    public BigInteger GetUIPropsNum(int propsId) => BigInteger.Max(0, GetPropsNum(propsId) + GetPrePropsDelta(propsId));

    public BigInteger GetUIPropsNum(PropsType type, int index = 0) => TableMgr.Tables.TbProps.Get(type, index) is { } row ? GetUIPropsNum(row.Id) : 0;

    public BigInteger UIGoldNum => GetUIPropsNum(PropsType.Gold);
    public BigInteger UIGemNum => GetUIPropsNum(PropsType.Gem);

    public void HandlePrePropsNum(PrePropsDeltaType kind, int propsId, BigInteger delta)
    {
        prePropsDelta[(int)kind].Add(propsId, delta);
        AnnounceUINum(propsId);
    }

    public void HandlePrePropsNum(PrePropsDeltaType kind, PropsType type, int index, BigInteger delta)
    {
        if (TableMgr.Tables.TbProps.Get(type, index) is { } row) HandlePrePropsNum(kind, row.Id, delta);
    }

    public BigInteger GetPrePropsDelta(int propsId, PrePropsDeltaType? kind = null)
    {
        if (kind is { } one) return prePropsDelta[(int)one].Of(propsId);
        BigInteger sum = 0;
        foreach (var pending in prePropsDelta) sum += pending.Of(propsId);
        return sum;
    }

    /// <summary>Takes an amount out of the shown count until its icons have landed. Call the result with each icon's share.</summary>
    public Action<BigInteger> StartFlight(int propsId, BigInteger amount)
    {
        var login = Data;
        HandlePrePropsNum(PrePropsDeltaType.Flying, propsId, -amount);
        return share =>
        {
            // A login in between has forgotten the amount that was taken out.
            if (login == Data) HandlePrePropsNum(PrePropsDeltaType.Flying, propsId, share);
        };
    }

    /// <summary>Keeps rewards that are owned already out of the shown counts, until they have been told. Call the result then.</summary>
    public Action HoldBack(IReadOnlyCollection<(CfgProps Props, BigInteger Num)> rewards)
    {
        untold.Add(rewards);
        foreach (var (props, num) in rewards) HandlePrePropsNum(PrePropsDeltaType.Flying, props.Id, -num);
        return () =>
        {
            if (!untold.Remove(rewards)) return;
            foreach (var (props, num) in rewards) HandlePrePropsNum(PrePropsDeltaType.Flying, props.Id, num);
        };
    }

    /// <summary>Everything of that kind up to now goes out with a request.</summary>
    public SentProps SendPrePropsData(PrePropsDeltaType kind) => prePropsDelta[(int)kind].Send();

    /// <summary>The request succeeded: its amounts are in the server's count now. What came later remains.</summary>
    public void ConfirmPrePropsData(PrePropsDeltaType kind, SentProps sent) => AnnounceUINums(prePropsDelta[(int)kind].Confirm(sent));

    /// <summary>Forgets everything of that kind.</summary>
    public void SyncPrePropsData(PrePropsDeltaType kind) => AnnounceUINums(prePropsDelta[(int)kind].Clear());

    public void InitPrePropsData()
    {
        var flying = prePropsDelta[(int)PrePropsDeltaType.Flying];
        flying.Clear();
        if (boardOwner != Data.UId) untold.Clear();
        foreach (var (props, num) in untold.SelectMany(static rewards => rewards)) flying.Add(props.Id, -num);
        // Steps and fights that the server has not heard of survive a lost connection, and so does what they cost and won.
        var mainLine = prePropsDelta[(int)PrePropsDeltaType.MainLine];
        if (boardOwner == Data.UId) mainLine.Renew();
        else mainLine.Clear();
    }

    void AnnounceUINum(int propsId) => UIResNumUpdateEvent.SendEventMessage(propsId, GetUIPropsNum(propsId));

    void AnnounceUINums(IReadOnlyCollection<int> ids)
    {
        foreach (var id in ids) AnnounceUINum(id);
    }
}
