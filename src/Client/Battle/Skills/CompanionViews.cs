namespace Halvost.Battle;

/// <summary>Something that stays with the battle while its skill runs.</summary>
public abstract class CompanionView : SkillViewCast
{
    FigureGraphic? figure;

    protected Node Body { get; private set; } = null!;

    protected abstract void Build();
    protected abstract Vector2 Place { get; }

    protected override void OnCreate()
    {
        Body = Part("Body");
        Build();
        Body.SetActive(false);
    }

    protected override void OnInit() => Hide(Body);

    public override void OnStart()
    {
        base.OnStart();
        Body.AnchoredPosition = Place;
        // Figures look at the enemy.
        Appear(Body, dir: figure is null ? 1 : Skill.Dir);
    }

    public override void OnUpdate(double deltaTime)
    {
        if (!Body.ActiveSelf) return;
        Body.AnchoredPosition = Place;
        figure?.TimeScale = TimeScale;
    }

    public override void OnDurationOver() => Vanish(Body);
    public override void OnDeInit() => Hide(Body);

    protected void Figure(string rig, string skin, float size)
    {
        figure = new Node("Figure", Body).Add(new FigureGraphic { RaycastTarget = false, FigureScale = new(size) });
        figure.Load(rig, skin, () => figure.SetAnimation(0, "idle", true));
    }

    protected void Strike()
    {
        if (figure?.SetAnimation(1, "skill") is { } entry) figure.AddEmptyAnimation(1, 0.15, entry.Duration);
    }
}

/// <summary>One sphere for each of its shots.</summary>
public sealed class SkillViewBattleSphere : CompanionView
{
    readonly Node[] spheres = new Node[2], cores = new Node[2];

    protected override Vector2 Place => OwnerPos + new Vector2(Skill.Cfg.ExtraParams[0], Skill.Cfg.ExtraParams[1]);

    protected override void Build()
    {
        for (var i = spheres.Length - 1; i >= 0; i--)
        {
            var sphere = spheres[i] = new Node("Sphere", Body) { AnchoredPosition = new(-i * SkillBattleSphere.Aside, -i * SkillBattleSphere.Aside) };
            Picture("kit/glow", 130, Color.Parse("#58b8ffb0"), sphere);
            Particles("sprite=effect/streak rate=16 life=.12-.3 speed=40-190 drag=4 size=24>4 color=#ffffff>#7fc4ff00 add=.6 turn=face", sphere);
            cores[i] = Picture("bullet/spark", 62, Color.White, sphere).Node;
        }
    }

    public override void OnStart()
    {
        base.OnStart();
        for (var i = 0; i < spheres.Length; i++) spheres[i].SetActive(i <= Skill.EffectType);
    }

    public override void OnUpdate(double deltaTime)
    {
        base.OnUpdate(deltaTime);
        foreach (var core in cores) core.Rotation -= 240 * deltaTime;
    }

    public void OnShoot()
    {
        PlaySound();
        foreach (var core in cores)
        {
            Tween.Kill(core);
            core.LocalScale = new(1.5f);
            core.DoScale(1, 0.18).SetEase(Ease.OutQuad);
        }
    }

    public override void OnFire() { }
}

public sealed class SkillViewSummonHydra : CompanionView
{
    protected override Vector2 Place => Skill is SkillSummonHydra hydra ? At(new(hydra.PosX, hydra.PosY)) : default;

    protected override void Build()
    {
        Picture("kit/shadow", 90, Color.White, Body);
        Figure("beast", "dragon-pet", 0.8f);
    }

    public override void OnFire()
    {
        base.OnFire();
        Strike();
    }
}

/// <summary>A slime that sends another through the air, and looks after it.</summary>
public sealed class SkillViewDetonativeSlime : CompanionView
{
    protected override Vector2 Place => OwnerPos + new Vector2(86 * Skill.Dir, -10);

    protected override void Build()
    {
        Picture("kit/shadow", 84, Color.White, Body);
        Figure("blob", "slime-fire", 0.8f);
    }

    public override void OnStart()
    {
        base.OnStart();
        Strike();
    }
}

/// <summary>Arrows of light rise from the leader as long as others rain down.</summary>
public sealed class SkillViewMeteorShower : CompanionView
{
    protected override Vector2 Place => OwnerPos;

    protected override void Build()
    {
        Picture("effect/ring", 190, Color.Parse("#ffe9a0c0"), Body).Node.LocalScale = new(1, 0.3f);
        Picture("kit/glow", 220, Color.Parse("#ffdf8a70"), Body).Node.AnchoredPosition = new(0, 60);
        Particles("sprite=effect/streak rate=26 life=.3-.45 speed=900-1300 angle=84-96 size=60>40 color=#fff8d0>#ffd86000 add=.5 area=44,8 turn=face", Body).Node.AnchoredPosition = new(0, 40);
    }
}

public sealed class SkillViewBombardier : CompanionView
{
    protected override Vector2 Place => At(((HoveringSkill)Skill).ViewPos);

    protected override void Build() => Figure("blob", "bat", 1.15f);

    public override void OnFire()
    {
        base.OnFire();
        Strike();
    }
}

