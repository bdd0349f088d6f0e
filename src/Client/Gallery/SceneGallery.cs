/*
 * Builds layered landscapes and puts figures into them, either running on the spot while the
 * ground passes or in a fight that repeats. Scenery stacks its strips from back to front with a
 * node for units and one for effects, and each Strip scrolls by its share of the common speed.
 * Unit makes a figure with its shadow. Battle drives everything from Blow, called again every 0.7
 * seconds, which starts the shots and hits. MotionGallery uses Scenery and Unit as well.
 */
namespace Halvost.Game;

/// <summary>Places to fight in, walked through, and a fight in one of them.</summary>
static class SceneGallery
{
    [GalleryEntry("scene-meadow")] static void Meadow(GalleryStage stage) => Walk(stage, "meadow");
    [GalleryEntry("scene-forest")] static void Forest(GalleryStage stage) => Walk(stage, "forest");
    [GalleryEntry("scene-desert")] static void Desert(GalleryStage stage) => Walk(stage, "desert");
    [GalleryEntry("scene-snow")] static void Snow(GalleryStage stage) => Walk(stage, "snow");
    [GalleryEntry("scene-volcano")] static void Volcano(GalleryStage stage) => Walk(stage, "volcano");
    [GalleryEntry("scene-cave")] static void Cave(GalleryStage stage) => Walk(stage, "cave");
    [GalleryEntry("scene-vault")] static void Vault(GalleryStage stage) => Walk(stage, "vault");
    [GalleryEntry("scene-ruins")] static void Ruins(GalleryStage stage) => Walk(stage, "ruins");
    [GalleryEntry("scene-dream")] static void Dream(GalleryStage stage) => Walk(stage, "dream");
    [GalleryEntry("scene-nest")] static void Nest(GalleryStage stage) => Walk(stage, "nest");

    /// <summary>
    /// The place is the first part of the sprites' names. The figures keep their x; the strips
    /// moving left make them seem to run right.
    /// </summary>
    static void Walk(GalleryStage stage, string place)
    {
        var scenery = new Scenery(stage.Sheet, place) { Speed = 260 };
        Unit(scenery.Units, "hero", "knight", -145, "run");
        Unit(scenery.Units, "beast", "cat", -250, "run", 0.7f);
    }

    /// <summary>
    /// Returns the graphic, not the node that was placed: callers reach the place of figure and
    /// shadow through graphic.Node.Parent. A negative size mirrors the figure.
    /// </summary>
    public static FigureGraphic Unit(Node units, string figure, string skin, float x, string animation = "idle", float size = 1)
    {
        var node = new Node(skin, units) { AnchoredPosition = new(x, 0) };
        // The absolute value keeps the shadow's size positive for mirrored figures.
        var shadow = new Node("shadow", node) { SizeDelta = new Vector2(104, 26) * Math.Abs(size) };
        shadow.Add(new Image { Sprite = Templates.Sprites?.Invoke("kit/shadow") });
        // Just the width takes the sign: -0.9 gives a scale of (-0.9, 0.9), turned round but
        // upright.
        var graphic = new Node("figure", node).Add(new FigureGraphic { FigureScale = new(size, Math.Abs(size)) });
        // The animation is set in the callback, once the figure it belongs to has been loaded.
        graphic.Load(figure, skin, () => graphic.SetAnimation(0, animation, true));
        return graphic;
    }

