using Cfg.Mastery;
using Halvost.Battle;
using Halvost.Engine;

namespace Halvost.Game;

public sealed record PictorialBookUpgradeEvent : Signal<PictorialBookUpgradeEvent>;
