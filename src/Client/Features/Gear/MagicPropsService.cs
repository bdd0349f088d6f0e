namespace Halvost.Game;

/// <summary>The leader's magic weapons and armours. One is owned when it has a level.</summary>
[Service(170)]
public sealed partial class MagicPropsService : Service<MagicPropsService>
{
    public MagicPropsData MagicPropsData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        MagicPropsData = login.MagicPropsData ?? new();
        DataMgr.Inst.InitEquip();
    }

    /// <summary>Raises a piece by one level, or with 0 all of its kind as far as their copies go. A refusal changes nothing.</summary>
    public async Task<Result<S2CMagicPropsUpgrade>> RequestMagicPropsUpgrade(bool isWeapon, int id)
    {
        var result = await Ask<S2CMagicPropsUpgrade>(new C2SMagicPropsUpgrade { IsWeapon = isWeapon, Id = id }, quiet: true);
        if (!result.Ok) return result;
        var levels = isWeapon ? MagicPropsData.WeaponsLevel : MagicPropsData.ArmorsLevel;
        foreach (var (piece, level) in result.Reply!.MagicPropsLevel)
        {
            // An answer that comes again after a new login may be older than the levels.
            if (levels.TryGetValue(piece, out var old) && old >= level) continue;
            levels[piece] = level;
            EquipUpgradeEvent.SendEventMessage();
        }
        DataMgr.Inst.RefreshEquipmentStats();
        return result;
    }

    /// <summary>Puts a piece to use in place of the one before. Nobody hears of it until the world has accepted it.</summary>
    public async Task<Result<S2CUsingMagicPropsUpdate>> RequestUsingMagicPropsUpdate(bool isWeapon, int id)
    {
        var result = await Ask<S2CUsingMagicPropsUpdate>(new C2SUsingMagicPropsUpdate { IsWeapon = isWeapon, Id = id }, quiet: true);
        if (!result.Ok) return result;
        if (isWeapon) MagicPropsData.UsingWeaponId = id;
        else MagicPropsData.UsingArmorId = id;
        UsingEquipChangeEvent.SendEventMessage(isWeapon, id);
        DataMgr.Inst.RefreshEquipmentStats();
        return result;
    }
}
