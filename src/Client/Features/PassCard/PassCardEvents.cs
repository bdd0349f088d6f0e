using Cfg;
using Halvost.Engine;

namespace Halvost.Game;

public sealed record PassCardDataChangeEvent : Signal<PassCardDataChangeEvent>;
