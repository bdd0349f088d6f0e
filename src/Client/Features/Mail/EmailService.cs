using Buf;

namespace Halvost.Game;

/// <summary>The player's mail, as the server lists it.</summary>
[Service(380)]
public sealed partial class EmailService : Service<EmailService>
{
    public IList<MailData> Data { get; private set; } = [];

    public override void Init(S2CServerLogin login) => Data = login.MailDatas;
}
