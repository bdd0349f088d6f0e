namespace Halvost.Tests.Engine;

/// <summary>Components that switch, move, copy and destroy nodes inside their own calls leave no node half on.</summary>
public class RestlessNodeTests
{
    const int MostNested = 3;

    sealed class Meddler : Component, IUpdated
    {
        public static Action? Meddle;

        public int Runs, Ended, Updated;

        protected override void OnCreate() => Runs = Ended = Updated = 0;

        protected override void OnEnable()
        {
            Runs++;
            Meddle?.Invoke();
        }

        protected override void OnDisable()
        {
            Runs--;
            Meddle?.Invoke();
        }

        protected override void OnDestroy()
        {
            Ended++;
            Meddle?.Invoke();
        }

        public void Update() => Updated++;
    }

    readonly List<(Node Node, Meddler Meddler)> made = [];
    readonly List<string> changes = [];
    Random random = new();
    int nested;

    [Fact]
    public void EveryNodeIsWhatItsParentsSay()
    {
        for (var seed = 0; seed < 3000; seed++)
        {
            GameEngine.Reset();
            random = new(seed);
            made.Clear();
            changes.Clear();
            Meddler.Meddle = () =>
            {
                if (nested == MostNested || random.Next(6) > 0) return;
                nested++;
                Change();
                nested--;
            };
            for (var i = 0; i < 15; i++) Change();
            Meddler.Meddle = null;
            foreach (var (_, meddler) in made) meddler.Updated = 0;
            GameEngine.Step(0.01);
            Assert.Equal(0, Log.Count(LogLevel.Exception));
            foreach (var (node, meddler) in made)
            {
                var isOn = !node.IsDestroyed && node.ActiveSelf && node.Parent is not { IsActive: false };
                var runs = isOn && meddler.Enabled ? 1 : 0;
                var expected = (isOn, runs, runs, node.IsDestroyed ? 1 : 0);
                var found = (node.IsActive, meddler.Runs, meddler.Updated, meddler.Ended);
                Assert.True(expected == found, $"scene {seed}: {node} is {found}, not {expected}, after\n{string.Join('\n', changes.TakeLast(8))}");
            }
        }
    }

    void Change()
    {
        var alive = made.FindAll(m => !m.Node.IsDestroyed);
        var kind = alive.Count == 0 ? 0 : random.Next(12);
        var (node, meddler) = alive.Count == 0 ? default : alive[random.Next(alive.Count)];
        changes.Add($"{new string('>', nested)}{kind} {node}");
        switch (kind)
        {
            case < 3:
                var child = new Node($"{made.Count}", kind == 0 ? null : node);
                made.Add((child, new()));
                child.Add(made[^1].Meddler);
                break;
            case < 7: node.SetActive(!node.ActiveSelf); break;
            case 7: meddler.Enabled = !meddler.Enabled; break;
            case 8: node.Destroy(); break;
            case 9 or 10:
                var to = alive[random.Next(alive.Count)].Node;
                if (!to.IsUnder(node)) node.SetParent(to);
                break;
            case 11 when alive.Count < 40: Note(node.Copy(node.Parent)); break;
        }
    }

    void Note(Node copy)
    {
        if (copy.Get<Meddler>() is { } meddler) made.Add((copy, meddler));
        foreach (var child in copy) Note(child);
    }
}
