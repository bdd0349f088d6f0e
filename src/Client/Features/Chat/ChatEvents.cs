using Buf;
using Cfg;
using Halvost.Engine;

namespace Halvost.Game;

public sealed record ChatUpdateEvent : Signal<ChatUpdateEvent>;
