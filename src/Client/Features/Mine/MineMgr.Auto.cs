namespace Halvost.UI;

// The machine: it clears the lowest row with every step, and goes down with the view.
sealed partial class MineMgr
{
    const double JumpTime = 0.33;

    Node machine = null!;
    FigureGraphic digger = null!;

    public bool IsAutoWork { get; private set; }

    /// <summary>Each run has its number: what an earlier one still waits for concerns nobody.</summary>
    int run;

    void MakeMachine()
    {
        machine = Place("machine", new(560, 320));
        digger = new FigureGraphic { RaycastTarget = false };
        machine.Add(digger);
        digger.Load("digger", "digger");
        machine.SetActive(false);
    }

    public void AutoWork(int line, PropsType tool) => WaitBoomLine(line, tool).Forget();

    public void StopAutoWork()
    {
        if (!IsAutoWork) return;
        IsAutoWork = false;
        comps.mBtnvipStop.Node.SetActive(false);
        comps.mTransDisableTouch.SetActive(false);
        machine.SetActive(false);
        EndWork();
    }

    async Task WaitBoomLine(int totalLine, PropsType tool)
    {
        var (me, item) = (++run, ToolOf(tool));
        bool IsOn() => IsAutoWork && me == run;
        orders.Clear();
        IsAutoWork = true;
        comps.mTransDisableTouch.SetActive(true);
        comps.mBtnvipStop.Node.SetActive(true);
        EndWork();
        machine.SetActive(true);
        Follow(0);
        digger.SetAnimation(0, "jeep")!.Mix = 0;
        digger.AddAnimation(0, "idle", true);
        await Tasks.Delay(0.8);
        var step = Math.Max(JumpTime, TableMgr.Tables.TbCommon.Data.MineAutoSpeedSecond);
        for (var i = 0; i < totalLine && IsOn(); i++)
        {
            var begin = Time.Now;
            if (await Mine.RequestTileMapAutoWork(item.Id) is not { } turn || !IsShown) break;
            SdkEventHelp.Current?.MineConsume(MineBonus.StepCost(tool), item.Id, $"{tool}");
            Take(turn);
            digger.SetAnimation(0, "jeep_1");
            digger.AddAnimation(0, "idle", true);
            After(JumpTime * 0.92, () =>
            {
                var (sound, effect) = tool switch
                {
                    PropsType.Drill => (SoundType.TreasureDrillBreakIce, "mine-auto-drill"),
                    PropsType.Bomb => (SoundType.TreasureBombBreakIce, "mine-auto-bomb"),
                    _ => (SoundType.TreasureIronBreak, "mine-auto-pick"),
                };
                PlaySound(sound);
                ShowEffect(effect, MineField.Center(0, turn.Top + MineBoard.Rows - 1) + new Vector2(250, 0));
                foreach (var fall in turn.Dig.Falls) Fall(fall, turn.Top);
                End(turn, AutoRollTime);
                Follow(AutoRollTime);
            });
            await Tasks.Delay(Math.Max(JumpTime, begin + step - Time.Now));
        }
        if (me == run) StopAutoWork();
    }

    /// <summary>It stands on the lowest row.</summary>
    void Follow(double seconds)
    {
        var place = MineField.Center(0, field.Goal + MineBoard.Rows) + new Vector2(250, 50);
        Tween.Kill(machine);
        if (seconds <= 0) machine.AnchoredPosition = place;
        else machine.DoAnchorPos(place, seconds);
    }
}
