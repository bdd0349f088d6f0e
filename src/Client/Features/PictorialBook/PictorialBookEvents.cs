namespace Halvost.Game;

public sealed record PictorialBookUpgradeEvent : Signal<PictorialBookUpgradeEvent>;
