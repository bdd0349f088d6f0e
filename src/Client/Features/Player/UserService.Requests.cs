using Buf;
using Google.Protobuf;

namespace Halvost.Game;

// Requests about the player's own card, and about those of others. Each ends with its error code and its reply.
public sealed partial class UserService
{
    /// <summary>Sends the whole lists; nobody waits for the answer.</summary>
    public Task<Result<S2CGuideDataUpdate>> RequestUpdateGuideData(IEnumerable<int> doing, IEnumerable<int> done) =>
        NetworkMgr.Inst.Request<S2CGuideDataUpdate>(new C2SGuideDataUpdate { GuideData = new() { DoingGuides = { doing }, DoneGuides = { done } } }, quiet: true);

    public async Task<Result<S2CPlayerNickNameUpdate>> RequestChangeName(string newNickName)
    {
        var result = await NetworkMgr.Inst.Request<S2CPlayerNickNameUpdate>(new C2SPlayerNickNameUpdate { NickName = newNickName });
        if (!result.Ok)
        {
            ServiceErrorHelp.ShowMsg(result.Error);
            return result;
        }
        PlayerData.BaseData = result.Reply!.BaseData ?? PlayerData.BaseData;
        HandleCostEvent.Send(result.Reply.CostDatas);
        return result;
    }

    /// <summary>Only one of the three is above 0.</summary>
    public async Task<Result<S2CChangeUsingPlayerDeco>> RequestChangePlayerDeco(int usingHead, int usingHeadBox, int usingTitle)
    {
        var result = await NetworkMgr.Inst.Request<S2CChangeUsingPlayerDeco>(new C2SChangeUsingPlayerDeco
        {
            UsingHeadId = usingHead, UsingHeadBoxId = usingHeadBox, UsingPlayerTitleId = usingTitle,
        });
        if (result.Ok) PlayerData.BaseData = result.Reply!.PlayerBaseData ?? PlayerData.BaseData;
        return result;
    }

    /// <summary>A developer's command.</summary>
    public Task<Result<S2CGmTool>> RequestGm(GmCmdType type, params IEnumerable<string> words) =>
        NetworkMgr.Inst.Request<S2CGmTool>(new C2SGmTool { GmCmd = new() { Type = type, Params = { words } } });

    public Task<Result<S2CGetPlayerInfo>> RequestGetPlayerInfo(int uid) => NetworkMgr.Inst.Request<S2CGetPlayerInfo>(new C2SGetPlayerInfo { UId = uid });
}
