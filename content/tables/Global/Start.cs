namespace Halvost.Content.Tables;

/// <summary>What an account starts with, and names for those who have no idea.</summary>
sealed class Start : ITableSource
{
    public void AddTo(TableRows rows)
    {
        rows.Add(new CfgInitial
        {
            InitialGuide = Ids.Guides.First,
            InitialResources =
            [
                new() { Id = Ids.Props.Gold, Num = 150 },
                new() { Id = Ids.Props.Gem, Num = 100 },
                new() { Id = Ids.Props.Of(PropsType.Leader, Ids.Leaders.Rowan), Num = 1 },
                new() { Id = Ids.Props.Pickaxe, Num = 30 },
                new() { Id = Ids.Props.Of(PropsType.GuildBox, 1), Num = 1 },
                new() { Id = Ids.Props.Of(PropsType.GuildIcon, 1), Num = 1 },
            ],
            InitialEquipments = new() { [EquipmentType.Weapon] = 1, [EquipmentType.Shield] = 0, [EquipmentType.Necklace] = 0, [EquipmentType.Ring] = 0 },
            InitialHead = new() { Id = Ids.Props.Of(PropsType.Head, 1), Num = 1 },
        });
        rows.Add(Enumerable.Range(1, 30).Select(i => new CfgName { Id = i, First = TextIds.FirstName(i), Last = TextIds.LastName(i) }));
    }
}
