/*
 * Fills gallery sheets with things that keep moving or sounding after their entry method has
 * returned. The methods run through without awaiting, so a stage counts as prepared at once, and
 * tweens, sequences, figures and effects carry on from there. Box and Label place the plain parts,
 * mostly in grids worked out from an index: the remainder gives the column, the quotient the row.
 * Repeating calls and the sequence name a node of the sheet as their target, which ties them to
 * what they animate.
 */
namespace Halvost.Game;

/// <summary>What moves by itself: eases, sequences, effects, tiles, and the sounds to go with them.</summary>
static class MotionGallery
{
    static readonly Color paper = Color.Parse("#5a4a94"), well = Color.Parse("#2f2658"), gold = Color.Parse("#ffd95e");

    static Node Box(Node parent, Color color, Vector2 at, Vector2 size)
    {
        var node = new Node("box", parent) { AnchoredPosition = at, SizeDelta = size };
        node.Add(new SpecimenPicture { Color = color });
        return node;
    }

    static void Fill(Node sheet) => Box(sheet, paper, default, default).Stretch();

    static Text Label(Node parent, string text, Vector2 at, float size = 20, float width = 150)
    {
        var node = new Node(text, parent) { AnchoredPosition = at, SizeDelta = new(width, size * 1.5f) };
        return node.Add(new Text { Value = text, FontSize = size, Outline = size / 8 });
    }

    sealed class Curve : Graphic
    {
        public Ease Ease { get; set; }

        public override void Draw(DrawList list, in DrawState state)
        {
            var r = Node.Rect;
            // Dividing by 59.0 lets the 60 dots run from exactly 0 to exactly 1 and avoids
            // whole-number division.
            for (var i = 0; i < 60; i++)
            {
                var y = (float)Ease.Apply(i / 59.0);
                // Ease 0 lies at 20% of the height and 1 at 80%, which leaves room for eases that
                // overshoot. The 2.5 centres a dot of 5 units on its point.
                list.Sprite(SpecimenShapes.Ball, new(r.X + r.Width * i / 59 - 2.5f, r.Y + r.Height * (0.2f + y * 0.6f) - 2.5f, 5, 5), Color, state);
            }
        }
    }

    /// <summary>The way of every ease, and a ball that takes it.</summary>
    [GalleryEntry("motion-eases", Seconds = 0.7)]
    static void EaseSheet(GalleryStage stage)
    {
        Fill(stage.Sheet);
        var eases = Enum.GetValues<Ease>();
        for (var i = 0; i < eases.Length; i++)
        {
            // Four columns, 180 apart, and rows 200 apart: the sixth ease (i = 5) lands at (-90,
            // 335).
            var at = new Vector2(-270 + i % 4 * 180, 535 - i / 4 * 200);
            var box = Box(stage.Sheet, well, at, new(140, 120));
            new Node("curve", box) { SizeDelta = new(120, 110) }.Add(new Curve { Ease = eases[i], Color = gold });
            // The ball's way from -33 to 33 matches the curve beside it: 20% and 80% of a height
            // of 110, measured from the middle, are the same two heights. Change one and the other
            // must follow.
            var ball = new Node("ball", box) { AnchoredPosition = new(76, -33), SizeDelta = new(18) };
            ball.Add(new SpecimenPicture { Sprite = SpecimenShapes.Ball, Color = Color.Parse("#ff8d83") });
            ball.DoAnchorPosY(33, 1).SetEase(eases[i]).SetLoops(-1, backAndForth: true);
            Label(stage.Sheet, eases[i].ToString(), at - new Vector2(0, 78));
        }
    }

