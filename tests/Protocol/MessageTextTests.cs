using System.Text.Json;
using Google.Protobuf;

namespace Halvost.Tests.Protocol;

public class MessageTextTests
{
    [Fact]
    public void CredentialsNeverShow()
    {
        var login = new C2SLogin { Auth = "secret", Token = "secret", DeviceUId = "device" };
        IMessage[] messages =
        [
            login,
            new S2CLogin { LoginData = new() { Auth = "secret", Token = "secret", ServerTime = 5 } },
            new C2SPacket { MsgId = 10100, OriginalData = login, Data = login.ToByteString() },
        ];
        foreach (var message in messages)
        {
            string text = MessageText.Of(message);
            Assert.DoesNotContain("secret", text);
            Assert.DoesNotContain(Convert.ToBase64String("secret"u8)[..6], text);
        }
        Assert.Equal("""{"Auth":"***","Token":"***","DeviceUId":"***"}""", MessageText.Of(login));
        Assert.Equal("{}", MessageText.Of(new C2SLogin()));
    }

    [Fact]
    public void ShowsEveryKindOfField()
    {
        var snapshot = new S2CServerLogin
        {
            PlayerData = new() { BaseData = new() { NickName = "小龙 \"<b>\"" } },
            PropsData = new() { Props = { [7] = "12345678901234567890" } },
            ReSearchData = new() { ReSearchData_ = { [0] = 4 } },
            FarmData = new() { LandData = { new LandData { LandId = 1, LandState = LandState.Grow, IsDouble = true, ThiefPlayerIds = { 3, 0 } }, new LandData() } },
            AccountSecurityData = new() { ChatBanTime = 5_000_000_000 },
        };
        string text = MessageText.Of(snapshot);
        Assert.Equal(
            """{"PlayerData":{"BaseData":{"NickName":"小龙 \"<b>\""}},"PropsData":{"Props":{"7":"12345678901234567890"}},"ReSearchData":{"ReSearchData":{"0":4}},"FarmData":{"LandData":[{"LandId":1,"LandState":"Grow","IsDouble":true,"ThiefPlayerIds":[3,0]},{}]},"AccountSecurityData":{"ChatBanTime":5000000000}}""",
            text);
        JsonDocument.Parse(text).Dispose();
    }
}
