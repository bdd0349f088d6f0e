namespace Cfg;

public enum MailType
{
    Ad = 0,
    Free = 1,
    Notice = 2,
}
