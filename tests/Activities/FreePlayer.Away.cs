namespace Halvost.Tests.Activities;

/// <summary>What becomes of a game between its player's visits.</summary>
public enum Between { Closed, LeftOpen, LookedAt }

// His game while he is not there.
sealed partial class FreePlayer
{
    /// <summary>Hours from a day's first visit on, and between two looks.</summary>
    const double workDay = 8, look = 0.5;

    public Between Between { get; init; }

    /// <summary>Until that visit the game runs on for as long as he leaves it open; then the machine sleeps.</summary>
    /// <param name="closes">The game is begun anew from its store.</param>
    void Leave(int visit, bool closes = false)
    {
        if (Between != Between.Closed && IsOpen(SystemUnLockType.AutoMerge))
        {
            var open = Until(visit);
            if (Between == Between.LookedAt && morning.AddHours(workDay) - Platform.Clock.UtcNow is var rest && rest < open) open = rest;
            if (open > TimeSpan.Zero) RunOn(open.TotalSeconds);
        }
        var pause = Until(visit);
        if (closes) field.Restart(pause > TimeSpan.Zero ? pause : TimeSpan.Zero);
        else if (pause.TotalMinutes > 1) field.Sleep(pause);
    }

    /// <summary>The home screen as it is, with Auto on.</summary>
    void RunOn(double seconds)
    {
        const double moment = 10;
        if (Camera.Main is null)
        {
            new Node("camera").Add(new Camera());
            UniSoundHelper.InitGroups();
        }
        Own.SwitchAutoCombine(true);
        LocalDataMgr.Inst.SetInt(Constants.AutoSkillKey, 1, isGlobal: false);
        var board = field.Open<UIMainCombine>();
        field.Open<UIMain>();
        field.Open<UIMainTab>();
        // The longest that the engine takes brings the same gold and stages as 15 frames a second.
        var visited = field.FrameTime;
        field.FrameTime = GameEngine.LongestStep;
        // The line takes real time, of which hardly any passes.
        NetworkMgr.Speed = 1000;
        var looked = double.NegativeInfinity;
        for (var end = Time.UnscaledNow + seconds; Time.UnscaledNow < end; field.Step())
        {
            if (Time.UnscaledNow - looked > (Between == Between.LookedAt ? look * 3600 : seconds))
            {
                looked = Time.UnscaledNow;
                UniWindowHelper.CloseWindow<UIPowerModel>();
                Input.Move(new(100, 100));
                TurnTo(board);
                if (Field.Battle.Data.InLoop) ChallengeBossEvent.SendEventMessage();
            }
            // What greets him would keep power from being saved.
            if (Time.UnscaledNow - looked < moment && UniWindowHelper.IsHomeCovered) UniWindowHelper.BackToMain();
        }
        (field.FrameTime, NetworkMgr.Speed) = (visited, 1);
        WindowManager.CloseAll();
    }

    /// <summary>Auto works on the board that is shown: each time on the next one.</summary>
    static void TurnTo(UIMainCombine board)
    {
        var types = Enum.GetValues<EquipmentType>();
        var next = board.SelectingType;
        do next = types[((int)next + 1) % types.Length];
        while (Own.GetCombineCells(next).Count == 0);
        if (next != board.SelectingType) board.OnSwitchSelectingType(next);
    }
}
