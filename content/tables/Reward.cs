namespace Halvost.Content.Tables;

/// <summary>So many of an item, in the two ways that tables spell it.</summary>
static class Reward
{
    public static Item Of(int item, BigInteger number) => new() { Id = item, Num = number };

    public static Drops Sure(int item, BigInteger number) => new() { DropsId = item, Num = number, Possibility = 10_000 };
}
