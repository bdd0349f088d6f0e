namespace Halvost.Server;

/// <summary>Heroes, outfits and decorations are needed only once. The bag turns each further one into gems, wherever it comes from.</summary>
static class Keepsakes
{
    public const int Gems = 500;

    public static bool IsOne(CfgProps item) => item.Type is PropsType.Leader or PropsType.LeaderSkin or PropsType.Head or PropsType.HeadBox or PropsType.PlayerTitle;

    public static bool IsHis(Player player, CfgProps item) =>
        player.Bag.Count(item.Id).Sign > 0 || item.Type == PropsType.Leader && player.Data.RoleData?.RolesDetail.ContainsKey(item.Index) == true;
}
