using Cfg;
using Halvost.Server;
using Halvost.UI;

namespace Halvost.App;

/// <summary>Stands in the game's place while its folder can't be used: says why, and tries again.</summary>
static class SaveFaultBox
{
    public static void Show(DesktopHost host, WorldClosedException fault, Action again)
    {
        MainThread.Install();
        GameFiles.Open();
        if (!TableMgr.IsLoaded)
        {
            // Without content there are neither words nor windows: the system's box must do.
            host.Tell(fault.Message);
            Lifecycle.Quit();
            return;
        }
        Log.Error(fault.Message);
        new Node("MainCamera").Add(new Camera());
        Ask(fault, again).Forget();
    }

    static async Task Ask(WorldClosedException fault, Action again)
    {
        await UniWindowHelper.OpenWindowAsync(new UILogin.Args(0, 0, 0));
        await UniWindowHelper.OpenWindowAsync<UITips>();
        var (title, text) = SaveTexts.Of(fault);
        await ServicesMgr.Confirm(title, text);
        again();
    }
}
