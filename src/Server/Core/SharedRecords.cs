using System.Text.Json;

namespace Halvost.Server;

/// <summary>What the world's shared records hold, by the first word of their names: so a spoilt one is found before anybody needs it.</summary>
static class SharedRecords
{
    static readonly Dictionary<string, Func<byte[], object?>> readers = new()
    {
        [World.StateName] = body => JsonSerializer.Deserialize<WorldState>(body),
        ["gift"] = body => JsonSerializer.Deserialize<Dictionary<string, GiftCode>>(body),
        ["guilds"] = GuildBook.Parser.ParseFrom,
        ["arena"] = S2CLeaguePkRecordList.Parser.ParseFrom,
        ["chat"] = S2CMsgChat.Parser.ParseFrom,
        ["farm"] = FarmData.Parser.ParseFrom,
        ["harvests"] = S2CGetHarvestLog.Parser.ParseFrom,
        ["sprint"] = S2CGetRankLeaderDetails.Parser.ParseFrom,
    };

    public static string KindOf(string name) => name.Split(' ')[0];

    /// <summary>Throws where it is no such record.</summary>
    public static bool CanRead(string name, byte[] body) => !readers.TryGetValue(KindOf(name), out var read) || read(body) is not null;
}
