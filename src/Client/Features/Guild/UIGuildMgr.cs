namespace Halvost.UI;

/// <summary>The guild's flag, and its applicants.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIGuildMgr : UIPopup<UIGuildMgrComps>
{
    /// <summary>For who founds a guild and chooses its flag.</summary>
    public sealed record Args(IGuildFlagIconSelect Asker, int BoxId, int IconId) : WindowArgs<UIGuildMgr>;

    const int ChooseText = 5009082, ManageText = 5009081, DoneText = 5009090;

    const float TabsHeight = 74;

    readonly OneAtATime requests = new();
    TabGroup pages = null!, lists = null!;
    IGuildFlagIconSelect? guildFlagIconSelect;
    int defBoxId, defIconId;

    bool IsCreate => Given<Args>() is not null;
    bool IsFlag => lists.Index == 0;

    static GuildService Service => GuildService.Inst;

    protected override void OnCreate()
    {
        base.OnCreate();
        pages = new(Comps.mBtnPageTabs, ShowPage);
        lists = new(Comps.mBtnMgrList, _ => ShowList());
        Comps.mBtnOk.onClick = () => requests.Run(Confirm);
        Comps.mBtnAllReview.onClick = () => requests.Run(() => Answer(GuildService.OpApprove, 0));
        Comps.mBtnAutoReview.onClick = () => requests.Run(SwitchAdmission);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        if (Given<Args>() is { } asked) (guildFlagIconSelect, defBoxId, defIconId) = asked;
        else
        {
            if (Service.GetSelfRoleData() is not { MemberType: not GuildMemberType.None })
            {
                Close();
                return;
            }
            Listen<GuildMemberChangeEvent>(_ => OnMembers());
            Listen<GuildInfoDataChangeEvent>(_ => ShowAdmission());
            ShowAdmission();
        }
        var hasPages = !IsCreate && Service.GetSelfRoleData()!.MemberType == GuildMemberType.HuiZhang;
        Comps.mTransbottom.SetActive(hasPages);
        // Deputies see the applicants alone, from the top on.
        Comps.mTransPageReview.OffsetMax = new(0, hasPages ? -TabsHeight : 0);
        Comps.mTmpTitle.Value = L10nHelper.Text(IsCreate ? ChooseText : ManageText);
        lists.Select(0);
        pages.Select(IsCreate ? 0 : 1);
    }

    protected override void OnClose()
    {
        guildFlagIconSelect = null;
        Comps.mLVSRectRanks.Clear();
    }

    void ShowPage(int page)
    {
        Comps.mTransPageMgr.SetActive(page == 0);
        Comps.mTransPageReview.SetActive(page == 1);
        if (page == 1) ShowApplicants();
    }

    // ---- flag and emblem ----

    void ShowList()
    {
        // OK changes what the list is about: what was picked in the other one, and not confirmed, must not seem to stand.
        if (!IsCreate && Service.Data?.GuildInfoData is { } info) (defBoxId, defIconId) = (info.FlagId, info.IconId);
        ShowChoice();
    }

    void ShowChoice()
    {
        GuildLooks.ShowFlag(Comps.mImgIconBg, Comps.mImgIcon, defBoxId, defIconId);
        var choice = TableMgr.Tables.TbProps.OfType(IsFlag ? PropsType.GuildBox : PropsType.GuildIcon);
        for (var i = 0; i < Comps.mMgrFlagCellCompsItemList.Count; i++)
        {
            var cell = Comps.mMgrFlagCellCompsItemList[i];
            cell.Root.SetActive(i < choice.Count);
            if (i < choice.Count) ShowChoice(cell, choice[i]);
        }
    }

    void ShowChoice(MgrFlagCellComps cell, CfgProps item)
    {
        SpriteLoadHelper.LoadSprite(cell.mImgIcon, item.Icon);
        cell.mTransSelect.SetActive(item.Id == (IsFlag ? defBoxId : defIconId));
        cell.mBtnInfo.onClick = () =>
        {
            if (IsFlag) defBoxId = item.Id;
            else defIconId = item.Id;
            ShowChoice();
        };
    }

    async Task Confirm()
    {
        if (IsCreate)
        {
            guildFlagIconSelect?.SelectFlagAndIcon(defBoxId, defIconId);
            CloseAnimated();
            return;
        }
        var result = IsFlag ? await Service.RequestGuildMgr(new() { FlagId = defBoxId }, GuildService.OpFlag) : await Service.RequestGuildMgr(new() { IconId = defIconId }, GuildService.OpIcon);
        if (result.Ok) ShowCommonTipsEvent.SendGoodNews(TextId.Changed);
        else GuildLooks.Tell(result.Error);
    }

    // ---- applicants ----

    void OnMembers()
    {
        // He may have lost the right to be here.
        if (Service.GetSelfRoleData() is not { MemberType: not GuildMemberType.None }) Close();
        else ShowApplicants();
    }

    void ShowApplicants()
    {
        var waiting = Service.Data!.ReviewList;
        Comps.mLVSRectRanks.Show<GuildMgrReviewCellComps>(waiting.Count, (cell, i) => cell.Show(waiting[i], operation => requests.Run(() => Answer(operation, waiting[i].PlayerUid))));
        Comps.mTransEmpty.SetActive(waiting.Count == 0);
        Comps.mBtnAllReview.Node.SetActive(waiting.Count > 0);
        Comps.mRedPointCompsPageTabs[1].Root.SetActive(waiting.Count > 0);
    }

    async Task Answer(int operation, int uid)
    {
        var result = await Service.RequestGuildMemberMgr(operation, uid, GuildMemberType.None);
        if (!result.Ok) GuildLooks.Tell(result.Error);
        else if (uid == 0) ShowCommonTipsEvent.SendGoodNews(DoneText);
    }

    void ShowAdmission() => Comps.mTransTogAutoReView.SetActive(Service.Data?.GuildInfoData.AutoAgreeAdd == 1);

    async Task SwitchAdmission()
    {
        var isOn = !Comps.mTransTogAutoReView.ActiveSelf;
        Comps.mTransTogAutoReView.SetActive(isOn);
        var result = await Service.RequestGuildMgr(new() { AutoAgreeAdd = isOn ? 1 : 0 }, GuildService.OpAdmission);
        if (result.Ok)
        {
            ShowCommonTipsEvent.SendGoodNews(TextId.Changed);
            return;
        }
        ShowAdmission();
        GuildLooks.Tell(result.Error);
    }
}

public sealed partial class GuildMgrReviewCellComps
{
    int shown;

    public void Show(PlayerBaseData card, Action<int> answer)
    {
        mTmpName.Value = Text.Escape(UIHelper.GetShowName(card));
        UIHelper.RefreshShowHead(mPlayerHeadCompsItemPlayerHead, card.HeadId, card.HeadBoxId);
        UIHelper.RefreshTitle(mImgPlayerTitle, card.TitleId);
        mTmpPower.Value = Halvost.Rules.BigIntegerFormatter.AAFormat(Halvost.Rules.BigIntegerFormatter.ParseAAFormat2BInt(card.Power));
        // Where somebody was answered, the next one moves up.
        if (card.PlayerUid != shown) foreach (var button in (ReadOnlySpan<UIButtonSuper>)[mBtnYes, mBtnNo]) button.Node.Renew(isNext: true);
        shown = card.PlayerUid;
        mBtnInfo.onClick = () => UIUserInfo.Open(card.PlayerUid).Forget();
        mBtnYes.onClick = () => answer(GuildService.OpApprove);
        mBtnNo.onClick = () => answer(GuildService.OpReject);
    }
}
