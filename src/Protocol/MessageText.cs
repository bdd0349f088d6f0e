using System.Buffers;
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using Google.Protobuf;

namespace Buf;

/// <summary>
/// A message as JSON text for log lines, with credentials blanked. The text is built when it is asked for,
/// so a log line that is switched off costs nothing: <c>Log.Debug($"Send {MessageText.Of(message)}")</c>.
/// </summary>
/// <remarks>
/// Fields at their default are left out, and names are those of the C# properties. The protobuf library's own
/// formatter would first build the descriptors of the whole schema, which stops the game for a visible moment.
/// </remarks>
public readonly struct MessageText
{
    static readonly ConcurrentDictionary<Type, PropertyInfo[]> Fields = new();
    static readonly JsonWriterOptions Options = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly IMessage? message;

    MessageText(IMessage? message) => this.message = message;

    public static MessageText Of(IMessage? message) => new(message);

    public static implicit operator string(MessageText text) => text.ToString();

    public override string ToString()
    {
        if (message is null)
            return "";
        var buffer = new ArrayBufferWriter<byte>();
        using (var json = new Utf8JsonWriter(buffer, Options))
            WriteMessage(json, message);
        return Encoding.UTF8.GetString(buffer.WrittenSpan);
    }

    static void WriteMessage(Utf8JsonWriter json, IMessage message)
    {
        json.WriteStartObject();
        foreach (var field in Fields.GetOrAdd(message.GetType(), FieldsOf))
        {
            var value = field.GetValue(message);
            if (IsDefault(value))
                continue;
            // A field that bears its message's name gets an underscore in C#.
            json.WritePropertyName(field.Name.TrimEnd('_'));
            // An account without a credential is found by its device.
            if (field.Name is "Auth" or "Token" or "DeviceUId")
                json.WriteStringValue("***");
            else
                WriteValue(json, value!);
        }
        json.WriteEndObject();
    }

    static void WriteValue(Utf8JsonWriter json, object value)
    {
        switch (value)
        {
            case int number: json.WriteNumberValue(number); break;
            case long number: json.WriteNumberValue(number); break;
            case bool flag: json.WriteBooleanValue(flag); break;
            case string text: json.WriteStringValue(text); break;
            case IMessage inner: WriteMessage(json, inner); break;
            // The bytes of a packet hold a whole message, credentials included.
            case ByteString bytes: json.WriteStringValue($"{bytes.Length} bytes"); break;
            case IDictionary map:
                json.WriteStartObject();
                foreach (DictionaryEntry entry in map)
                {
                    json.WritePropertyName(entry.Key.ToString()!);
                    WriteValue(json, entry.Value!);
                }
                json.WriteEndObject();
                break;
            case IEnumerable list:
                json.WriteStartArray();
                foreach (var item in list)
                    WriteValue(json, item);
                json.WriteEndArray();
                break;
            default: json.WriteStringValue(value.ToString()); break;
        }
    }

    static bool IsDefault(object? value) => value switch
    {
        null or 0 or 0L or false or "" => true,
        Enum number => Convert.ToInt32(number, null) == 0,
        ByteString bytes => bytes.IsEmpty,
        ICollection items => items.Count == 0,
        _ => false,
    };

    static PropertyInfo[] FieldsOf(Type type) =>
        [.. type.GetProperties(BindingFlags.Public | BindingFlags.Instance).Where(p => p.GetIndexParameters().Length == 0)];
}
