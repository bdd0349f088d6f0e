namespace Halvost.Engine;

/// <summary>Fetches the files that a package lacks. Its reports come on the main thread.</summary>
public sealed class ContentDownloader
{
    readonly IReadOnlyList<PackageFile> files;
    readonly RemoteContent? remote;
    readonly Func<PackageFile, string> place;
    readonly int atOnce, retries;
    readonly TimeSpan timeout;
    readonly long[] got;

    internal ContentDownloader(IReadOnlyList<PackageFile> files, RemoteContent? remote, Func<PackageFile, string> place, int atOnce, int retries, TimeSpan timeout)
    {
        (this.files, this.remote, this.place, this.atOnce, this.retries, this.timeout) = (files, remote, place, atOnce, retries, timeout);
        got = new long[files.Count];
    }

    public int TotalCount => files.Count;
    public long TotalBytes => files.Sum(f => f.Size);
    public int CurrentCount { get; private set; }
    public long CurrentBytes => got.Sum();

    /// <summary>A file that was given up, and why.</summary>
    public Action<string, string>? OnError { get; set; }
    public Action? OnProgress { get; set; }

    /// <returns>Whether all files are here.</returns>
    public async Task<bool> Run()
    {
        var work = Parallel.ForAsync(0, files.Count, new ParallelOptions { MaxDegreeOfParallelism = atOnce }, async (i, _) => await Fetch(i).ConfigureAwait(false));
        while (!work.IsCompleted)
        {
            var before = CurrentBytes;
            await Tasks.NextFrame();
            if (CurrentBytes != before) OnProgress?.Invoke();
        }
        await work;
        // The last reports are on their way.
        await Tasks.NextFrame();
        return CurrentCount == TotalCount;
    }

    async ValueTask Fetch(int i)
    {
        var file = files[i];
        for (var attempt = 0; ; attempt++)
        {
            try
            {
                if (remote is null) throw new InvalidDataException("there is no content server");
                await remote.Fetch(file, place(file), attempt, timeout, n => Volatile.Write(ref got[i], n)).ConfigureAwait(false);
                MainThread.Post(() =>
                {
                    CurrentCount++;
                    OnProgress?.Invoke();
                });
                return;
            }
            catch (Exception e) when (e is HttpRequestException or IOException or InvalidDataException or OperationCanceledException or UnauthorizedAccessException)
            {
                if (attempt < retries) continue;
                MainThread.Post(() => OnError?.Invoke(file.Name, e.Message));
                return;
            }
        }
    }
}
