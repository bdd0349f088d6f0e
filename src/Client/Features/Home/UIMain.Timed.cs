using Cfg;
using Halvost.Battle;

namespace Halvost.UI;

// What runs for a while, or comes after a while.
public sealed partial class UIMain
{
    public void RefBattleAccelerate() { }
    void OnBtnBattleAccelerateClicked() { }
    public void RefOfflineButton() { }
    async Task OnBtnOfflineClicked() => await Task.CompletedTask;
    public void RefFlyChest() { }
}
