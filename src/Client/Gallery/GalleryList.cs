/*
 * Builds the scrolling menu of gallery entries and the key handling for stepping between them.
 * Show lays a two-column list over a stage of its own, and Rows serves that list twice: it hands
 * out cells and fills them. A click passes the cell's entry to the callback. Listen adds a Keys
 * component that reads the frame's input events and reports a neighbouring entry, or null for
 * Escape.
 */
namespace Halvost.Game;

/// <summary>All entries to choose from, and the keys that lead from one to the next.</summary>
public static class GalleryList
{
    const int RowHeight = 74;

    /// <summary>Shows the list; the chosen entry is handed back.</summary>
    public static void Show(Action<GalleryEntry> choose)
    {
        var stage = GalleryStage.Open(new("list", 0, _ => Task.CompletedTask), "en");
        var ground = new Node("ground", stage.Sheet);
        ground.Stretch();
        ground.Add(new Image { Color = Color.Parse("#3c3170") });
        var node = new Node("list", stage.Sheet);
        node.Stretch(30, 30, 30, 30);
        node.Add(new TouchArea());
        var rows = new Rows([.. GalleryEntry.All.Values], choose);
        var list = node.Add(new RecycleList { Source = rows, Data = rows, Columns = 2, Spacing = 12, Margin = 10 });
        list.SetCount(GalleryEntry.All.Count);
        list.RefillFrom();
    }

    /// <summary>Page Up and Page Down show the neighbours of an entry, Escape goes back to the list (null).</summary>
    public static void Listen(GalleryEntry shown, Action<GalleryEntry?> go) => new Node("GalleryKeys").Add(new Keys { Shown = shown, Go = go });

    sealed class Rows(GalleryEntry[] entries, Action<GalleryEntry> choose) : ICellSource, ICellData
    {
        /// <summary>
        /// Cells given back, inactive, for GetObject to take before it builds a new one.
        /// </summary>
        readonly Stack<Node> idle = [];

        /// <summary>
        /// The index goes unused because cells are built alike; ProvideData makes them differ.
        /// </summary>
        public Node GetObject(int index)
        {
            if (idle.TryPop(out var used))
            {
                used.SetActive(true);
                return used;
            }
            var cell = new Node("cell") { SizeDelta = new(315, RowHeight) };
            cell.Add(new Image { Color = Color.Parse("#5a4b96") });
            cell.Add(new Button());
            var text = new Node("text", cell);
            text.Stretch(12, 0, 12, 0);
            text.Add(new Text { Outline = 3, FontSize = 24 });
            return cell;
        }

        public void ReturnObject(Node cell)
        {
            cell.SetActive(false);
            idle.Push(cell);
        }

        public void ProvideData(Node cell, int index)
        {
            // Relies on the text node being the first child that GetObject gives the cell.
            cell[0].Get<Text>()!.Value = entries[index].Name;
            // Assigned rather than added, so a reused cell drops the handler of its former entry.
            cell.Get<Button>()!.onClick = () => choose(entries[index]);
        }
    }

    sealed class Keys : Component, IUpdated
    {
        public GalleryEntry? Shown { get; set; }
        public Action<GalleryEntry?>? Go { get; set; }

        public void Update()
        {
            foreach (var e in Input.Events)
            {
                if (e.Kind != InputKind.KeyDown || e.Key is not (Key.Escape or Key.PageUp or Key.PageDown)) continue;
                var all = GalleryEntry.All.Values.ToList();
                var at = all.FindIndex(x => x.Name == Shown!.Name) + (e.Key == Key.PageUp ? -1 : 1);
                // Adding the count before the remainder wraps both ends: with 3 entries, Page Up
                // on the first gives (-1 + 3) % 3 = 2, Page Down on the last (3 + 3) % 3 = 0.
                Go!(e.Key == Key.Escape ? null : all[(at + all.Count) % all.Count]);
                // One step a frame: further keys among the same events are passed over.
                return;
            }
        }
    }
}
