namespace Halvost.Game;

/// <summary>What is known of a server on this machine that it can't say itself: titles and texts. Unset for any other server.</summary>
public static class OwnWorld
{
    /// <summary>Why it answers nothing now; null when it does.</summary>
    public static Func<(string Title, string Text)?>? FindTrouble { get; set; }

    /// <summary>Told once, before the login.</summary>
    public static Func<(string Title, string Text)?>? News { get; set; }

    /// <summary>Takes the login and the id of this device. Gives a new login when the world knows neither, and can tell whose they were.</summary>
    public static Func<string, string, Task<string?>>? Admit { get; set; }
}
