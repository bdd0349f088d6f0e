using System.Globalization;
using Buf;

namespace Halvost.Game;

public sealed partial class ServicesMgr
{
    /// <summary>Hands the player's state to everyone who keeps a part of it, in the order in which they build on each other.</summary>
    public void OnServerLoginSuccess(S2CServerLogin login)
    {
        LocalDataMgr.Inst.LoadAccountData(login.PlayerData.BaseData.PlayerUid.ToString(CultureInfo.InvariantCulture));
    }
}
