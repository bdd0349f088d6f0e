/*
 * Sorts the servers into test and normal ones on each refresh and lists the groups in types, where
 * a negative value is a special group and any other the number of a page of normal servers.
 * OnServerTypeClicked sets the selected group, works out showInfos and redraws both lists, whose
 * cells FillType and FillServer fill from these fields. A tap on a server goes to Choose, which
 * refuses or asks, and then to Enter. The login itself is left to the UILogin from Args.
 */
namespace Halvost.UI;

/// <summary>
/// All servers: first those where the player has a hero, then the test servers if he may see them, then the others in
/// groups, the newest first.
/// </summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIServerChoose : UIPopup<UIServerChooseComps>
{
    public sealed record Args(S2CServerInfos Servers, UILogin Login) : WindowArgs<UIServerChoose>;

    /// <summary>
    /// Negative, so that they cannot meet a page number, which starts at 0.
    /// </summary>
    const int heroes = -1, tests = -2;

    readonly List<int> types = [];
    readonly List<ServerInfo> testServerInfos = [], normalServerInfos = [];
    /// <summary>
    /// Can be testServerInfos itself, so its items must not be changed through this field.
    /// </summary>
    List<ServerInfo> showInfos = [];
    S2CServerInfos serverInfos = null!;
    UILogin login = null!;
    int selected;

    /// <summary>
    /// At least 1, as the number of pages is found by dividing by it.
    /// </summary>
    static int PageSize => Math.Max(1, TableMgr.Tables.TbCommon.Data.ServiceNumLimit);

    protected override void OnRefresh()
    {
        base.OnRefresh();
        (serverInfos, login) = Given<Args>()!;
        // The lists outlive a refresh; without clearing, each server would be added again.
        testServerInfos.Clear();
        normalServerInfos.Clear();
        foreach (var info in serverInfos.Infos) (info.IsTest ? testServerInfos : normalServerInfos).Add(info);

        types.Clear();
        types.Add(heroes);
        // In the official list tests are only for those who take part already.
        if (testServerInfos.Count > 0 && (!serverInfos.IsOffcial || testServerInfos.Exists(HasHero))) types.Add(tests);
        // Rounds up and counts down: 45 servers in pages of 20 give (45 + 19) / 20 - 1 = 2, so
        // pages 2, 1 and 0 are added. Without normal servers it starts at -1 and adds none.
        for (var page = (normalServerInfos.Count + PageSize - 1) / PageSize - 1; page >= 0; page--) types.Add(page);
        OnServerTypeClicked(heroes);
    }

    /// <param name="row">Place in the list of groups.</param>
    public void Show(int row) => OnServerTypeClicked(types[row]);

    bool HasHero(ServerInfo server) => serverInfos.Previews.Any(p => p.Id == server.Id);

    void OnServerTypeClicked(int type)
    {
        // Set before the groups are drawn, as FillType compares with it to mark the selected one.
        selected = type;
        Comps.mLVSRectServerTypes.Show<ServerTypeComps>(types.Count, FillType);
        // Heroes whose server is missing from the list are dropped by OfType. The last page may be
        // short: page 2 of 45 servers by 20 takes Min(20, 45 - 40) = 5.
        showInfos = type switch
        {
            heroes => [.. serverInfos.Previews.Select(p => serverInfos.Infos.FirstOrDefault(i => i.Id == p.Id)).OfType<ServerInfo>()],
            tests => serverInfos.IsOffcial ? testServerInfos.FindAll(HasHero) : testServerInfos,
            _ => normalServerInfos.GetRange(type * PageSize, Math.Min(PageSize, normalServerInfos.Count - type * PageSize)),
        };
        Comps.mTransEmpty.SetActive(showInfos.Count == 0);
        Comps.mLVSRectServersInfos.SetCount(0);
        Comps.mLVSRectServersInfos.Show<ServerInfoComps>(showInfos.Count, FillServer);
    }

    void FillType(ServerTypeComps cell, int row)
    {
        const int heroesText = 594041, testsText = 594043;
        var type = types[row];
        // Ids in TbService are one above the page numbers. A page without a row there is named by
        // its range: page 1 by 20 gives 21-40, even when fewer servers exist.
        cell.mTmpTypeName.Value = type switch
        {
            heroes => L10nHelper.Text(heroesText),
            tests => L10nHelper.Text(testsText),
            _ when TableMgr.Tables.TbService.GetOrDefault(type + 1) is { } group => L10nHelper.Text(group.Name),
            _ => string.Create(CultureInfo.InvariantCulture, $"{type * PageSize + 1}-{(type + 1) * PageSize}"),
        };
        cell.mTransSelected.SetActive(type == selected);
        cell.mBtnSelect.onClick = () => OnServerTypeClicked(type);
    }

    void FillServer(ServerInfoComps cell, int row)
    {
        // The newest stands on top.
        var server = showInfos[showInfos.Count - 1 - row];
        var power = serverInfos.Previews.FirstOrDefault(p => p.Id == server.Id)?.Power ?? "";
        var name = ServicesMgr.GetServerName(serverInfos, server.Id);
        cell.mTmpName.Value = name;
        cell.mTransCur.SetActive(server.Id == serverInfos.LastServerId);
        cell.mTransTagNew.SetActive(server.State == ServerState.Opening);
        cell.mTransTagFull.SetActive(server.State != ServerState.Opening);
        // The power decides what the cell shows: a text that does not parse as a number counts as
        // no hero here, whereas HasHero asks only for a preview.
        var hasHero = ExternalTypeUtil.TryParse(power, out var number);
        cell.mTransPower.SetActive(hasHero);
        cell.mTmpNoRole.Node.SetActive(!hasHero);
        cell.mTmpPower.Value = hasHero ? BigIntegerFormatter.AAFormat(number) : "";
        cell.mBtnSelect.onClick = () => Choose(server, name);
    }

    void Choose(ServerInfo server, string name)
    {
        const int thereAlready = 594030, fullText = 594044, changeTitle = 594031, changeText = 594032;
        // The last server is checked first, so he is told that he is there already even when it is
        // full. A full server still lets in those who have a hero on it.
        if (server.Id == serverInfos.LastServerId) ShowCommonTipsEvent.SendEventMessage(thereAlready);
        else if (server.State == ServerState.Full && !HasHero(server)) ShowCommonTipsEvent.SendEventMessage(fullText);
        else ShowConfirmEvent.Send(L10nHelper.Text(changeTitle), L10nHelper.Text(changeText, name), () => Enter(server.Id).Forget(), showClose: true);
    }

    async Task Enter(int serverId)
    {
        // LoginServer also returns after a ban or an error, so this window closes then too and
        // uncovers the login window.
        await login.LoginServer(serverId);
        Close();
    }
}
