namespace Halvost.Server;

/// <summary>Research and the illustrated book.</summary>
sealed class ResearchFeature : Feature
{
    public override void Create(Player player)
    {
        player.Data.ReSearchData = new();
        player.Data.PictorialBookData = new();
    }
}
