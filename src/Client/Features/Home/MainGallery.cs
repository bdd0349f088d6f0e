using Cfg;
using Halvost.Battle;

namespace Halvost.UI;

/// <summary>The whole home screen over a battle, in its states.</summary>
static class MainGallery
{
    /// <summary>With the board and the bars, as the game flow opens them.</summary>
    static async Task Open(Action<Buf.S2CServerLogin>? change = null)
    {
        GalleryPlayer.Enter(change);
        var battle = SingletonRegistry.Create<BattleMgr>(BattleScene.Create());
        await UniWindowHelper.OpenWindowAsync<UIResBar>();
        await UniWindowHelper.OpenWindowAsync<UIFloat>();
        await UniWindowHelper.OpenWindowAsync<UIMain>();
        await UniWindowHelper.OpenWindowAsync<UIMainCombine>();
        await UniWindowHelper.OpenWindowAsync<UIMainTab>();
        battle.EnterCurrentMainStage();
    }

    [GalleryEntry("home", Seconds = 5)]
    static Task Home(GalleryStage stage) => Open(login => login.AssignmentData = new() { CurId = 5, Progress = 14 });
}
