namespace Halvost.UI;

/// <summary>The widgets by themselves: every kind once, and the lists at their lengths.</summary>
static class WidgetGallery
{
    [GalleryEntry("form", Seconds = 0.6)]
    static async Task Form(GalleryStage stage) => await UniWindowHelper.OpenWindowAsync<UIForm>();

    /// <summary>The same form in the middle of being filled in.</summary>
    [GalleryEntry("form-in-use", Seconds = 0.3)]
    static async Task FormInUse(GalleryStage stage)
    {
        await UniWindowHelper.OpenWindowAsync<UIForm>();
        var comps = UniWindowHelper.GetWindow<UIForm>()!.Comps;
        await Tasks.Delay(0.4);
        comps.mTmpDdLanguage.Open();
        comps.mInputMessage.Focus();
        Input.Type("Hello, 大家好\nSecond line");
        await Tasks.NextFrame();
        Input.Push(new(InputKind.KeyDown, Key: Key.Left, Modifiers: KeyModifiers.Control | KeyModifiers.Shift));
        await Tasks.NextFrame();
    }

    /// <summary>1,000 messages, each as high as its words.</summary>
    [GalleryEntry("chat-list")]
    static void Talk(GalleryStage stage)
    {
        var list = List(stage, 6);
        string[] words = ["gold", "金币不足", "chest", "골드가", "boss", "부족합니다", "merge", "打开宝箱", "weekly", "arena", "<sprite=7>", "the", "a"];
        list.Show<TalkLineComps>(1000, (row, i) =>
        {
            var random = new Random(i * 31);
            var own = random.Next(4) == 0;
            row.mTmpTime.Node.SetActive(i % 7 == 0);
            row.mTmpTime.Write($"12/31    {i / 60 % 24:00}:{i % 60:00}");
            row.mTmpName.Value = own ? "You" : Text.Escape("Player <b>" + i);
            row.mTmpText.OnlySprites = true;
            row.mTmpText.Value = string.Join(' ', Enumerable.Range(0, 1 + random.Next(random.Next(3, 26))).Select(_ => words[random.Next(words.Length)]));
            row.mHGroupLine.Reverse = own;
            row.mHGroupLine.Align = own ? Alignment.UpperRight : Alignment.UpperLeft;
            row.mVGroupColumn.Align = own ? Alignment.UpperRight : Alignment.UpperLeft;
        });
        list.RefillFromEnd();
    }

    [GalleryEntry("grid-500")]
    static void Grid(GalleryStage stage)
    {
        var list = List(stage, 10);
        list.Columns = 6;
        list.Show<RewardPropComps>(500, (cell, i) => cell.mTmpNum.SetNumber(i + 1));
        list.RefillFrom(12);
    }

    /// <summary>Nodes in rows, each linked to those it needs.</summary>
    [GalleryEntry("tree")]
    static void Tree(GalleryStage stage)
    {
        Ground(stage.Sheet);
        var view = new Node("view", stage.Sheet);
        view.Stretch(20, 20, 20, 20);
        view.Add(new TouchArea());
        var scroll = view.Add(new ScrollRect());
        var content = new Node("content", view) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1), SizeDelta = new(0, 12 * 180) };
        var lines = new Node("lines", content);
        lines.Stretch();
        var random = new Random(3);
        string[] icons = ["gem", "gold", "chest-3", "dragon", "pickaxe"];
        List<Node> above = [];
        for (var row = 0; row < 12; row++)
        {
            List<Node> here = [];
            var count = row % 3 + 1;
            for (var i = 0; i < count; i++)
            {
                var cell = TreeNodeComps.New(content);
                cell.Root.AnchorMin = cell.Root.AnchorMax = new(0.5f, 1);
                cell.Root.AnchoredPosition = new((i - (count - 1) / 2f) * 210, -90 - row * 180);
                cell.mImgIcon.Sprite = Templates.Sprites?.Invoke("icon/" + icons[random.Next(icons.Length)]);
                cell.mTmpLevel.Write($"{Math.Max(0, 9 - row)}/10");
                foreach (var from in above) Link(lines, from, cell.Root, done: row < 7, bent: count > 1);
                here.Add(cell.Root);
            }
            above = here;
        }
        scroll.VerticalPosition = 1;
    }

    static void Link(Node under, Node from, Node to, bool done, bool bent)
    {
        var node = new Node("line", under);
        node.Stretch();
        Vector2 a = from.LocalPosition - new Vector2(0, 30), b = to.LocalPosition + new Vector2(0, 40);
        // The cells' places count from the top of the content, the line's from the middle.
        (a.Y, b.Y) = (a.Y + under.Height / 2, b.Y + under.Height / 2);
        var middle = (a.Y + b.Y) / 2;
        foreach (var (width, color) in ((float, Color)[])[(16, Color.Parse("#2b1e3f")), (8, Color.Parse(done ? "#ffd75e" : "#7a6db0"))])
        {
            var line = new Node("stroke", node);
            line.Stretch();
            var graphic = line.Add(new LineGraphic { Width = width, Color = color, Curve = bent });
            if (bent) graphic.Set(a, new(a.X, middle), new(b.X, middle), b);
            else graphic.Set(a, b);
        }
    }

    static void Ground(Node sheet)
    {
        var ground = new Node("ground", sheet);
        ground.Stretch();
        ground.Add(new Image { Color = Color.Parse("#4a3f7d") });
    }

    static RecycleList List(GalleryStage stage, float gap)
    {
        Ground(stage.Sheet);
        var node = new Node("list", stage.Sheet);
        node.Stretch(40, 40, 40, 40);
        node.Add(new TouchArea());
        return node.Add(new RecycleList { Spacing = gap, Margin = 10 });
    }
}

[Window(Constants.UIMiddleOrder, fullScreen: true)]
sealed class UIForm : UIPopup<UIFormComps>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnLater.interactable = false;
        Comps.mTmpStory.Value = "<size=30><b>Rich text</b></size><br>Words in <color=red>red</color>, <color=green>green</color> and <color=#3d98e6>any colour</color>, " +
            "<size=16>small</size> and <size=34>large</size>, with pictures <sprite=7> <sprite=12> in the line.<br>" +
            "中文在任何两个字之间换行，标点符号不会站在行首。打开宝箱，合成装备，击败敌人！<br>한국어는 낱말 사이에서만 줄을 바꿉니다. 골드가 부족합니다.";
        Comps.mRectRing.Add(new RingGraphic { Thickness = 14, FillAmount = 0.7f, Color = Color.Parse("#57c84d") });
        Comps.mInputName.Value = "Halvost";
    }
}
