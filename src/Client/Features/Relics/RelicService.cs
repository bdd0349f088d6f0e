namespace Halvost.Game;

/// <summary>The relics in use. Which ones are owned the items tell, so the server keeps no record of them.</summary>
[Service(510)]
public sealed partial class RelicService : Service<RelicService>
{
    public override void Init(S2CServerLogin login) => DataMgr.Inst.InitRelic();
}
