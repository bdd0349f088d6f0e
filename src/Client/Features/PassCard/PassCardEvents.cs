/*
 * A bare signal that PassCardService sends once a new day's pass data is in place.
 */
namespace Halvost.Game;

public sealed record PassCardDataChangeEvent : Signal<PassCardDataChangeEvent>;
