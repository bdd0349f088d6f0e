namespace Cfg;

/// <summary>Things that a lesson points at and that lie elsewhere in each game. Their window knows where.</summary>
public enum GuidePlace
{
    /// <summary>On the merge board: a piece, and its equal.</summary>
    Piece, EqualPiece,
    /// <summary>On the merge board: one that is better than the worn one.</summary>
    BetterPiece,
    /// <summary>In the mine: one that a pickaxe opens.</summary>
    Tile,
    /// <summary>In the market: a worker who is still in his box.</summary>
    WorkerBox,
    BestWeapon, BestArmor, BestSkill, BestPet,
}
