namespace Halvost.Rules;

/// <summary>
/// Where everybody stands. In scene units from the lower left corner of the market's ground; the picture is drawn around
/// these places.
/// </summary>
public sealed record MarketPlaces
{
    public const int Benches = 4, SitesPerBench = 2, DeskPlaces = 4, MostWorkers = 4;

    const float Street = 2.8f, Desk = 1.96f, Aisle = 1.62f, Behind = 1.04f, Column = 1.74f, FirstColumn = 0.99f, Site = 0.41f;

    public static MarketPlaces Market { get; } = new();

    /// <summary>Where the customer of a place at the desk comes from, and goes to.</summary>
    public IReadOnlyList<Vector2> ConsumerSpawn { get; init; } = [new(-0.9f, Street), new(-0.9f, Street), new(8.1f, Street), new(8.1f, Street)];

    public IReadOnlyList<Vector2> Consumer { get; init; } = Columns(Street);

    /// <summary>Where a worker stands to serve a place at the desk.</summary>
    public IReadOnlyList<Vector2> Worker { get; init; } = Columns(Desk);

    public IReadOnlyList<Vector2> WorkerSpawn { get; init; } = Columns(Aisle);

    /// <summary>By workbench: where a worker stands at each of its sites.</summary>
    public IReadOnlyList<IReadOnlyList<Vector2>> Sites { get; init; } =
        [.. Columns(Behind).Select(middle => (IReadOnlyList<Vector2>)[middle with { X = middle.X - Site }, middle with { X = middle.X + Site }])];

    static Vector2[] Columns(float y) => [.. Enumerable.Range(0, DeskPlaces).Select(i => new Vector2(FirstColumn + i * Column, y))];
}
