using Cfg;
using Halvost.Engine;

namespace Halvost.Game;

public sealed record TurntableDataChangeEvent : Signal<TurntableDataChangeEvent>;
