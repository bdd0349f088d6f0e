namespace Halvost.Rules;

/// <summary>What shortens a research; the number is that of the message.</summary>
public enum ResearchSpeedUp { Tickets, VipCard, Gems, Video }
