using Cfg.Guild;

namespace Halvost.UI;

/// <summary>The guild's tasks as they will be: nothing counts them yet.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIGuildQuest : GuildWindow<UIGuildQuestComps>
{
    protected override void OnCreate()
    {
        Comps.mBtnClose.onClick = Close;
        Comps.mBtnAllRec.onClick = () => ShowCommonTipsEvent.SendEventMessage(TextId.GuildNotOpen);
    }

    protected override void OnOpen()
    {
        BindChat(Comps.mOBtnchat, Comps.mTmpchat);
        var tasks = TableMgr.Tables.TbGuildQuest.DataList;
        Comps.mLVSRectRanks.Show<GuildQuestCellComps>(tasks.Count, (cell, i) => cell.Show(tasks[i], i));
    }

    protected override void OnClose() => Comps.mLVSRectRanks.Clear();
}

public sealed partial class GuildQuestCellComps
{
    const int FirstText = 5009201;

    /// <param name="number">From 0; each has a text of its own.</param>
    public void Show(CfgGuildQuest task, int number)
    {
        mTmpQuest.Value = L10nHelper.Text(FirstText + number);
        mTmppbcomplete.Value = string.Create(CultureInfo.InvariantCulture, $"0/{task.NumRequire:N0}");
        mRewardPropCompsItemRewardFree.SetProp(task.Reward[0].Id, task.Reward[0].Num);
    }
}
