using System.Text.Json;

namespace Halvost.Server;

public sealed partial class World
{
    /// <param name="by">The column: "auth" or "device".</param>
    internal Account? FindAccount(string by, string value) => Store.Read(
        by == "auth" ? "SELECT body FROM accounts WHERE auth = $value" : "SELECT body FROM accounts WHERE device = $value",
        r => JsonSerializer.Deserialize<Account>(r.GetString(0)), ("$value", value)).FirstOrDefault();

    internal void SaveAccount(Account account)
    {
        if (account.Uid == 0) account.Uid = Store.Read("SELECT COALESCE(MAX(uid), 0) + 1 FROM accounts", r => r.GetInt32(0))[0];
        Store.Run("INSERT INTO accounts VALUES ($uid, $device, $auth, $body) ON CONFLICT (uid) DO UPDATE SET auth = $auth, body = $body",
            ("$uid", account.Uid), ("$device", account.Device), ("$auth", account.Auth), ("$body", JsonSerializer.Serialize(account)));
    }
}
