namespace Halvost.UI;

/// <summary>Shows whom the player has just won.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UILeaderNewObtain : UIWindow<UILeaderNewObtainComps>
{
    public sealed record Args(int LeaderId) : WindowArgs<UILeaderNewObtain>;

    readonly Queue<int> waiting = new();
    int? shown;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnConfirm.Ends(() =>
    {
        if (waiting.TryDequeue(out var next)) Show(next);
        else Close();
    });

    protected override void OnRefresh()
    {
        var leader = Given<Args>()!.LeaderId;
        if (shown is null) Show(leader);
        else if (shown != leader && !waiting.Contains(leader)) waiting.Enqueue(leader);
    }

    protected override void OnClose()
    {
        shown = null;
        waiting.Clear();
    }

    void Show(int leader)
    {
        shown = leader;
        var row = TableMgr.Tables.TbLeader.Get(leader);
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear, 256);
        UniSoundHelper.PlayMoment("HeroJoins");
        Comps.mTmpname.Value = L10nHelper.Text(row.Name);
        SpriteLoadHelper.LoadGrade(Comps.mImgQuality, row.Quality);
        TableMgr.Tables.TbUnitStyle.Get(row.UnitStyleId).SetSpine(Comps.mSpineLeader);
        Comps.mLeaderSkillInfoCompsSkillInfo.Refresh(leader, true);
        Comps.mDAnimMask.Restart();
    }
}
