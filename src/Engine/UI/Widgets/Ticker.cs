namespace Halvost.Engine;

/// <summary>A call each frame for as long as something moves; nothing at rest.</summary>
sealed class Ticker(Action tick) : IUpdated
{
    public bool IsRunning { get; private set; }

    public void Start()
    {
        if (IsRunning) return;
        IsRunning = true;
        Updates.Add(this);
    }

    public void Stop()
    {
        if (!IsRunning) return;
        IsRunning = false;
        Updates.Remove(this);
    }

    public void Update() => tick();
}