    /// <summary>A fight that goes on for ever: blows, arrows with their trails, numbers, flashes, and a blast.</summary>
    [GalleryEntry("battle", Seconds = 0.95)]
    static void Battle(GalleryStage stage)
    {
        var scenery = new Scenery(stage.Sheet, "meadow");
        var hero = Unit(scenery.Units, "hero", "knight", -175);
        hero.SetAttachment("weapon", "held/weapon-8");
        hero.SetAttachment("shield", "held/shield-8");
        var archer = Unit(scenery.Units, "hero", "archer", -285, "idle", 0.8f);
        archer.SetAttachment("weapon", (string?)null);
        // The order matters to Blow: the first is the knight's target, the archer takes the second
        // and third in turn, and the blast strikes the third.
        FigureGraphic[] enemies = [Unit(scenery.Units, "blob", "slime", 90, "idle", -1), Unit(scenery.Units, "blob", "slime-violet", 205, "idle", -1), Unit(scenery.Units, "hero", "goblin", 300, "idle", -0.9f)];
        var round = 0;
        void Blow()
        {
            // Track 1 plays the blow over the idle on track 0; the empty animation queued behind
            // it lets the idle show again. Hit uses track 2 in the same way.
            hero.SetAnimation(1, "skill");
            hero.AddEmptyAnimation(1, 0.1, 0.42);
            // The conditions are read 0.2 seconds later, after round++ below. The first blow
            // therefore sees 1 and shows "860", the second sees 2 and is the great one, then every
            // third.
            Tween.DelayedCall(0.2, () => Hit(enemies[0], "slash-hit", round % 3 == 2 ? "1.25A" : "860", round % 3 == 2));
            archer.SetAnimation(1, "skill");
            archer.AddEmptyAnimation(1, 0.1, 0.42);
            // Read before round++, unlike the delayed hit: the first shot goes to enemies[1], the
            // second to enemies[2].
            Shoot(archer, enemies[1 + round % 2]);
            if (round % 2 == 1)
            {
                var at = enemies[2].Node.Parent!.AnchoredPosition + new Vector2(0, 60);
                Effects.Play("explosion", scenery.Front, at);
                Hit(enemies[2], "hit", "3.4A", true);
            }
            round++;
        }
        // The first blow comes at once, as the repeating call starts only after 0.7 seconds.
        Blow();
        Tween.DelayedCall(0.7, Blow).SetLoops(-1).SetTarget(hero);

        void Shoot(FigureGraphic from, FigureGraphic to)
        {
            // Places under Units are used under Front without conversion, which holds because both
            // nodes lie unmoved under the same root.
            var start = from.Node.Parent!.AnchoredPosition + new Vector2(40, 46);
            var end = to.Node.Parent!.AnchoredPosition + new Vector2(0, 40);
            var arrow = new Node("arrow", scenery.Front) { AnchoredPosition = start };
            arrow.Add(new TrailGraphic { Width = 12, Color = Color.Parse("#fff6cf").WithAlpha(0.8f), End = Color.Parse("#ffd04d").WithAlpha(0) });
            // A child of its own, so that the picture can turn without turning the trail.
            var picture = new Node("picture", arrow);
            picture.Add(new Image { Sprite = Templates.Sprites?.Invoke("bullet/arrow") }).SetNativeSize();
            var before = start;
            // The path wants world positions. Its middle point is raised by 90: from (-245, 46) to
            // (205, 40) it passes (-20, 133).
            arrow.DoPath([arrow.WorldPosition, scenery.Front.LocalToWorld((start + end) / 2 + new Vector2(0, 90)), scenery.Front.LocalToWorld(end)], 0.5).SetEase(Ease.Linear)
                .OnUpdate(() =>
                {
                    var way = arrow.AnchoredPosition - before;
                    // Points the picture along the last step, (10, 10) giving 45 degrees. Without
                    // a step it keeps its angle, as Atan2(0, 0) would turn it flat.
                    if (way != default) picture.Rotation = Math.Atan2(way.Y, way.X) * 180 / Math.PI;
                    before = arrow.AnchoredPosition;
                })
                .OnComplete(() =>
                {
                    Hit(to, "hit", "412", false);
                    arrow.Destroy();
                });
        }

        void Hit(FigureGraphic target, string effect, string number, bool great)
        {
            var at = target.Node.Parent!.AnchoredPosition;
            Effects.Play(effect, scenery.Front, at + new Vector2(-16, 42));
            target.SetAnimation(2, "hit");
            target.AddEmptyAnimation(2, 0, 0.26);
            target.FillStrength = 0.75f;
            // The flash begins at full strength on the line above and fades from the same 0.75, so
            // the two values belong together.
            Tween.Values(0.75f, 0f, 0.22, v => target.FillStrength = v).SetTarget(target);
            var label = new Node("number", scenery.Front) { AnchoredPosition = at + new Vector2(0, 96), SizeDelta = new(200, 50) };
            var text = label.Add(new Text { Value = number, FontSize = great ? 38 : 26, Outline = great ? 5 : 4, Color = great ? Color.Parse("#ffe45e") : Color.White });
            // Growth and rise start together. The fade from 0.5 to 0.7 ends with the rise, and
            // then the label removes itself.
            Sequence.Create().Append(label.DoScale(1, 0.16).SetEase(Ease.OutBack).From(new Vector2(0.4f))).Join(label.DoAnchorPosY(label.AnchoredPosition.Y + 54, 0.7))
                .Insert(0.5, text.DoFade(0, 0.2)).OnComplete(label.Destroy).SetTarget(label);
        }
    }

