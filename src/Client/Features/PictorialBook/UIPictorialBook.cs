using Cfg.Illustrated;

namespace Halvost.UI;

/// <summary>The collection: a page for each kind of thing. It shows what can rise first, then what a video opens.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UIPictorialBook : UIPopup<UIPictorialBookComps>, IAdAction
{
    const double ScrollSeconds = 0.1;

    /// <summary>By page.</summary>
    public static readonly PropsType[] PropsTypes = [PropsType.Skill, PropsType.Pet, PropsType.Gear];

    TabGroup tabs = null!;
    List<CfgPictorialBook> entries = [];

    /// <summary>Cells in which there is something to do, the next one first.</summary>
    readonly List<int> waiting = [];

    /// <summary>Whose video is being watched.</summary>
    CfgPictorialBook? asked;

    protected override void OnCreate()
    {
        base.OnCreate();
        tabs = new TabGroup([Comps.mBtnTabSkill, Comps.mBtnTabPet, Comps.mBtnTabEquip], _ => ShowPage());
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        this.BindRedDot(RedDotMgr.PictorialBookSkill, Comps.mRedPointCompsTabSkill);
        this.BindRedDot(RedDotMgr.PictorialBookPet, Comps.mRedPointCompsTabPet);
        this.BindRedDot(RedDotMgr.PictorialBookGear, Comps.mRedPointCompsTabEquip);
        tabs.SelectCalling(Math.Max(0, tabs.Index), RedDotMgr.PictorialBookSkill, RedDotMgr.PictorialBookPet, RedDotMgr.PictorialBookGear);
    }

    void ShowPage()
    {
        waiting.Clear();
        var (cells, closed) = (Comps.mPictorialBookCellCompsCellList, new List<int>());
        entries = TableMgr.Tables.TbPictorialBook.DataList.FindAll(entry => entry.PropsType == PropsTypes[tabs.Index]);
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].Root.SetActive(i < entries.Count);
            if (i >= entries.Count) continue;
            var (entry, index) = (entries[i], i);
            cells[i].mBtnIntensify.onClick = () => Upgrade(index).Forget();
            cells[i].mBtnAd.onClick = () => WatchAd(entry);
            if (cells[i].Fill(entry)) waiting.Add(i);
            else if (!DataMgr.Inst.IsPictorialBookUnlocked(entry.Id)) closed.Add(i);
        }
        waiting.AddRange(closed);
        Comps.mSRectScroll.VerticalPosition = 1;
        ShowNext();
    }

    void ShowNext()
    {
        if (waiting.Count > 0) Comps.mSRectScroll.CenterOn(Comps.mPictorialBookCellCompsCellList[waiting[0]].Root, ScrollSeconds);
    }

    async Task Upgrade(int index)
    {
        var (entry, cell) = (entries[index], Comps.mPictorialBookCellCompsCellList[index]);
        cell.mBtnIntensify.interactable = false;
        if (!await DataMgr.Inst.UpgradePictorialBookLevel(entry.Id))
        {
            if (entries.Contains(entry)) cell.Fill(entry);
            return;
        }
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhanceAll, 256, false);
        SdkEventHelp.Current?.PictorialBook(entry.Id, DataMgr.Inst.GetPictorialBookLevel(entry.Id));
        if (!entries.Contains(entry)) return;
        cell.Fill(entry);
        cell.Flash(() =>
        {
            if (!entries.Contains(entry)) return;
            waiting.Remove(index);
            ShowNext();
        });
    }

    void WatchAd(CfgPictorialBook entry)
    {
        if (!PictorialBookCellComps.IsNext(entry))
        {
            ShowCommonTipsEvent.SendEventMessage(L10nHelper.Text(TextId.FinishFirst, L10nHelper.Text(TableMgr.Tables.TbPictorialBook.Get(entry.LockCfg.FrontId).Name)));
            return;
        }
        asked = entry;
        Videos.Watch(this, TableMgr.Tables.TbAdConfig.Get(entry.LockCfg.LockParams[0]));
    }

    public void OnAdReward(AdType adType)
    {
        if (adType != AdType.Atlas || asked is not { } entry) return;
        asked = null;
        DataMgr.Inst.AddAdCount(entry.LockCfg.LockParams[0], false);
        ShowPage();
    }

}
