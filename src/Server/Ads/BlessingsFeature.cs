using Buf;
using Google.Protobuf;

namespace Halvost.Server;

/// <summary>Blessings that make the leader stronger for a while.</summary>
sealed class BlessingsFeature : Feature
{
    public override void Create(Player player) => player.Data.BattleBlessingData = new();

    public override void NewDay(Player player, BegunDay day)
    {
        foreach (var blessing in player.Data.BattleBlessingData.BuffData.Values) blessing.DayCnt = 0;
    }

    public override IMessage Today(Player player) => new S2CMsgBattleBlessingsUpdate { BattleBlessingData = player.Data.BattleBlessingData };
}
