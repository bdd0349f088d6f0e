namespace Halvost.UI;

// What a leader does with a member whom he has picked.
public sealed partial class UIGuildDetailMgr
{
    const int AppointText = 5009049, DismissText = 5009055, EnoughText = 5009056;

    /// <summary>Uid of the member whose actions are shown: his record changes under the open pop-up.</summary>
    int picked;

    GuildRoleData? Picked => Data.GuildRoleDatas.FirstOrDefault(role => role.BaseData.PlayerUid == picked);

    void CreateActions()
    {
        Comps.mOBtnMgrTip.onClick = () => Pick(null);
        Comps.mBtnMgrSee.onClick = () =>
        {
            UIUserInfo.Open(picked).Forget();
            Pick(null);
        };
        Comps.mBtnMgrRenMing.onClick = () =>
        {
            if (Picked is not { } member) return;
            if (member.MemberType == GuildMemberType.FuHuiZhang) requests.Run(() => Manage(GuildService.OpRole, GuildMemberType.None));
            else if (Service.IsAllowFuHuiZhang()) requests.Run(() => Manage(GuildService.OpRole, GuildMemberType.FuHuiZhang));
            else ShowCommonTipsEvent.SendEventMessage(L10nHelper.Text(EnoughText, TableMgr.Tables.TbCommon.Data.GuildMaxFuHuiZhangNum));
        };
        Comps.mBtnMgrZhuanRang.onClick = () => requests.Run(() => Manage(GuildService.OpHandOver, GuildMemberType.HuiZhang));
        Comps.mBtnMgrTiChu.onClick = () => requests.Run(() => Manage(GuildService.OpExpel, GuildMemberType.None));
    }

    void Pick(int? uid)
    {
        picked = uid ?? 0;
        var member = picked == 0 || Own?.MemberType != GuildMemberType.HuiZhang ? null : Picked;
        Comps.mOBtnMgrTip.Node.SetActive(member is not null);
        if (member is null) return;
        UIHelper.RefreshShowHead(Comps.mPlayerHeadCompsPicked, member.BaseData.HeadId, member.BaseData.HeadBoxId);
        Comps.mTmpPicked.Value = Text.Escape(UIHelper.GetShowName(member.BaseData));
        Comps.mTmpMgrRenMing.Value = L10nHelper.Text(member.MemberType == GuildMemberType.FuHuiZhang ? DismissText : AppointText);
    }

    async Task Manage(int operation, GuildMemberType role)
    {
        var result = await Service.RequestGuildMemberMgr(operation, picked, role);
        if (!result.Ok) GuildLooks.Tell(result.Error);
        else if (Service.Data is not null) Pick(null);
    }
}

public sealed partial class GuildMgrPlayerCellComps
{
    const int MemberText = 5009061, LeaderText = 5009062, ViceText = 5009063, OnlineText = 5009064, AgoText = 5009065;

    public void Show(GuildRoleData role, bool isOwn, Action tap)
    {
        var (card, isOnline) = (role.BaseData, role.OnlineStatus == 1);
        SpriteLoadHelper.LoadSprite(mImgInfo, isOwn ? "kit/row-self" : "kit/row");
        mTmpName.Value = Text.Escape(UIHelper.GetShowName(card));
        UIHelper.RefreshShowHead(mPlayerHeadCompsItemPlayerHead, card.HeadId, card.HeadBoxId);
        UIHelper.RefreshTitle(mImgPlayerTitle, card.TitleId);
        mTmpPower.Value = Halvost.Rules.BigIntegerFormatter.AAFormat(Halvost.Rules.BigIntegerFormatter.ParseAAFormat2BInt(card.Power));
        mTmpScore.SetNumber(role.Contribution);
        (mTmpFlag.Value, mTmpFlag.Color) = role.MemberType switch
        {
            GuildMemberType.HuiZhang => (L10nHelper.Text(LeaderText), Palette.Brick),
            GuildMemberType.FuHuiZhang => (L10nHelper.Text(ViceText), Palette.Moss),
            _ => (L10nHelper.Text(MemberText), Palette.Brown),
        };
        mTransonline.SetActive(isOnline);
        mTransoffline.SetActive(!isOnline);
        mTmpStatus.Value = isOnline ? L10nHelper.Text(OnlineText) : string.Format(System.Globalization.CultureInfo.InvariantCulture, L10nHelper.Text(AgoText), TimeHelper.Seconds2MaxUnit(TimeHelper.GetTimeStamp() - role.OfflineTime));
        mTmpStatus.Color = isOnline ? Palette.Moss : Palette.Brown;
        mBtnInfo.onClick = tap;
    }

}
