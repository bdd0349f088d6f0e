using System.Text.Json;

namespace Halvost.Server;

/// <summary>A word that brings a gift, once to each player.</summary>
/// <param name="Items">By item.</param>
/// <param name="FirstDay">Number of the day from which it counts; 0 for always.</param>
/// <param name="LastDay">0 for ever.</param>
/// <param name="Uses">By all players together; 0 for any number.</param>
public sealed record GiftCode(Dictionary<int, long> Items, int FirstDay = 0, int LastDay = 0, int Uses = 0)
{
    public int Used { get; init; }
}

/// <summary>
/// The world's gift codes. They are read and written with each use, inside the request's transaction: what it takes back
/// is taken back here too.
/// </summary>
static class GiftCodes
{
    const string name = "gift codes";

    /// <summary>The one that every world knows; the first letter names it.</summary>
    public const string Welcome = "HALVOST";

    static Dictionary<string, GiftCode> Read(World world)
    {
        var codes = world.Store.ReadShared(name) is { } saved ? JsonSerializer.Deserialize<Dictionary<string, GiftCode>>(saved) ?? [] : [];
        codes.TryAdd(Welcome, new(new() { [Bag.IdOf(PropsType.Gem)] = 200 }));
        return codes;
    }

    static void Write(World world, Dictionary<string, GiftCode> codes) => world.Store.WriteShared(name, JsonSerializer.SerializeToUtf8Bytes(codes));

    // As typed by hand, with whatever else the clipboard held.
    static string Plain(string code) => code.Trim().ToUpperInvariant();

    /// <summary>Gives what the code brings, or refuses.</summary>
    public static Receipt Use(Call call, string typed)
    {
        var (player, codes, text) = (call.Player, Read(call.World), Plain(typed));
        if (!codes.TryGetValue(text, out var code)) throw new Refusal(ErrorCode.CodeRewardsCodeError);
        Call.Require(!player.Own.GiftCodes.Contains(text), ErrorCode.CodeRewardsUsedError);
        Call.Require(code.FirstDay <= call.World.Clock.Day, ErrorCode.CodeRewardsTimeBeforeError);
        Call.Require(code.LastDay == 0 || code.LastDay >= call.World.Clock.Day, ErrorCode.CodeRewardsTimeOutError);
        Call.Require(code.Uses == 0 || code.Used < code.Uses, ErrorCode.CodeRewardsNumOverError);
        player.Own.GiftCodes.Add(text);
        codes[text] = code with { Used = code.Used + 1 };
        Write(call.World, codes);
        return player.Bag.AddWritten(code.Items.Select(item => new Item { Id = item.Key, Num = item.Value }));
    }

    public const string CommandHelp = "gift CODE ITEM:NUM ... [from +1d] [for 7d] [uses 100]   makes a gift code; its items go by their ids";

    /// <summary>A tester's line, without its first word.</summary>
    public static string Command(World world, string line)
    {
        var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length < 2) return CommandHelp;
        var (code, today) = (new GiftCode([]), world.Clock.Day);
        for (var i = 1; i < words.Length; i++)
        {
            var next = i + 1 < words.Length ? words[i + 1] : "";
            switch (words[i])
            {
                case "from" when Days(next) is { } days: (code, i) = (code with { FirstDay = today + days }, i + 1); break;
                case "for" when Days(next) is { } days: (code, i) = (code with { LastDay = Math.Max(today, code.FirstDay) + days - 1 }, i + 1); break;
                case "uses" when Number(next) is { } uses: (code, i) = (code with { Uses = uses }, i + 1); break;
                case var word when word.Split(':') is [var item, var count] && Number(item) is { } id && Number(count) is { } num && TableMgr.Tables.TbProps.GetOrDefault(id) is not null:
                    code.Items[id] = num;
                    break;
                default: return $"\"{words[i]}\"? {CommandHelp}";
            }
        }
        var codes = Read(world);
        codes[Plain(words[0])] = code;
        Write(world, codes);
        return "done";
    }

    /// <summary>"3d", "+3d" and "-3d".</summary>
    static int? Days(string text) => int.TryParse(text.TrimEnd('d'), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var days) ? days : null;

    static int? Number(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number > 0 ? number : null;
}

sealed class ExchangeCodeRewards : Handler<C2SExchangeCodeRewards, S2CExchangeCodeRewards>
{
    protected override S2CExchangeCodeRewards Answer(Call call, C2SExchangeCodeRewards request) => new() { DropDatas = { GiftCodes.Use(call, request.Code).Gains } };
}

public sealed partial class Memory
{
    /// <summary>Those that he has used.</summary>
    public List<string> GiftCodes { get; set; } = [];
}
