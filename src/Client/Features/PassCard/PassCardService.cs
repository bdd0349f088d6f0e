/*
 * Holds the player's pass in Data: the login fills it, a new day replaces it whole, and quest
 * messages and claim replies change it in place. Data is never null, since a login without a pass
 * gives an empty one.
 */
namespace Halvost.Game;

/// <summary>The pass of the season.</summary>
[Service(340)]
public sealed partial class PassCardService : Service<PassCardService>
{
    public PassCardData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.PassCardData ?? new();
        Hear<S2CMsgPassCardQuestUpdate>(OnQuests);
    }

    public override void NewDay(S2CServerLogin today)
    {
        Data = today.PassCardData ?? new();
        DataMgr.Inst.RefPassCardRedPoint();
        PassCardDataChangeEvent.SendEventMessage();
    }

    void OnQuests(S2CMsgPassCardQuestUpdate message)
    {
        // Overwrites the ids named in the message and leaves the other quests as they were, unlike
        // a claim reply, which replaces the whole map.
        foreach (var (id, state) in message.Quest) Data.Quest[id] = state;
        DataMgr.Inst.RefPassCardRedPoint();
    }

    /// <param name="isIap">Of the track that needs a pass.</param>
    public Task<Result<S2CReceivePassCardReward>> RequestReceivePassCardReward(bool isIap, int id) =>
        Ask<S2CReceivePassCardReward>(new C2SReceivePassCardReward { IsNormal = !isIap, Id = id }, reply =>
        {
            // The reply's list replaces that of the claimed track alone, so the old ids go first
            // or they would be there twice.
            var taken = isIap ? Data.IapRewardIds : Data.NoneRewardIds;
            taken.Clear();
            taken.Add(reply.RewardIds);
        }, tells: true);

    /// <param name="isIap">A task for who has a pass.</param>
    public Task<Result<S2CReceivePassCardQuest>> RequestReceivePassCardQuest(bool isIap, int id) =>
        Ask<S2CReceivePassCardQuest>(new C2SReceivePassCardQuest { IsNormal = !isIap, Id = id }, reply =>
        {
            // Emptied first, so that a quest missing from the reply does not linger.
            Data.Quest.Clear();
            Data.Quest.Add(reply.Quest);
        }, tells: true);
}
