using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halvost.Game;

/// <summary>One document of the local store: three maps, independent of each other.</summary>
public sealed class LocalData
{
    const string sumKey = "Sum";

    static readonly JsonSerializerOptions options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    [JsonPropertyOrder(0)] public Dictionary<string, int> IntDatas { get; set; } = [];
    [JsonPropertyOrder(1)] public Dictionary<string, float> FloatDatas { get; set; } = [];
    [JsonPropertyOrder(2)] public Dictionary<string, string> StringDatas { get; set; } = [];

    public void Clear()
    {
        IntDatas.Clear();
        FloatDatas.Clear();
        StringDatas.Clear();
    }

    /// <summary>Ends with the sum of all before it, as one more text.</summary>
    public byte[] ToJson()
    {
        byte[] rest = [.. JsonSerializer.SerializeToUtf8Bytes(this, options).AsSpan()[..^2], .. StringDatas.Count > 0 ? ","u8 : default];
        return [.. rest, .. EndOf(rest)];
    }

    static byte[] EndOf(ReadOnlySpan<byte> rest) => Encoding.UTF8.GetBytes($"\"{sumKey}\":\"{Checksum.Of(rest):x16}\"}}}}");

    /// <summary>Throws a <see cref="JsonException"/> when the text is no document.</summary>
    public static LocalData FromJson(ReadOnlySpan<byte> json)
    {
        var data = JsonSerializer.Deserialize<LocalData>(json, options);
        if (data is not { IntDatas: not null, FloatDatas: not null, StringDatas: not null }) throw new JsonException("A map is missing.");
        data.StringDatas.Remove(sumKey);
        return data;
    }

    /// <summary>A document as it was written. Those of older versions have no sum.</summary>
    public static bool IsWhole(ReadOnlySpan<byte> json)
    {
        try { FromJson(json); }
        catch (JsonException) { return false; }
        var end = Math.Max(0, json.Length - EndOf(default).Length);
        return !json[end..].StartsWith(Encoding.UTF8.GetBytes($"\"{sumKey}\"")) || json[end..].SequenceEqual(EndOf(json[..end]));
    }
}
