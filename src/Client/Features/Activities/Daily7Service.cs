using Buf;

namespace Halvost.Game;

/// <summary>The sign-in of the first seven days.</summary>
public sealed partial class Daily7Service : Singleton<Daily7Service>
{
    public Daily7Data Data { get; private set; } = new();

    public void Init(S2CServerLogin login) => Data = login.Daily7Data ?? new();
}
