using Cfg;

namespace Halvost.Content.Tables;

/// <summary>
/// Ids of the texts that belong to rows: a range for each kind of text, plus the id of the row. So loops
/// can name them, and content/texts has them in the order of the rows.
/// </summary>
static class TextIds
{
    public static int StatsGroup(int group) => 1_000_000 + group;
    public static int StatsName(StatsType type) => 1_000_100 + (int)type;
    public static int StatsDesc(StatsType type) => 1_000_200 + (int)type;

    public static int PropsName(int item) => 2_000_000 + item;
    public static int PropsDesc(int item) => 3_000_000 + item;
    public static int PropsGet(int item) => 4_000_000 + item;

    /// <summary>Skills, pets, gear, leaders, relics and all else that can be an item have the name of their item.</summary>
    public static int NameOf(PropsType type, int index) => PropsName(Ids.Props.Of(type, index));
}
