namespace Halvost.Engine;

public interface IStateNode
{
    void OnCreate(StateMachine machine);
    void OnEnter();
    void OnUpdate();
    void OnExit();
}

/// <summary>States known by the full name of their class, with a blackboard that passes values between them.</summary>
public sealed class StateMachine(object? owner = null)
{
    readonly Dictionary<string, IStateNode> nodes = [];
    readonly Dictionary<string, object?> blackboard = [];
    IStateNode? current;

    public object? Owner => owner;

    /// <summary>Full class name of the running state; empty before <see cref="Run{T}"/>.</summary>
    public string CurrentNode => current?.GetType().FullName ?? "";

    public string PreviousNode { get; private set; } = "";

    public void AddNode<T>() where T : IStateNode, new() => AddNode(new T());

    public void AddNode(IStateNode node)
    {
        nodes.Add(node.GetType().FullName!, node);
        node.OnCreate(this);
    }

    public void Run<T>() where T : IStateNode => Run(typeof(T).FullName!);

    public void Run(string node)
    {
        if (current is not null)
            throw new InvalidOperationException($"The machine runs already, in {CurrentNode}.");
        Enter(Find(node));
    }

    /// <summary>Exits the running state and enters the other one before it returns.</summary>
    public void ChangeState<T>() where T : IStateNode => ChangeState(typeof(T).FullName!);

    public void ChangeState(string node)
    {
        var next = Find(node);
        PreviousNode = CurrentNode;
        current?.OnExit();
        Enter(next);
    }

    public void Update() => current?.OnUpdate();

    public void SetBlackboardValue(string key, object? value) => blackboard[key] = value;

    /// <summary>Null when nothing was ever stored.</summary>
    public object? GetBlackboardValue(string key) => blackboard.GetValueOrDefault(key);

    public T? GetBlackboardValue<T>(string key) => GetBlackboardValue(key) is T value ? value : default;

    IStateNode Find(string node) =>
        nodes.TryGetValue(node, out var found) ? found : throw new ArgumentException($"The machine has no state {node}.", nameof(node));

    void Enter(IStateNode node)
    {
        current = node;
        Log.Debug($"state {CurrentNode}");
        node.OnEnter();
    }
}
