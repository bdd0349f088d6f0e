namespace Halvost.Server;

/// <summary>The lines that flowers have rolled for the leader.</summary>
sealed class TraitFeature : Feature
{
    /// <summary>The game gives nothing for a kind that has no list.</summary>
    public override void Refresh(Player player)
    {
        player.Data.TraitData ??= new();
        foreach (var kind in TraitGifts.Kinds)
            if (!player.Data.TraitData.Info.ContainsKey((int)kind)) player.Data.TraitData.Info[(int)kind] = new();
    }

    public override void Create(Player player) => Refresh(player);

    /// <summary>The list of a kind, for a player who may change it.</summary>
    internal static TraitInfo ListOf(Player player, int kind)
    {
        Call.Require(TraitGifts.Kinds.Contains((PropsType)kind), reason: "no kind of flowers for traits");
        Call.Require(player.IsOpen(SystemUnLockType.Characteristic), reason: "not open yet");
        return player.Data.TraitData.Info[kind];
    }
}
