namespace Halvost.Game;

// The player's looks, his tutorials, and the dungeon levels that he chose last.
public sealed partial class DataMgr
{
    /// <summary>Heads, frames and titles that the player has won and not looked at yet.</summary>
    public List<int> NewPlayerDecos { get; private set; } = [];

    public int GetUsingHead() => Data.PlayerDecoData.UsingHeadId;
    public int GetUsingHeadBox() => Data.PlayerDecoData.UsingHeadBoxId;
    public int GetUsingPlayerTitle() => Data.PlayerDecoData.UsingPlayerTitleId;
    public bool IsPlayerDecoOwned(int propsId) => GetPropsNum(propsId).Sign > 0;

    public void InitPlayerDeco()
    {
        NewPlayerDecos = AccountStore.Load<List<int>>(Constants.NewPlayerDecos);
        Hear<PropsNumUpdateEvent>(OnDecoWon);
    }

    void OnDecoWon(PropsNumUpdateEvent e)
    {
        if (e.Cfg.Type is not (PropsType.Head or PropsType.HeadBox or PropsType.PlayerTitle) || e.DeltaNum.Sign <= 0) return;
        if (NewPlayerDecos.Contains(e.Cfg.Id) || e.Cfg.Id == TableMgr.Tables.TbInitial.Data.InitialHead.Id) return;
        NewPlayerDecos.Add(e.Cfg.Id);
        AccountStore.Save(Constants.NewPlayerDecos, NewPlayerDecos);
    }

    /// <summary>The player has looked at it.</summary>
    public void CheckPlayerDeco(int propsId)
    {
        if (!NewPlayerDecos.Remove(propsId)) return;
        AccountStore.Save(Constants.NewPlayerDecos, NewPlayerDecos);
        Badge(CheckDecoBadge).Ask();
    }

    public Task ChangeUsingHead(int id) => ChangeDeco(id, id, 0, 0);
    public Task ChangeUsingHeadBox(int id) => ChangeDeco(id, 0, id, 0);
    public Task ChangeUsingPlayerTitle(int id) => ChangeDeco(id, 0, 0, id);

    static async Task ChangeDeco(int id, int head, int frame, int title)
    {
        if ((await UserService.Inst.RequestChangePlayerDeco(head, frame, title)).Ok) UsingHeadChangeEvent.SendEventMessage(id);
    }

    public void AddDoingGuides(int id)
    {
        if (Data.DoingGuides.Contains(id)) return;
        Data.DoingGuides.Add(id);
        SendGuides();
    }

    public void RemoveDoingGuides(int id)
    {
        Data.DoingGuides.Remove(id);
        SendGuides();
    }

    public void SetCompletedGuide(int id)
    {
        if (Data.DoneGuides.Contains(id)) return;
        Data.DoneGuides.Add(id);
        SendGuides();
    }

    void SendGuides() => UserService.Inst.RequestUpdateGuideData(Data.DoingGuides, Data.DoneGuides).Forget();
}
