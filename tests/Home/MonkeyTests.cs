using Halvost.Tests.Shop;

namespace Halvost.Tests.Home;

/// <summary>Someone who taps, drags and types without a plan must find nothing that breaks.</summary>
[Trait("Long", "")]
public sealed class MonkeyTests : IDisposable
{
    const int Moves = 1500;

    readonly string folder = Directory.CreateTempSubdirectory("monkey").FullName;
    readonly Random random = new(7);
    readonly Queue<string> last = new();

    public void Dispose() => Directory.Delete(folder, true);

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // everything is open, and nothing too dear
    public void NothingBreaks(bool isRich)
    {
        using var game = new WholeGame(folder, new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc), "ko");
        FirstMinutesTests.Enter(game);
        game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
        if (isRich) MakeRich(game);
        try
        {
            for (var i = 0; i < Moves; i++)
            {
                Move(game);
                // Now and then he watches for a while.
                if (i % 50 == 0) game.Wait(1.5);
                if (i % 200 == 199) LoseLine(game);
                if (i % 200 == 99) SetClock();
            }
            // The battle earns and counts.
            BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, false);
            game.Until(() => BothSides.Differ(game.Player) is null, BothSides.Differ(game.Player) ?? "");
        }
        catch (Exception e)
        {
            Assert.Fail($"{string.Join(", ", WindowManager.Stack.Select(w => w.GetType().Name))}\n{string.Join('\n', last)}\n{e.Message}");
        }
    }

    /// <summary>He connects again as soon as he is asked.</summary>
    static void LoseLine(WholeGame game)
    {
        foreach (var link in game.World.Links.ToList()) link.Close();
        game.Until(() =>
        {
            // What the shop of the machine asks lies over everything.
            if (UniWindowHelper.GetWindow<UITestPurchase>() is { IsOpen: true, IsCreated: true } purchase) game.Tap(purchase.Root.FindDeep("Close")!);
            else if (UniWindowHelper.GetWindow<UITips>()!.Comps.mBtnConfirmTipsConfirm.Node is { IsActive: true } again) game.Tap(again);
            return game.World.Links.Any(link => link.IsReady && !link.IsClosed);
        }, "a new connection");
    }

    /// <summary>The machine sleeps, or somebody sets its clock: also back, and to the last moments of a day.</summary>
    void SetClock()
    {
        var (clock, hours) = ((StepClock)Platform.Clock, (double[])[9, 9, -2, -20, 24 * 3, 24 * 40, -24 * 39]);
        clock.Start += TimeSpan.FromHours(hours[random.Next(hours.Length)]);
        if (random.Next(2) == 0) clock.Start = clock.Start.AddSeconds(GameCalendar.Day - 5 - (clock.UtcNow.AddHours(8).TimeOfDay.TotalSeconds));
        last.Enqueue($"it is {clock.UtcNow:yyyy-MM-dd HH:mm}");
    }

    static void MakeRich(WholeGame game)
    {
        game.World.Do(game.Player, call =>
        {
            var stage = call.Player.Data.StageData;
            stage.MaxPassedStageIds[(int)StageType.Main] = stage.CurMainStageId = TableMgr.Tables.TbMainStage.DataList[^2].Id;
            foreach (var item in TableMgr.Tables.TbProps.DataList) call.Player.Bag.Add(item.Id, 1_000_000);
        });
        // The next login brings it all.
        game.World.Command("time +1h");
        game.Wait(10);
    }

    void Move(WholeGame game)
    {
        Vector2 from = Anywhere(), to = Anywhere();
        var kind = random.Next(10);
        last.Enqueue($"{kind} {from} {to}");
        if (last.Count > 5) last.Dequeue();
        switch (kind)
        {
            case 0:
                game.Drag(from, to);
                break;
            case 1:
                Input.Press(from);
                game.Wait(0.8);
                Input.Release(from);
                break;
            case 2:
                Input.Type("<b>1");
                Input.Push(new(InputKind.KeyDown, Key: Key.Enter));
                break;
            case 3:
                for (var i = 0; i < 2; i++)
                {
                    Input.Press(from);
                    Input.Release(from);
                }
                break;
            default:
                game.Tap(from);
                break;
        }
        game.Step();

        Vector2 Anywhere()
        {
            var buttons = random.Next(2) == 0 ? [] : WindowManager.Stack.Where(window => window is { IsOpen: true, IsCreated: true }).SelectMany(window => Buttons(window.Root)).ToList();
            return buttons.Count == 0 ? new(random.Next(Screen.Width), random.Next(Screen.Height)) : Field.At(buttons[random.Next(buttons.Count)]);
        }
    }

    /// <summary>What can be tapped, whatever covers it.</summary>
    internal static IEnumerable<Node> Buttons(Node node)
    {
        if (!node.ActiveSelf) yield break;
        if (node.Get<Button>() is { interactable: true }) yield return node;
        foreach (var child in node)
            foreach (var button in Buttons(child)) yield return button;
    }
}
