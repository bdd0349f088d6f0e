namespace Halvost.UI;

/// <summary>A hero who can be won, with all that he will bring. User data: his id.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPassCardLeaderInfo : UIPopup<UIPassCardLeaderInfoComps>
{
    protected override void OnRefresh()
    {
        base.OnRefresh();
        var leader = TableMgr.Tables.TbLeader.Get(UserData is int id ? id : 0);
        Comps.mLeaderSkillInfoCompsSkillInfo.Refresh(leader.Id, true);
        Comps.mLeaderSkillInfoCompsSkillInfo.mTransUnlockTips.SetActive(false);
        SpriteLoadHelper.LoadGrade(Comps.mImgQuality, leader.Quality);
        Comps.mTmpTitle.Value = L10nHelper.Text(leader.Name);
        TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(Comps.mSpineRole);
    }
}
