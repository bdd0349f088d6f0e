namespace Halvost.Game;

// Requests about the player's own card, and about those of others. Each ends with its error code and its reply.
public sealed partial class UserService
{
    /// <summary>Sends the whole lists; nobody waits for the answer.</summary>
    public Task<Result<S2CGuideDataUpdate>> RequestUpdateGuideData(IEnumerable<int> doing, IEnumerable<int> done) =>
        NetworkMgr.Inst.Request<S2CGuideDataUpdate>(new C2SGuideDataUpdate { GuideData = new() { DoingGuides = { doing }, DoneGuides = { done } } }, quiet: true);

    public Task<Result<S2CPlayerNickNameUpdate>> RequestChangeName(string newNickName) =>
        Ask<S2CPlayerNickNameUpdate>(new C2SPlayerNickNameUpdate { NickName = newNickName }, reply => PlayerData.BaseData = reply.BaseData ?? PlayerData.BaseData, tells: true);

    /// <summary>Only one of the three is above 0.</summary>
    public Task<Result<S2CChangeUsingPlayerDeco>> RequestChangePlayerDeco(int usingHead, int usingHeadBox, int usingTitle) =>
        Ask<S2CChangeUsingPlayerDeco>(new C2SChangeUsingPlayerDeco { UsingHeadId = usingHead, UsingHeadBoxId = usingHeadBox, UsingPlayerTitleId = usingTitle },
            reply => PlayerData.BaseData = reply.PlayerBaseData ?? PlayerData.BaseData);

    /// <summary>Exchanges a gift code. The reward window comes in its turn; a refusal says why.</summary>
    public async Task<Result<S2CExchangeCodeRewards>> RequestCodeRewards(string code)
    {
        const int noSuchCode = 596004;
        var result = await Ask<S2CExchangeCodeRewards>(new C2SExchangeCodeRewards { Code = code });
        if (result.Ok) result.Reply!.DropDatas.HandlerPushUICommGet();
        else
            ShowCommonTipsEvent.SendEventMessage(result.Error switch
            {
                ErrorCode.CodeRewardsUsedError => noSuchCode + 1,
                ErrorCode.CodeRewardsNumOverError => noSuchCode + 2,
                ErrorCode.CodeRewardsTimeBeforeError => noSuchCode + 3,
                ErrorCode.CodeRewardsTimeOutError => noSuchCode + 4,
                _ => noSuchCode,
            });
        return result;
    }

    /// <summary>A developer's command.</summary>
    public Task<Result<S2CGmTool>> RequestGm(GmCmdType type, params IEnumerable<string> words) =>
        NetworkMgr.Inst.Request<S2CGmTool>(new C2SGmTool { GmCmd = new() { Type = type, Params = { words } } });

    public Task<Result<S2CGetPlayerInfo>> RequestGetPlayerInfo(int uid) => NetworkMgr.Inst.Request<S2CGetPlayerInfo>(new C2SGetPlayerInfo { UId = uid });
}
