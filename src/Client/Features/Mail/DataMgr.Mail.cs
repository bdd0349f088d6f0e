namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefMailRedPoint() => Badge(CheckMailBadge).Ask();

    [Badge]
    void CheckMailBadge()
    {
        var now = TimeHelper.GetTimeStamp();
        Show(RedDotMgr.Mail, IsOpen(SystemUnLockType.Mail) &&
            EmailService.Inst.Data.Any(m => m.MailState is not (MailState.Read or MailState.Receive) && m.StartTime <= now && m.EndTime >= now));
    }
}
