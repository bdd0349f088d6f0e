namespace Halvost.Server;

sealed class ChatFeature : Feature
{
    public override void Refresh(Player player)
    {
        var ban = player.Data.AccountSecurityData;
        ban.ChatBanTime = player.Mend(ban.ChatBanTime, SendChat.BanTime);
    }

    public override void Enter(Player player) => player.World.Chat(player.ServerId).Welcome(player);

    public override void Tick(Player player) => player.World.Chat(player.ServerId).Listen();
}

public sealed partial class Memory
{
    /// <summary>His last line of chat, without blanks, and how often he has written it in a row.</summary>
    public string ChatLine { get; set; } = "";
    public int ChatRepeats { get; set; }
    public long ChatTime { get; set; }
}
