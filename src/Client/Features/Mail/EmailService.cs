using Buf;

namespace Halvost.Game;

/// <summary>The player's mail, as the server lists it.</summary>
public sealed partial class EmailService : Singleton<EmailService>
{
    public IList<MailData> Data { get; private set; } = [];

    public void Init(S2CServerLogin login) => Data = login.MailDatas;
}
