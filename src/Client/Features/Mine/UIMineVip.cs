namespace Halvost.UI;

/// <summary>Sends the machine down: with which tool, and how deep.</summary>
[Window(Constants.UIMiddleBottomOrder, fullScreen: true)]
public sealed class UIMineVip : UIPopup<UIMineVipComps>
{
    public sealed record Args(PropsType Tool) : WindowArgs<UIMineVip>;

    const int StartText = 5000031, CardText = 5014014, NoDepthText = 5014013;

    readonly record struct Choice(PropsType Tool, int Tip);

    /// <summary>In the order of the buttons.</summary>
    static readonly Choice[] choices = [new(PropsType.Drill, 553003), new(PropsType.Pickaxe, 553002), new(PropsType.Bomb, 553004)];

    int selectIndex, currLine, miCnt;

    List<MineVipToolComps> Cells => [Comps.mMineVipToolCompsdrill, Comps.mMineVipToolCompspickax, Comps.mMineVipToolCompsbomb];
    PropsType Tool => choices[selectIndex].Tool;

    int Most => (int)(DataMgr.Inst.GetPropsNum(Tool) / miCnt);

    protected override void OnCreate()
    {
        base.OnCreate();
        for (var i = 0; i < choices.Length; i++)
        {
            var (cell, index) = (Cells[i], i);
            SpriteLoadHelper.LoadSprite(cell.mImgIcon, MineMgr.ToolOf(choices[i].Tool).Icon);
            cell.mOBtnTool.onClick = () => Select(index);
        }
        Comps.mBtnSub1.onClick = () => Set(currLine - 1);
        Comps.mBtnSub10.onClick = () => Set(0);
        Comps.mBtnAdd1.onClick = () => Set(currLine + 1);
        Comps.mBtnAdd10.onClick = () => Set(Most);
        Comps.mBtnresearch.onClick = Begin;
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<ShopDataChangeEvent>(_ => ShowCard());
        // Pickaxes come back meanwhile.
        Listen<PropsNumUpdateEvent>(e =>
        {
            if (e.Cfg.Type == Tool) Set(currLine);
        });
        Select(Math.Max(0, Array.FindIndex(choices, choice => choice.Tool == Given<Args>()!.Tool)));
        ShowCard();
    }

    void ShowCard()
    {
        var hasCard = DataMgr.Inst.IsBuyVipCard();
        Comps.mTransNeedsCard.SetActive(!hasCard);
        SpriteLoadHelper.LoadSprite(Comps.mImgresearch, hasCard ? "kit/button-gold" : "kit/button-blue");
        Comps.mTmpresearch.Value = L10nHelper.Text(hasCard ? StartText : CardText);
    }

    void Select(int index)
    {
        selectIndex = index;
        miCnt = MineBonus.StepCost(Tool);
        for (var i = 0; i < Cells.Count; i++)
        {
            Cells[i].mTransSelect.LocalScale = new(i == index ? 1 : 0);
            Cells[i].mTmpCost.Value = "";
        }
        Comps.mTmptip.Value = string.Format(null, L10nHelper.Text(choices[index].Tip), miCnt);
        Set(Most);
    }

    void Set(int lines)
    {
        currLine = Math.Clamp(lines, 0, Most);
        Comps.mTmpNum.Value = $"{currLine}/{Most}";
        Cells[selectIndex].mTmpCost.Value = $"x{currLine * miCnt}";
    }

    void Begin()
    {
        if (!DataMgr.Inst.IsBuyVipCard())
        {
            if (!UISecretShop.OpenCards()) return;
            Close();
            UniWindowHelper.CloseWindow<UIMineGame>();
        }
        else if (ShowCommonTipsEvent.CheckPropsNumThenSendTips(Tool, 0, miCnt)) return;
        else if (currLine < 1) ShowCommonTipsEvent.SendEventMessage(NoDepthText);
        else
        {
            MineVipEvent.SendEventMessage(currLine, Tool);
            CloseAnimated();
        }
    }
}
