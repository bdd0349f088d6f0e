namespace Halvost.UI;

/// <summary>What the windows of the arena have in common.</summary>
public static class ArenaWindows
{
    const int EndText = 5003004, WinText = 5003012;

    /// <summary>Counts down to the end of the season, then asks for the next one, shows it and counts on.</summary>
    public static void CountSeason(this UIWindow window, Text text, Action showNext)
    {
        var end = ArenaServices.Inst.LeagueRankData.RefreshTime;
        text.Node.SetActive(end > TimeHelper.GetTimeStamp());
        if (text.Node.ActiveSelf) window.CountDown(text, end, left => L10nHelper.Text(EndText, TimeHelper.Seconds2Wait(left)), () => Renew().Forget());

        async Task Renew()
        {
            if (!(await ArenaServices.Inst.RequestLeagueRankList()).Ok || !window.IsOpen) return;
            showNext();
            window.CountSeason(text, showNext);
        }
    }

    /// <summary>The player's own strength in a duel, where blessings don't count.</summary>
    public static BigInteger Power => DataMgr.Inst.GetFightPower(StatsSystem.Blessing);

    /// <summary>Somebody's strength, green when the player is stronger.</summary>
    public static void ShowRival(this Text text, PlayerBaseData player)
    {
        var power = BigIntegerFormatter.ParseAAFormat2BInt(player.Power);
        text.Value = BigIntegerFormatter.AAFormat(power);
        text.Color = Power > power ? Palette.Moss : Palette.Brick;
    }

    /// <summary>What a win against somebody of that score brings, with what the gifts add.</summary>
    public static string WinScore(PropsType ticket, int opponentScore)
    {
        var score = ArenaServices.Inst.GetWinScore(ticket, opponentScore);
        var bonus = ArenaServices.Inst.GetWinScoreAddition(score);
        return L10nHelper.Text(WinText, bonus < 1 ? $"{score}" : $"{score}(+{bonus})");
    }

    public static void ShowCard(PlayerHeadComps head, Text name, Image? title, PlayerBaseData player)
    {
        UIHelper.RefreshShowHead(head, player.HeadId, player.HeadBoxId);
        name.Value = Text.Escape(UIHelper.GetShowName(player));
        if (title is not null) UIHelper.RefreshTitle(title, player.TitleId);
    }

    /// <summary>"8/10"</summary>
    public static string Tickets => $"{BigIntegerFormatter.AAFormat(UserService.Inst.GetPropsNum(PropsType.RandomRoll))}/{ArenaServices.Inst.TicketCap}";

    /// <summary>Pays the ticket and shows both opponents instead of the list in which one was chosen. The server may refuse.</summary>
    /// <param name="line">Of the log, when it is to be avenged.</param>
    public static async Task Fight(UIWindow list, PropsType ticket, PlayerBaseData opponent, string line = "")
    {
        if (ShowCommonTipsEvent.CheckPropsAndSendEventMessage(TableMgr.Tables.TbRankArenaScore.Get(ticket).CostProp)) return;
        var result = await ArenaServices.Inst.RequestLeagueStartRankMatch(ticket, opponent.PlayerUid, line);
        if (!result.Ok) return;
        await UniWindowHelper.OpenWindowAsync(new UIArenaMatch.Args(result.Reply!));
        list.Close();
    }
}
