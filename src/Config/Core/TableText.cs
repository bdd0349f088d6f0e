using System.Collections;
using System.Text;

namespace Cfg;

/// <summary>Rows as text, for logs and the debugger.</summary>
public static class TableText
{
    /// <param name="fields">Names and values in turn.</param>
    public static string Record(params object?[] fields)
    {
        var text = new StringBuilder("{ ");
        for (var i = 0; i < fields.Length; i += 2)
        {
            text.Append(i > 0 ? "," : "").Append(fields[i]).Append(':');
            Append(text, fields[i + 1]);
        }

        return text.Append(",}").ToString();
    }

    static void Append(StringBuilder text, object? value)
    {
        switch (value)
        {
            case string s:
                text.Append(s);
                break;
            case IDictionary map:
                var between = "{";
                foreach (DictionaryEntry pair in map)
                {
                    text.Append(between).Append(pair.Key).Append(':');
                    Append(text, pair.Value);
                    between = ",";
                }

                text.Append(map.Count == 0 ? "{}" : "}");
                break;
            case IList list:
                text.Append('[');
                for (var i = 0; i < list.Count; i++)
                {
                    text.Append(i > 0 ? "," : "");
                    Append(text, list[i]);
                }

                text.Append(']');
                break;
            default:
                text.Append(CultureInfo.InvariantCulture, $"{value}");
                break;
        }
    }
}
