using Xunit.Sdk;
using Xunit.v3;

namespace Halvost.Tests;

/// <summary>
/// Lets several processes run the tests together: each takes what no other has begun. They agree by files in the folder
/// that HALVOST_SHARE names; without one a process runs everything itself.
/// </summary>
public sealed class SharedRun : XunitTestFramework
{
    public static readonly string? Folder = Environment.GetEnvironmentVariable("HALVOST_SHARE") is { Length: > 0 } name ? name : null;

    protected override ITestFrameworkExecutor CreateExecutor(System.Reflection.Assembly assembly) => new Executor(new XunitTestAssembly(assembly, configFilePath: null));

    // On a busy machine a test takes its time, and the longest works for ten minutes alone. One that stands still or never ends takes its process along.
    static readonly TimeSpan patience = TimeSpan.FromMinutes(15), mostWork = TimeSpan.FromMinutes(30), leastWork = TimeSpan.FromSeconds(20);
    static readonly Timer watch = new(_ => Look());
    static TimeSpan begun, seen;

    static void Look()
    {
        var now = Environment.CpuUsage.TotalTime;
        if (now - begun > mostWork || now - seen < leastWork) Environment.FailFast($"No other test has begun after {(now - begun).TotalMinutes:0} minutes of work.");
        seen = now;
    }

    static bool Take(string id, string name)
    {
        var path = Path.Combine(Folder!, id);
        try { new FileStream(path, FileMode.CreateNew).Dispose(); }
        catch (IOException) when (File.Exists(path)) { return false; }
        // Where the process dies, this is the last that is known of it.
        Console.Error.WriteLine($"test {name}");
        begun = seen = Environment.CpuUsage.TotalTime;
        watch.Change(patience, patience);
        return true;
    }

    /// <summary>Marked tests are shared out by cases, and begun first.</summary>
    static bool IsLong(IReadOnlyCollection<IXunitTestCase> cases) =>
        cases.Any(one => one.Traits.ContainsKey("Long") || one.Traits.TryGetValue("Kind", out var kinds) && kinds.Contains("slow"));

    sealed class Executor(IXunitTestAssembly assembly) : XunitTestFrameworkExecutor(assembly)
    {
        public override async ValueTask RunTestCases(IReadOnlyCollection<IXunitTestCase> testCases, IMessageSink executionMessageSink,
            ITestFrameworkExecutionOptions executionOptions, CancellationToken cancellationToken)
        {
            if (Folder is null) await base.RunTestCases(testCases, executionMessageSink, executionOptions, cancellationToken);
            else await new Runner().Run(TestAssembly, testCases, executionMessageSink, executionOptions, cancellationToken);
        }
    }

    sealed class Runner : XunitTestAssemblyRunner
    {
        protected override List<(IXunitTestCollection Collection, List<IXunitTestCase> TestCases)> OrderTestCollections(XunitTestAssemblyRunnerContext ctxt) =>
            // The fewer cases, the longer each takes: the longest come first, so that none is left at the end.
            [.. base.OrderTestCollections(ctxt).OrderBy(c => IsLong(c.TestCases) ? c.TestCases.Count : int.MaxValue)];

        protected override async ValueTask<RunSummary> RunTestCollection(XunitTestAssemblyRunnerContext ctxt, IXunitTestCollection testCollection, IReadOnlyCollection<IXunitTestCase> testCases)
        {
            if (!IsLong(testCases)) return await Run(testCollection.UniqueID, testCollection.TestCollectionDisplayName, testCases);
            var summary = new RunSummary();
            foreach (var one in testCases) summary.Aggregate(await Run(one.UniqueID, one.TestCaseDisplayName, [one]));
            return summary;

            async ValueTask<RunSummary> Run(string id, string name, IReadOnlyCollection<IXunitTestCase> cases)
            {
                if (!Take(id, name)) return default;
                var result = await base.RunTestCollection(ctxt, testCollection, cases);
                // What counts where the process dies later.
                Console.Error.WriteLine($"ended {result.Total - result.Failed} {result.Failed}");
                return result;
            }
        }
    }
}
