using Buf;

namespace Halvost.Game;

/// <summary>Gifts for reaching stages.</summary>
[Service(290)]
public sealed partial class DogAdvGuideService : Service<DogAdvGuideService>
{
    public ChapterGiftData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.ChapterGiftData ?? new();
    }
}
