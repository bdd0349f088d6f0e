namespace Halvost.Battle;

/// <summary>The picture of a skill while it runs. It hears of every moment right after the skill, and never changes it.</summary>
public abstract class SkillView : Component
{
    public Skill Skill { get; private set; } = null!;

    protected IBattleSceneHelper Scene => Skill.ServiceMgr.GetService<IBattleSceneHelper>();
    protected Vector2 At(BattlePoint place) => new(Scene.ToScene(place.X), (float)place.Y);
    protected Vector2 OwnerPos => At(Skill.Owner.Pos);
    protected double TimeScale => Skill.ServiceMgr.GetService<IBattleDataHelper>().TimeScale;
    protected float OwnerHeight => Skill.Owner.CfgUnitStyle.Height;

    public void Init(Skill skill)
    {
        Skill = skill;
        OnInit();
    }

    /// <summary>At every cast: everything as before the first moment.</summary>
    protected virtual void OnInit() { }
    public virtual void OnDeInit() { }
    public virtual void OnStart() { }
    public virtual void OnEffectDelayOver() { }
    public virtual void OnFire() { }
    public virtual void OnFireEffectOver(MagicBullet item) { }
    public virtual void OnDurationOver() { }
    public virtual void OnEffectFadeOver() { }
    public virtual void OnCdOver() { }
    public virtual void OnOver() { }
    public virtual void OnUpdate(double deltaTime) { }
}
