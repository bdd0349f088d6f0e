using System.Net;
using System.Net.Sockets;

namespace Halvost.Tests.Boot;

/// <summary>A content server over a folder, with whatever troubles a test gives it.</summary>
sealed class ContentServer : IDisposable
{
    readonly HttpListener listener;

    public ContentServer(string folder)
    {
        Folder = folder;
        (listener, Address) = Listen();
        _ = Serve();
    }

    static (HttpListener Listener, string Address) Listen()
    {
        for (var tries = 20; ; tries--)
        {
            string address;
            using (var probe = new TcpListener(IPAddress.Loopback, 0))
            {
                probe.Start();
                address = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}";
            }
            var listener = new HttpListener { Prefixes = { address + "/" } };
            try
            {
                listener.Start();
                return (listener, address);
            }
            // Somebody else has taken the port meanwhile.
            catch (HttpListenerException) when (tries > 0) { }
        }
    }

    public string Folder { get; }
    public string Address { get; }

    /// <summary>Bytes after which an answer breaks off; asked for each request of a file.</summary>
    public Func<string, long>? BreaksAfter { get; set; }
    public bool KnowsRanges { get; set; } = true;

    /// <summary>Paths that were asked for, a range behind them.</summary>
    public List<string> Asked { get; } = [];

    async Task Serve()
    {
        while (listener.IsListening)
        {
            HttpListenerContext call;
            try { call = await listener.GetContextAsync().ConfigureAwait(false); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
            _ = Task.Run(() => Answer(call));
        }
    }

    void Answer(HttpListenerContext call)
    {
        var path = call.Request.Url!.AbsolutePath[1..];
        var range = call.Request.Headers["Range"];
        lock (Asked) Asked.Add(range is null ? path : $"{path} {range}");
        var file = Path.Combine(Folder, path);
        var answer = call.Response;
        try
        {
            if (!File.Exists(file))
            {
                answer.StatusCode = 404;
                answer.Close();
                return;
            }
            var content = File.ReadAllBytes(file);
            var from = 0;
            if (range is not null && KnowsRanges)
            {
                from = int.Parse(range["bytes=".Length..].TrimEnd('-'), null);
                answer.StatusCode = 206;
            }
            answer.ContentLength64 = content.Length - from;
            var end = (int)Math.Min(BreaksAfter?.Invoke(path) ?? long.MaxValue, content.Length - from);
            answer.OutputStream.Write(content, from, end);
            answer.OutputStream.Flush();
            if (from + end < content.Length) answer.Abort();
            else answer.Close();
        }
        catch (Exception e) when (e is HttpListenerException or IOException or ObjectDisposedException) { }
    }

    public void Dispose() => listener.Close();
}
