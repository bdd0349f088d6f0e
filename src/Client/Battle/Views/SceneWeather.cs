namespace Halvost.Battle;

/// <summary>What is in the air of a place: snow, embers, leaves.</summary>
static class SceneWeather
{
    const string name = "Weather";

    static readonly (string Place, string Style)[] all =
    [
        ("meadow", "sprite=effect/puff rate=2.2 life=5-8 speed=16-40 angle=150-200 gravity=3 size=7>7 vary=.5-1 color=#ffffffd0>#fff6cf00 area=380,200"),
        ("forest", "sprite=kit/glow rate=3 life=2.5-4 speed=8-24 size=20>26 vary=.5-1 color=#d8ff8ae0>#d8ff8a00 add=.8 area=360,150"),
        ("desert", "sprite=effect/streak rate=7 life=.9-1.6 speed=260-420 angle=176-186 size=60>70 vary=.4-1 color=#ffe9b850>#ffe9b800 area=380,190 turn=face"),
        ("snow", "sprite=effect/puff rate=26 life=4-6 speed=40-80 angle=240-262 size=9>9 vary=.4-1 color=#ffffff>#ffffffc0 area=420,330"),
        ("volcano", "sprite=effect/puff rate=9 life=2-4 speed=30-90 angle=70-120 gravity=14 size=8>2 vary=.5-1 color=#ffd04d>#ff5a2a00 add=.6 area=360,120"),
    ];

    public static void Show(CfgScene scene, Node root)
    {
        root.Find(name)?.Destroy();
        var road = scene.Layers.Find(l => l.Order == BattleSceneLayer.Road)?.Items.FirstOrDefault() ?? "";
        foreach (var (place, style) in all)
            if (road.Contains(place, StringComparison.Ordinal))
                new Node(name, root) { AnchoredPosition = new(0, 250) }.Add(new ParticleGraphic { Style = ParticleStyle.Parse(style) }).Warm(5);
    }
}
