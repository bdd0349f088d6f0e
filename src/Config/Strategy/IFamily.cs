namespace Cfg.Strategy;

/// <summary>A skill or a pet.</summary>
public interface IMember : ICollectible
{
    /// <summary><see cref="IFamily.Id"/>; 0 for none.</summary>
    int Family { get; }
    /// <summary>How much it counts in its family.</summary>
    int Points { get; }
}

/// <summary>Skills or pets that strengthen each other.</summary>
public interface IFamily
{
    int Id { get; }
    List<int> Members { get; }
    List<List<StatsAdd>> Effects { get; }
    List<int> EffectDes { get; }
    int Name { get; }
    int Des { get; }
    string IconPath { get; }
}
