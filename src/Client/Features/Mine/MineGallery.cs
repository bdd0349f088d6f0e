namespace Halvost.UI;

/// <summary>The mine at work. What the server would do with the board is done here by the same rules.</summary>
static class MineGallery
{
    static TileMapData board = new();

    static TileData Tile(MineType type, MineType? reward = null, int item = 0, int number = 0) =>
        new() { Tiles = { (int)type, reward is { } held ? (int)held : BufTileMapDataEx.NoReward, item, number, 0, 0 } };

    /// <summary>Ground with something in it, the same at each visit.</summary>
    static LineTileData Row(int depth)
    {
        var row = new LineTileData();
        var grids = TableMgr.Tables.TbMine.DataList[0].MineGrids.Where(grid => grid.MineType >= MineType.Gem).ToList();
        for (var x = 0; x < MineBoard.Columns; x++)
        {
            var mix = (x * 7 + depth * 5 + x * depth) % 17;
            var ground = mix % 5 == 2 ? MineType.Rock : MineType.Mud;
            row.Tiles.Add(mix < grids.Count && mix % 2 == 0 ? Tile(ground, grids[mix].MineType, grids[mix].Item.DropsId, (int)grids[mix].Item.Num) : Tile(ground));
        }
        return row;
    }

    static IEnumerable<LineTileData> Below(int count) => Enumerable.Range(board.Row + MineBoard.Rows, count).Select(Row);

    /// <param name="digs">Columns that are dug from above, one tile each.</param>
    internal static async Task<UIMineGame> Open(int depth = 28, int pickaxes = 24, int drills = 3, int bombs = 5, bool hasCard = true, params int[] digs)
    {
        board = new() { Row = depth };
        for (var x = 0; x < MineBoard.Columns; x++) board.LineTiles.Add(new LineTileData());
        for (var y = 0; y < MineBoard.Rows; y++)
        {
            var row = Row(depth + y);
            for (var x = 0; x < MineBoard.Columns; x++) board.LineTiles[x].Tiles.Add(row.Tiles[x]);
        }
        foreach (var column in board.LineTiles) column.Tiles[0].See();
        foreach (var x in digs)
        {
            var y = board.LineTiles[x].Tiles.ToList().FindIndex(tile => !tile.IsBlack());
            while (!MineBoard.TileAt(board, x, y)!.IsBlack()) MineBoard.Dig(board, PropsType.Pickaxe, x, y, Below);
        }
        await MainGallery.Open(login =>
        {
            login.TileMapData = board.Clone();
            login.TileMapData.RecoveryTime = (int)TimeHelper.GetTimeStamp() - 100;
            GalleryPlayer.SetProp(login, PropsType.Pickaxe, pickaxes);
            GalleryPlayer.SetProp(login, PropsType.Drill, drills);
            GalleryPlayer.SetProp(login, PropsType.Bomb, bombs);
            GalleryPlayer.SetProp(login, PropsType.OreCube, 1280);
            login.PlayerData.GuideData = new() { DoneGuides = { 900 } };
            if (hasCard) (login.ShopData ??= new()).Shops[TableMgr.Tables.TbCommon.Data.VipCardShopItemId] = 1;
        });
        GalleryPlayer.Answer<C2STileMapRestorePickaxe>(_ => new S2CTileMapRestorePickaxe { RecoveryTime = MineService.Inst.Data.RecoveryTime });
        GalleryPlayer.Answer<C2STileMapPropCost>(request =>
        {
            var dig = MineBoard.Dig(board, TableMgr.Tables.TbProps.Get(request.Id).Type, request.X, request.Y, Below);
            return new S2CTileMapPropCost { Row = board.Row, MoveRow = dig.Rows.Count, LineTiles = { dig.Rows }, DropDatas = { Finds(dig) }, CostDatas = { new DeltaProps { Id = request.Id, Num = "1" } } };
        });
        GalleryPlayer.Answer<C2STileMapAutoWork>(request =>
        {
            var dig = MineBoard.ClearRow(board, Below);
            var cost = MineBonus.StepCost(TableMgr.Tables.TbProps.Get(request.Id).Type);
            return new S2CTileMapAutoWork { Row = board.Row, MoveRow = dig.Rows.Count, LineTiles = { dig.Rows }, DropDatas = { Finds(dig) }, CostDatas = { new DeltaProps { Id = request.Id, Num = $"{cost}" } } };
        });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        return (UIMineGame)(await UniWindowHelper.OpenWindowAsync<UIMineGame>())!;
    }

    static IEnumerable<DeltaProps> Finds(MineDig dig) => dig.Falls.Where(fall => fall.Was.HasReward())
        .GroupBy(fall => fall.Was.getRewardPropId(), fall => fall.Was.getRewardPropNum()).Select(found => new DeltaProps { Id = found.Key, Num = $"{found.Sum()}" });

    static readonly int[] dug = [0, 0, 1, 1, 1, 2, 2, 2, 2, 3, 3, 4];

    [GalleryEntry("mine", Seconds = 0.6)]
    static Task Middle(GalleryStage stage) => Open(digs: dug);

    [GalleryEntry("mine-new", Seconds = 0.6)]
    static Task New(GalleryStage stage) => Open(depth: 1, pickaxes: 30, drills: 0, bombs: 0, hasCard: false);

