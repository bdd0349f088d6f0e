using Buf;

namespace Halvost.Game;

/// <summary>Gifts for reaching stages.</summary>
public sealed partial class DogAdvGuideService : Singleton<DogAdvGuideService>
{
    public ChapterGiftData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.ChapterGiftData ?? new();
    }
}
