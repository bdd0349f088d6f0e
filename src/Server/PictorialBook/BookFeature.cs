namespace Halvost.Server;

/// <summary>The illustrated book.</summary>
sealed class BookFeature : Feature
{
    public override void Create(Player player) => player.Data.PictorialBookData = new();

    public override string? Command(Call call, GmCmdType type, IReadOnlyList<string> words)
    {
        if (type != GmCmdType.PictorialBookReset) return null;
        Create(call.Player);
        return "the book is empty";
    }
}
