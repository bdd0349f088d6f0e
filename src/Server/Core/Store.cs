using Microsoft.Data.Sqlite;

namespace Halvost.Server;

/// <summary>
/// The world on disk: one SQLite file. Whatever a request changed and its answer go in as one transaction, before the
/// answer leaves: a killed world has lost nothing that it said.
/// </summary>
public sealed class Store : IDisposable
{
    internal static readonly string[] Tables = ["accounts", "players", "answers", "orders", "shared"];

    // Seconds. Whoever closes the game and starts it again at once finds the old one still saving.
    const int patience = 2;

    readonly SqliteConnection db;
    readonly Dictionary<string, SqliteCommand> commands = [];
    volatile DiskFault fault;
    bool isOpen, hasWritten;

    /// <param name="file">Null keeps the world in memory.</param>
    /// <param name="asItIs">To read a damaged one: nothing is made or looked for.</param>
    public Store(string? file, bool asItIs = false)
    {
        db = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file ?? ":memory:", Pooling = false, DefaultTimeout = patience }.ToString());
        try
        {
            db.Open();
            // A second world over the same file would undo what this one saves. The lock ends with the process.
            Run("PRAGMA locking_mode=EXCLUSIVE");
            if (asItIs) return;
            Run("PRAGMA journal_mode=WAL");
            Run("PRAGMA synchronous=NORMAL");
            MakeTables();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    void MakeTables() => Run("""
            CREATE TABLE IF NOT EXISTS accounts (uid INTEGER PRIMARY KEY, device TEXT UNIQUE, auth TEXT, body TEXT NOT NULL);
            CREATE TABLE IF NOT EXISTS players (uid INTEGER PRIMARY KEY, account INTEGER NOT NULL, server INTEGER NOT NULL, data BLOB NOT NULL, own BLOB NOT NULL, UNIQUE (account, server));
            CREATE TABLE IF NOT EXISTS answers (seq INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, guid TEXT NOT NULL, msg INTEGER NOT NULL, data BLOB NOT NULL, UNIQUE (player, guid));
            CREATE TABLE IF NOT EXISTS orders (id TEXT PRIMARY KEY, player INTEGER NOT NULL, item INTEGER NOT NULL);
            CREATE TABLE IF NOT EXISTS shared (name TEXT PRIMARY KEY, body BLOB NOT NULL);
            """);

    /// <summary>Why the last change could not be saved; none when it was. Every thread may ask.</summary>
    public DiskFault Fault => fault;

    /// <summary>Runs several writes as one. Nothing of them remains when one fails.</summary>
    public void Together(Action writes)
    {
        if (isOpen)
        {
            writes();
            return;
        }
        Run("BEGIN");
        (isOpen, hasWritten) = (true, false);
        try
        {
            writes();
            Run("COMMIT");
            if (hasWritten) fault = DiskFault.None;
        }
        catch (Exception e)
        {
            if (DiskFaults.Of(e) is not DiskFault.None and var found) fault = found;
            TakeBack();
            throw;
        }
        finally { isOpen = false; }
    }

    void TakeBack()
    {
        try { Run("ROLLBACK"); }
        // A full disk, among others, has ended the transaction already.
        catch (SqliteException) { }
    }

    public int Run(string sql, params ReadOnlySpan<(string Name, object? Value)> values)
    {
        var rows = Command(sql, values).ExecuteNonQuery();
        hasWritten |= rows > 0;
        return rows;
    }

    public List<T> Read<T>(string sql, Func<SqliteDataReader, T> row, params ReadOnlySpan<(string Name, object? Value)> values)
    {
        using var reader = Command(sql, values).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read()) rows.Add(row(reader));
        return rows;
    }

    SqliteCommand Command(string sql, ReadOnlySpan<(string Name, object? Value)> values)
    {
        if (!commands.TryGetValue(sql, out var command)) commands[sql] = command = new SqliteCommand(sql, db);
        command.Parameters.Clear();
        foreach (var (name, value) in values) command.Parameters.AddWithValue(name, value ?? DBNull.Value);
        return command;
    }

    /// <summary>False when he is as saved.</summary>
    internal bool SavePlayer(Player player)
    {
        if (player.Save() is not { } state) return false;
        Run("INSERT INTO players VALUES ($uid, $account, $server, $data, $own) ON CONFLICT (uid) DO UPDATE SET data = $data, own = $own",
            ("$uid", player.Uid), ("$account", player.AccountUid), ("$server", player.ServerId), ("$data", state.Data), ("$own", state.Own));
        return true;
    }

    internal void SaveAnswer(Player player, Answer answer) =>
        Run("INSERT OR IGNORE INTO answers (player, guid, msg, data) VALUES ($player, $guid, $msg, $data)",
            ("$player", player.Uid), ("$guid", answer.Guid), ("$msg", answer.MsgId), ("$data", answer.Data));

    internal void DeleteAnswer(Player player, string guid) =>
        Run("DELETE FROM answers WHERE player = $player AND guid = $guid", ("$player", player.Uid), ("$guid", guid));

    /// <summary>A record that belongs to nobody in particular (a guild, a ranking), by name.</summary>
    public byte[]? ReadShared(string name) => Read("SELECT body FROM shared WHERE name = $name", r => (byte[])r[0], ("$name", name)).FirstOrDefault();

    /// <summary>False when it was so already.</summary>
    public bool WriteShared(string name, byte[] body) =>
        Run("INSERT INTO shared VALUES ($name, $body) ON CONFLICT (name) DO UPDATE SET body = $body WHERE body <> $body", ("$name", name), ("$body", body)) > 0;

    public void Dispose()
    {
        foreach (var command in commands.Values) command.Dispose();
        db.Dispose();
    }
}
