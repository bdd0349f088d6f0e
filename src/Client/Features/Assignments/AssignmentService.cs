using Buf;

namespace Halvost.Game;

/// <summary>The main task.</summary>
public sealed partial class AssignmentService : Singleton<AssignmentService>
{
    public AssignmentData AssignmentData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        AssignmentData = login.AssignmentData ?? new();
    }
}
