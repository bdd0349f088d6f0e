namespace Halvost.UI;

/// <summary>The collection, with entries in every state.</summary>
static class PictorialBookGallery
{
    static async Task<UIPictorialBook> Open(int page)
    {
        var tables = TableMgr.Tables;
        await MainGallery.Open(login =>
        {
            (login.SkillData, login.PetData) = (new(), new());
            var number = 0;
            // Every fourth is missing, the others have levels from 3 to 12.
            foreach (var skill in tables.TbSkill.DataList.Where(skill => skill.Valid))
                if (++number % 6 != 0) login.SkillData.SkillsLevel[skill.Id] = 3 + number * 7 % 10;
            foreach (var pet in tables.TbPet.DataList)
                if (++number % 6 != 0) login.PetData.PetsLevel[pet.Id] = 3 + number * 7 % 10;
            login.PictorialBookData = new();
            foreach (var entry in tables.TbPictorialBook.DataList) login.PictorialBookData.PictorialBookLevels[entry.Id] = entry.Id % 5 == 1 ? 10 : entry.Id % 5;
        });
        GalleryPlayer.Answer<C2SUpgradePictorialBookLevel>(request =>
            new S2CUpgradePictorialBookLevel { PictorialBookLevels = { [request.Id[0]] = DataMgr.BookPieces.Reach(tables.TbPictorialBook.Get(request.Id[0])) } });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        await UniWindowHelper.OpenWindowAsync(new UIPictorialBookTab.Args(1));
        var book = await GalleryPlayer.Sees<UIPictorialBook>(0.4);
        UIButtonSuper[] tabs = [book.Comps.mBtnTabSkill, book.Comps.mBtnTabPet, book.Comps.mBtnTabEquip];
        if (page > 0) await GalleryFinger.Tap(tabs[page].Node);
        await Tasks.Delay(0.3);
        return book;
    }

    [GalleryEntry("book-skills", Seconds = 0.4)]
    static Task Skills(GalleryStage stage) => Open(0);

    [GalleryEntry("book-pets", Seconds = 0.4)]
    static Task Pets(GalleryStage stage) => Open(1);

    /// <summary>Nothing of it is owned yet; the last entry waits for a video.</summary>
    [GalleryEntry("book-gear", Seconds = 0.4)]
    static Task Gear(GalleryStage stage) => Open(2);

    [GalleryEntry("book-risen", Seconds = 0.2)]
    static async Task Risen(GalleryStage stage)
    {
        var book = await Open(1);
        await GalleryFinger.Tap(book.Comps.mPictorialBookCellCompsCellList.First(cell => cell.mBtnIntensify.interactable && cell.Root.ActiveSelf).mBtnIntensify.Node);
    }

    [GalleryEntry("book-video", Seconds = 0.5)]
    static async Task Video(GalleryStage stage)
    {
        var book = await Open(2);
        await GalleryFinger.Tap(book.Comps.mPictorialBookCellCompsCellList[9].mBtnAd.Node);
    }
}
