namespace Halvost.Game;

/// <summary>Texts that several places show. What one class says alone, it names itself.</summary>
public static class TextId
{
    public const int Claim = 5000006, Free = 5000010, Unlock = 5000018, Changed = 5009089, MonthCard = 5015006;
    public const int TopLevel = 10002, Level = 730004, Seconds = 420009, DayNumber = 5001001;

    /// <summary>With the time that is left.</summary>
    public const int NewIn = 580002, EndsIn = 950005, IdleMinutes = 481001;

    /// <summary>With the hours after which no more income comes in.</summary>
    public const int FullAfter = 5015008;

    // Why something can't be done.
    public const int GuildNotOpen = 5009019, FinishFirst = 501027, NeedsPieceLevel = 408011;
    public const int NoVideo = 501101;

    /// <summary>Asks for so many.</summary>
    public const int SpendGems = 5000051;

    public const int EnhancePiece = 408003, RelicEffects = 810002, Dragon = 730002;
    public const int DreamRanking = 582004, DragonRanking = 5009713, RankNumber = 5020030, Unranked = 584011, BestDamage = 584005;
    public const int FarmOf = 661002, FarmShop = 5006080, FarmChanged = 661077, Ripe = 661078, StolenUnits = 661024;
    public const int Player = 661052, Follow = 661042, Following = 661041;
}
