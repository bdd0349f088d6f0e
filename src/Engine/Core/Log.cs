using System.Runtime.CompilerServices;

namespace Halvost.Engine;

public enum LogLevel { Debug, Info, Warn, Error, Exception }

/// <param name="StackTrace">Empty unless the entry is an exception.</param>
public readonly record struct LogEntry(LogLevel Level, string Text, string StackTrace, DateTime Utc);

/// <summary>Callable from every thread. Sinks run on the calling thread, the hook on the main thread.</summary>
public static class Log
{
    public delegate void Hook(string text, string stackTrace, LogLevel level);

    static readonly Lock gate = new();
    static readonly int[] counts = new int[(int)LogLevel.Exception + 1];
    static Action<LogEntry>[] sinks = [ConsoleSink.Write];
    static bool inHook;

    /// <summary>Entries below this level are dropped before their text is made.</summary>
    public static LogLevel Level { get; set; } = LogLevel.Info;

    /// <summary>Sees every written entry, exceptions included, on the main thread. What a hook itself logs reaches the sinks only.</summary>
    public static event Hook? MessageReceived;

    public static bool IsOn(LogLevel level) => level >= Level;

    public static int Count(LogLevel level) => Volatile.Read(ref counts[(int)level]);

    public static void Debug(string text) => Write(LogLevel.Debug, text);
    public static void Info(string text) => Write(LogLevel.Info, text);
    public static void Warn(string text) => Write(LogLevel.Warn, text);
    public static void Error(string text) => Write(LogLevel.Error, text);

    public static void Debug(ref LogText<DebugLevel> text) => Write(LogLevel.Debug, ref text);
    public static void Info(ref LogText<InfoLevel> text) => Write(LogLevel.Info, ref text);

    /// <summary>Writes the exception with its type and message, after the context if there is one ("Main/Bar: ...").</summary>
    public static void Exception(Exception exception, string? context = null)
    {
        var text = $"{exception.GetType().Name}: {exception.Message}";
        if (context is not null)
            text = $"{context}: {text}";
        // The trace of an outer exception says nothing of where the inner one came from.
        var trace = exception.InnerException is null ? exception.StackTrace ?? "" : exception.ToString();
        Write(LogLevel.Exception, text, trace);
    }

    public static void AddSink(Action<LogEntry> sink)
    {
        lock (gate)
            sinks = [.. sinks, sink];
    }

    public static void RemoveSink(Action<LogEntry> sink)
    {
        lock (gate)
            sinks = [.. sinks.Where(s => s != sink)];
    }

    /// <summary>Forgets hooks and counts; sinks stay.</summary>
    public static void Reset()
    {
        MessageReceived = null;
        Level = LogLevel.Info;
        Array.Clear(counts);
        inHook = false;
    }

    static void Write<T>(LogLevel level, ref LogText<T> text) where T : struct, ILogLevel
    {
        if (IsOn(level))
            Write(level, text.Take());
    }

    static void Write(LogLevel level, string text, string stackTrace = "")
    {
        if (!IsOn(level))
            return;
        Interlocked.Increment(ref counts[(int)level]);
        var entry = new LogEntry(level, text, stackTrace, DateTime.UtcNow);
        foreach (var sink in sinks)
        {
            // A log that cannot be written must not end the game.
            try { sink(entry); }
            catch (Exception) { }
        }
        if (MessageReceived is null)
            return;
        if (MainThread.IsCurrent || !MainThread.IsInstalled)
            CallHook(entry);
        else
            MainThread.Post(() => CallHook(entry));
    }

    static void CallHook(LogEntry entry)
    {
        if (inHook || MessageReceived is not { } hook)
            return;
        inHook = true;
        try { hook(entry.Text, entry.StackTrace, entry.Level); }
        catch (Exception e) { Exception(e, "log hook"); }
        finally { inHook = false; }
    }
}

public interface ILogLevel
{
    static abstract LogLevel Level { get; }
}

public readonly struct DebugLevel : ILogLevel { public static LogLevel Level => LogLevel.Debug; }
public readonly struct InfoLevel : ILogLevel { public static LogLevel Level => LogLevel.Info; }

/// <summary>Lets <c>Log.Debug($"...")</c> cost nothing while its level is off: the holes are not even evaluated.</summary>
[InterpolatedStringHandler]
public ref struct LogText<T> where T : struct, ILogLevel
{
    DefaultInterpolatedStringHandler text;

    public LogText(int literalLength, int formattedCount, out bool isOn)
    {
        isOn = Log.IsOn(T.Level);
        text = isOn ? new(literalLength, formattedCount, CultureInfo.InvariantCulture) : default;
    }

    public void AppendLiteral(string value) => text.AppendLiteral(value);
    public void AppendFormatted<V>(V value) => text.AppendFormatted(value);
    public void AppendFormatted<V>(V value, string? format) => text.AppendFormatted(value, format);
    public void AppendFormatted<V>(V value, int alignment, string? format = null) => text.AppendFormatted(value, alignment, format);
    public void AppendFormatted(ReadOnlySpan<char> value) => text.AppendFormatted(value);

    internal string Take() => text.ToStringAndClear();
}
