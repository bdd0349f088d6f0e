using Cfg.Guild;

namespace Halvost.UI;

/// <summary>The guild's tree as it will grow: nothing of it can be raised yet.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIGuildTree : GuildWindow<UIGuildTreeComps>
{
    /// <summary>Rows that are made in one frame.</summary>
    const int RowsAFrame = 5;

    readonly List<(GuildTreeNodeComps Cell, CfgGuildTree Row)> nodes = [];

    protected override void OnCreate()
    {
        Comps.mBtnClose.onClick = Close;
        Comps.mBtnUpgradle.onClick = () => ShowCommonTipsEvent.SendEventMessage(TextId.GuildNotOpen);
        Grow().Forget();
    }

    protected override void OnOpen() => BindChat(Comps.mOBtnchat, Comps.mTmpchat);

    async Task Grow()
    {
        var rows = RowsOf(TableMgr.Tables.TbGuildTree.DataList);
        for (var i = 0; i < rows.Count; i++)
        {
            var row = GuildTree3Comps.New(Comps.mTransGrown);
            foreach (var cell in row.mGuildTreeNodeCompsTreeNodeList) cell.Root.GetOrAdd<CanvasGroup>().Alpha = 0;
            foreach (var node in rows[i])
            {
                var cell = row.mGuildTreeNodeCompsTreeNodeList[node.Pos];
                cell.Root.GetOrAdd<CanvasGroup>().Alpha = 1;
                cell.Show(node);
                nodes.Add((cell, node));
            }
            if (i % RowsAFrame == 0) await Tasks.EndOfFrame();
        }
        await Tasks.EndOfFrame();
        foreach (var (cell, row) in nodes)
            cell.DrawLines([.. nodes.Where(next => next.Row.Condition.Contains(row.Id)).Select(next => cell.Root.WorldToLocal(next.Cell.Root.WorldPosition))]);
    }

    /// <summary>The first node, then what depends on it, and so on. Who depends on several stands below the last of them.</summary>
    internal static List<List<CfgGuildTree>> RowsOf(IReadOnlyList<CfgGuildTree> all)
    {
        var rows = new List<List<CfgGuildTree>>();
        for (List<CfgGuildTree> row = [.. all.Take(1)]; row.Count > 0 && rows.Count < all.Count; row = [.. all.Where(node => row.Exists(parent => node.Condition.Contains(parent.Id)))])
        {
            foreach (var before in rows) before.RemoveAll(row.Contains);
            rows.Add(row);
        }
        return rows;
    }
}

public sealed partial class GuildTreeNodeComps
{
    const float LineEnd = 62;

    /// <summary>Of the three places of a row the one in the middle; what grows straight down from it is the trunk.</summary>
    const int Middle = 1, TrunkBreadth = 3;

    bool isMiddle;

    // From the widest below to the bright one on top.
    static readonly (Color Color, float Width)[] layers =
        [(Color.Parse("#191331"), 30), (Color.Parse("#2b1e3f"), 24), (Color.Parse("#3c3170"), 18), (Color.Parse("#5a4b96"), 10), (Color.Parse("#8d86a8"), 5)];

    public void Show(CfgGuildTree row)
    {
        isMiddle = row.Pos == Middle;
        SpriteLoadHelper.LoadSprite(mImgIcon, row.IconPath);
        mTmpName.Value = L10nHelper.Text(row.TitleId);
        mTmppb.Value = string.Create(System.Globalization.CultureInfo.InvariantCulture, $"0/{row.MaxLevel}");
    }

    /// <param name="to">What depends on this one, in its own space. There are lines to three.</param>
    public void DrawLines(IReadOnlyList<Vector2> to)
    {
        for (var i = 0; i < mLineRLineList.Count; i++)
        {
            var (line, target, layer) = (mLineRLineList[i], i % 3, layers[i / 3]);
            line.Node.SetActive(target < to.Count);
            if (target >= to.Count) continue;
            var isTrunk = isMiddle && MathF.Abs(to[target].X) < 1;
            // The trunk runs on behind its places.
            var reach = isTrunk ? 0 : LineEnd;
            Vector2 from = new(0, -reach), end = to[target] + new Vector2(0, reach), half = new(0, (from.Y - end.Y) / 2);
            (line.Curve, line.Color, line.Width) = (true, layer.Color, layer.Width * (isTrunk ? TrunkBreadth : 1));
            line.Set(from, from - half, end + half, end);
        }
        // Behind the whole row: they run past the names of the neighbours.
        var (lines, row) = (mLineRLineList[0].Node.Parent!, Root.Parent!.Parent!);
        lines.SetParent(row, keepWorld: true);
        lines.SetAsFirstSibling();
    }
}
