namespace Halvost.Tests.Config;

public class RewardListTests
{
    [Fact]
    public void ARewardThatCannotBeShownDoesNotHideTheOthers()
    {
        TableMgr.Use(new TableRows().Add(new CfgProps { Id = 1 }, new CfgProps { Id = 2 }).ToTables());
        var logged = new List<string>();
        Action<LogEntry> sink = entry => logged.Add(entry.Text);
        Log.AddSink(sink);
        try
        {
            DeltaProps[] granted = [new() { Id = 2, Num = "1.5e3" }, new() { Id = 9, Num = "1" }, new() { Id = 1, Num = "x" }, new() { Id = 1, Num = "7" }];
            Assert.Equal([(2, 1500), (1, 7)], granted.Drop2List().Select(reward => (reward.Props.Id, (int)reward.Num)));
            Assert.Equal(2, logged.Count);
            Assert.Contains("9", logged[0]);
        }
        finally
        {
            Log.RemoveSink(sink);
            TableMgr.OnDestroy();
        }
    }
}
