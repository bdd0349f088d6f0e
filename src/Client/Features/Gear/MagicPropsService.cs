using Buf;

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
}
