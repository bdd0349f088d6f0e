using Cfg;
using Halvost.Engine;

namespace Halvost.Game;

public sealed record Diary7DataChangeEvent : Signal<Diary7DataChangeEvent>;
