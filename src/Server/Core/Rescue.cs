using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Halvost.Server;

/// <summary>
/// Opens a world's file after looking all of it through. A damaged one is kept aside, and what can still be read of it
/// goes on in a new file.
/// </summary>
static class Rescue
{
    /// <param name="tell">Hears what is wrong.</param>
    /// <param name="copy">Where the damaged file lies; null when nothing is lost that anybody could miss.</param>
    public static Store Open(string? file, Action<string> tell, out string? copy)
    {
        copy = null;
        if (file is null) return new Store(null);
        Store? store = null;
        try
        {
            store = new Store(file);
            if (FindDamage(store) is not { } damage)
            {
                // A file that can't be written says so here, and not at the first gain of a player.
                store.Run("PRAGMA user_version=1");
                return store;
            }
            tell($"{file} is damaged: {damage}");
        }
        catch (SqliteException e) when (DiskFaults.Of(e) == DiskFault.None) { tell($"{file} cannot be read: {e.Message}"); }
        catch
        {
            store?.Dispose();
            throw;
        }
        store?.Dispose();

        // The damaged file stays in its place until the new one is whole.
        var rescued = file + ".rescued";
        Delete(rescued);
        var (isWorld, isWhole) = TakeOver(rescued, file);
        copy = KeepAside(file);
        tell($"It is kept as {copy}. {(isWhole ? "Only stored answers are lost." : isWorld ? "The rest of it goes on." : "A new world begins.")}");
        if (isWorld) File.Move(rescued, file);
        else Delete(rescued);
        if (isWhole) copy = null;
        return new Store(file);
    }

    static string? FindDamage(Store store)
    {
        if (store.Read("PRAGMA quick_check(1)", r => r.GetString(0)) is not ["ok"] and var faults) return faults.FirstOrDefault() ?? "no answer";
        foreach (var table in (string[])["accounts", "players", "shared"])
            if (store.Read($"SELECT * FROM {table}", r => IsSound(table, Values(r))).Contains(false)) return $"{table} holds something else";
        return null;
    }

    static object[] Values(SqliteDataReader row)
    {
        var values = new object[row.FieldCount];
        row.GetValues(values);
        return values;
    }

    /// <summary>The file knows broken pages; a broken sector within one shows only in what it holds.</summary>
    static bool IsSound(string table, object[] row)
    {
        try
        {
            return table switch
            {
                "accounts" => JsonSerializer.Deserialize<Account>((string)row[3]) is not null,
                "players" => Player.CanRead((byte[])row[3], (byte[])row[4]),
                "shared" when row[0] is World.StateName => JsonSerializer.Deserialize<WorldState>((byte[])row[1]) is not null,
                _ => true,
            };
        }
        catch (Exception e) when (e is JsonException or InvalidProtocolBufferException or InvalidCastException) { return false; }
    }

    /// <summary>Row by row into a new file. Without its accounts and its own state it is no world: nobody could enter it.</summary>
    static (bool IsWorld, bool IsWhole) TakeOver(string target, string damaged)
    {
        using var old = new Store(damaged, asItIs: true);
        using var store = new Store(target);
        var lost = new HashSet<string>();
        store.Together(() =>
        {
            foreach (var table in Store.Tables)
                if (!TakeTable(old, store, table)) lost.Add(table);
        });
        var isWorld = !lost.Contains("accounts") && store.ReadShared(World.StateName) is not null;
        lost.Remove("answers");
        return (isWorld, isWorld && lost.Count == 0);
    }

    /// <summary>False when a row is missing.</summary>
    static bool TakeTable(Store old, Store store, string table)
    {
        // From both ends: a broken page hides what lies behind it.
        var ids = new SortedSet<long>();
        var isWhole = true;
        foreach (var order in (string[])["ASC", "DESC"])
            isWhole &= TryRead(() => old.Read($"SELECT rowid FROM {table} ORDER BY rowid {order}", r => ids.Add(r.GetInt64(0)))) is not null;
        foreach (var id in ids)
        {
            var isTaken = TryRead(() => old.Read($"SELECT * FROM {table} WHERE rowid = $id", Values, ("$id", id))) is [var row] && IsSound(table, row)
                && store.Run($"INSERT OR IGNORE INTO {table} VALUES ({string.Join(", ", row.Select((_, i) => $"${i}"))})", [.. row.Select((value, i) => ($"${i}", (object?)value))]) > 0;
            isWhole &= isTaken;
        }
        return isWhole;
    }

    static List<T>? TryRead<T>(Func<List<T>> read)
    {
        try { return read(); }
        catch (SqliteException) { return null; }
    }

    /// <summary>What was written last may stand beside the file: it belongs to the copy.</summary>
    static string KeepAside(string file)
    {
        var copy = file + ".unreadable";
        for (var n = 2; File.Exists(copy); n++) copy = $"{file}.unreadable{n}";
        if (File.Exists(file + "-wal")) File.Move(file + "-wal", copy + "-wal", true);
        File.Move(file, copy);
        return copy;
    }

    static void Delete(string file)
    {
        foreach (var end in (string[])["", "-wal", "-shm"]) File.Delete(file + end);
    }
}
