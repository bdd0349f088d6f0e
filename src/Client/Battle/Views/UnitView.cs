namespace Halvost.Battle;

/// <summary>A unit with its shadow, its bar, and what it holds.</summary>
public sealed partial class UnitView : UnitViewBase, IUpdated
{
    const double flashSeconds = 0.12, tintSeconds = 0.3, sparkGap = 0.1;
    const float flashStrength = 0.5f;

    /// <summary>Whoever has this kind of shadow hops when he runs.</summary>
    const int hoppersShadow = 2;
    const float hopShrink = 0.012f;

    readonly EventGroup eventGroup = new();
    Image shadow = null!;
    UnitHUD? hud;
    BigInteger hp;
    double flash, lastSpark;

    protected override void OnCreate()
    {
        shadow = new Node("Shadow", Node).Add(new Image { Sprite = Templates.Sprites?.Invoke("kit/shadow"), RaycastTarget = false });
        base.OnCreate();
    }

    public override void Init(Unit unit, string path, string skin)
    {
        var style = unit.CfgUnitStyle;
        var size = Math.Abs(style.Scale);
        (shadow.Node.SizeDelta, shadow.Node.LocalScale) = (style.ShadowSize * size * 1.1f, Vector2.One);
        FlyAt(0);
        hp = unit.CurHp;
        (flash, lastSpark) = (0, double.NegativeInfinity);
        base.Init(unit, path, skin);
        if (Scene.Signs is { } signs)
        {
            hud ??= new Node("Hud").Add(new UnitHUD());
            hud.Init(signs, style.Height, style.HpBarType, unit.Camp == BattleCamp.Player);
            hud.SetHpRatio(1, false);
            hud.SetHpValue(hp);
            if (unit is Leader) hud.SwitchBarInvisible(true);
            hud.Follow(Node);
        }
        eventGroup.Clear();
        if (unit is Leader) eventGroup.AddListener<LeaderChangeColorEvent>(OnTint);
    }

    protected override void OnLoaded()
    {
        base.OnLoaded();
        if (Unit.Equipments is not { } held) return;
        foreach (var (type, level) in held) RefreshEquipments(type, level);
    }

    public override void OnUpdate(double deltaTime)
    {
        base.OnUpdate(deltaTime);
        hud?.Follow(Node);
        if (Unit is not Pet) UpdateHp();
    }

    /// <summary>Where its damage is shown, above its feet.</summary>
    public float NumberHeight => hud?.NumberHeight ?? Unit.CfgUnitStyle.Height;

    /// <param name="height">Above the road, on which the shadow stays.</param>
    public void FlyAt(float height) => shadow.Node.AnchoredPosition = new(0, -height);

    /// <summary>Puts its bar and its words over a larger one who stands in for it.</summary>
    public void LiftSigns(float by) => hud?.Lift = by;

    void UpdateHp()
    {
        var now = BigInteger.Max(0, Unit.CurHp);
        if (now == hp) return;
        if (now < hp) Spark();
        hp = now;
        var ratio = hp.IsZero ? 0 : (float)Math.Exp(BigInteger.Log(hp) - BigInteger.Log(BigInteger.Max(1, Unit.GetStats(StatsType.HP))));
        hud?.SetHpRatio(ratio, true);
        hud?.SetHpValue(hp);
        for (var i = 1; i <= 5; i++) Figure.SetLook(hurtSlots[i - 1], ratio <= 1 - i / 6f ? "1" : "0");
    }

    static readonly string[] hurtSlots = ["hurt1", "hurt2", "hurt3", "hurt4", "hurt5"];

    // ---- what it shows of a hit ----

    /// <summary>One for all blows that fall together.</summary>
    void Spark()
    {
        if (Time.Now - lastSpark < sparkGap) return;
        lastSpark = Time.Now;
        var style = Unit.CfgUnitStyle;
        if (style.HittedEffPath.Length > 0 && Unit.ServiceMgr.GetService<IBattleEffectHelper>().CreateEffect(style.HittedEffPath, Node) is { } spark)
            spark.AnchoredPosition = style.HittedEffPos;
    }

    protected override void OnHit()
    {
        base.OnHit();
        if (Unit is Enemy) (flash, Figure.FillColor) = (flashSeconds, Color.White);
    }

    public void Update()
    {
        if (fallen >= 0) UpdateFall();
        if (Unit.CfgUnitStyle.ShadowType == hoppersShadow) UpdateShadow();
        if (flash <= 0) return;
        flash = Math.Max(0, flash - Time.DeltaTime);
        Figure.FillStrength = (float)(flash / flashSeconds) * flashStrength;
    }

    /// <summary>It stays on the ground, smaller the higher he is.</summary>
    void UpdateShadow()
    {
        var lift = Figure.Current(0)?.Name == "run" ? Figure.PointOf("root").Y / Figure.FigureScale.Y : 0;
        shadow.Node.LocalScale = new(1 - lift * hopShrink);
    }

    void OnTint(LeaderChangeColorEvent e)
    {
        if (e.Camp != Unit.Camp || e.BattleType != BattleEvent.TypeOf(Unit)) return;
        Tween.Kill(Figure);
        Figure.FillColor = e.Color.WithAlpha(1);
        Tween.Values(0f, e.Color.A, tintSeconds, v => Figure.FillStrength = v).SetTarget(Figure);
    }

    // ---- what it holds ----

    public override void RefreshEquipments(EquipmentType type, int level)
    {
        var paths = TableMgr.Tables.TbCommon.Data.LeaderEquipmentsPaths;
        if (Unit is not Leader || type is not (EquipmentType.Weapon or EquipmentType.Shield) || (int)type >= paths.Count || paths[(int)type].Length == 0) return;
        var slot = type == EquipmentType.Weapon ? "weapon" : "shield";
        if (Figure.HasSlot(slot)) Figure.SetAttachment(slot, HeldSprite(type, level));
    }

    /// <summary>The picture of a piece in the hand; null for none.</summary>
    public static string? HeldSprite(EquipmentType type, int level) =>
        TableMgr.Tables.TbEquipment.Get(type, level) is { } piece ? $"{TableMgr.Tables.TbCommon.Data.LeaderEquipmentsPaths[(int)type]}-{piece.Icon}" : null;

    /// <summary>Who throws his weapon has none until he has drawn the next.</summary>
    protected override void OnSkill(FigureEntry entry)
    {
        if (Unit is not Leader || Unit.CfgBullet?.ResPath != BulletView.OwnWeapon) return;
        Figure.SetAttachment("weapon", (string?)null);
        entry.OnComplete = () => RefreshEquipments(EquipmentType.Weapon, Unit.Equipments?.GetValueOrDefault(EquipmentType.Weapon) ?? 0);
    }

    public override void PlayDialog(int textId) => hud?.PlayDialog(textId, Unit is Leader);

    public override void DeInit()
    {
        base.DeInit();
        eventGroup.Clear();
        StopFall();
        if (hud is null) return;
        hud.Node.SetActive(false);
        hud.Node.SetParent(Node);
    }

    protected override void OnDestroy() => eventGroup.Clear();
}