    /// <summary>Eight pieces on one line of time: they appear, turn, jump, change colour, and begin anew.</summary>
    [GalleryEntry("motion-sequence", Seconds = 1.15)]
    static void SequenceBoard(GalleryStage stage)
    {
        Fill(stage.Sheet);
        var line = Sequence.Create().SetTarget(stage.Sheet);
        for (var i = 0; i < 24; i++)
        {
            var node = Box(stage.Sheet, gold, new(-245 + i % 6 * 98, 330 - i / 6 * 160), new(64));
            var picture = node.Get<SpecimenPicture>()!;
            // Hidden until its own start, since the tweens below are set at later points of the
            // line.
            node.LocalScale = Vector2.Zero;
            // Pieces follow one another by 0.06 seconds; the last starts at 1.38 and is gone at
            // 1.38 + 1.5 + 0.25 = 3.13.
            var start = i * 0.06;
            line.Insert(start, node.DoScale(1, 0.35).SetEase(Ease.OutBack));
            line.Insert(start + 0.5, node.DoRotate(-180, 0.5).SetEase(Ease.InOutCubic));
            // The height is read now, while the piece rests. Two loops of 0.25 bring it up and
            // back in the same half second as the turn.
            line.Insert(start + 0.5, node.DoAnchorPosY(node.AnchoredPosition.Y + 40, 0.25).SetLoops(2, backAndForth: true));
            line.Insert(start + 0.6, picture.DoColor(Color.Parse(i % 2 == 0 ? "#8df0ff" : "#ff9de6"), 0.4));
            line.Insert(start + 1.5, node.DoScale(0, 0.25).SetEase(Ease.InBack));
        }
        var label = Label(stage.Sheet, "", new(0, -420), 40, 400);
        var round = 0;
        // The callback sits at time 0, so it counts up at the start of each loop. The interval
        // goes behind the last tween and leaves the board empty for 0.3 seconds before the next
        // round.
        line.InsertCallback(0, () => label.Value = $"round {++round}").AppendInterval(0.3).SetLoops(-1);
    }

    /// <summary>Eight of them, from three rigs, in all that they do.</summary>
    [GalleryEntry("figures", Seconds = 0.35)]
    static void Line(GalleryStage stage)
    {
        var scenery = new SceneGallery.Scenery(stage.Sheet, "meadow");
        (string Figure, string Skin, string? Weapon, string Animation)[] all =
        [
            ("hero", "knight", "held/weapon-12", "idle"), ("hero", "mage", "held/weapon-21", "run"), ("hero", "warden", "held/weapon-30", "skill"), ("hero", "goblin", null, "hit"),
            ("blob", "slime-fire", null, "run"), ("blob", "bat", null, "idle"), ("beast", "fox", null, "run"), ("beast", "boar-wild", null, "die"),
        ];
        for (var i = 0; i < all.Length; i++)
        {
            var (figure, skin, weapon, animation) = all[i];
            var graphic = SceneGallery.Unit(scenery.Units, figure, skin, -310 + i * 88, animation, 0.7f);
            // Moves the parent, which holds both shadow and figure, so that they stay together;
            // odd ones stand 34 units higher.
            graphic.Node.Parent!.AnchoredPosition += new Vector2(0, i % 2 * 34);
            if (weapon is not null) graphic.SetAttachment("weapon", weapon);
        }
    }

    [GalleryEntry("effects", Seconds = 0.16)]
    static void EffectSheet(GalleryStage stage)
    {
        Fill(stage.Sheet);
        // Ordinal order keeps an effect's place in the grid independent of the machine's culture.
        var names = Effects.Names.Where(n => char.IsLower(n[0])).Order(StringComparer.Ordinal).ToList();
        for (var i = 0; i < names.Count; i++)
        {
            // Declared inside the loop, so each Show below keeps its own name and place.
            var (name, at) = (names[i], new Vector2(-240 + i % 3 * 240, 520 - i / 3 * 200));
            Label(stage.Sheet, name, at - new Vector2(0, 90));
            void Show() => Effects.Play(name, stage.Sheet, at);
            // Played once by hand, because the delayed call first comes after 1.6 seconds.
            Show();
            Tween.DelayedCall(1.6, Show).SetLoops(-1).SetTarget(stage.Sheet);
        }
    }

