namespace Halvost.UI;

// Who is to be seen at work, and what flies about.
sealed partial class MineMgr
{
    readonly List<Image> marks = [];
    Node worker = null!, drill = null!, bomb = null!;
    FigureGraphic miner = null!;

    /// <summary>The drill as it turns.</summary>
    readonly Sprite?[] turns = [Templates.Sprites?.Invoke("mine/driller-1"), Templates.Sprites?.Invoke("mine/driller-2")];

    void MakeMiner()
    {
        worker = Place("worker", new(100, 110));
        drill = Picture("ridden", "mine/driller-1", new(96, 150), worker);
        drill.AnchoredPosition = new(0, -92);
        miner = new FigureGraphic { RaycastTarget = false };
        var figure = new Node("miner", worker) { SizeDelta = new(100, 110) }.Add(miner);
        miner.Load("hero", "miner");
        bomb = Picture("thrown", "icon/bomb", new(86, 86), null);
        worker.SetActive(false);
        bomb.SetActive(false);
        MakeMachine();
    }

    Node Place(string name, Vector2 size)
    {
        var node = new Node(name, comps.mTransNear) { SizeDelta = size };
        (node.AnchorMin, node.AnchorMax, node.Pivot) = (new(0, 1), new(0, 1), new(0.5f, 0));
        return node;
    }

    Node Picture(string name, string sprite, Vector2 size, Node? on)
    {
        var node = on is null ? Place(name, size) : new Node(name, on) { SizeDelta = size };
        return node.Add(new Image { Sprite = Templates.Sprites?.Invoke(sprite), RaycastTarget = false }).Node;
    }

    void ShowEffect(string name, Vector2 at) => Effects.Play(name, comps.mTransNear, at);

    /// <summary>He leaves his platform, does his work beside the cell, and is back.</summary>
    void ShowMineHero(PropsType tool, int x, int row)
    {
        EndWork();
        comps.mSpineMiner.Node.SetActive(false);
        worker.SetActive(true);
        var isLeft = x < 1;
        drill.SetActive(tool == PropsType.Drill);
        var center = MineField.Center(x, row);
        miner.FigureScale = new(isLeft || tool == PropsType.Drill ? -1 : 1, 1);
        double seconds;
        switch (tool)
        {
            case PropsType.Pickaxe:
                // He strikes from beside it, and from the wall's side only where there is no other.
                worker.AnchoredPosition = center + new Vector2(isLeft ? 84 : -84, -46);
                miner.SetAnimation(0, "dig");
                seconds = 0.56;
                break;
            case PropsType.Drill:
                miner.SetAnimation(0, "ride", true);
                var turn = 0;
                Tween.DelayedCall(0.06, () => drill.Get<Image>()!.Sprite = turns[turn ^= 1]).SetLoops(-1).SetId(worker);
                var (from, to) = (MineField.Center(x, field.Goal + 1), MineField.Center(x, field.Goal + Rules.MineBoard.Rows));
                // Its point is in the row that falls.
                worker.AnchoredPosition = from + new Vector2(0, 90);
                seconds = DrillTime * Rules.MineBoard.Rows;
                worker.DoAnchorPos(to + new Vector2(0, 90), seconds).SetEase(Ease.Linear);
                After(seconds, () => ShowEffectJump(x, row));
                break;
            default:
                worker.AnchoredPosition = center + new Vector2(isLeft ? 90 : -90, -46);
                miner.SetAnimation(0, "throw");
                After(BombTime * 0.6, () =>
                {
                    bomb.SetActive(true);
                    bomb.AnchoredPosition = center + new Vector2(isLeft ? 40 : -40, 10);
                    bomb.DoAnchorPos(center + new Vector2(0, -43), BombTime * 0.4).SetEase(Ease.InQuad);
                });
                After(BombTime, () => bomb.SetActive(false));
                After(BombTime + SecondBeat, () => ShowEffectJump(x, row));
                seconds = 0.5;
                break;
        }
        ShowEffect("mine-puff", worker.AnchoredPosition + new Vector2(0, 50));
        Tween.DelayedCall(seconds, () =>
        {
            ShowEffect("mine-puff", worker.AnchoredPosition + new Vector2(0, 50));
            EndWork();
        }).SetId(worker);
    }

    void EndWork()
    {
        Tween.Kill(worker);
        worker.SetActive(false);
        // There is one miner: he drives the machine.
        comps.mSpineMiner.Node.SetActive(!IsAutoWork);
    }

    void EndMoves()
    {
        EndWork();
        bomb.SetActive(false);
    }

    /// <summary>Somebody had slept there: a mole leaps away, over to the other side and out of the picture.</summary>
    void ShowEffectJump(int x, int row)
    {
        var mole = Picture("mole", "mine/mole", new(76, 76), null);
        (mole.Pivot, mole.AnchoredPosition) = (new(0.5f, 0.5f), MineField.Center(x, row));
        var start = mole.AnchoredPosition;
        var end = MineField.Center(x < Rules.MineBoard.Columns / 2 ? Rules.MineBoard.Columns - 1 : 0, field.Goal + Rules.MineBoard.Rows + 3);
        var top = (start + end) / 2 + new Vector2(0, Random.Shared.Next(8, 12) * 100);
        var path = GetBeizerList(start, top, end, 13);
        for (var i = 0; i < path.Length; i++) path[i] = comps.mTransNear.LocalToWorld(path[i]);
        mole.DoPath(path, 1.1).SetEase(Ease.Linear).OnComplete(mole.Destroy);
        mole.DoRotate(-1080, 1.1).SetEase(Ease.Linear);
    }

    /// <summary>Points of a curve that begins at the first point, is drawn to the second, and ends at the last.</summary>
    public static Vector2[] GetBeizerList(Vector2 startPoint, Vector2 controlPoint, Vector2 endPoint, int segmentNum) =>
        [.. Enumerable.Range(1, segmentNum).Select(i => (float)i / segmentNum).Select(t => (1 - t) * (1 - t) * startPoint + 2 * (1 - t) * t * controlPoint + t * t * endPoint)];

    /// <summary>Cells that the tool under the finger would hit.</summary>
    void ShowMarks(IEnumerable<(int X, int Row)> cells, Color color)
    {
        var used = 0;
        foreach (var (x, row) in cells)
        {
            if (used == marks.Count) marks.Add(Mark());
            var mark = marks[used++];
            (mark.Node.AnchoredPosition, mark.Color) = (MineField.Center(x, row), color);
            mark.Node.SetActive(true);
        }
        for (; used < marks.Count; used++) marks[used].Node.SetActive(false);
    }

    Image Mark()
    {
        // On the board, which cuts off what lies below it.
        var image = new Image { Sprite = Templates.Sprites?.Invoke("mine/highlight"), RaycastTarget = false };
        field.MakePlace("mark").Add(image);
        return image;
    }
}
