using Buf;

namespace Halvost.Game;

/// <summary>The player's leaders. One is owned when it has a record.</summary>
public sealed partial class RoleService : Singleton<RoleService>
{
    public RoleData RoleData { get; set; } = new();
}
