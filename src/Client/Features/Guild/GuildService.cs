using Buf;

namespace Halvost.Game;

/// <summary>The player's guild.</summary>
public sealed partial class GuildService : Singleton<GuildService>
{
    /// <summary>Null while the player is in no guild.</summary>
    public GuildData? Data { get; private set; }

    public void Init(S2CServerLogin login) => Data = login.GuildData;
}
