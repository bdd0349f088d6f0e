using System.Text.Json;

namespace Halvost.Game;

/// <summary>Takes the host's messages, each a JSON text that names an operation of <see cref="AndoridInterface2"/>.</summary>
public sealed class AndroidToGame : Component
{
    readonly AndoridInterface2 r1 = new();

    /// <summary>Whom the host addresses.</summary>
    public static AndroidToGame? Current { get; private set; }

    protected override void OnCreate() => Current = this;

    protected override void OnDestroy()
    {
        if (Current == this) Current = null;
    }

    /// <summary>Main thread. A message that fails is logged and the next one has its turn.</summary>
    public void OnHandJson(string json)
    {
        string? method = null;
        try
        {
            var message = Read(json);
            method = message.OpMethod;
            if (SdkMgr.Exists) SdkMgr.Inst.Note(method);
            if (!r1.Run(message)) Log.Error($"Err : {message.OpMethod} Not Exist! ");
        }
        catch (Exception e)
        {
            Log.Error($"MethodInfo = {method} | {e}");
        }
    }

    static A2UProto Read(string json)
    {
        using var document = JsonDocument.Parse(json);
        var root = document.RootElement;
        var param = root.TryGetProperty("Param", out var list) && list.ValueKind != JsonValueKind.Null
            ? list.EnumerateArray().Select(p => p.GetString() ?? "").ToArray() : [];
        return new(root.GetProperty("OpMethod").GetString() ?? "", param);
    }
}
