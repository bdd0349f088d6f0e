namespace Halvost.Game;

/// <summary>Learns the server's time at every account login and advances it with the device's uptime.</summary>
public sealed class TimeMgr : Singleton<TimeMgr>
{
    long initClientTimestamp;
    double initClientRealtimeSeconds;
    long initServerTimestamp;
    long initServerTimestampMs;
    double initServerRealtimeSeconds;

    /// <summary>The server's time when the last login or day was told.</summary>
    long toldAt;

    public override void OnCreate(object? arg)
    {
        initClientTimestamp = ClientTimeStampMs / 1000;
        initClientRealtimeSeconds = Platform.Clock.Uptime;
    }

    /// <param name="serverTimestamp">Unix seconds; 0 leaves the device's clock in use.</param>
    public void InitServerTime(long serverTimestamp)
    {
        initServerTimestamp = toldAt = serverTimestamp;
        initServerTimestampMs = ClientTimeStampMs;
        initServerRealtimeSeconds = Platform.Clock.Uptime;
        Log.Info($"ServerTimestamp: {serverTimestamp}");
    }

    /// <summary>
    /// The server has begun a day, and this clock may be a little behind: it was told whole seconds. Then it moves on to the
    /// day's first second. After a sleep it hears of a day that began hours ago, and is right.
    /// </summary>
    public void BeginDay()
    {
        // Seconds.
        const int most = 60;
        var (now, midnight) = (ServerTimeStamp, GameCalendar.DayStart(ServerTimeStamp + most));
        // Just before a midnight it may have slept since the last one.
        if (now >= 0 && now < midnight && midnight - toldAt <= GameCalendar.Day + most) initServerRealtimeSeconds = Platform.Clock.Uptime - (midnight - initServerTimestamp);
        toldAt = ServerTimeStamp;
    }

    public long ServerPassedTime => (long)Math.Floor(Platform.Clock.Uptime - initServerRealtimeSeconds);

    /// <summary>Unix seconds; -1 before the first login.</summary>
    public long ServerTimeStamp => initServerTimestamp == 0 ? -1 : initServerTimestamp + ServerPassedTime;

    /// <summary>
    /// The login's server time in seconds plus the milliseconds since then; -1 before the first login.
    /// Not the time in milliseconds, but what the server expects in the operation records.
    /// </summary>
    public long ServerTimeStampMs => initServerTimestampMs == 0 ? -1 : initServerTimestamp + (ClientTimeStampMs - initServerTimestampMs);

    public long ClientTimeStamp => initClientTimestamp + (long)Math.Floor(Platform.Clock.Uptime - initClientRealtimeSeconds);

    public long ClientTimeStampMs => new DateTimeOffset(Platform.Clock.UtcNow).ToUnixTimeMilliseconds();
}
