using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halvost.Game;

/// <summary>How the game writes JSON: numbers of any size as texts, pairs as objects with "key" and "value".</summary>
public static class GameJson
{
    public static readonly JsonSerializerOptions Options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new BigNumber(), new Pair<int>(), new Pair<BigInteger>() },
    };

    sealed class BigNumber : JsonConverter<BigInteger>
    {
        public override BigInteger Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            BigInteger.TryParse(reader.TokenType == JsonTokenType.String ? reader.GetString() : "", NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value)
                ? value
                : throw new JsonException("not a whole number in quotes");

        public override void Write(Utf8JsonWriter writer, BigInteger value, JsonSerializerOptions options) =>
            writer.WriteStringValue(value.ToString(CultureInfo.InvariantCulture));
    }

    sealed class Pair<T> : JsonConverter<(int Key, T Value)>
    {
        sealed record Form([property: JsonPropertyName("key")] int Key, [property: JsonPropertyName("value")] T Value);

        public override (int Key, T Value) Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<Form>(ref reader, options) is { } form ? (form.Key, form.Value) : throw new JsonException("no pair");

        public override void Write(Utf8JsonWriter writer, (int Key, T Value) value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, new Form(value.Key, value.Value), options);
    }
}
