using System.Text.Json;

namespace Halvost.Server;

public sealed partial class World
{
    /// <summary>Answers on the game's own port: the notice, and the payment of an order.</summary>
    string AnswerWeb(string method, string address)
    {
        var (path, query) = address.Split('?', 2) switch { [var p, var q] => (p, q), _ => (address, "") };
        return (method, path) switch
        {
            ("GET", "/notice") => JsonSerializer.Serialize(new
            {
                ServerStatus = State.Notice.IsOpen,
                NoticeStatus = State.Notice.IsShown || !State.Notice.IsOpen,
                Notice = new { State.Notice.Title, State.Notice.Content },
                State.Id,
                Options.Tables,
                Proof = Prove(query),
            }),
            ("POST", _) when path.StartsWith("/pay/", StringComparison.Ordinal) => JsonSerializer.Serialize(new { Paid = Pay(path["/pay/".Length..]) }),
            _ => "",
        };
    }

    /// <summary>What only the world can say that knows the device; empty when this one doesn't, or nobody asks.</summary>
    string Prove(string query)
    {
        string Value(string name) => query.Split('&').Select(pair => pair.Split('=')).FirstOrDefault(pair => pair is [var key, _] && key == name)?[1] ?? "";
        var (number, question) = (Value("number"), Value("question"));
        if (number.Length == 0 || question.Length == 0) return "";
        return Store.Read("SELECT device FROM accounts", r => WorldProof.Of(r.GetString(0), number)).FirstOrDefault(one => one.Question == question).Answer ?? "";
    }
}
