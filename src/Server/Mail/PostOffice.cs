namespace Halvost.Server;

/// <summary>Something that a player has earned, and where it stands once he has had it.</summary>
/// <param name="Claimed">The ids of what he has had.</param>
public readonly record struct Earned(ICollection<int> Claimed, int Id, params IEnumerable<Item> Rewards);

/// <summary>Brings letters. They reach the player with his next list, which the game asks for at each day and whenever he opens his mail.</summary>
public static class PostOffice
{
    /// <summary>Seconds for which a letter usually lies there.</summary>
    public const int Month = 30 * (int)GameCalendar.Day;

    const int unclaimedText = 5012006;

    /// <summary>A letter whose words are texts of the game, so that everybody reads it in his own language.</summary>
    /// <param name="time">Seconds until it is gone, claimed or not.</param>
    /// <param name="wait">Seconds until its rewards can be claimed.</param>
    public static void Send(Player player, int title, int text, IEnumerable<Item> rewards, int time = Month, int wait = 0) =>
        Send(player, Text(title), text == 0 ? "" : Text(text), rewards, time, wait);

    /// <summary>A letter that reads as it stands here. Without a text it is claimed straight from the list.</summary>
    public static void Send(Player player, string title, string text, IEnumerable<Item> rewards, int time = Month, int wait = 0)
    {
        var (now, id) = ((int)player.Now, Text(++player.Own.LastLetter));
        var letter = new MailData { Id = id, Time = player.Begin(NameOf(id), now), StartTime = now + wait, EndTime = now + time, Title = title, Content = text };
        foreach (var item in rewards) letter.Rewards[item.Id] = Bag.Text(item.Num + (letter.Rewards.TryGetValue(item.Id, out var more) ? Bag.Parse(more) : 0));
        player.Data.MailDatas.Insert(0, letter);
    }

    /// <summary>
    /// The one rule for all that ends: what was earned by then and not fetched comes by letter, and counts as claimed. So it
    /// never comes twice, not even when the clock was ahead and the end comes again.
    /// </summary>
    /// <param name="earned">All of it, in its order. What depends on earlier claims finds them there.</param>
    public static void SendUnclaimed(Player player, int title, IEnumerable<Earned> earned, int text = unclaimedText)
    {
        List<Item> left = [];
        foreach (var (claimed, id, rewards) in earned)
        {
            if (claimed.Contains(id)) continue;
            claimed.Add(id);
            left.AddRange(rewards);
        }
        if (left.Count > 0) Send(player, title, text, left);
    }

    static string NameOf(string letter) => $"letter {letter}";

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);

    /// <summary>Takes away what has run out, and brings back what has not after all.</summary>
    public static void Clear(Player player)
    {
        var (letters, own, now) = (player.Data.MailDatas, player.Own, player.Now);
        foreach (var (letter, _, _) in own.OldLetters.Return(now, own.Days)) Insert(MailData.Parser.ParseFrom(letter));
        for (var i = letters.Count - 1; i >= 0; i--)
        {
            var letter = letters[i];
            // It lies there for its own time, not for longer.
            var ahead = letter.Time - player.Mend(NameOf(letter.Id), letter.Time);
            (letter.Time, letter.StartTime, letter.EndTime) = (letter.Time - ahead, letter.StartTime - ahead, letter.EndTime - ahead);
            if (letter.EndTime >= now) continue;
            own.OldLetters.Put(letter.ToByteArray(), letter.EndTime + 1, own.Days);
            letters.RemoveAt(i);
        }

        void Insert(MailData old) => letters.Insert(letters.TakeWhile(letter => letter.Time > old.Time).Count(), old);
    }

    public static bool IsOpen(MailData letter, long now) => letter.StartTime <= now && now <= letter.EndTime;
}
