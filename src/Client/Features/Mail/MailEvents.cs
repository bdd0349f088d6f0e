/*
 * Tells listeners that the list of mail has changed, or hands them one letter.
 */
namespace Halvost.Game;

public sealed record MailChangeEvent : Signal<MailChangeEvent>;

public sealed record SendClientMailEvent(MailData MailData) : IEventMessage
{
    public static void SendEventMessage(MailData mailData) => Events.Send(new SendClientMailEvent(mailData));
}
