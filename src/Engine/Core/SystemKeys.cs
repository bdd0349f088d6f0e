using System.Diagnostics;
using System.Security.Cryptography;

namespace Halvost.Engine;

/// <summary>
/// Keeps keys in the desktop's secret service where there is one, else in files of the folder that only the user can read.
/// </summary>
public sealed class SystemKeys(string folder) : IKeyStore
{
    const int size = 32;

    // A locked key ring asks the player for a password; the game does not wait for that.
    const int patience = 1500;

    readonly Dictionary<string, byte[]> known = [];

    public byte[] Get(string name)
    {
        // Who asks early, from another thread, spares the game the wait.
        lock (known)
        {
            if (known.TryGetValue(name, out var key))
                return key;
            return known[name] = ReadFile(name) ?? AskService(name, null) ?? Make(name);
        }
    }

    byte[] Make(string name)
    {
        var key = RandomNumberGenerator.GetBytes(size);
        AskService(name, key);
        if (AskService(name, null) is { } kept && kept.AsSpan().SequenceEqual(key))
            return key;
        try
        {
            Directory.CreateDirectory(folder);
            var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
            if (!OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using var file = new FileStream(PathOf(name), options);
            file.Write(key);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The key \"{name}\" cannot be kept; its secrets last until the game ends. {e.Message}");
        }
        return key;
    }

    byte[]? ReadFile(string name)
    {
        try { return File.ReadAllBytes(PathOf(name)) is { Length: size } key ? key : null; }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return null; }
    }

    string PathOf(string name) => Path.Combine(folder, name + ".key");

    /// <summary>Stores the key, or looks it up when none is given. Null when the service is absent, locked or has none.</summary>
    byte[]? AskService(string name, byte[]? key)
    {
        if (!OperatingSystem.IsLinux() || string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS")))
            return null;
        string[] attributes = ["application", "halvost", "key", name, "folder", Path.GetFullPath(folder)];
        string[] arguments = key is null ? ["lookup", .. attributes] : ["store", "--label=Halvost", .. attributes];
        try
        {
            using var tool = Process.Start(new ProcessStartInfo("secret-tool", arguments)
            {
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
            // Standard input and not an argument: other users can read arguments.
            if (key is not null)
                tool.StandardInput.Write(Convert.ToBase64String(key));
            tool.StandardInput.Close();
            if (!tool.WaitForExit(patience))
            {
                tool.Kill();
                return null;
            }
            return tool.ExitCode == 0 && Convert.FromBase64String(tool.StandardOutput.ReadToEnd()) is { Length: size } found ? found : null;
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or IOException or FormatException)
        {
            return null;
        }
    }
}
