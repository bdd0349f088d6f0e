namespace Halvost.Tests.Net;

public class DateTests
{
    /// <summary>What a player has used up when he leaves, at noon of a Wednesday, and how often it is there again.</summary>
    [Theory]
    [InlineData("+1d", 10, "-1d +1d", 0, 0, 0)]
    [InlineData("", 3, "+365d -365d", 1, 1, 1)]
    [InlineData("+365d -365d", 1, "+1d +1d", 2, 0, 0)]
    [InlineData("", 2, "+7d -6d", 4, 1, 0)]
    [InlineData("+5d", 2, "-14d +14d", 1, 1, 0)]
    [InlineData("", 1, "+30d -40d +10d", 2, 2, 1)]
    public void ADateBeginsOnceWhateverTheClockDoes(string before, int times, string moves, int days, int weeks, int months)
    {
        using var online = new Online(start: new DateTime(2025, 1, 15, 4, 0, 0, DateTimeKind.Utc));
        online.Enter();
        UseUp();
        Move(before);
        Assert.Equal((days, weeks, months), Move(string.Concat(Enumerable.Repeat(moves + ' ', times))));

        void UseUp() => online.World.Do(online.Player, call =>
        {
            var data = call.Player.Data;
            data.ShopData.ShopDays[1] = data.ShopData.ShopWeeks[1] = data.ShopData.ShopMonths[1] = 1;
            data.StageData.StagePassNumDaily[1] = data.ShopSummonData.VipSummonCount[1] = 1;
            data.ShopSummonData.VipSummonTime[1] = (int)call.Now + 600;
        });

        (int Days, int Weeks, int Months) Move(string by)
        {
            int dailies = 0, weeklies = 0, monthlies = 0;
            foreach (var step in by.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                online.World.Command("time " + step);
                Assert.True(online.Until(online.Earn()).Ok);
                var data = online.Player.Data;
                var used = data.ShopData.ShopDays.Count;
                Assert.Equal((used, used, used), (data.StageData.StagePassNumDaily.Count, data.ShopSummonData.VipSummonCount.Count, data.ShopSummonData.VipSummonTime.Count));
                dailies += 1 - used;
                weeklies += 1 - data.ShopData.ShopWeeks.Count;
                monthlies += 1 - data.ShopData.ShopMonths.Count;
                UseUp();
            }
            return (dailies, weeklies, monthlies);
        }
    }
}
