namespace Halvost.Game;

/// <summary>Leads new players step by step.</summary>
public sealed class GuideMgr : Singleton<GuideMgr>
{
    /// <summary>Whether guides may start.</summary>
    public bool Running { get; private set; }

    /// <summary>Takes up the guides that the player had begun.</summary>
    public void Init() { }

    public bool TryAddTodoGuide(int id) => false;

    public void SwitchRunning(bool isOn) => Running = isOn;
}
