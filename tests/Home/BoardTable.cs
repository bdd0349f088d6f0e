namespace Halvost.Tests.Home;

/// <summary>The merge board on the screen, over a running battle, and a finger that plays it.</summary>
sealed class BoardTable : IDisposable
{
    public const EquipmentType Type = EquipmentType.Weapon;

    public readonly Field Field;
    public readonly List<string> Sounds = [];
    readonly Camera camera;

    public BoardTable(Func<CfgCommon, CfgCommon>? settings = null, Func<CfgAssignment, CfgAssignment>? tasks = null, Func<CfgStats, CfgStats>? stats = null, DateTime? start = null, TableRows? rows = null, bool hasWire = false)
    {
        Field = new((rows ?? Field.Rows()).Change(settings).Change(tasks).Change(stats), start: start, hasWire: hasWire);
        // The gifts of the first days don't come up after each login.
        Field.World.Do(Field.Player, call => call.Player.Data.Daily7Data.ReceiveDate.Add(Enumerable.Range(1, 7).Select(day => $"2020-01-0{day}")));
        if (Sound.Group(nameof(SoundGroupType.UI)) is null) UniSoundHelper.InitGroups();
        Field.Hear<SounndPlayEvent>(e => Sounds.Add(e.SoundType.ToString()));
        UniSoundHelper.InitGroups();
        camera = new Node("camera").Add(new Camera());
        // Windows over the home screen lower the battle's sounds.
        if (Sound.Group(nameof(SoundGroupType.UI)) is null) UniSoundHelper.InitGroups();
        Field.Open<UIMainCombine>(wait: 2);
        Sounds.Clear();
    }

    public UIMainCombine Window => UniWindowHelper.GetWindow<UIMainCombine>()!;
    public static DataMgr Store => DataMgr.Inst;
    public string Cells => string.Join(" ", Store.GetCombineCells(Type).TakeWhile(level => level >= 0));

    /// <summary>The server and the player agree on this board, on which the first cell's piece is worn.</summary>
    public void Deal(params int[] levels)
    {
        var packet = new CombinePacket { UsingIndex = 0, Cells = { levels } };
        while (packet.Cells.Count < UIMainCombine.CellCount) packet.Cells.Add(-1);
        var board = Field.Player.Data.CombineData;
        board.Packets[(int)Type] = packet;
        Store.CombineOperates.Clear();
        Store.SyncCombineData(board.Clone());
        Store.CombineOperates.Clear();
        Hold(1_000_000_000);
    }

    /// <summary>Both sides count that much gold.</summary>
    public void Hold(BigInteger gold)
    {
        Store.SyncPrePropsData(PrePropsDeltaType.MainLine);
        Field.Hold(PropsType.Gold, gold);
    }

    public Vector2 Cell(int index) => Field.At(Window.GetIndexGridItem(index).Root);
    public Vector2 World(Vector2 screen) => camera.ScreenToWorld(screen);

    public void Tap(Node node) => Field.Tap(node, 0);

    public void Dispose() => Field.End();

    public void Drag(Vector2 from, Vector2 to)
    {
        Input.Press(from);
        Field.Step();
        for (var i = 1; i <= 5; i++)
        {
            Input.Move(Vector2.Lerp(from, to, i / 5f));
            Field.Step();
        }
        Input.Release(to);
        Field.Step();
    }
}
