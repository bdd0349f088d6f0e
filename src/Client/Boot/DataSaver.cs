namespace Halvost.Game;

/// <summary>Saves the local store at once when the game is minimised or ends.</summary>
public sealed class DataSaver : Component
{
    protected override void OnEnable() => Lifecycle.Suspending += Save;
    protected override void OnDisable() => Lifecycle.Suspending -= Save;

    static void Save()
    {
        if (DataMgr.Exists)
        {
            DataMgr.Inst.SaveCountdowns();
            DataMgr.Inst.SaveMarket();
        }
        if (LocalDataMgr.Exists)
            LocalDataMgr.Inst.Save();
    }
}
