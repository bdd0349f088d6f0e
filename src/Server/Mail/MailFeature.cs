namespace Halvost.Server;

/// <summary>Sends the game's own letters, each once, when its system opens.</summary>
sealed class MailFeature : Feature
{
    public override void Refresh(Player player)
    {
        PostOffice.Clear(player);
        Write(player);
    }

    public override void After(Call call, Player player) => Write(player);

    static void Write(Player player)
    {
        // Simulated players read no letters.
        if (player.Uid <= Population.LastUid) return;
        foreach (var row in TableMgr.Tables.TbMail.DataList)
        {
            if (player.Own.Letters.Contains(row.Id) || !player.Data.SystemUnlockData.UnlockedSystems.Contains((int)row.Condition)) continue;
            player.Own.Letters.Add(row.Id);
            PostOffice.Send(player, row.Title, row.Content, row.Rewards, row.SaveTime);
        }
    }
}

public sealed partial class Memory
{
    /// <summary>Rows of TbMail that he has had. What he throws away doesn't come back.</summary>
    public List<int> Letters { get; set; } = [];
    public Aside<byte[]> OldLetters { get; set; } = new();
    /// <summary>The number of his newest letter.</summary>
    public int LastLetter { get; set; }
}
