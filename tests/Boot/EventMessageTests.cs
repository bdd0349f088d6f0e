namespace Halvost.Tests.Boot;

public class EventMessageTests
{
    readonly List<IEventMessage> heard = [];
    readonly EventGroup group = new();

    public EventMessageTests() => GameEngine.Reset();

    [Fact]
    public void MessagesCarryWhatTheirSendOperationsWereGiven()
    {
        group.AddListener<CombineGridUpdateEvent>(heard.Add);
        group.AddListener<UISkillInfoEquipEvent>(heard.Add);
        group.AddListener<RankingScoreHandleEvent>(heard.Add);
        group.AddListener<UsingEquipChangeEvent>(heard.Add);
        group.AddListener<ChatUpdateEvent>(heard.Add);
        CombineGridUpdateEvent.SendEventMessage(EquipmentType.Ring, (4, 2, CombineGridUpdateEvent.UpdateType.Buy));
        UISkillInfoEquipEvent.SendEventMessage(7, 2);
        RankingScoreHandleEvent.Delta(default, 5);
        RankingScoreHandleEvent.Final(default, 6);
        UsingEquipChangeEvent.SendEventMessage(true);
        ChatUpdateEvent.SendEventMessage();
        Assert.Equal(
            [
                new CombineGridUpdateEvent(
                    EquipmentType.Ring, (4, 2, CombineGridUpdateEvent.UpdateType.Buy), (-1, 0, CombineGridUpdateEvent.UpdateType.Refresh)),
                new UISkillInfoEquipEvent(Index: 2, SkillId: 7),
                new RankingScoreHandleEvent(default, 5, 0),
                new RankingScoreHandleEvent(default, 0, 6),
                new UsingEquipChangeEvent(true, -1),
                new ChatUpdateEvent(),
            ], heard);
    }

    [Fact]
    public void WaitingClaimsAreNumberedAndConfirmationsComeOneFrameLater()
    {
        group.AddListener<UIWaitingSwitchEvent>(heard.Add);
        group.AddListener<ShowConfirmEvent>(heard.Add);
        var first = UIWaitingSwitchEvent.Open(3, 30);
        Assert.Equal(first + 1, UIWaitingSwitchEvent.Open(3, 30));
        UIWaitingSwitchEvent.Close(first);
        Assert.Equal(new UIWaitingSwitchEvent(first, false, 0, 0, false), heard[2]);
        ShowConfirmEvent.Send("title", "text");
        Assert.Equal(3, heard.Count);
        GameEngine.Step(1.0 / 60);
        Assert.Equal("text", Assert.IsType<ShowConfirmEvent>(heard[3]).Tips);
    }
}
