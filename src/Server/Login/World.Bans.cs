namespace Halvost.Server;

public sealed partial class World
{
    // Of a world that strangers have filled the host sees the end.
    const int mostListed = 50;

    const string BanHelp = "ban ID | unban ID   keeps somebody out, by the ID that his profile shows; ban alone lists who has played here";

    /// <param name="id">Of one of his characters: names aren't unique.</param>
    string Ban(string id, bool isBanned)
    {
        if (id.Length == 0) return string.Join('\n', Accounts.OrderByDescending(one => one.LastLogin).Take(mostListed).Select(Describe).OfType<string>().DefaultIfEmpty("nobody has played here"));
        if (!int.TryParse(id.Split(':')[^1], NumberStyles.AllowLeadingWhite, CultureInfo.InvariantCulture, out var uid)) return BanHelp;
        if (Population.Find(uid) is not null) return $"{uid} is one of the simulated people";
        if (Find(uid) is not { } player || Accounts.Find(one => one.Uid == player.AccountUid) is not { } account) return $"nobody here has the ID {uid}";
        account.Banned = isBanned;
        SaveAccount(account);
        // What they know of the account is older.
        foreach (var link in links)
            if (isBanned && link.Account?.Uid == account.Uid) link.Close();
        return Describe(account)!;
    }

    /// <summary>The character that he played last; null for somebody who never began one.</summary>
    string? Describe(Account account)
    {
        if (Find(account.Uid, account.LastServerId) is not { } player) return null;
        var name = player.Data.PlayerData.BaseData.NickName is { Length: > 0 } chosen ? chosen : $"Player {player.Uid}";
        var seen = player.Link is { IsClosed: false } ? "here now" : $"last login {DateTimeOffset.FromUnixTimeSeconds(account.LastLogin).LocalDateTime:yyyy-MM-dd HH:mm}";
        return string.Create(CultureInfo.InvariantCulture, $"{player.Uid}  {name}  {seen}{(account.Banned ? ", banned" : "")}");
    }
}
