using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halvost.Game;

/// <summary>One document of the local store: three maps, independent of each other.</summary>
public sealed class LocalData
{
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

    public byte[] ToJson() => JsonSerializer.SerializeToUtf8Bytes(this, options);

    /// <summary>Throws a <see cref="JsonException"/> when the text is no document.</summary>
    public static LocalData FromJson(ReadOnlySpan<byte> json)
    {
        var data = JsonSerializer.Deserialize<LocalData>(json, options);
        return data is { IntDatas: not null, FloatDatas: not null, StringDatas: not null } ? data : throw new JsonException("A map is missing.");
    }
}
