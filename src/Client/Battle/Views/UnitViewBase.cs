namespace Halvost.Battle;

/// <summary>The figure of a unit. It reads the unit once a tick and never changes it.</summary>
public class UnitViewBase : Component
{
    static readonly UnitAnim.AnimType[] bodyOrder = [UnitAnim.AnimType.trans, UnitAnim.AnimType.sleep, UnitAnim.AnimType.die, UnitAnim.AnimType.run, UnitAnim.AnimType.idle];

    const double skillMix = 0.15;

    protected FigureGraphic Figure { get; private set; } = null!;
    UnitAnim.AnimType lastAnimType;

    public Unit Unit { get; private set; } = null!;

    public float ExtraScale
    {
        get;
        set { field = value; Resize(); }
    } = 1;

    protected IBattleSceneHelper Scene => Unit.ServiceMgr.GetService<IBattleSceneHelper>();

    protected override void OnCreate() => Figure = new Node("Figure", Node).Add(new FigureGraphic { RaycastTarget = false });

    public virtual void Init(Unit unit, string path, string skin)
    {
        Unit = unit;
        lastAnimType = UnitAnim.AnimType.None;
        ExtraScale = 1;
        Figure.FillStrength = 0;
        Figure.Color = Color.White;
        SetAnimTimeScale(Unit.ServiceMgr.GetService<IBattleDataHelper>().TimeScale);
        UpdatePos();
        Figure.Load(path, skin, OnLoaded);
    }

    protected virtual void OnLoaded()
    {
        Resize();
        UpdateAnim(Unit.CurAnimType);
    }

    void Resize()
    {
        if (Unit is null) return;
        var size = Unit.CfgUnitStyle.Scale * ExtraScale;
        Figure.FigureScale = new(size * Unit.Dir, Math.Abs(size));
    }

    public void SetAnimTimeScale(double scale) => Figure.TimeScale = scale;

    public virtual void OnUpdate(double deltaTime)
    {
        UpdatePos();
        UpdateAnim(Unit.CurAnimType);
    }

    public virtual void UpdatePos() => Node.AnchoredPosition = new(Scene.ToScene(Unit.SPosX / 100.0), Unit.PosY);

    /// <summary>The body on the first track, blows over it, being hit over both.</summary>
    public virtual void UpdateAnim(UnitAnim.AnimType animType)
    {
        if (Figure.Data is null || animType == lastAnimType) return;
        lastAnimType = animType;
        foreach (var body in bodyOrder)
        {
            if (!animType.HasFlag(body)) continue;
            var name = UnitAnim.AnimTyp2String[body];
            if (Figure.Current(0)?.Name == name) break;
            if (Figure.SetAnimation(0, name, body != UnitAnim.AnimType.die) is { } entry && body == UnitAnim.AnimType.run) entry.TrackTime = Random.Shared.NextDouble() * entry.Duration;
            break;
        }
        if (animType.HasFlag(UnitAnim.AnimType.skill) && Figure.SetAnimation(1, "skill") is { } skill)
        {
            OnSkill(skill);
            Figure.AddEmptyAnimation(1, skillMix, skill.Duration);
        }
        if (animType.HasFlag(UnitAnim.AnimType.hit)) OnHit();
    }

    /// <summary>Steps onto the field.</summary>
    public void Appear()
    {
        // Nobody stands there before.
        Figure.ClearTracks();
        Figure.SetAnimation(0, "appear");
        Figure.AddAnimation(0, "idle", loop: true);
    }

    protected virtual void OnSkill(FigureEntry entry) { }

    protected virtual void OnHit()
    {
        if (Figure.SetAnimation(2, "hit") is { } hit) Figure.AddEmptyAnimation(2, 0, hit.Duration);
    }

    public virtual void RefreshEquipments(EquipmentType type, int level) { }
    public virtual void PlayDialog(int textId) { }

    /// <summary>Before the view goes back to its pool.</summary>
    public virtual void DeInit()
    {
        Figure.ClearTracks();
        Tween.Kill(Figure);
        for (var i = Node.ChildCount - 1; i >= 0; i--) Node[i].Get<EffectView>()?.Stop();
    }
}
