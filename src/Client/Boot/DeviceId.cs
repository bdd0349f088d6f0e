using System.Security.Cryptography;

namespace Halvost.Game;

/// <summary>Tells this installation apart from others: random, made once.</summary>
public static class DeviceId
{
    internal const string Key = "DeviceUId";

    public static string Get()
    {
        var id = LocalDataMgr.Inst.GetString(Key, "", true);
        if (id.Length > 0) return id;
        id = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        LocalDataMgr.Inst.SetString(Key, id, true);
        LocalDataMgr.Inst.Save();
        return id;
    }
}
