using Buf;

namespace Halvost.Game;

/// <summary>What the account may not do.</summary>
public sealed partial class AccountSecurityService : Singleton<AccountSecurityService>
{
    public AccountSecurityData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.AccountSecurityData ?? new();
    }
}
