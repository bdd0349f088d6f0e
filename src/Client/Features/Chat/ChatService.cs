namespace Halvost.Game;

/// <summary>Talk in the world, in the guild and between two players. Every line comes from the server, also the player's own.</summary>
[Service(420)]
public sealed partial class ChatService : Service<ChatService>
{
    const int ChannelText = 5005001, NothingText = 5005004;

    /// <summary>Channels whose history is known back to its beginning.</summary>
    readonly HashSet<ChatChannel> complete = [];

    /// <summary>Oldest first.</summary>
    public Dictionary<ChatChannel, List<ChatInfo>> AllChatInfos { get; private set; } = [];

    /// <summary>The page of history to ask for next.</summary>
    public Dictionary<ChatChannel, int> RecordPage { get; private set; } = [];

    /// <summary>The newest line as a rich text, with its channel and writer.</summary>
    public string NewMsg => newest is { } info ? Preview(info) : L10nHelper.Text(NothingText);

    ChatInfo? newest;

    public bool IsReqRecordIng { get; private set; }

    /// <summary>Unix seconds; 0 for nothing since the login.</summary>
    public int LastSendTime { get; private set; }

    public override void Init(S2CServerLogin login)
    {
        AllChatInfos = Enum.GetValues<ChatChannel>().ToDictionary(c => c, _ => new List<ChatInfo>());
        RecordPage = Enum.GetValues<ChatChannel>().ToDictionary(c => c, _ => 1);
        complete.Clear();
        (newest, IsReqRecordIng, LastSendTime) = (null, false, 0);
        Hear<S2CMsgChat>(OnLines);
        Hear<S2CMsgChatRecord>(OnPages);
        ChatUpdateEvent.SendEventMessage();
    }

    /// <summary>Begins a channel anew.</summary>
    public void Forget(ChatChannel channel)
    {
        Lines(channel).Clear();
        RecordPage[channel] = 1;
        complete.Remove(channel);
        if (newest?.Channel == channel) newest = AllChatInfos.Values.Select(lines => lines.LastOrDefault()).Where(line => line is not null).MaxBy(line => line!.Time);
        ChatUpdateEvent.SendEventMessage();
    }

    public static string GetChannelName(ChatChannel channel) =>
        L10nHelper.Text(ChannelText + (channel is ChatChannel.World or ChatChannel.Guild ? (int)channel : (int)ChatChannel.Private));

    public List<ChatInfo> GetChats(ChatChannel channel) => AllChatInfos.GetValueOrDefault(channel) ?? [];

    /// <summary>The line's words. What simulated people say goes by the id of a text, so that everybody can read it.</summary>
    public static string TextOf(ChatInfo info) => info.MessageId == 0 ? info.Msg
        : L10nHelper.Text(info.MessageId, Words.Read(info.Msg, L10nHelper.GetLanguage));

    // Nobody's name or words may bring markup into it.
    static string Preview(ChatInfo info) =>
        $"<color=green>【{GetChannelName(info.Channel)}】</color>{Text.Escape(UIHelper.GetShowName(info.BaseData ?? new()))}: {Text.Escape(TextOf(info), sprites: true)}";

    List<ChatInfo> Lines(ChatChannel channel)
    {
        if (!AllChatInfos.TryGetValue(channel, out var lines)) AllChatInfos[channel] = lines = [];
        return lines;
    }

    void OnLines(S2CMsgChat push)
    {
        if (push.ChatInfos.Count == 0) return;
        foreach (var info in push.ChatInfos) Lines(info.Channel).Add(info);
        newest = push.ChatInfos[^1];
        ChatUpdateEvent.SendEventMessage();
    }

    void OnPages(S2CMsgChatRecord push)
    {
        if (push.ChatInfos.Count == 0)
        {
            Log.Warn("聊天记录返回数据为空");
            return;
        }
        foreach (var (key, page) in push.ChatInfos)
        {
            if (page.ChatInfos.Count == 0) continue;
            var channel = (ChatChannel)key;
            var number = RecordPage.GetValueOrDefault(channel, 1);
            Lines(channel).InsertRange(0, page.ChatInfos.Reverse());
            if (number == 1) newest = page.ChatInfos[0];
            RecordPage[channel] = number + 1;
        }
        ChatUpdateEvent.SendEventMessage();
    }

    public async Task<Result<S2CSendChat>> RequestSendChat(ChatChannel channel, ChatContentType type, string msg)
    {
        var request = new C2SSendChat { ChatInfo = new() { Channel = channel, Type = type, Msg = msg } };
        return await Ask<S2CSendChat>(request, reply =>
        {
            LastSendTime = (int)TimeHelper.GetTimeStamp();
            AccountSecurityService.Inst.Data.ChatBanTime = reply.ChatBanTime;
        }, tells: true);
    }

    /// <summary>Asks for a page of older lines. It comes as a push before the answer; when none has come there are no older ones.</summary>
    public async Task<Result<S2CChatRecord>> RequestChatRecord(ChatChannel channel, int rid)
    {
        IsReqRecordIng = true;
        var page = RecordPage.GetValueOrDefault(channel, 1);
        var result = await Ask<S2CChatRecord>(new C2SChatRecord { Page = page, Channel = channel, ReceiveId = rid }, quiet: true);
        IsReqRecordIng = false;
        if (result.Ok && RecordPage.GetValueOrDefault(channel, 1) == page) complete.Add(channel);
        return result;
    }

    public bool MayHaveMore(ChatChannel channel) => !IsReqRecordIng && !complete.Contains(channel);
}
