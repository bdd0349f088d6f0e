namespace Halvost.Server;

/// <summary>Developer's commands, in developer runs only. What changes more than items shows after the next login, which follows at once.</summary>
sealed class GmTool : Handler<C2SGmTool, S2CGmTool>
{
    protected override S2CGmTool Answer(Call call, C2SGmTool request)
    {
        Call.Require(call.World.Options.Developer, reason: "not a developer's run");
        var command = request.GmCmd ?? new GmCmd();
        var (player, words) = (call.Player, command.Params);
        switch (command.Type)
        {
            case GmCmdType.ChangeProps:
                var receipt = new Receipt();
                for (var i = 0; i + 1 < words.Count; i += 2) receipt.Add(player.Bag.Add(Number(words[i]), Bag.Parse(words[i + 1])));
                call.PushAfter(new S2CMsgPropsDatUpdate { DropDatas = { receipt.Gains }, CostDatas = { receipt.Costs } });
                return new() { Log = $"{receipt.Changes.Count()} changed" };
            case GmCmdType.SetUserData:
                // The line of a tester: "time", "+1d". It may end this connection, so it waits for the answer.
                var line = string.Join(' ', words);
                call.Afterwards(() => call.World.Log(call.World.Command(line)));
                return new() { Log = line };
            case GmCmdType.ClearUser:
                call.World.Begin(player);
                break;
            default:
                var said = Registry.Features.Select(f => f.Command(call, command.Type, words)).FirstOrDefault(text => text is not null);
                if (said is null) throw new Refusal(ErrorCode.Error, $"nobody knows {command.Type}");
                call.Afterwards(call.Link.End);
                return new() { Log = said };
        }
        call.Afterwards(call.Link.End);
        return new() { Log = "done" };
    }

    static int Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var n)
        ? n : throw new Refusal(ErrorCode.Error, $"\"{text}\" is no number");
}
