namespace Halvost.UI;

/// <summary>A portrait, a frame or a title that can be chosen.</summary>
public interface IDecoCell
{
    Node Root { get; }
    UIButtonSuper mBtnBg { get; }
    Image mImgIcon { get; }
    Node mTransLocked { get; }
    Node mTransSelected { get; }
    Node mTransEquipped { get; }
    RedPointComps mRedPointCompsRed { get; }
}

public sealed partial class DecoHeadComps : IDecoCell;
public sealed partial class DecoHeadBoxComps : IDecoCell;
public sealed partial class DecoPlayerTitleComps : IDecoCell;

/// <summary>What the player shows himself with. Everything below the lists follows what is chosen on the tab shown.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPlayerDeco : UIPopup<UIPlayerDecoComps>
{
    /// <summary>One tab.</summary>
    sealed class Kind(PropsType type, IReadOnlyList<IDecoCell> cells, Func<int> inUse, Func<int, Task> use)
    {
        public IReadOnlyList<IDecoCell> Cells => cells;
        public IReadOnlyList<CfgProps> Items => TableMgr.Tables.TbProps.OfType(type);
        public int InUse => inUse();
        public Task Use(int id) => use(id);

        /// <summary>0 for what is in use.</summary>
        public int Tried { get; set; }
        public int Chosen => Tried != 0 ? Tried : InUse;
    }

    Kind[] kinds = [];
    TabGroup tabs = null!;

    static DataMgr Store => DataMgr.Inst;
    Kind Shown => kinds[tabs.Index];

    protected override void OnCreate()
    {
        base.OnCreate();
        kinds =
        [
            new(PropsType.Head, Comps.mDecoHeadCompsHeadList, Store.GetUsingHead, Store.ChangeUsingHead),
            new(PropsType.HeadBox, Comps.mDecoHeadBoxCompsHeadBoxList, Store.GetUsingHeadBox, Store.ChangeUsingHeadBox),
            new(PropsType.PlayerTitle, Comps.mDecoPlayerTitleCompsPlayerTitleList, Store.GetUsingPlayerTitle, Store.ChangeUsingPlayerTitle),
        ];
        tabs = new(Comps.mBtnTabList, SwitchPanel);
        Comps.mBtnUse.onClick = () => Use().Forget();
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        this.BindRedDot(RedDotMgr.PlayerHead, Comps.mRedPointCompsTabList[0]);
        this.BindRedDot(RedDotMgr.PlayerHeadBox, Comps.mRedPointCompsTabList[1]);
        this.BindRedDot(RedDotMgr.PlayerTitle, Comps.mRedPointCompsTabList[2]);
        foreach (var kind in kinds)
            for (var i = 0; i < Math.Min(kind.Items.Count, kind.Cells.Count); i++)
                this.BindRedDot(RedDotMgr.GetPropsRedDotName(kind.Items[i]), kind.Cells[i].mRedPointCompsRed);
        Comps.mTmpName.Value = UIHelper.GetShowName(UserService.Inst.PlayerData.BaseData);
        tabs.SelectCalling(0, RedDotMgr.PlayerHead, RedDotMgr.PlayerHeadBox, RedDotMgr.PlayerTitle);
    }

    void SwitchPanel(int index)
    {
        for (var i = 0; i < Comps.mSRectListList.Count; i++) Comps.mSRectListList[i].Node.SetActive(i == index);
        Draw();
    }

    void Draw()
    {
        var kind = Shown;
        for (var i = 0; i < kind.Cells.Count; i++)
        {
            var cell = kind.Cells[i];
            cell.Root.SetActive(i < kind.Items.Count);
            if (i >= kind.Items.Count) continue;
            var item = kind.Items[i];
            if (item.Type == PropsType.PlayerTitle) UIHelper.RefreshTitle(cell.mImgIcon, item.Id);
            else SpriteLoadHelper.LoadSprite(cell.mImgIcon, item.Icon);
            if (item.Type == PropsType.Head) SpriteLoadHelper.LoadRarityBg(cell.mBtnBg.Node.Get<Image>()!, item.Rarity);
            cell.mTransEquipped.SetActive(item.Id == kind.InUse);
            cell.mTransLocked.SetActive(!Store.IsPlayerDecoOwned(item.Id));
            cell.mTransSelected.SetActive(item.Id == kind.Chosen);
            cell.mBtnBg.onClick = () =>
            {
                kind.Tried = item.Id;
                Store.CheckPlayerDeco(item.Id);
                Draw();
            };
        }

        int Preview(int index) => index == tabs.Index ? kinds[index].Chosen : kinds[index].InUse;
        UIHelper.RefreshShowHead(Comps.mPlayerHeadCompsPreview, Preview(0), Preview(1));
        UIHelper.RefreshTitle(Comps.mImgPreview, Preview(2));
        Comps.mTmpNoTitle.Node.SetActive(Preview(2) == 0);

        var chosen = TableMgr.Tables.TbProps.GetOrDefault(kind.Chosen);
        var (isOwned, isUsed) = (chosen is not null && Store.IsPlayerDecoOwned(chosen.Id), chosen is not null && chosen.Id == kind.InUse);
        Comps.mTmpChosen.Value = L10nHelper.Text(chosen?.Name ?? 0);
        Comps.mBtnUse.Node.SetActive(isOwned && !isUsed);
        Comps.mTmpUsing.Node.SetActive(isUsed);
        Comps.mTmpGetDesc.Node.SetActive(chosen is not null && !isOwned);
        Comps.mTmpGetDesc.Value = L10nHelper.Text(chosen?.GetDesc ?? 0);
    }

    async Task Use()
    {
        var kind = Shown;
        await kind.Use(kind.Chosen);
        if (IsOpen) Draw();
    }
}
