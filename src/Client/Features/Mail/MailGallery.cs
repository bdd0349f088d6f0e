/*
 * Shows the mailbox and single letters in made-up states. Letter builds the data, and Open logs in
 * with it, prepares the answers to the list and claim requests and opens the mailbox. Read goes
 * one step further and opens the letter on top, since UIMailDetail needs the mailbox to claim
 * through.
 */
namespace Halvost.UI;

/// <summary>The mailbox in its states.</summary>
static class MailGallery
{
    const int Day = 86400;

    /// <summary>
    /// Start and end are seconds from now. The number picks the texts: 4 gives the title 1043004
    /// and the content 1043104, digits that EmailService.TextOf turns into the game's own texts.
    /// </summary>
    static MailData Letter(int number, MailState state, int start = 0, int end = 30 * Day, bool hasText = true, params (PropsType Type, int Count)[] things)
    {
        var now = (int)TimeHelper.GetTimeStamp();
        var letter = new MailData { Id = $"{number}", Title = $"{1043000 + number}", Content = hasText ? $"{1043100 + number}" : "", MailState = state, StartTime = now + start, EndTime = now + end };
        // Types without an item in the table are left out of the letter.
        foreach (var (type, count) in things)
            if (TableMgr.Tables.TbProps.Get(type, 0) is { } item) letter.Rewards[item.Id] = $"{count}";
        return letter;
    }

    /// <summary>
    /// Different types with growing counts, i * i + 1: 1, 2, 5, 10 and so on, up to 226 for the
    /// sixteenth.
    /// </summary>
    static (PropsType, int)[] Many(int count) => [.. TableMgr.Tables.TbProps.DataList.Select(p => p.Type).Distinct().Take(count).Select((type, i) => (type, i * i + 1))];

    static async Task<UIMail> Open(params MailData[] letters)
    {
        await MainGallery.Open(login => login.MailDatas.Add(letters));
        // The mailbox asks for the list as soon as it opens, and the reply replaces the letters of
        // the login, so it has to hold the same ones.
        GalleryPlayer.Answer<C2SUserEmailList>(_ => new S2CUserEmailList { MailDatas = { letters } });
        // An empty id names all letters, as a claim of everything does.
        GalleryPlayer.Answer<C2SUserEmailRewardRecv>(request => new S2CUserEmailRewardRecv { Ids = { letters.Where(l => request.Id.Length == 0 || l.Id == request.Id).Select(l => l.Id) } });
        await UniWindowHelper.OpenWindowAsync<UIMail>();
        return UniWindowHelper.GetWindow<UIMail>()!;
    }

    /// <summary>
    /// Covers the kinds of row: letter 7 starts in an hour and shows the time until then, 3 has no
    /// text and is claimed in its row, and 5 has no text and is marked as done.
    /// </summary>
    static Task<UIMail> Full() => Open(
        Letter(4, MailState.None, things: [(PropsType.Pickaxe, 20), (PropsType.Bomb, 2)]),
        Letter(3, MailState.None, hasText: false, things: [(PropsType.PetTicket, 11)]),
        Letter(8, MailState.None),
        Letter(7, MailState.None, start: 3600, things: [(PropsType.ArenaCoin, 100)]),
        Letter(2, MailState.None, end: 7 * Day, things: [(PropsType.IdleGold, 2)]),
        Letter(5, MailState.Receive, hasText: false, things: [(PropsType.Gem, 100), (PropsType.RelicCoin, 60)]),
        Letter(1, MailState.Receive, things: [(PropsType.Gem, 100), (PropsType.SkillTicket, 11)]));

    [GalleryEntry("mail", Seconds = 0.5)]
    static Task Mail(GalleryStage stage) => Full();

    [GalleryEntry("mail-empty", Seconds = 0.5)]
    static Task Empty(GalleryStage stage) => Open();

    static async Task Read(MailData letter)
    {
        await UniWindowHelper.OpenWindowAsync(new UIMailDetail.Args(await Open(letter), letter));
    }

    [GalleryEntry("letter", Seconds = 0.5)]
    static Task New(GalleryStage stage) => Read(Letter(1, MailState.None, things: [(PropsType.Gem, 100), (PropsType.SkillTicket, 11)]));

    [GalleryEntry("letter-full", Seconds = 0.5)]
    static Task Many(GalleryStage stage) => Read(Letter(4, MailState.None, things: Many(16)));

    [GalleryEntry("letter-claimed", Seconds = 0.5)]
    static Task Claimed(GalleryStage stage) => Read(Letter(2, MailState.Receive, things: [(PropsType.IdleGold, 2)]));

    /// <summary>What an event has left.</summary>
    [GalleryEntry("letter-unclaimed", Seconds = 0.5)]
    static Task Unclaimed(GalleryStage stage)
    {
        var letter = Letter(1, MailState.None, things: [(PropsType.Gem, 450), (PropsType.SkillTicket, 40), (PropsType.Crystal, 270), (PropsType.IdleGold, 3)]);
        (letter.Title, letter.Content) = ("1002039", "5012006");
        return Read(letter);
    }

    /// <summary>
    /// A letter without things, so its button reads DoneText and not the word for claiming.
    /// </summary>
    [GalleryEntry("letter-words", Seconds = 0.5)]
    static Task Words(GalleryStage stage) => Read(Letter(8, MailState.None));
}
