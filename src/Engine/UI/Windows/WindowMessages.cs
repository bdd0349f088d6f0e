namespace Halvost.Engine;

/// <summary>A window has opened; comes in the next frame.</summary>
public sealed record WindowOpenedEvent(string WindowName) : IEventMessage;

/// <summary>A window has closed; comes in the next frame.</summary>
public sealed record WindowClosedEvent(string WindowName) : IEventMessage;

public readonly record struct WindowInfo(string WindowName, int WindowLayer, bool IsLoaded);

/// <summary>
/// Ends when the window has opened. Awaiting it gives the window, or none when it was closed before it had loaded;
/// it throws when the template cannot be loaded.
/// </summary>
public sealed class OpenWindowOperation : Completion<UIWindow?>;
