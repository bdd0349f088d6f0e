namespace Cfg;

/// <summary>A skill, a pet or a piece of magic gear: the first copy makes it the player's own, further ones raise it.</summary>
public interface ICollectible
{
    int Id { get; }
    /// <summary>Listed on its page.</summary>
    bool Valid { get; }
    RarityType Rarity { get; }
    GradeValue OwnedEffect { get; }
    int Name { get; }
    string IconPath { get; }
}
