using System.Numerics;
using Halvost.Game;

namespace Halvost.Battle;

/// <summary>Something that stays with the battle while its skill runs.</summary>
public abstract class CompanionView : SkillViewCast
{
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
        Appear(Body);
    }

    public override void OnUpdate(double deltaTime)
    {
        if (Body.ActiveSelf) Body.AnchoredPosition = Place;
    }

    public override void OnDurationOver() => Vanish(Body);
    public override void OnDeInit() => Hide(Body);

    protected FigureGraphic Figure(string rig, string skin, float size)
    {
        var figure = new Node("Figure", Body).Add(new FigureGraphic { RaycastTarget = false, FigureScale = new(size) });
        figure.Load(rig, skin, () => figure.SetAnimation(0, "idle", true));
        return figure;
    }

    protected static void Strike(FigureGraphic figure)
    {
        if (figure.SetAnimation(1, "skill") is { } entry) figure.AddEmptyAnimation(1, 0.15, entry.Duration);
    }
}

public sealed class SkillViewBattleSphere : CompanionView
{
    Image core = null!;

    protected override Vector2 Place => OwnerPos + new Vector2(Skill.Cfg.ExtraParams[0], Skill.Cfg.ExtraParams[1]);

    protected override void Build()
    {
        Picture("kit/glow", 130, Color.Parse("#58b8ffb0"), Body);
        Particles("sprite=effect/streak rate=16 life=.12-.3 speed=40-190 drag=4 size=24>4 color=#ffffff>#7fc4ff00 add=.6 turn=face", Body);
        core = Picture("bullet/spark", 62, Color.White, Body);
    }

    public override void OnUpdate(double deltaTime)
    {
        base.OnUpdate(deltaTime);
        core.Node.Rotation -= 240 * deltaTime;
    }

    public void OnShoot()
    {
        PlaySound();
        Tween.Kill(core.Node);
        core.Node.LocalScale = new(1.5f);
        core.Node.DoScale(1, 0.18).SetEase(Ease.OutQuad);
    }

    public override void OnFire() { }
}

public sealed class SkillViewSummonHydra : CompanionView
{
    FigureGraphic figure = null!;

    protected override Vector2 Place => Skill is SkillSummonHydra hydra ? At(new(hydra.PosX, hydra.PosY)) : default;

    protected override void Build()
    {
        Picture("kit/shadow", 90, Color.White, Body);
        figure = Figure("beast", "dragon-pet", 0.8f);
    }

    public override void OnFire()
    {
        base.OnFire();
        Strike(figure);
    }
}

public sealed class SkillViewBombardier : CompanionView
{
    FigureGraphic figure = null!;

    protected override Vector2 Place => At(((HoveringSkill)Skill).ViewPos);

    protected override void Build() => figure = Figure("blob", "bat", 1.15f);

    public override void OnFire()
    {
        base.OnFire();
        Strike(figure);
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
    Vector2 last;

    protected override Vector2 Place =>
        ((SkillThunderstormClouds)Skill).Target is { } boss ? last = At(boss.Pos) + new Vector2(0, boss.CfgUnitStyle.Height + above) : last;

    public override void OnFire()
    {
        base.OnFire();
        if (((SkillThunderstormClouds)Skill).Target is { } boss)
            Skill.ServiceMgr.GetService<IBattleEffectHelper>().CreateEffect("bolt", boss.Pos);
    }
}

public sealed class SkillViewDragonBreath : CompanionView
{
    FigureGraphic figure = null!;

    protected override Vector2 Place => OwnerPos + new Vector2(-60 * Skill.Dir, 150);

    protected override void Build()
    {
        figure = Figure("beast", "dragon-pet", 1.25f);
        Particles("sprite=effect/puff rate=70 life=.3-.5 speed=420-640 angle=344-354 drag=1 size=20>70 vary=.6-1 color=#fff0a0>#ff4a2000 add=.4", Body).Node.AnchoredPosition = new(76, 44);
    }

    public override void OnFire()
    {
        base.OnFire();
        Strike(figure);
    }
}
