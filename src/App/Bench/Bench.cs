using System.Diagnostics;
using System.Reflection;

namespace Halvost.App;

/// <summary>Marks a static method that prints figures. It lives in a class whose name ends with "Bench".</summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class BenchAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>Whatever ran before in its process would count with it.</summary>
    public bool IsAlone { get; set; }
}

/// <summary>Runs the measurements and prints what they find, one "name: value unit" a line.</summary>
static class Bench
{
    const int Batches = 15;

    /// <summary>Runs those whose names contain the text. False: there are none.</summary>
    public static bool Run(string filter)
    {
        var marked = from type in typeof(Bench).Assembly.GetTypes()
                     where type.Name.EndsWith("Bench", StringComparison.Ordinal)
                     from method in type.GetMethods(BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.Public)
                     let mark = method.GetCustomAttribute<BenchAttribute>()
                     where mark is not null && mark.Name.Contains(filter, StringComparison.OrdinalIgnoreCase)
                     orderby mark.Name
                     select mark.IsAlone && mark.Name != filter ? () => RunAlone(mark.Name) : method.CreateDelegate<Action>();
        var any = false;
        // Only figures and faults.
        Log.Level = LogLevel.Error;
        foreach (var measure in marked.ToList())
        {
            measure();
            any = true;
        }
        return any;
    }

    static void RunAlone(string name)
    {
        using var own = Process.Start(Environment.ProcessPath!, [Path.Combine(AppContext.BaseDirectory, "game.dll"), "--bench", name]);
        own.WaitForExit();
        if (own.ExitCode != 0) throw new InvalidOperationException($"\"{name}\" could not be measured");
    }

    public static void Print(string name, double value, string unit) =>
        Console.Out.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}: {value:0.###} {unit}"));

    /// <summary>
    /// The time of one call in microseconds and what it allocates. The quietest of several batches counts: whatever
    /// else the machine does only adds time.
    /// </summary>
    public static void Time(string name, Action action, int calls = 200)
    {
        // The first calls run code that is not yet compiled to its best.
        var warm = Stopwatch.StartNew();
        for (var i = 0; i < calls * 5 || warm.ElapsedMilliseconds < 300; i++) action();
        var best = double.MaxValue;
        var bytes = long.MaxValue;
        for (var batch = 0; batch < Batches; batch++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < calls; i++) action();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMicroseconds / calls);
            bytes = Math.Min(bytes, (GC.GetAllocatedBytesForCurrentThread() - before) / calls);
        }
        Print(name, best, "us");
        Print(name + ", allocated", bytes, "B");
    }
}
