/*
 * Holds the account's restrictions from the login; when the login brings none, Data becomes an
 * empty object, not null.
 */
namespace Halvost.Game;

/// <summary>What the account may not do.</summary>
[Service(480)]
public sealed partial class AccountSecurityService : Service<AccountSecurityService>
{
    public AccountSecurityData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.AccountSecurityData ?? new();
    }
}
