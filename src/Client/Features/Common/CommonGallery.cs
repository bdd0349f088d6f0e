using Halvost.Engine;
using Halvost.Game;

namespace Halvost.UI;

/// <summary>What lies over every other window.</summary>
static partial class CommonGallery
{
    /// <summary>Something to lie over.</summary>
    static async Task Open<T>() where T : UIWindow
    {
        await UniWindowHelper.OpenWindowAsync<UIKitHome>();
        await UniWindowHelper.OpenWindowAsync<T>();
    }

    [GalleryEntry("tips", Seconds = 0.5)]
    static async Task Tips(GalleryStage stage)
    {
        await Open<UITips>();
        ShowCommonTipsEvent.SendEventMessage(442004);
        FightPowerChangeEvent.SendEventMessage(48_210_000_000, 1_250_000);
    }

    [GalleryEntry("tips-long", Seconds = 0.5)]
    static async Task LongTips(GalleryStage stage)
    {
        await Open<UITips>();
        ShowCommonTipsEvent.SendEventMessage(20102);
        FightPowerChangeEvent.SendEventMessage(980, -120);
    }

    [GalleryEntry("confirm", Seconds = 0.5)]
    static async Task Confirm(GalleryStage stage)
    {
        await Open<UITips>();
        ShowConfirmEvent.Send(20101, 20102);
    }

    [GalleryEntry("confirm-long", Seconds = 0.5)]
    static async Task LongConfirm(GalleryStage stage)
    {
        await Open<UITips>();
        var text = L10nHelper.GetLanguage(20102)!;
        ShowConfirmEvent.Send(L10nHelper.GetLanguage(20201)!, $"1. {text}\n2. {text}\n3. {text}\n4. {text}\n5. {text}", showClose: true, middleOrLeft: false);
    }

    [GalleryEntry("waiting", Seconds = 1.2)]
    static async Task Waiting(GalleryStage stage)
    {
        await Open<UIWaiting>();
        UIWaitingSwitchEvent.Open(0, 30);
    }
}
