using Halvost.Tests.Guild;
using Halvost.Tests.Shop;

namespace Halvost.Tests.Chat;

/// <summary>The chat window, with a keyboard.</summary>
public sealed class GuildChatTests : IDisposable
{
    readonly ShopFloor floor = new();

    public void Dispose() => floor.Dispose();

    static UIChatComps Chat => ShopFloor.Window<UIChat>().Comps;

    void Write(string text)
    {
        Input.Push(new(InputKind.Text, Text: text));
        Input.Push(new(InputKind.KeyDown, Key: Key.Enter));
        floor.Table.Field.Step(60);
    }

    [Fact]
    public void WhatIsWrittenOnAPageIsHeardThere()
    {
        DragonWeekTests.Join(floor.Table.Field.World, floor.Player);
        floor.Table.Field.LogIn();
        floor.Open<UIChat>();
        floor.Tap(Chat.mBtnTabList[1].Node);
        floor.Tap(Chat.mInputText.Node);
        Write("Hello, guild!");
        Assert.Equal(("Hello, guild!", floor.Player.Uid), (ChatService.Inst.GetChats(ChatChannel.Guild)[^1].Msg, ChatService.Inst.GetChats(ChatChannel.Guild)[^1].BaseData.PlayerUid));
        Assert.DoesNotContain(ChatService.Inst.GetChats(ChatChannel.World), line => line.Msg == "Hello, guild!");
        // He goes on writing without another tap.
        Assert.Equal((true, ""), (Chat.mInputText.IsEditing, Chat.mInputText.Value));
        floor.Table.Field.Step(60 * TableMgr.Tables.TbCommon.Data.ChatSendCd);
        Write("How are you?");
        Assert.Equal(["Hello, guild!", "How are you?"], ChatService.Inst.GetChats(ChatChannel.Guild).Where(line => line.MessageId == 0).Select(line => line.Msg));

        // Where nobody would hear it there is nothing to write in.
        floor.Tap(Chat.mBtnTabList[2].Node);
        Assert.False(Chat.mTransWrite.ActiveSelf);
        floor.Tap(Chat.mBtnTabList[1].Node);
        Assert.True(Chat.mTransWrite.ActiveSelf);
        Assert.True(floor.Table.Field.Until(GuildService.Inst.RequestGuildExit()).Ok);
        floor.Table.Field.Step(5);
        Assert.False(Chat.mTransWrite.ActiveSelf);
    }
}
