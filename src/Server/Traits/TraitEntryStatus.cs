namespace Halvost.Server;

/// <summary>Locks a line, or frees it again.</summary>
sealed class TraitEntryStatus : Handler<C2STraitEntryStatus, S2CTraitEntryStatus>
{
    protected override S2CTraitEntryStatus Answer(Call call, C2STraitEntryStatus request)
    {
        var entries = TraitFeature.ListOf(call.Player, request.Type).EntryInfo;
        Call.Require(request.EntryIndex >= 0 && request.EntryIndex < entries.Count, reason: "no such line");
        var entry = entries[request.EntryIndex];
        entry.Status = entry.Status == TraitGifts.Free ? TraitGifts.Locked : TraitGifts.Free;
        return new() { TraitEntry = entry };
    }
}