    /// <summary>A field that is dug: every moment a tile breaks, and when a row is clear, the field moves up.</summary>
    [GalleryEntry("mine-tiles", Seconds = 2)]
    static void Tiles(GalleryStage stage)
    {
        Fill(stage.Sheet);
        Sprite Tile(string name) => Templates.Sprites!("mine/" + name) ?? throw new InvalidOperationException($"There is no tile {name}");
        Sprite[] mud = [Tile("mud-1"), Tile("mud-2"), Tile("mud-3")], rocks = [Tile("rock-1"), Tile("rock-2")];
        var (fog, gem) = (Tile("fog"), Templates.Sprites!("icon/gem"));
        var window = Box(stage.Sheet, well, new(0, 40), new(600, 700));
        window.Add(new ClipArea());
        var map = new Node("map", window) { AnchoredPosition = new(-300, 350) }.Add(new TileMap { Columns = 6, Mask = window });
        // A fixed seed gives the same field on each showing, as long as the calls to Next keep
        // their number and order.
        var random = new Random(4);
        var (depth, dug) = (0, 0);
        // Adds the next row below the lowest. Layer 0 is ground, layer 1 a gem in about one of
        // seven cells, layer 2 fog from row -5 down.
        void Row()
        {
            depth--;
            for (var x = 0; x < 6; x++)
            {
                map.SetTile(0, x, depth, random.Next(5) == 0 ? rocks[random.Next(2)] : mud[random.Next(3)]);
                if (random.Next(7) == 0) map.SetTile(1, x, depth, gem);
                if (depth < -4) map.SetTile(2, x, depth, fog);
            }
        }
        // Rows -1 to -9. At 100 units a row the window shows seven, so two wait below its edge.
        for (var i = 0; i < 9; i++) Row();
        Tween.DelayedCall(0.12, () =>
        {
            // No digging while the field moves up; this also keeps two moves from overlapping, so
            // each ends on a whole row.
            if (Tween.IsTweening(map.Node)) return;
            // Goes left to right, then a row down: the ninth tile (dug = 8) is x = 2, y = -2.
            var (x, y) = (dug % 6, -1 - dug / 6);
            dug++;
            for (var layer = 0; layer < TileMap.Layers; layer++) map.SetTile(layer, x, y, null);
            // Lifts the fog three rows below the one being dug: work on row -2 uncovers row -5.
            for (var i = 0; i < 6; i++) map.SetTile(2, i, y - 3, null);
            Effects.Play("dust", window, window.WorldToLocal(map.CellToWorld(x, y)), 2);
            // Goes on only after the last tile of a row, and from row -3 down, so two cleared rows
            // stay in view above the digging.
            if (x != 5 || y > -3) return;
            Row();
            // Once the move is done, the window's top row is y + 1, so the rows above y + 4 are
            // well out of sight and can be dropped.
            map.Node.DoAnchorPosY(map.Node.AnchoredPosition.Y + 100, 0.4).OnComplete(() => map.ClearAbove(y + 4));
        }).SetLoops(-1).SetTarget(window);
    }

    /// <summary>A button for every sound.</summary>
    [GalleryEntry("sounds")]
    static void SoundBoard(GalleryStage stage)
    {
        Fill(stage.Sheet);
        var group = Sound.AddGroup("UI", 10);
        var types = Enum.GetValues<Cfg.SoundType>().Where(t => t != Cfg.SoundType.None).ToList();
        for (var i = 0; i < types.Count; i++)
        {
            var type = types[i].ToString();
            var node = Box(stage.Sheet, well, new(-232 + i % 3 * 232, 600 - i / 3 * 68), new(222, 58));
            var text = Label(node, type, default, 17, 210);
            // The label covers the button's node and would otherwise take the touch.
            text.RaycastTarget = false;
            node.Add(new Button()).onClick += () =>
            {
                // The enum's name doubles as the sound's name; those beginning with BGM are
                // looped.
                Sound.Play(type, group, loop: type.StartsWith("BGM", StringComparison.Ordinal));
                node.DoPunchScale(0.08f, 0.2, 5);
            };
        }
    }
}
