namespace Halvost.UI;

/// <summary>The chest with wings, from its coming to what it holds.</summary>
static class FlyChestGallery
{
    static async Task Fly(int taken)
    {
        await MainGallery.Open();
        GalleryPlayer.Answer<C2SGenFlyChest>(_ => new S2CGenFlyChest { FlyChestData = new() { Index = taken } });
        GalleryPlayer.Answer<C2SReceiveFlyChest>(_ => new S2CReceiveFlyChest
        {
            FlyChestData = new() { ReceiveTime = int.MaxValue, Index = taken + 1 },
            DropDatas = { new DeltaProps { Id = TableMgr.Tables.TbProps.Get(PropsType.Gold, 0)!.Id, Num = "216000" } },
        });
        UniWindowHelper.GetWindow<UIMain>()!.RefFlyChest();
    }

    [GalleryEntry("winged-chest-flies", Seconds = 2.5)]
    static Task Flies(GalleryStage stage) => Fly(0);

    static async Task Catch(int taken)
    {
        await Fly(taken);
        await Tasks.Delay(1);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIMain>()!.Comps.mItemFlyChestCompsItemFlyChest.mOBtnChest.Node);
    }

    [GalleryEntry("winged-chest", Seconds = 1.2)]
    static Task Free(GalleryStage stage) => Catch(0);

    [GalleryEntry("winged-chest-video", Seconds = 1.2)]
    static Task Video(GalleryStage stage) => Catch(1);

    [GalleryEntry("winged-chest-taken", Seconds = 0.4)]
    static async Task Taken(GalleryStage stage)
    {
        await Catch(0);
        await Tasks.Delay(0.6);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIFlyChest>()!.Comps.mBtnFree.Node);
    }
}
