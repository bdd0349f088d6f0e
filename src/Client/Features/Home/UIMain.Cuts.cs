namespace Halvost.UI;

// What plays over the whole battle: the curtain, and the entry of a boss.
public sealed partial class UIMain
{
    const string CutParameter = "Type";

    /// <summary>A ribbon or the entry of a boss is to be seen, or comes next: whoever waits for the end finds all in its place.</summary>
    public bool IsAnnouncing => IsCreated && (IsShowingBanner || opened.Count > 0);

    bool IsShowingBanner => HasRibbon || IsBossButtonComing || Comps.mDAnimOpened.Node.IsActive || IsCutting;

    bool IsCutting => Comps.mAnimtCutScreen.GetInteger(CutParameter) >= 0;

    void OnCut(UIMainCutAnimEvent e)
    {
        if (!e.BeginOrEnd) return;
        if (e.Type == CutAnimType.ChallengeBoss) ShowChallenge(e.Parms);
        var calls = Comps.mAnimCBCutScreen;
        calls.Callback1 = () =>
        {
            UIMainCutAnimEvent.SendEventMessage(e.Type, false, null);
            e.OnOver?.Invoke();
        };
        calls.Callback2 = () => Comps.mAnimtCutScreen.SetInteger(CutParameter, -1);
        // Also when the same one still plays.
        Comps.mAnimtCutScreen.SetInteger(CutParameter, -1);
        Comps.mAnimtCutScreen.SetInteger(CutParameter, (int)e.Type);
    }

    void ShowChallenge(object[] parms)
    {
        if (IsVisible) SounndPlayEvent.SendEventMessage(SoundType.MainMatch);
        if (parms is not [int leader, int skin, int boss]) return;
        var tables = TableMgr.Tables;
        tables.TbUnitStyle.GetOrDefault(leader)?.SetSpine(Comps.mSpineLeader, tables.TbLeaderSkin.GetOrDefault(skin)?.SkinName, onLoaded: () => DataMgr.Inst.SetSpineEquipments(Comps.mSpineLeader));
        tables.TbUnitStyle.GetOrDefault(boss)?.SetSpine(Comps.mSpineBoss, flipX: true);
    }
}
