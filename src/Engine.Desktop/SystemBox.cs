using System.Runtime.InteropServices;

namespace Halvost.Engine.Desktop;

/// <summary>A box that needs neither a window nor the libraries that come with the game.</summary>
public static partial class SystemBox
{
    const uint Error = 0x10;

    /// <summary>Tells whoever has no console to read. Only Windows starts programs without one by a double click.</summary>
    public static void Show(string title, string text)
    {
        if (OperatingSystem.IsWindows() && GetConsoleWindow() == 0) MessageBox(0, text, title, Error);
    }

    [LibraryImport("kernel32.dll")]
    private static partial nint GetConsoleWindow();

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint window, string text, string title, uint kind);
}
