using Halvost.Tests.Activities;
using Halvost.Tests.Shop;

namespace Halvost.Tests.Home;

/// <summary>Somebody who has played for a month goes to bed and leaves his game open, with Auto on. In the second night somebody walks by now and then.</summary>
[Trait("Long", ""), Trait("Kind", "slow")]
public sealed class NightsTests(ITestOutputHelper output) : IDisposable
{
    const int Days = 30, Nights = 2;
    const double Hour = 3600, Night = 9 * Hour, Day = 15 * Hour, Glance = 300;

    readonly string folder = Directory.CreateTempSubdirectory("nights").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public void TheBoardOnShowStillMergesAfterTwoNights()
    {
        var start = new DateTime(2026, 5, 4, 0, 0, 0, DateTimeKind.Utc);
        var left = start.AddDays(Days - 1) + FreePlayer.LongestDay;
        SavesTests.Play(folder, Days, start, left);
        using var field = new Field(options: new() { Seed = 12 }, start: left.AddMinutes(1), save: folder) { FrameTime = 1.0 / 15 };
        new Node("camera").Add(new Camera());
        UniSoundHelper.InitGroups();
        DataMgr.Inst.SwitchAutoCombine(true);
        // With the card that opens and merges faster, and as much gold as that takes, the board is full before the morning.
        field.Hold(PropsType.AutoMergeAdv, 1);
        field.Hold(PropsType.Gold, BigInteger.Pow(10, 30));
        var board = field.Open<UIMainCombine>(wait: 2);
        var (merges, opened, spares, seen) = (0, 0, 0, 0.0);
        field.Hear<CombineSuccussEvent>(_ => merges++).Hear<CombineChestExpUpdateEvent>(_ => opened++);
        for (var night = 1; night <= Nights; night++)
        {
            for (var hour = 0; hour < Night / Hour; hour++)
            {
                (merges, opened) = (0, 0);
                for (var end = Time.UnscaledNow + Hour; Time.UnscaledNow < end;)
                {
                    var isFull = !DataMgr.Inst.GetCombineCells(board.SelectingType).Any(cell => cell <= 0);
                    var before = opened;
                    if (night == Nights && Time.UnscaledNow - seen > Glance)
                    {
                        seen = Time.UnscaledNow;
                        Input.Move(new(100, 100));
                    }
                    field.Step();
                    if (isFull && opened > before) spares++;
                }
                output.WriteLine($"night {night}, hour {hour + 1}: {opened} chests of level {DataMgr.Inst.GetEuipmentChestLevelExp(board.SelectingType).Level}, {merges} merges, {spares} spare items: {string.Join(' ', DataMgr.Inst.GetCombineCells(board.SelectingType))}");
            }
            Assert.True(merges > 0 && opened > 0, "the board stands still");
            field.Sleep(TimeSpan.FromSeconds(Day));
        }
        Assert.True(spares > 0, "the board is never full");
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, false);
        field.Until(() => BothSides.Differ(field.Player) is null, 60);
    }
}
