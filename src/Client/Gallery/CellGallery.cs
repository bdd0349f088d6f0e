namespace Halvost.UI;

/// <summary>The cells that many windows share, in their states.</summary>
static class CellGallery
{
    [GalleryEntry("cells")]
    static void Cells(GalleryStage stage)
    {
        var sheet = stage.Sheet;
        var ground = new Node("ground", sheet);
        ground.Stretch();
        ground.Add(new Image { Sprite = SpriteLoadHelper.Find("kit/paper") });
        for (var i = 0; i < 10; i++)
        {
            var cell = PropComps.New(Place(sheet, i % 5, i / 5, 130, 170));
            cell.InitData(PropsType.Skill, isOwn: i != 4, isUsing: i == 3, (RarityType)(1 + i % 7), i == 5 ? 100 : 7, i == 1 ? 400 : i / 2);
            cell.InitIcon("skill/" + new[] { "blizzard", "comet", "rage", "shield", "reaper" }[i % 5]);
            cell.SetSelect(i == 2);
            cell.SetRedPoint(i == 0);
            if (i >= 6) cell.SetUsingTgl(isUsing: i % 2 == 0);
            if (i == 8) cell.InitStrategyIcon("skill/family-fire");
        }
        for (var i = 0; i < 7; i++)
        {
            var cell = RewardPropComps.New(Place(sheet, i, 4, 96, 100));
            cell.SetProp(TableMgr.Tables.TbProps.DataList[i * 5], 1500 * i * i);
            SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, (RarityType)(i + 1));
            if (i is 1 or 2) cell.SetRec(isAllow: i == 1);
            cell.mTranslock.SetActive(i == 3);
        }
        for (var i = 0; i < 4; i++) RedPointComps.New(Place(sheet, i, 8, 60, 66)).Show((RedDotType)i);
        RedPointComps.New(Place(sheet, 4, 8, 60, 66)).Show(RedDotType.RedDot, useArrowRedDot: true);
        for (var i = 1; i < 5; i++) PlayerHeadComps.New(Place(sheet, i, 5, 130, 122)).mImgHeadBox.Node.SetActive(i > 1);
        var own = OwnPropsComps.New(Place(sheet, 0, 5, 130, 122));
        own.mTransIsUsing.SetActive(true);
        StrategyEffComps.New(Place(sheet, 0, 6, 130, 122)).Root.AnchoredPosition = new(250, 0);
    }

    static Node Place(Node sheet, int column, int row, float width, float height) => new("place", sheet)
    {
        AnchorMin = new(0, 1), AnchorMax = new(0, 1), AnchoredPosition = new(90 + column * width, -110 - row * height),
    };
}
