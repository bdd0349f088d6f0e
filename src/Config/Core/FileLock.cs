namespace Cfg;

/// <summary>A file that one process at a time can hold. The system lets go of it even after a crash.</summary>
public static class FileLock
{
    // What the system says of a file that somebody else holds: on Linux, Windows, macOS.
    static readonly int[] taken = [11, 32, 35];

    static readonly TimeSpan pause = TimeSpan.FromMilliseconds(100);

    /// <summary>Null when somebody else still holds it after waiting so long.</summary>
    /// <exception cref="IOException">The file can't be made at all.</exception>
    public static FileStream? Take(string path, TimeSpan patience)
    {
        for (var left = patience; ; left -= pause)
        {
            try { return new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None); }
            catch (IOException e) when (taken.Contains(e.HResult & 0xFFFF))
            {
                if (left <= TimeSpan.Zero) return null;
            }
            Thread.Sleep(pause);
        }
    }
}
