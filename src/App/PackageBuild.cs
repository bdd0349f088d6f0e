using System.Diagnostics;
using Cfg;

namespace Halvost.App;

/// <summary>Names file and line of each mistake in the content.</summary>
sealed class ContentFault(string faults) : Exception($"The content could not be built:\n{faults}");

/// <summary>Makes the package that the game loads, when what it is made from has changed.</summary>
static class PackageBuild
{
    // The programs that write the package and that know its formats.
    static readonly string[] makers = ["Content.dll", "Config.dll", "Engine.dll"];

    /// <summary>Throws away what is damaged; the next start makes it anew.</summary>
    public static void Forget(string package)
    {
        try
        {
            File.Delete(PackageStamp.Of(package));
            var manifest = PackageManifest.Parse(File.ReadAllText(Path.Combine(package, PackageManifest.FileName)));
            foreach (var file in manifest.Files)
                if (Path.Combine(package, file.Name) is var path && file.FindFault(path) is not null) File.Delete(path);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or FormatException) { Log.Warn(e.Message); }
    }

    /// <returns>Null when the package is as new as its sources, else what went wrong.</returns>
    public static string? Refresh(string project, string package)
    {
        using var turn = PackageStamp.TakeTurn(package, [Path.Combine(project, "content"), .. makers.Select(maker => Path.Combine(AppContext.BaseDirectory, maker))]);
        if (turn is null) return null;

        // A process of its own: drawing hundreds of pictures leaves much memory behind.
        var host = Environment.ProcessPath is { } path && Path.GetFileNameWithoutExtension(path) == "dotnet" ? path : "dotnet";
        using var work = Process.Start(new ProcessStartInfo(host, [Path.Combine(AppContext.BaseDirectory, "Content.dll"), "build", package])
        {
            WorkingDirectory = project,
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        var errors = work.StandardError.ReadToEndAsync();
        work.StandardOutput.ReadToEnd();
        work.WaitForExit();
        return work.ExitCode == 0 ? null : errors.GetAwaiter().GetResult().Trim();
    }
}
