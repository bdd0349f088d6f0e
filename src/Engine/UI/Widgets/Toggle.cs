/*
 * Keeps an on/off state that clicks and code change through one path, Set, and lets a group hold
 * its active toggles to one on at a time. Set may refuse the change; otherwise it stores it, swaps
 * the looks, has the group switch the others off, and only then calls back. Toggles join their
 * group when enabled and leave it when disabled, so inactive ones neither count nor get switched.
 */
namespace Halvost.Engine;

public class Toggle : Selectable, IPointerClick
{
    /// <summary>Also when code sets <see cref="IsOn"/>.</summary>
    public Action<bool>? onValueChanged;

    bool isOn;

    public bool IsOn
    {
        get => isOn;
        set => Set(value, tell: true);
    }

    public ToggleGroup? Group
    {
        get;
        set
        {
            field?.Leave(this);
            field = value;
            if (IsActive) value?.Join(this);
        }
    }

    /// <summary>Shown while on.</summary>
    public Node? OnLook { get; set { field = value; Show(); } }

    /// <summary>Shown while off.</summary>
    public Node? OffLook { get; set { field = value; Show(); } }

    /// <summary>
    /// Only this toggle's own callback is left out; others of the group that go off because of it
    /// still call theirs.
    /// </summary>
    public void SetQuietly(bool on) => Set(on, tell: false);

    void Set(bool on, bool tell)
    {
        if (isOn == on) return;
        // The last one of a group stays on.
        if (!on && Group is { AllowNone: false } group && IsActive && !group.Switching && group.OthersOff(this)) return;
        isOn = on;
        Show();
        if (on && IsActive) Group?.SwitchOthersOff(this);
        if (tell) onValueChanged?.Invoke(on);
    }

    void Show()
    {
        OnLook?.SetActive(isOn);
        OffLook?.SetActive(!isOn);
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (CanInteract) IsOn = !IsOn;
    }

    protected override void OnEnable()
    {
        Group?.Join(this);
        Show();
    }

    protected override void OnDisable() => Group?.Leave(this);
}

/// <summary>Of its active toggles one is on, or at most one.</summary>
public sealed class ToggleGroup : Component
{
    HashSet<Toggle> toggles = [];

    public bool AllowNone { get; set; }

    /// <summary>
    /// While true, Set lets the last toggle go off, and a nested SwitchOthersOff returns at once.
    /// </summary>
    internal bool Switching { get; private set; }

    // A copy begins with no toggles; its own join it.
    protected override void OnCreate() => toggles = [];

    internal void Join(Toggle toggle)
    {
        if (toggles.Add(toggle) && toggle.IsOn) SwitchOthersOff(toggle);
    }

    internal void Leave(Toggle toggle) => toggles.Remove(toggle);

    internal bool OthersOff(Toggle toggle)
    {
        foreach (var other in toggles)
            if (other != toggle && other.IsOn) return false;
        return true;
    }

    internal void SwitchOthersOff(Toggle toggle)
    {
        if (Switching) return;
        Switching = true;
        try
        {
            // A copy, because a callback may enable another toggle, and its joining would break
            // the enumeration of the set.
            foreach (var other in toggles.ToArray())
                if (other != toggle) other.IsOn = false;
        }
        finally { Switching = false; }
    }
}
