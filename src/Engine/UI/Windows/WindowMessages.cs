namespace Halvost.Engine;

/// <summary>A window has opened; comes in the next frame.</summary>
public sealed record WindowOpenedEvent(Type Window) : IEventMessage;

/// <summary>A window has closed; comes in the next frame.</summary>
public sealed record WindowClosedEvent(Type Window) : IEventMessage;

/// <summary>
/// Ends when the window has opened. Awaiting it gives the window, or none when it was closed before it had loaded;
/// it throws when the template cannot be loaded.
/// </summary>
public sealed class OpenWindowOperation : Completion<UIWindow?>;
