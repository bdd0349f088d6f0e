using System.Net;
using System.Net.Http.Headers;

namespace Halvost.Engine;

/// <summary>
/// A folder of a content server: the text "PackageVersion", for each version its list of files ("manifest-VERSION"),
/// and the files by their hashes, so that several versions lie side by side.
/// </summary>
/// <param name="mainHost">Address of the folder, without a "/" at its end.</param>
/// <param name="fallbackHost">Asked when the first one does not answer.</param>
public sealed class RemoteContent(string mainHost, string fallbackHost)
{
    internal string HostOf(int attempt) => attempt % 2 == 0 ? mainHost : fallbackHost;

    public async Task<string> Text(string name, TimeSpan timeout)
    {
        using var end = new CancellationTokenSource(timeout);
        return await Web.Client.GetStringAsync($"{mainHost}/{name}", end.Token);
    }

    /// <summary>Goes on where an earlier try has stopped. Returns when the file is whole.</summary>
    /// <param name="stall">The longest silence of the server.</param>
    internal async Task Fetch(PackageFile file, string to, int attempt, TimeSpan stall, Action<long> onBytes)
    {
        var part = to + ".part";
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        using (var end = new CancellationTokenSource(stall))
        await using (var target = new FileStream(part, FileMode.OpenOrCreate, FileAccess.Write))
        {
            if (target.Length > file.Size) target.SetLength(0);
            var have = target.Length;
            onBytes(have);
            if (have < file.Size)
            {
                using var request = new HttpRequestMessage(HttpMethod.Get, $"{HostOf(attempt)}/{file.Hash}");
                if (have > 0) request.Headers.Range = new RangeHeaderValue(have, null);
                using var answer = await Web.Client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, end.Token).ConfigureAwait(false);
                answer.EnsureSuccessStatusCode();
                // Not every server can begin in the middle.
                if (answer.StatusCode != HttpStatusCode.PartialContent) target.SetLength(have = 0);
                target.Position = have;
                await using var source = await answer.Content.ReadAsStreamAsync(end.Token).ConfigureAwait(false);
                var buffer = new byte[1 << 16];
                for (int n; (n = await source.ReadAsync(buffer, end.Token).ConfigureAwait(false)) > 0;)
                {
                    have += n;
                    if (have > file.Size) break;
                    await target.WriteAsync(buffer.AsMemory(0, n), end.Token).ConfigureAwait(false);
                    onBytes(have);
                    end.CancelAfter(stall);
                }
            }
        }
        if (file.FindFault(part) is { } fault)
        {
            // What is short is continued; what is wrong begins anew.
            if (new FileInfo(part).Length >= file.Size) File.Delete(part);
            throw new InvalidDataException(fault);
        }
        File.Move(part, to, overwrite: true);
    }
}
