namespace Halvost.UI;

/// <summary>The lucky wheel, at rest and turning.</summary>
static class TurntableGallery
{
    static async Task Open(int free, int paid, int wins = 5)
    {
        await MainGallery.Open(login => login.TurntableData = new() { FreeCnt = free, GemCnt = paid });
        GalleryPlayer.Answer<C2STurntableLucky>(request =>
        {
            var prize = TableMgr.Tables.TbCommon.Data.TurnTable[wins];
            return new S2CTurntableLucky { Index = wins, TurntableData = new() { FreeCnt = free + 1, GemCnt = paid }, DropDatas = { new DeltaProps { Id = prize.DropsId, Num = $"{prize.Num}" } } };
        });
        await UniWindowHelper.OpenWindowAsync(new UIPictorialBookTab.Args(2));
        await Tasks.Delay(0.5);
    }

    [GalleryEntry("wheel", Seconds = 0.2)]
    static Task Wheel(GalleryStage stage) => Open(0, 0);

    [GalleryEntry("wheel-used", Seconds = 0.2)]
    static Task Used(GalleryStage stage) => Open(2, 3);

    static async Task Spin()
    {
        await Open(0, 0);
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UITurntable>()!.Comps.mBtnFree.Node);
    }

    [GalleryEntry("wheel-won", Seconds = 3.1)]
    static Task Won(GalleryStage stage) => Spin();

    /// <summary>From the tap on.</summary>
    [GalleryEntry("film-wheel", Seconds = 0.1)]
    static Task Film(GalleryStage stage) => Spin();
}
