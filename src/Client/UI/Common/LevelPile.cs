namespace Halvost.UI;

/// <summary>
/// Levels that a held button piles up. They are shown at once and sent together when it is let go; what is piled up
/// while an answer is awaited follows it.
/// </summary>
public sealed class LevelPile
{
    /// <summary>At each repeat of the button; the longer it is held, the more.</summary>
    const int FewestAtOnce = 2, MostAtOnce = 10;

    /// <summary>Counts the piles that were given up: an answer to one of them has nothing to take away.</summary>
    int dropped;

    /// <summary>The pile of which an answer is awaited.</summary>
    int sent = -1;

    /// <summary>Shown and not confirmed by the server yet, and their price.</summary>
    public int Levels { get; private set; }
    public BigInteger Cost { get; private set; }

    public bool IsWaiting => sent == dropped;

    public static int StepOf(UIButtonSuper button) => Math.Clamp((int)button.PressTime, FewestAtOnce, MostAtOnce);

    /// <summary>Whether a button that has just been let go was only tapped.</summary>
    public static bool IsTap(UIButtonSuper button) => button.PressTime <= button.m_LongPressDurationTime;

    public void Add(BigInteger cost) => (Levels, Cost) = (Levels + 1, Cost + cost);

    /// <summary>For when something else is selected: the levels were not meant for it.</summary>
    public void Drop()
    {
        (Levels, Cost) = (0, 0);
        dropped++;
    }

    /// <param name="request">Asks for so many levels; false when refused.</param>
    /// <param name="answered">After each answer. True when the levels are won and the same thing is still selected.</param>
    public async Task Send(UIButtonSuper button, Func<int, Task<bool>> request, Action<bool> answered)
    {
        if (Levels == 0 || IsWaiting) return;
        var pile = sent = dropped;
        while (Levels > 0 && !button.IsDown)
        {
            var (levels, cost) = (Levels, Cost);
            var isWon = await request(levels);
            if (pile == dropped)
            {
                if (isWon) (Levels, Cost) = (Levels - levels, Cost - cost);
                else Drop();
            }
            answered(pile == dropped);
            if (pile != dropped) return;
        }
        sent = -1;
    }

    /// <summary>Asks for something else, on which no levels may be piled up meanwhile. True as for <see cref="Send"/>.</summary>
    public async Task<bool> Ask(Func<Task<bool>> request)
    {
        var pile = sent = dropped;
        var isWon = await request();
        if (pile == dropped) sent = -1;
        return isWon && pile == dropped;
    }
}
