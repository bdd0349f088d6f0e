/*
 * Tells listeners that chat lines or history changed; it carries no data, so they read ChatService
 * again.
 */
namespace Halvost.Game;

public sealed record ChatUpdateEvent : Signal<ChatUpdateEvent>;
