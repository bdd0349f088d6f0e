namespace Halvost.Rules;

/// <summary>When the diary of the first days goes on. It opens a page with each date, and ends so many whole days after its start.</summary>
public static class DiaryDays
{
    /// <param name="start">Unix seconds; 0 before it starts.</param>
    public static long End(long start) => start > 0 ? start + TableMgr.Tables.TbCommon.Data.ActivityDiaryDay * GameCalendar.Day : 0;

    /// <param name="day">The first is 1.</param>
    public static bool HasCome(long start, int day, long now) => GameCalendar.DayNumber(now) - GameCalendar.DayNumber(start) >= day - 1;
}