    /// <summary>Nothing left, and videos for more.</summary>
    [GalleryEntry("mine-empty", Seconds = 0.6)]
    static Task Empty(GalleryStage stage) => Open(pickaxes: 0, drills: 0, bombs: 0, digs: dug);

    /// <summary>He digs all the same, and is shown the packs that hold more.</summary>
    [GalleryEntry("mine-out", Seconds = 0.5)]
    static async Task Out(GalleryStage stage)
    {
        var window = await Open(pickaxes: 0, digs: dug);
        await Tasks.Delay(0.2);
        await GalleryFinger.Tap(window.CellPlace(2, 4));
    }

    /// <summary>The hub, as the tab bar opens it.</summary>
    static async Task Hub(Action<S2CServerLogin>? change = null)
    {
        await MainGallery.Open(login =>
        {
            GalleryPlayer.SetProp(login, PropsType.Pickaxe, 24);
            GalleryPlayer.SetProp(login, PropsType.OreCube, 1280);
            GalleryPlayer.SetProp(login, PropsType.FlowerUncommon, 275);
            GalleryPlayer.SetProp(login, PropsType.FlowerEpic, 18);
            change?.Invoke(login);
        });
        GalleryPlayer.Answer<C2STileMapRestorePickaxe>(_ => new S2CTileMapRestorePickaxe());
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Mine, -1);
    }

    /// <summary>With all doors open, also those whose windows are still to come.</summary>
    [GalleryEntry("mine-hub", Seconds = 0.7)]
    static async Task Places(GalleryStage stage)
    {
        await Hub(login => login.ReSearchData = new() { ReSearchIngId = 1, ReSearchIngStarTime = (int)TimeHelper.GetTimeStamp() });
        var comps = (await GalleryPlayer.Sees<UIMine>(0)).Comps;
        comps.mItemMineReSearchCompsReSearch.mItemMineFrameLockCompsItemMineFrameLock.Root.SetActive(false);
        comps.mMineTraitCompsItemMineTrait.mItemMineFrameLockCompsItemMineFrameLock.Root.SetActive(false);
    }

    [GalleryEntry("mine-hub-new", Seconds = 0.7)]
    static Task FirstPlace(GalleryStage stage) => Hub(login =>
    {
        foreach (var system in (SystemUnLockType[])[SystemUnLockType.Research, SystemUnLockType.Characteristic]) login.SystemUnlockData.UnlockedSystems.Remove((int)system);
    });

    [GalleryEntry("mine-rules", Seconds = 0.4)]
    static async Task Rules(GalleryStage stage) => await GalleryFinger.Tap((await Open(digs: dug)).Comps.mBtnRule.Node);

    /// <summary>A bomb on its way to the board: what it will open is marked.</summary>
    [GalleryEntry("mine-drag", Seconds = 0.3)]
    static async Task Drag(GalleryStage stage)
    {
        var window = await Open(digs: dug);
        await Tasks.Delay(0.3);
        await GalleryFinger.Drag(GalleryFinger.At(window.ToolCell(PropsType.Bomb).Root), window.CellPlace(2, 3));
    }

    [GalleryEntry("mine-machine", Seconds = 0.5)]
    static async Task Vip(GalleryStage stage)
    {
        await Open(pickaxes: 23, digs: dug);
        await UniWindowHelper.OpenWindowAsync(new UIMineVip.Args(PropsType.Pickaxe));
    }

    [GalleryEntry("mine-machine-locked", Seconds = 0.5)]
    static async Task NoCard(GalleryStage stage)
    {
        await Open(hasCard: false, digs: dug);
        await UniWindowHelper.OpenWindowAsync(new UIMineVip.Args(PropsType.Drill));
    }

    static async Task Use(PropsType tool, int x, int y, params int[] digs)
    {
        var window = await Open(digs: digs.Length > 0 ? digs : dug);
        await Tasks.Delay(0.3);
        await GalleryFinger.Tap(window.ToolCell(tool).Root);
        await GalleryFinger.Tap(window.CellPlace(x, y));
    }

    [GalleryEntry("film-mine-dig", Seconds = 0.1)]
    static async Task Dig(GalleryStage stage)
    {
        var window = await Open(digs: dug);
        await Tasks.Delay(0.3);
        foreach (var (x, y) in new[] { (4, 1), (4, 1), (4, 2), (5, 0), (2, 4) })
        {
            await GalleryFinger.Tap(window.CellPlace(x, y));
            await Tasks.Delay(0.12);
        }
    }

    [GalleryEntry("film-mine-bomb", Seconds = 0.1)]
    static Task Bomb(GalleryStage stage) => Use(PropsType.Bomb, 2, 2);

    [GalleryEntry("film-mine-drill", Seconds = 0.1)]
    static Task Drill(GalleryStage stage) => Use(PropsType.Drill, 2, 2);

    [GalleryEntry("film-mine-machine", Seconds = 0.1)]
    static async Task Machine(GalleryStage stage)
    {
        await Open(digs: dug);
        await Tasks.Delay(0.3);
        MineVipEvent.SendEventMessage(4, PropsType.Pickaxe);
    }
}
