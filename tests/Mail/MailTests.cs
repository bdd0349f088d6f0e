using Halvost.Content.Tables;
using Halvost.Tests.Net;

namespace Halvost.Tests.Mail;

/// <summary>Letters and gift codes, between the game and its world.</summary>
public sealed class MailTests
{
    static Online Begin() => new(new() { Developer = true }, new TableBuilder(WorldTests.ContentFolder()).Rows);

    static IList<MailData> Letters => EmailService.Inst.Data;
    static int Held(PropsType type) => (int)DataMgr.Inst.GetPropsNum(type);

    static void Pass(Online online, int stage) => online.World.Do(online.Player, call => call.Player.Pass(stage));

    [Fact]
    public void EachSystemBringsItsLetterOnceAndAMonthLaterAllAreGone()
    {
        using var online = Begin();
        online.Enter(23);
        var (gems, tickets) = (Held(PropsType.Gem), Held(PropsType.SkillTicket));
        var first = Assert.Single(Letters);
        Assert.Equal("Welcome to the road!", EmailService.TextOf(first.Title));

        // Nobody can claim what he has not got.
        Assert.Equal(ErrorCode.EmailNonExistent, online.Until(EmailService.Inst.RequestRewardRecv("7")).Error);
        Assert.Empty(online.Until(EmailService.Inst.RequestRemove("")).Reply!.Ids);
        Assert.Equal([first.Id], online.Until(EmailService.Inst.RequestRewardRecv(first.Id)).Reply!.Ids);
        Assert.Equal((gems + 100, tickets + 11), (Held(PropsType.Gem), Held(PropsType.SkillTicket)));
        Assert.Equal(ErrorCode.EmailRewardReceived, online.Until(EmailService.Inst.RequestRewardRecv(first.Id)).Error);
        Assert.True(online.Until(EmailService.Inst.RequestRewardRecv("")) is { Ok: true, Reply.Ids.Count: 0 });

        // No push tells of the second one.
        Pass(online, 8);
        online.Until(() => Letters.Count == 2);
        var gold = DataMgr.Inst.GetPropsNum(PropsType.Gold);
        Assert.True(online.Until(EmailService.Inst.RequestRewardRecv("")).Ok);
        Assert.Equal(2 * IdleIncome.HourGold(online.Player.Data.StageData), DataMgr.Inst.GetPropsNum(PropsType.Gold) - gold);

        // What is thrown away doesn't come back.
        Assert.Equal(2, online.Until(EmailService.Inst.RequestRemove("")).Reply!.Ids.Count);
        online.Enter(23);
        Assert.Empty(Letters);

        online.World.Do(online.Player, call => PostOffice.Send(call.Player, "Hello", "", [new() { Id = Bag.IdOf(PropsType.Gem), Num = 5 }]));
        online.World.Do(online.Player, call => PostOffice.Send(call.Player, "Later", "", [], wait: 3600));
        Assert.True(online.Until(EmailService.Inst.RequestEmailList()).Ok);
        Assert.Equal(["Later", "Hello"], Letters.Select(letter => EmailService.TextOf(letter.Title)));
        Assert.Equal(ErrorCode.EmailNonExistent, online.Until(EmailService.Inst.RequestRewardRecv(Letters[0].Id)).Error);
        online.World.Command("time +31d");
        Assert.True(online.Until(EmailService.Inst.RequestEmailList()).Ok);
        Assert.Empty(Letters);
    }

    /// <summary>Letters lie for a month, and codes for longer. The tables may have changed meanwhile.</summary>
    [Fact]
    public void AnItemThatIsNoMoreKeepsNobodyFromTheRest()
    {
        const int gone = 987654321;
        using var online = Begin();
        online.Enter(23);
        online.World.Do(online.Player, call => PostOffice.Send(call.Player, "Hello", "", [new() { Id = gone, Num = 1 }, new() { Id = Bag.IdOf(PropsType.Gem), Num = 5 }]));
        var gems = Held(PropsType.Gem);
        Assert.Equal(2, online.Until(EmailService.Inst.RequestRewardRecv("")).Reply!.Ids.Count);
        Assert.Equal((gems + 100 + 5, 0), (Held(PropsType.Gem), (int)online.Player.Bag.Count(gone)));
    }

    [Fact]
    public void AClaimWhoseAnswerIsLostIsPaidOnce()
    {
        using var online = Begin();
        online.Enter(23);
        var gems = Held(PropsType.Gem);
        online.Wire.Rule = frame =>
        {
            if (frame.Id == Msg.S2CUserEmailRewardRecv && frame.Connection == 1) online.Wire.Cut();
            else online.Wire.Forward(frame);
        };
        Assert.True(online.Until(EmailService.Inst.RequestRewardRecv("")).Ok);
        Assert.Equal(gems + 100, Held(PropsType.Gem));
        Assert.Equal(gems + 100, (int)online.Player.Bag.Count(PropsType.Gem));
        Assert.Equal(MailState.Receive, Letters.Single().MailState);
    }

    [Fact]
    public void GiftCodesCountTheirUsesAndTheirDays()
    {
        using var online = Begin();
        online.Enter(23);
        var (gem, tips, gems) = (Bag.IdOf(PropsType.Gem), new List<string>(), Held(PropsType.Gem));
        var events = new EventGroup();
        events.AddListener<ShowCommonTipsEvent>(e => tips.Add(e.Tips));
        foreach (var line in (string[])[$"gift early {gem}:5 from 2d", $"gift late {gem}:5 from -3d for -1d", $"gift rare {gem}:5 uses 1"]) Assert.Equal("done", online.World.Command(line));
        Assert.StartsWith("\"999:1\"?", online.World.Command("gift wrong 999:1"), StringComparison.Ordinal);

        Assert.True(online.Until(UserService.Inst.RequestCodeRewards(" halvost")).Ok);
        Assert.True(online.Until(UserService.Inst.RequestCodeRewards("rare")).Ok);
        Assert.Equal(gems + 205, Held(PropsType.Gem));
        foreach (var code in (string[])["nothing", "HALVOST", "early", "late"]) Assert.False(online.Until(UserService.Inst.RequestCodeRewards(code)).Ok);
        // Another character of the same player comes too late.
        online.Enter(12);
        Assert.False(online.Until(UserService.Inst.RequestCodeRewards("RARE")).Ok);
        Assert.Equal(new int[] { 596004, 596005, 596007, 596008, 596006 }.Select(id => L10nHelper.GetLanguage(id)!), tips);
    }
}
