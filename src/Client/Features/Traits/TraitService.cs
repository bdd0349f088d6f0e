namespace Halvost.Game;

/// <summary>The leader's traits: lines that flowers of three kinds roll for him.</summary>
[Service(370)]
public sealed partial class TraitService : Service<TraitService>
{
    public TraitData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.TraitData ?? new();
        DataMgr.Inst.InitTrait();
    }

    /// <param name="expType">The experience of a kind of flowers.</param>
    public (int Level, int Exp) GetLvAndExp(PropsType expType) => TraitGifts.LevelOf(UserService.Inst.GetPropsNum(expType, 0));

    /// <summary>The lines of a kind; empty before the first gift.</summary>
    public TraitInfo InfoOf(PropsType flower) => Data.Info.GetValueOrDefault((int)flower) ?? new();

    public int GetLockCnt(PropsType flower) => TraitGifts.LockedCount(InfoOf(flower));

    /// <summary>Whether a gift would change nothing.</summary>
    public bool IsAllLockEntry(PropsType flower) => !Data.Info.TryGetValue((int)flower, out var info) || TraitGifts.IsAllLocked(info);

    /// <summary>Gives flowers: what is not locked of their kind is rolled anew.</summary>
    public async Task<Result<S2CTraitGiveGift>> RequestTraitEntryLucky(PropsType flower)
    {
        var result = await Ask<S2CTraitGiveGift>(new C2STraitGiveGift { Type = (int)flower }, reply => Data.Info[(int)flower] = reply.TraitInfo, quiet: true, tells: true);
        if (result.Ok) DataMgr.Inst.CalTraitAddition();
        return result;
    }

    /// <summary>Locks a line, or frees it again.</summary>
    public async Task<Result<S2CTraitEntryStatus>> RequestTraitEntryStatuesChange(PropsType flower, int index)
    {
        var result = await Ask<S2CTraitEntryStatus>(new C2STraitEntryStatus { Type = (int)flower, EntryIndex = index }, reply => InfoOf(flower).EntryInfo[index] = reply.TraitEntry, tells: true);
        // Each line that stays makes the next gift dearer.
        if (result.Ok) DataMgr.Inst.RefTraitRedPoint();
        return result;
    }
}
