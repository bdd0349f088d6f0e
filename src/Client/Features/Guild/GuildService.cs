using Buf;

namespace Halvost.Game;

/// <summary>The player's guild.</summary>
[Service(470)]
public sealed partial class GuildService : Service<GuildService>
{
    /// <summary>Null while the player is in no guild.</summary>
    public GuildData? Data { get; private set; }

    public override void Init(S2CServerLogin login) => Data = login.GuildData;
}