    /// <summary>Layers that move past at their own speeds. The ground where units stand is 68 units above the middle.</summary>
    public sealed class Scenery
    {
        readonly Node root;

        public Scenery(Node sheet, string place)
        {
            // The nodes made below are siblings, and their order decides what covers what: grass
            // comes after the units and hides their feet, and the front node lies over everything.
            root = new Node("scenery", sheet) { AnchoredPosition = new(0, 68) };
            Strip("sky", 0, 0, 0, $"scene/{place}-sky");
            Strip("clouds", 0, 0.05f, 260, $"scene/{place}-cloud-1", $"scene/{place}-cloud-2");
            Strip("far", 120, 0.08f, 0, $"scene/{place}-far");
            Strip("hills", 90, 0.25f, 0, $"scene/{place}-hills");
            Strip("trees", 98, 0.6f, 110, $"scene/{place}-tree-1", $"scene/{place}-tree-2");
            // Rate 1 for road and grass means the full speed. Smaller rates look farther off: at
            // 260 the trees pass at 156 units a second and the clouds at 13, while the sky at rate
            // 0 stands still.
            Strip("road", 0, 1, 0, $"scene/{place}-road");
            Units = new Node("units", root);
            Strip("grass", -34, 1, 150, $"scene/{place}-grass-1", $"scene/{place}-grass-2");
            Front = new Node("front", root);
        }

        public Node Units { get; }
        public Node Front { get; }

        /// <summary>Units a second.</summary>
        public float Speed { set { foreach (var strip in strips) strip.Speed = value; } }

        readonly List<Strip> strips = [];

        void Strip(string name, float height, float rate, float gap, params string[] sprites)
        {
            var node = new Node(name, root) { AnchoredPosition = new(0, height) };
            // A missing sprite throws here, so an entry with an incomplete place fails while it is
            // prepared instead of showing a gap.
            strips.Add(node.Add(new Strip { Rate = rate, Gap = gap, Sprites = [.. sprites.Select(s => Templates.Sprites!(s) ?? throw new InvalidOperationException($"There is no sprite {s}"))] }));
        }
    }

    /// <summary>Sprites side by side, without end.</summary>
    sealed class Strip : Graphic, IUpdated
    {
        float moved;

        public float Rate { get; set; }
        public float Gap { get; set; }
        public float Speed { get; set; }
        public Sprite[] Sprites { get; set; } = [];

        public void Update() => moved += Speed * Rate * (float)Time.DeltaTime;

        public override void Draw(DrawList list, in DrawState state)
        {
            var round = 0f;
            // The width of one full set with its gaps, after which the pattern repeats.
            foreach (var s in Sprites) round += s.Size.X + Gap;
            // Starts at or left of the edge at -360, always with the first sprite: 450 moved in a
            // round of 200 gives -410. The second remainder brings a negative way into range, -30
            // becoming 170. With no sprites the round is 0, x is not a number, and the loop draws
            // nothing.
            var x = -360 - (moved % round + round) % round;
            for (var i = 0; x < 360; i++)
            {
                var s = Sprites[i % Sprites.Length];
                // Sets the sprite's pivot on the strip's own line, so sprites of different heights
                // share one ground.
                list.Sprite(s, new(x, -s.Pivot.Y * s.Size.Y, s.Size.X, s.Size.Y), Color.White, state);
                // Wanders a little, but the same each time it comes round.
                x += s.Size.X + Gap;
            }
        }
    }
}
