namespace Halvost.Game;

// Login steps of features whose own files don't exist yet.
public sealed partial class DataMgr
{
    public void InitStage() { }
    public void InitTotalRecharge() { }
    public void InitGameMarket() { }
}
