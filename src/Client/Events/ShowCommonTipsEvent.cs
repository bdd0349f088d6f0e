namespace Halvost.Game;

/// <summary>Floats a line of text over the screen; dropped while another one is still shown.</summary>
public sealed partial record ShowCommonTipsEvent(string Tips) : IEventMessage
{
    public static void SendEventMessage(string tips) => Events.Send(new ShowCommonTipsEvent(tips));

    public static void SendEventMessage(int languageId) => SendEventMessage(L10nHelper.Text(languageId));
}
