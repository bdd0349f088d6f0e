using Cfg;

namespace Halvost.UI;

/// <summary>The merge board in its states.</summary>
static class BoardGallery
{
    [GalleryEntry("board", Seconds = 0.4)]
    static async Task Board(GalleryStage stage)
    {
        GalleryPlayer.Enter();
        await UniWindowHelper.OpenWindowAsync<UIMainCombine>();
    }

    [GalleryEntry("board-info", Seconds = 0.5)]
    static async Task Info(GalleryStage stage)
    {
        await Board(stage);
        await UniWindowHelper.OpenWindowAsync<UICombineEquipmentInfo>(EquipmentType.Weapon, 18);
    }

    [GalleryEntry("board-new", Seconds = 0.6)]
    static async Task New(GalleryStage stage)
    {
        await Board(stage);
        await UniWindowHelper.OpenWindowAsync<UINewLevelEquipments>(EquipmentType.Weapon, 2, 18);
    }
}
