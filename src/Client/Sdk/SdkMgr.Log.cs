namespace Halvost.Game;

public sealed partial class SdkMgr
{
    const int mostLines = 200;

    readonly Queue<string> said = new();

    /// <summary>The host's last messages, without what they carry: that can be the key of an account.</summary>
    public string GetSdkLog() => string.Join('\n', said);

    internal void Note(string message)
    {
        if (said.Count == mostLines) said.Dequeue();
        said.Enqueue($"{TimeHelper.GetDateTimeCn(TimeHelper.GetTimeStamp()):HH:mm:ss} {message}");
    }
}
