namespace Halvost.Engine;

/// <summary>A component that wants a call each frame while it is active.</summary>
public interface IUpdated
{
    void Update();
}

/// <summary>
/// A piece of behaviour or look on a node. Copied with its node: plain values are kept, references into the copied
/// subtree follow the copy, lists are copied, event handlers start empty (<see cref="KeepOnCopyAttribute"/> keeps one).
/// </summary>
public abstract class Component
{
    Node node = null!;
    bool enabled = true;
    internal bool Running;

    public Node Node => node;
    public bool IsDestroyed { get; private set; }

    /// <summary>The component's own switch. It runs while this is on and its node is active in the hierarchy.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            Refresh();
        }
    }

    public bool IsActive => Running;

    public T? Get<T>() where T : class => node.Get<T>();

    /// <summary>Once, when first placed on its node (also for a copy).</summary>
    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }

    /// <summary>The node's own rectangle has another size.</summary>
    protected internal virtual void OnResized() { }

    /// <summary>A child was added, removed, reordered, shown or hidden.</summary>
    protected internal virtual void OnChildrenChanged() { }

    internal void Attach(Node to)
    {
        node = to;
        Call(Hook.Create);
        Refresh();
    }

    internal Component CopyFor(Node to)
    {
        var copy = (Component)MemberwiseClone();
        copy.node = to;
        copy.Running = false;
        copy.IsDestroyed = false;
        return copy;
    }

    internal void Refresh()
    {
        if (node is null || IsDestroyed) return;
        var run = enabled && node.IsActive;
        if (run == Running) return;
        Running = run;
        if (run)
        {
            if (this is IUpdated u) Updates.Add(u);
            Call(Hook.Enable);
        }
        else
        {
            if (this is IUpdated u) Updates.Remove(u);
            Call(Hook.Disable);
        }
    }

    /// <summary>Takes the component off its node for good.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        node.Drop(this);
        Die();
    }

    internal void Die()
    {
        if (IsDestroyed) return;
        if (Running)
        {
            Running = false;
            if (this is IUpdated u) Updates.Remove(u);
            Call(Hook.Disable);
            if (IsDestroyed) return;
        }
        IsDestroyed = true;
        Call(Hook.Destroy);
    }

    enum Hook : byte { Create, Enable, Disable, Destroy }

    // No delegates: lists switch their cells on and off while they scroll.
    void Call(Hook hook)
    {
        try
        {
            switch (hook)
            {
                case Hook.Create: OnCreate(); break;
                case Hook.Enable: OnEnable(); break;
                case Hook.Disable: OnDisable(); break;
                default: OnDestroy(); break;
            }
        }
        catch (Exception e) { Log.Exception(e, node.Path); }
    }
}

/// <summary>On a delegate field: its handlers go along when the component is copied.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class KeepOnCopyAttribute : Attribute;
