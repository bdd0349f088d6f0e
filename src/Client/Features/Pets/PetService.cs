using Buf;

namespace Halvost.Game;

/// <summary>The pets that the player owns and uses. A pet is owned when it has a level.</summary>
[Service(150)]
public sealed partial class PetService : Service<PetService>
{
    public PetData PetData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        PetData = login.PetData ?? new();
        DataMgr.Inst.InitPet();
    }
}
