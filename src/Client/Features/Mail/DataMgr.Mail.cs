/*
 * Works out whether the mail's red dot is shown, and asks to be run again when the next letter
 * starts or ends, so that the dot follows the clock without news from the server.
 */
namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefMailRedPoint() => Badge(CheckMailBadge).Ask();

    [Badge]
    void CheckMailBadge()
    {
        var (now, next, isWaiting) = (TimeHelper.GetTimeStamp(), long.MaxValue, false);
        foreach (var letter in EmailService.Inst.Data)
        {
            if (letter.MailState is MailState.Read or MailState.Receive || letter.EndTime < now) continue;
            isWaiting |= letter.StartTime <= now;
            // A letter still counts in the second of its EndTime, so its end matters one second
            // later.
            next = Math.Min(next, letter.StartTime > now ? letter.StartTime : letter.EndTime + 1L);
        }
        // A letter of this very second is ahead of the game's clock.
        if (next < long.MaxValue) Badge(CheckMailBadge).AskIn(next - now);
        Show(RedDotMgr.Mail, isWaiting && IsOpen(SystemUnLockType.Mail));
    }
}
