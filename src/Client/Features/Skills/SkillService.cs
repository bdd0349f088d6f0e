using Buf;

namespace Halvost.Game;

/// <summary>The skills that the player owns and uses. A skill is owned when it has a level.</summary>
public sealed partial class SkillService : Singleton<SkillService>
{
    public SkillData SkillData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        SkillData = login.SkillData ?? new();
    }
}
