using Halvost.Game.Account;

namespace Halvost.Game;

// What only this device knows. It outlives a login in the account's document; who changes a record saves it.
public sealed partial class AccountData
{
    public AdData AdData { get; init; } = new();
    public SettingData SettingData { get; init; } = new();
    public AssignmentBoomData AssignmentBoom { get; init; } = new();
    public RelicData RelicData { get; init; } = new();
    public Rules.GameMarketData GameMarketData { get; set; } = new();
}
