/*
 * Opens the login window and the server choice with made-up servers, one gallery entry for each
 * state. Servers builds the list, Start opens the login window and hands the list to it, and
 * Choose opens the server choice on top and selects a group. The order matters: UIServerChoose
 * takes the login window as an argument, and its Show reads rows that are filled on opening.
 */
namespace Halvost.UI;

/// <summary>The login window with both its faces, and the choice of a server.</summary>
static class LoginGallery
{
    static S2CServerInfos Servers(bool hasHeroes)
    {
        var infos = new S2CServerInfos { Infos = { new ServerInfo { Id = 900, IsTest = true } } };
        // Only 23 is opening, so without a last server the login window offers that one.
        for (var id = 1; id <= 23; id++) infos.Infos.Add(new ServerInfo { Id = id, State = id == 23 ? ServerState.Opening : id == 22 ? ServerState.Full : ServerState.None });
        if (!hasHeroes) return infos;
        infos.LastServerId = 23;
        infos.Previews.Add([new ServerPreview { Id = 7, Power = "8123456789" }, new ServerPreview { Id = 21, Power = "51200", BanTimeStamp = long.MaxValue / 2 }, new ServerPreview { Id = 23, Power = "1234567" }]);
        return infos;
    }

    [GalleryEntry("login", Seconds = 1.4)]
    static async Task Progress(GalleryStage stage) => await UniWindowHelper.OpenWindowAsync(new UILogin.Args(0, 1, 2, 20002));

    static async Task<UILogin> Start(S2CServerInfos infos)
    {
        await UniWindowHelper.OpenWindowAsync(new UILogin.Args(0, 1, 20));
        var window = UniWindowHelper.GetWindow<UILogin>()!;
        window.ShowBtnServer(infos);
        return window;
    }

    [GalleryEntry("login-start", Seconds = 1)]
    static async Task Ready(GalleryStage stage) => await Start(Servers(false));

    static async Task Choose(bool hasHeroes, int group)
    {
        var infos = Servers(hasHeroes);
        await UniWindowHelper.OpenWindowAsync(new UIServerChoose.Args(infos, await Start(infos)));
        UniWindowHelper.GetWindow<UIServerChoose>()!.Show(group);
    }

    /// <summary>
    /// Row 0 is the heroes and row 1 the tests, as there is one test server, so row 2 is the page
    /// with the highest numbers.
    /// </summary>
    [GalleryEntry("login-servers", Seconds = 0.5)]
    static Task Newest(GalleryStage stage) => Choose(true, 2);

    [GalleryEntry("login-heroes", Seconds = 0.5)]
    static Task Heroes(GalleryStage stage) => Choose(true, 0);

    [GalleryEntry("login-no-heroes", Seconds = 0.5)]
    static Task NoHeroes(GalleryStage stage) => Choose(false, 0);
}
