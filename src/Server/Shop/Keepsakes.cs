namespace Halvost.Server;

/// <summary>Heroes, outfits and decorations are needed only once. Whoever has one already gets gems for the next.</summary>
static class Keepsakes
{
    const int gems = 500;

    /// <summary>The same things, without those that would be of no use to him.</summary>
    public static IEnumerable<Item> For(Player player, IEnumerable<Item> rewards) =>
        rewards.Select(item => IsUseless(player, item.CfgProps) ? new Item { Id = Bag.IdOf(PropsType.Gem), Num = gems } : item);

    static bool IsUseless(Player player, CfgProps item) => item.Type switch
    {
        PropsType.Leader => player.Data.RoleData.RolesDetail.ContainsKey(item.Index),
        PropsType.LeaderSkin or PropsType.Head or PropsType.HeadBox or PropsType.PlayerTitle => player.Bag.Count(item.Id).Sign > 0,
        _ => false,
    };
}
