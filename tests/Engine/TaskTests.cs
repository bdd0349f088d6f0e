using System.Runtime.CompilerServices;

namespace Halvost.Tests.Engine;

public sealed class TaskTests : CoreCase
{
    [Fact]
    public void CompletingResumesTheAwaiterBeforeTheNextLine()
    {
        Steps(1);
        var reply = new Completion<int>();
        async Task Request() => heard.Add($"reply {await reply}");
        async Task Feature()
        {
            await Request();
            heard.Add("feature");
        }
        MainThread.Install();
        Feature().Forget();
        heard.Add("before");
        reply.SetResult(7);
        heard.Add("after");
        Assert.Equal(["before", "reply 7", "feature", "after"], heard);
        Assert.False(reply.TrySetResult(8));
        Assert.Throws<InvalidOperationException>(() => reply.SetResult(8));
    }

    [Fact]
    public void WaitsEndAtTheirFrameInTheOrderInWhichTheyBegan()
    {
        async Task Wait(string name, Func<ValueTask> wait)
        {
            await wait();
            heard.Add($"{name} {Time.Frame}");
        }
        var open = false;
        Steps(10);
        MainThread.Install();
        Time.Scale = 2;
        Wait("real", () => Tasks.DelayUnscaled(1)).Forget();
        Wait("scaled", () => Tasks.Delay(1)).Forget();
        Wait("open", () => Tasks.WaitUntil(() => open)).Forget();
        Wait("next", () => Tasks.NextFrame()).Forget();
        Wait("none", () => Tasks.Delay(0)).Forget();
        Wait("end", () => Tasks.EndOfFrame()).Forget();
        Steps(30);
        open = true;
        Steps(60);
        Assert.Equal(["next 11", "none 11", "end 11", "scaled 40", "open 41", "real 70"], heard);
    }

    [Fact]
    public void TheFirstOfSeveralWins()
    {
        var (quick, never) = (new Completion<int>(), new Completion<int>());
        var results = new List<object>();
        async Task Race()
        {
            results.Add(await never.Within(3));
            results.Add(await quick.Within(3));
            results.Add(await Tasks.Any(never.AsTask(), Tasks.Delay(0.1).AsTask()));
        }
        Steps(1);
        MainThread.Install();
        Race().Forget();
        Steps(179);
        Assert.Empty(results);
        Steps(1);
        Assert.Equal([false], results);
        quick.SetResult(1);
        Assert.Equal([false, true], results);
        Steps(7);
        Assert.Equal([false, true, 1], results);
    }

    [Fact]
    public void CancelledWaitsEndInTheNextStepAndFaultsOfForgottenTasksAreLogged()
    {
        async Task Wait(CancellationToken token)
        {
            try { await Tasks.Delay(100, token); }
            finally { heard.Add($"ended {Time.Frame}"); }
        }
        async Task Fail()
        {
            await Tasks.NextFrame();
            throw new InvalidDataException("nobody awaits me");
        }
        string? report = null;
        Log.MessageReceived += (text, trace, level) =>
        {
            if (level != LogLevel.Exception)
                return;
            report = text + trace;
            // What fails inside the hook must not call it again.
            Log.Exception(new InvalidOperationException("hook"));
            throw new InvalidOperationException("hook");
        };
        using var stop = new CancellationTokenSource();
        Steps(1);
        MainThread.Install();
        Wait(stop.Token).Forget();
        Steps(3);
        stop.Cancel();
        Steps(1);
        Assert.Equal(["ended 5"], heard);
        Assert.Null(report);
        Fail().Forget();
        Steps(1);
        Assert.Contains("nobody awaits me", report);
        Assert.Contains("Fail", report);
    }

    [Fact]
    public void AFaultOfATaskThatNobodyKeepsReachesTheHook()
    {
        [MethodImpl(MethodImplOptions.NoInlining)]
        static void Start()
        {
            async Task Fail()
            {
                await Tasks.NextFrame();
                throw new InvalidDataException("lost");
            }
            _ = Fail();
            Steps(1);
        }
        Log.MessageReceived += (text, _, _) => heard.Add(text);
        MainThread.Install();
        Start();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Steps(1);
        Assert.Contains(heard, t => t.Contains("lost"));
    }

    [Fact]
    public void OtherThreadsReachTheMainThreadAtTheNextStep()
    {
        var main = Environment.CurrentManagedThreadId;
        Steps(1);
        var worker = new Thread(() => MainThread.Run(() => heard.Add($"{Environment.CurrentManagedThreadId == main} {Time.Frame}")));
        worker.Start();
        worker.Join();
        Assert.Empty(heard);
        Steps(1);
        MainThread.Run(() => heard.Add("at once"));
        Assert.Equal(["True 2", "at once"], heard);
    }
}
