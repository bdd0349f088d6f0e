namespace Halvost.Server;

/// <summary>A line for everybody on the server, or for the guild. Of what the game sends only the channel and the words count.</summary>
sealed class SendChat : Handler<C2SSendChat, S2CSendChat>
{
    /// <summary>Seconds of silence for whoever repeats himself.</summary>
    internal const int BanTime = 600;

    // The game counts from the answer, in whole seconds.
    const int tolerance = 1;

    protected override S2CSendChat Answer(Call call, C2SSendChat request)
    {
        var (player, own, common, words, channel) = (call.Player, call.Player.Own, TableMgr.Tables.TbCommon.Data, request.ChatInfo?.Msg ?? "", request.ChatInfo?.Channel);
        var ban = player.Data.AccountSecurityData;
        Call.Require(ban.ChatBanTime <= call.Now, reason: "banned from the chat");
        Call.Require(call.Now >= own.ChatTime + common.ChatSendCd - tolerance || call.Now < own.ChatTime, reason: "too early");
        Call.Require(!string.IsNullOrWhiteSpace(words) && words.Length <= common.ChatTextLength && !words.Any(char.IsControl), ErrorCode.InvalidWords);

        var plain = string.Concat(words.Where(c => !char.IsWhiteSpace(c)));
        own.ChatRepeats = plain == own.ChatLine ? own.ChatRepeats + 1 : 1;
        (own.ChatLine, own.ChatTime) = (plain, call.Now);
        if (own.ChatRepeats >= common.ChatBanRepeatCnt) (ban.ChatBanTime, own.ChatRepeats) = (call.Now + BanTime, 0);

        if (channel == ChatChannel.Guild) Guilds.Say(GuildChecks.Own(player, call.Guilds()).Guild, new() { Uid = player.Uid, Time = call.Now, Words = words });
        else if (channel == ChatChannel.World) call.World.Chat(player.ServerId).Say(call, new ChatInfo { Msg = words, Time = (int)call.Now, BaseData = player.Data.PlayerData.BaseData.Clone() });
        else throw new Refusal(ErrorCode.Error, $"nobody hears {channel}");
        return new() { ChatBanTime = ban.ChatBanTime };
    }
}

/// <summary>The page comes before the answer: until then the game asks for no other.</summary>
sealed class ChatRecord : Handler<C2SChatRecord, S2CChatRecord>
{
    protected override S2CChatRecord Answer(Call call, C2SChatRecord request)
    {
        if (request.Channel == ChatChannel.World && call.World.Chat(call.Player.ServerId).Next(call.Link, request.Page) is { } page) World.Push(call.Link, page);
        return new();
    }
}
