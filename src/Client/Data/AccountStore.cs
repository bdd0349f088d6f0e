using System.Text.Json;

namespace Halvost.Game;

/// <summary>Whole records of this device in the account's document, as JSON text under a key of their own.</summary>
public static class AccountStore
{
    /// <summary>A new record when there is none, or none that can be read.</summary>
    public static T Load<T>(string key) where T : class, new()
    {
        var text = LocalDataMgr.Inst.GetString(key, "", isGlobal: false);
        if (text.Length == 0) return new();
        try { return JsonSerializer.Deserialize<T>(text, GameJson.Options) ?? new(); }
        catch (JsonException e)
        {
            Log.Error($"{key} cannot be read and starts empty. {e.Message}");
            return new();
        }
    }

    public static void Save<T>(string key, T record) where T : class =>
        LocalDataMgr.Inst.SetString(key, JsonSerializer.Serialize(record, GameJson.Options), isGlobal: false);
}
