/*
 * Stages the chat and the square for the gallery with made-up lines and players. Open and Square
 * start the main screen, push the lines through NetworkMgr as if the server had sent them, prepare
 * the answers to requests and then open the window. The entries build on these two and add a tap,
 * a draft or a late message. Answers have to be in place before the window that asks for them
 * opens.
 */
namespace Halvost.UI;

/// <summary>The chat in its states.</summary>
static class ChatGallery
{
    /// <summary>
    /// The uid that makes Line use the logged-in player's own record, so that the row is drawn as
    /// an own line.
    /// </summary>
    const int Own = 1024;

    static readonly string[] names = ["Moonberry", "小灰", "달빛토끼", "Captain Oak", "Bo"];

    static ChatInfo Line(int number, int uid, string words, int text = 0) => new()
    {
        Msg = words, MessageId = text, Time = (int)TimeHelper.GetTimeStamp() - 3600 + number * 45,
        BaseData = uid == Own ? UserService.Inst.PlayerData.BaseData.Clone() : PlayerGallery.Record(uid, names[uid % names.Length]).BaseData,
    };

    static ChatInfo[] Lines() =>
    [
        Line(1, 11, "4-4", 5005101), Line(2, 12, "4-5", 5005124), Line(3, Own, "Skills first, then the shield. <sprite=1>"), Line(4, 13, Words.Text(TableMgr.Tables.TbPet.DataList[3].Name), 5005142),
        Line(8, 14, "3-9", 5005123), Line(9, 16, "<size=300>BIG</size> <sprite=5><sprite=13><sprite=29>"), Line(10, 11, "4-5", 5005126), Line(11, Own, "好的！"), Line(12, 17, "5-1", 5005108),
    ];

    static async Task<UIChat> Open(bool hasLines = true)
    {
        await MainGallery.Open();
        if (hasLines) NetworkMgr.Inst.Deliver(new S2CMsgChat { ChatInfos = { Lines() } });
        // An empty answer with no pushed page makes ChatService treat the channel's history as
        // complete, so it stops asking for older lines.
        GalleryPlayer.Answer<C2SChatRecord>(_ => new S2CChatRecord());
        GalleryPlayer.Answer<C2SSendChat>(_ => new S2CSendChat());
        await UniWindowHelper.OpenWindowAsync<UIChat>();
        return UniWindowHelper.GetWindow<UIChat>()!;
    }

    [GalleryEntry("chat", Seconds = 0.4)]
    static Task Chat(GalleryStage stage) => Open();

    [GalleryEntry("chat-empty", Seconds = 0.4)]
    static async Task Empty(GalleryStage stage)
    {
        var window = await Open(hasLines: false);
        await Tasks.Delay(0.1);
        await GalleryFinger.Tap(window.Comps.mBtnTabList[2].Node);
    }

    [GalleryEntry("chat-emoji", Seconds = 0.4)]
    static async Task Emoji(GalleryStage stage)
    {
        var comps = (await Open()).Comps;
        comps.mInputText.Value = "Wow <sprite=4>";
        // Arrives while the draft is still in the input, so the picture shows both.
        NetworkMgr.Inst.Deliver(new S2CMsgChat { ChatInfos = { Line(20, 12, "4-6", 5005102) } });
        await GalleryFinger.Tap(comps.mBtnEmoji.Node);
    }

    [GalleryEntry("chat-new", Seconds = 0.4)]
    static async Task New(GalleryStage stage)
    {
        var list = (await Open()).Comps.mLVSRectList;
        await Tasks.Delay(0.1);
        // Moves the list to its first line before the new message comes, to show what happens when
        // the reader is not at the end.
        list.ScrollTo(0);
        await Tasks.Delay(0.1);
        NetworkMgr.Inst.Deliver(new S2CMsgChat { ChatInfos = { Line(20, 12, "4-6", 5005102) } });
    }

    // ---- the square ----

    internal static void Fill(int people) => GalleryPlayer.Answer<C2SGetRankingDetails>(_ => new S2CGetRankingDetails
    {
        RankingPlayers = { Enumerable.Range(0, people).Select(i => PlayerGallery.Record(i + 1, names[i % names.Length]).BaseData).Select(card => new RankingPlayer { BaseData = card, LeaderId = card.LeaderId }) },
    });

    static async Task Square(int people, params SystemUnLockType[] closed)
    {
        await MainGallery.Open(login =>
        {
            // Taken out of the login data, so the systems are closed from the start.
            foreach (var system in closed) login.SystemUnlockData.UnlockedSystems.Remove((int)system);
        });
        NetworkMgr.Inst.Deliver(new S2CMsgChat { ChatInfos = { Lines() } });
        Fill(people);
        GalleryPlayer.Answer<C2SGetPlayerInfo>(request => PlayerGallery.Record(request.UId));
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Square, 0);
        // Waits until the square is there, so the picture is not taken too early.
        await GalleryPlayer.Sees<UISquare>(0);
    }

    [GalleryEntry("plaza", Seconds = 0.6)]
    static Task Plaza(GalleryStage stage) => Square(30);

    /// <summary>
    /// A new player's square: 3 people, with arena, ranking and union still closed.
    /// </summary>
    [GalleryEntry("plaza-new", Seconds = 0.6)]
    static Task NewPlaza(GalleryStage stage) => Square(3, SystemUnLockType.BattleArena, SystemUnLockType.Ranking, SystemUnLockType.Union);
}
