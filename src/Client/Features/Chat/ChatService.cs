using Buf;

namespace Halvost.Game;

/// <summary>Talk in the world, in the guild and between two players.</summary>
[Service(420)]
public sealed partial class ChatService : Service<ChatService>
{
    /// <summary>Oldest first.</summary>
    public Dictionary<ChatChannel, List<ChatInfo>> AllChatInfos { get; private set; } = [];

    public override void Init(S2CServerLogin login) => AllChatInfos = Enum.GetValues<ChatChannel>().ToDictionary(c => c, _ => new List<ChatInfo>());
}
