namespace Halvost.Game;

/// <summary>Floats a line of text over the screen. Nearly all of them say why a touch has done nothing, and sound like that.</summary>
/// <param name="IsGoodNews">Sounds like a success.</param>
public sealed partial record ShowCommonTipsEvent(string Tips, bool IsGoodNews = false) : IEventMessage
{
    public static void SendEventMessage(string tips) => Events.Send(new ShowCommonTipsEvent(tips));

    public static void SendEventMessage(int languageId) => SendEventMessage(L10nHelper.Text(languageId));

    public static void SendGoodNews(string tips) => Events.Send(new ShowCommonTipsEvent(tips, IsGoodNews: true));

    public static void SendGoodNews(int languageId) => SendGoodNews(L10nHelper.Text(languageId));
}
