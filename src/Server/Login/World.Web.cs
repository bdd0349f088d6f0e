using System.Text.Json;

namespace Halvost.Server;

public sealed partial class World
{
    /// <summary>Answers on the game's own port: the notice, and the payment of an order.</summary>
    string AnswerWeb(string method, string address)
    {
        var path = address.Split('?')[0];
        return (method, path) switch
        {
            ("GET", "/notice") => JsonSerializer.Serialize(new
            {
                ServerStatus = State.Notice.IsOpen,
                NoticeStatus = State.Notice.IsShown || !State.Notice.IsOpen,
                Notice = new { State.Notice.Title, State.Notice.Content },
            }),
            ("POST", _) when path.StartsWith("/pay/", StringComparison.Ordinal) => JsonSerializer.Serialize(new { Paid = Pay(path["/pay/".Length..]) }),
            _ => "",
        };
    }
}
