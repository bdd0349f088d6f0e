using Cfg.Guild;

namespace Halvost.Game;

/// <summary>The guild's fight against the dragon: the dragon as all members have left it, and what is the player's own.</summary>
[Service(490)]
public sealed class DragonFightService : Service<DragonFightService>
{
    /// <summary>What a place among the packs of the fight adds.</summary>
    public const int FightPack = 0, DamagePack = 1, SpeedPack = 2;

    /// <summary>As the server told it last; null before, and without a guild.</summary>
    public DragonFightData? DragonFightData { get; private set; }

    int ownUid;

    static CfgDragonFight Config => TableMgr.Tables.TbDragonFight.Data;

    public override void Init(S2CServerLogin login)
    {
        // After a lost connection the last one stands until the push that follows each login and each midnight.
        if (login.GuildData is null || login.PlayerData.BaseData.PlayerUid != ownUid) DragonFightData = null;
        ownUid = login.PlayerData.BaseData.PlayerUid;
        Hear<S2CMsgDragonFightDataUpdate>(push => Take(push.DragonFightData));
    }

    void Take(DragonFightData? data)
    {
        DragonFightData = data;
        DragonFightDataUpdateEvent.SendEventMessage();
    }

    // ---- fights ----

    public bool HasBoughtPack(int index) => DataMgr.Inst.GetShopBuyCnt(TableMgr.Tables.TbShopItem.Get(Config.PackIds[index])) > 0;

    public int FightsADay => Config.FreeFightNum + (HasBoughtPack(FightPack) ? 1 : 0) + (HasBoughtPack(SpeedPack) ? 1 : 0);

    /// <summary>With those that dragon orbs pay for.</summary>
    public BigInteger FightsLeft => FightsADay + DataMgr.Inst.GetPropsNum(PropsType.DragonBall) - (DragonFightData?.FightCount ?? 0);

    /// <summary>How much of the dragon's present life is left, from 0 to 1.</summary>
    public float HpRatio => DragonFightData is { } data ? (int)(Hp * 10000 / DragonWalk.Life(data.DragonLevel).Hp) / 10000f : 0;

    public BigInteger Hp => ExternalTypeUtil.TryParse(DragonFightData?.DragonHp ?? "", out var hp) ? hp : 0;

    // ---- requests ----

    public Task<Result<S2CGetDragonFightData>> RequestDragonFightData() =>
        Ask<S2CGetDragonFightData>(new C2SGetDragonFightData(), reply => DragonFightData = reply.DragonFightData, tells: true);

    /// <summary>Reports the fight by its log, which is empty afterwards.</summary>
    public async Task<Result<S2CSettleDragonFight>> RequestSettleDragonFight()
    {
        var request = new C2SSettleDragonFight { Records = { BattleRecordMgr.Inst.GetRecords(BattleRecordMgr.RecordType.DragonFight) } };
        BattleRecordMgr.Inst.ClearRecords(BattleRecordMgr.RecordType.DragonFight);
        var result = await Ask<S2CSettleDragonFight>(request, reply => DragonFightData = reply.DragonFightData, tells: true);
        if (!result.Ok) return result;
        WindowPopupMgr.Inst.PushWindow(new UIDungeonRewards.Args(UIDungeonRewards.RewardsType.DragonFight, result.Reply!.DropDatas));
        DragonFightDataUpdateEvent.SendEventMessage();
        return result;
    }

    /// <param name="index">A row of the pass, from 0.</param>
    public async Task<Result<S2CReceiveDragonFightPass>> RequestReceiveDragonPass(bool isAdv, int index)
    {
        var result = await Ask<S2CReceiveDragonFightPass>(new C2SReceiveDragonFightPass { IsAdv = isAdv, Index = index }, reply => DragonFightData = reply.DragonFightData, tells: true);
        if (!result.Ok) return result;
        result.Reply!.DropDatas.HandlerUICommGet();
        DragonFightDataUpdateEvent.SendEventMessage();
        return result;
    }
}
