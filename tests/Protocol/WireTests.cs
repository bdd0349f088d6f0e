using Google.Protobuf;

namespace Halvost.Tests.Protocol;

/// <summary>Bytes that peers written in other languages send and expect.</summary>
public class WireTests
{
    const string Guid = "0f8fad5b-d9cb-469f-a165-70867728950e";
    static readonly string GuidHex = Convert.ToHexString(System.Text.Encoding.ASCII.GetBytes(Guid));

    public static TheoryData<IMessage, string> Encoded => new()
    {
        { new C2SPacketHeader { MsgId = 1000, Length = 43 }, "0D E8030000 15 2B000000" },
        { new C2SPacket { Guid = Guid, MsgId = 1000 }, $"0A 24 {GuidHex} 15 E8030000" },
        { new S2CPacket { Guid = Guid, Error = ErrorCode.PropsNotEnough, MsgId = 1001, Data = ByteString.CopyFrom(7) },
            $"0A 24 {GuidHex} 10 E907 1D E9030000 22 01 07" },
        { new C2SHeartbeat(), "" },
        { new C2SLogin { Platform = PlatformType.None, Version = "1" }, "2A 01 31" },
        { new PlayerData { BaseData = new(), GuideData = new() }, "12 00 1A 00" },
        { new C2SRoleUpgrade { Id = 300, AddLevel = 2 }, "08 AC02 10 02" },
        { new C2SRoleSwitchSkin { Id = 300, SkinId = 0 }, "08 AC02" },
        { new RoleData { RolesDetail = { [300] = new RoleDetail { Id = 300, Level = 5 } } }, "12 0A 08 AC02 12 05 08 AC02 10 05" },
        { new C2SMagicPropsUpgrade { IsWeapon = false, Id = 0 }, "" },
        { new C2SUsingMagicPropsUpdate { Id = 5 }, "10 05" },
        { new C2SUsingMagicPropsUpdate { IsWeapon = true, Id = 5 }, "08 01 10 05" },
        { new C2SUsingSkillsUpdate { Ids = { 3, 0, 0 } }, "0A 03 03 00 00" },
        { new C2STraitEntryStatus { Type = 45, EntryIndex = 2 }, "08 2D 10 02" },
        { new TraitEntry { Id = 7, Num = "150", Status = 1 }, "08 07 1A 03 313530 20 01" },
        { new C2SReSearchSpeedUp { TicketCount = 3 }, "10 03" },
        { new ReSearchData { ReSearchData_ = { [7] = 3 } }, "0A 04 08 07 10 03" },
        { new S2CReSearchComplete { ReSearchData = { [7] = 3 } }, "1A 04 08 07 10 03" },
        { new C2SReceiveRankingTaskRewards { Type = 25, IsRound = true, Id = 2 }, "08 19 10 01 18 02" },
        { new S2CReceiveTopRankingReward { RankPowerDailyReward = true, DropDatas = { new DeltaProps { Id = 1 } }, RankLeaderGotReward = { [9] = true } },
            "0A 04 08 09 10 01 1A 02 08 01 20 01" },
        { new FirstChargeGot { RewardRecord = { [1] = new FirstChargeSystemTypeGot() } }, "12 04 08 01 12 00" },
        { new TileData { Tiles = { 2, -1 } }, "0A 0B 02 FFFFFFFFFFFFFFFFFF01" },
    };

    [Theory, MemberData(nameof(Encoded))]
    public void WritesAndReads(IMessage message, string hex)
    {
        var bytes = Bytes(hex);
        Assert.Equal(Convert.ToHexString(bytes), Convert.ToHexString(message.ToByteArray()));
        Assert.Equal(message, Read(message, hex));
    }

    /// <summary>What others may send, and what it means.</summary>
    public static TheoryData<string, IMessage, string> Accepted => new()
    {
        { "a list with one tag an element, then packed", new C2SUsingSkillsUpdate { Ids = { 3, 0, 4, 5 } }, "08 03 08 00 0A 02 04 05" },
        { "a map key sent twice", new MasteryData { MasteryLevel = { [1] = 9, [2] = 6 } }, "0A 04 08 01 10 05 0A 04 08 02 10 06 0A 04 08 01 10 09" },
        { "a map entry with its default key", new MasteryData { MasteryLevel = { [0] = 5 } }, "0A 04 08 00 10 05" },
        { "a number sent twice", new C2SRoleUpgrade { Id = 2 }, "08 01 08 02" },
        { "a record sent in two pieces", new S2CRoleUpgrade { RoleDetail = new() { Id = 1, Level = 2 } }, "0A 02 08 01 0A 02 10 02" },
        { "an enum number without a name", new S2CPacket { Error = (ErrorCode)77 }, "10 4D" },
    };

    [Theory, MemberData(nameof(Accepted))]
    public void Accepts(string what, IMessage expected, string hex) => Assert.True(expected.Equals(Read(expected, hex)), what);

    [Fact]
    public void MapsKeepTheirOrder()
    {
        var data = new MasteryData();
        data.MergeFrom(Bytes("0A 04 08 09 10 05 0A 04 08 02 10 06 0A 04 08 09 10 07"));
        Assert.Equal([9, 2], data.MasteryLevel.Keys);
        Assert.Equal("0A0408091007" + "0A0408021006", Convert.ToHexString(data.ToByteArray()));
    }

    [Fact]
    public void UnknownFieldsSurvive()
    {
        // Number 2 belongs to no field of this message.
        var read = Read(new S2CReceiveTopRankingReward(), "10 05 20 01");
        Assert.True(((S2CReceiveTopRankingReward)read).RankPowerDailyReward);
        Assert.Equal("2001" + "1005", Convert.ToHexString(read.ToByteArray()));
        Assert.NotEqual(new S2CReceiveTopRankingReward { RankPowerDailyReward = true }, read);
    }

    static IMessage Read(IMessage kind, string hex)
    {
        var message = (IMessage)Activator.CreateInstance(kind.GetType())!;
        message.MergeFrom(Bytes(hex));
        return message;
    }

    static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}