/// <summary>A dark cloud that lights up when it strikes.</summary>
public abstract class CloudView : CompanionView
{
    Image light = null!;

    protected override void Build()
    {
        Cloud(new(44, -98), 340, "#575083");
        light = Picture("kit/glow", 280, Color.Parse("#bfe6ff00"), Body);
        Cloud(new(-14, -120), 400, "#7a72a8");
        Particles("sprite=effect/streak rate=16 life=.25-.4 speed=420-520 angle=262-268 size=26>20 color=#a8d8ff90>#a8d8ff00 area=70,8 turn=face", Body).Node.AnchoredPosition = new(0, -10);
    }

    void Cloud(Vector2 at, float size, string color) => Picture("scene/meadow-cloud-1", size, Color.Parse(color), Body).Node.AnchoredPosition = at;

    public override void OnFire()
    {
        base.OnFire();
        Tween.Kill(light);
        Tween.Values(0.95f, 0f, 0.25, v => light.Color = light.Color.WithAlpha(v)).SetTarget(light).SetId(light);
    }
}

public sealed class SkillViewDarkClouds : CloudView
{
    protected override Vector2 Place => At(((HoveringSkill)Skill).ViewPos);

    /// <summary>It rises out of sight while the skill cools down.</summary>
    public override void OnDurationOver() { }

    public override void OnUpdate(double deltaTime)
    {
        base.OnUpdate(deltaTime);
        if (((HoveringSkill)Skill).ViewPos.Y >= SkillDarkClouds.HideHeight) Hide(Body);
    }

    public override void OnOver() => Hide(Body);
}

public sealed class SkillViewThunderstormClouds : CloudView
{
    const float above = 70;
    BattlePoint last;

    /// <summary>Over the boss, and after him where he fell.</summary>
    protected override Vector2 Place =>
        At(((SkillThunderstormClouds)Skill).Target is { } boss ? last = boss.Pos + new BattlePoint(0, boss.CfgUnitStyle.Height + above) : last);

    public override void OnFire()
    {
        base.OnFire();
        if (((SkillThunderstormClouds)Skill).Target is { } boss)
            Skill.ServiceMgr.GetService<IBattleEffectHelper>().CreateEffect("bolt", boss.Pos);
    }
}

/// <summary>The dragon that the leader is while he breathes fire.</summary>
public sealed class SkillViewDragonBreath : CompanionView
{
    /// <summary>Above the leader's head.</summary>
    const float height = 74;

    protected override Vector2 Place => OwnerPos;

    protected override void Build()
    {
        Picture("kit/shadow", 190, Color.White, Body);
        Figure("beast", "dragon-pet", 2);
        Particles("sprite=effect/puff rate=70 life=.3-.5 speed=420-640 angle=344-354 drag=1 size=20>70 vary=.6-1 color=#fff0a0>#ff4a2000 add=.4", Body).Node.AnchoredPosition = new(96, 92);
    }

    public override void OnStart()
    {
        base.OnStart();
        // Somebody stood there a moment ago.
        Appear(Body, from: 0.5f, dir: Skill.Dir);
        (Skill.Owner.View as UnitView)?.LiftSigns(height);
    }

    public override void OnFire()
    {
        base.OnFire();
        Strike();
    }

    public override void OnDurationOver() { }
    public override void OnEffectFadeOver() => Leave();
    public override void OnDeInit() => Leave();

    void Leave()
    {
        Hide(Body);
        (Skill.Owner.View as UnitView)?.LiftSigns(0);
    }
}

/// <summary>The leader himself, larger and in a golden light, while he strikes back.</summary>
public sealed class SkillViewBlockCounter : CompanionView
{
    const float size = 1.25f;

    FigureGraphic fighter = null!;

    protected override Vector2 Place => OwnerPos;

    protected override void Build()
    {
        Picture("kit/shadow", 110, Color.White, Body);
        Picture("kit/glow", 260, Color.Parse("#ffd86090"), Body).Node.AnchoredPosition = new(0, 60);
        fighter = new Node("Fighter", Body).Add(new FigureGraphic { RaycastTarget = false, FillColor = Color.Parse("#ffe27a"), FillStrength = 0.35f });
    }

    // It is there only when there is something to answer.
    public override void OnStart() { }

    public override void OnFire()
    {
        base.OnFire();
        var (owner, style) = (Skill.Owner, Skill.Owner.CfgUnitStyle);
        Appear(Body, from: 0.8f);
        Body.AnchoredPosition = Place;
        fighter.FigureScale = new(style.Scale * size * owner.Dir, Math.Abs(style.Scale) * size);
        fighter.Load(style.ResPath, owner is Leader { CfgSkin.SkinName: { Length: > 0 } own } ? own : style.Skin, () => fighter.SetAnimation(0, "skill"));
    }

    public override void OnUpdate(double deltaTime)
    {
        if (!Body.ActiveSelf) return;
        Body.AnchoredPosition = Place;
        fighter.TimeScale = TimeScale;
        if (!Skill.IsReplacing) Hide(Body);
    }

    public override void OnDurationOver() { }
    public override void OnOver() => Hide(Body);
}
