namespace Halvost.UI;

/// <summary>A hint that points at things without keeping touches away.</summary>
abstract class UIGuideWeak
{
    protected GuideWeakComps comps = null!;
    protected CfgGuideStep cfg = null!;
    protected Action<CfgGuideStep> onStepOver = null!;

    public abstract bool IsPointing { get; }

    public virtual void Init(GuideWeakComps comps, CfgGuideStep cfg, Action<CfgGuideStep> onStepOver) =>
        (this.comps, this.cfg, this.onStepOver) = (comps, cfg, onStepOver);

    public virtual void SwitchVisible(bool visible) => comps.Root.SetActive(visible);

    /// <summary>Every frame.</summary>
    public abstract void Update();
    public abstract void Dispose();
}
