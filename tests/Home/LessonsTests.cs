namespace Halvost.Tests.Home;

[Trait("Long", "")]
public sealed class LessonsTests(ITestOutputHelper output)
{
    const int FirstStep = 101, LastStep = 106;

    /// <summary>Who leaves in the middle of the first lesson, or whose game dies, finds his way to its end, and has what everybody has then.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void TheFirstLessonComesToItsEndWhereverItWasCutOff(bool dies)
    {
        for (var step = FirstStep; step <= LastStep; step++)
        {
            var folder = Directory.CreateTempSubdirectory("lessons").FullName;
            DateTime now;
            var wasSeen = false;
            using (var game = Start(folder, new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc)))
            {
                var events = new EventGroup();
                events.AddListener<GuideStepStartEvent>(e => wasSeen |= e.GuideStepId == step);
                var player = new Stranger(game);
                while (!wasSeen && !IsOver) player.Play(0.1);
                events.Clear();
                game.Wait(0.5);
                if (!dies) game.Close(() => { });
                now = game.Now;
            }
            // Only who has left has to put on by hand what was offered to him.
            if (!wasSeen) Assert.Equal(104, step);
            using (var game = Start(folder, now.AddSeconds(5)))
            {
                var player = new Stranger(game);
                for (var end = Time.UnscaledNow + 60; !IsOver; player.Play(0.3)) Assert.True(Time.UnscaledNow < end, $"cut off at {step}, the lesson does not end\n{FirstMinutesTests.Describe()}");
                game.Wait(1);
                output.WriteLine($"{step}: {FirstMinutesTests.Describe()}");
                Assert.Equal((2, 140), (DataMgr.Inst.GetUsingEquipmentLevel(EquipmentType.Weapon), (int)DataMgr.Inst.GetPropsNum(PropsType.Gem)));
            }
            Directory.Delete(folder, true);
        }
    }

    /// <summary>The line breaks at every step.</summary>
    [Fact]
    public void TheFirstLessonComesToItsEndOverABadLine()
    {
        var folder = Directory.CreateTempSubdirectory("lessons").FullName;
        using (var game = Start(folder, new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc)))
        {
            var (events, cuts) = (new EventGroup(), 0);
            events.AddListener<GuideStepStartEvent>(_ =>
            {
                foreach (var link in game.World.Links.ToArray()) link.Close();
                cuts++;
            });
            var player = new Stranger(game);
            for (var end = Time.UnscaledNow + 300; !IsOver; player.Play(0.1))
            {
                Assert.True(Time.UnscaledNow < end, FirstMinutesTests.Describe());
                // A new line takes real time, and a busy machine more of it.
                Thread.Sleep(TimeSpan.FromMilliseconds(game.World.Links.Any(link => link is { IsReady: true, IsClosed: false }) ? 5 : 40));
            }
            events.Clear();
            game.Wait(5);
            output.WriteLine($"{cuts} cuts, {FirstMinutesTests.Describe()}");
            Assert.Equal((2, 140), (DataMgr.Inst.GetUsingEquipmentLevel(EquipmentType.Weapon), (int)DataMgr.Inst.GetPropsNum(PropsType.Gem)));
        }
        Directory.Delete(folder, true);
    }

    /// <summary>Each tap in the hole opens a chest, however quickly they come; and a tap on what is to be dragged neither opens what the piece can tell nor ends the lesson.</summary>
    [Theory, InlineData(0.15), InlineData(0.25), InlineData(0.8)]
    public void HastyTouchesCountAndDoNoHarm(double gap)
    {
        var folder = Directory.CreateTempSubdirectory("lessons").FullName;
        using (var game = Start(folder, new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc)))
        {
            game.Until(() => Guide is { mUEPShowArea.Node.IsActive: true }, "the chest's turn");
            var chest = Field.At(UniWindowHelper.GetWindow<UIMainCombine>()!.Comps.mBtnOpen.Node);
            for (var taps = 0; taps < 3; taps++) Tap(chest);
            game.Wait(0.3);
            Assert.Equal(4, DataMgr.Inst.GetCombineCells(EquipmentType.Weapon).Count(cell => cell > 0));
            var player = new Stranger(game);
            while (Guide is not { mUEPStartMaskDragArea.Node.IsActive: true }) player.Play(0.1);
            foreach (var piece in (ReadOnlySpan<Node>)[Guide.mUEPStartMaskDragArea.Node, Guide.mUnmaskTargetMaskDragArea.Node])
            {
                Tap(Field.At(piece));
                game.Wait(1);
                Assert.False(UniWindowHelper.HasWindow<UICombineEquipmentInfo>());
                Assert.True(GuideMgr.Inst.IsMainGuiding && Guide is { mUEPStartMaskDragArea.Node.IsActive: true });
            }
            // Either may be dragged onto the other.
            game.Drag(Guide.mUnmaskTargetMaskDragArea.Node, Guide.mUEPStartMaskDragArea.Node);
            Assert.Contains(2, DataMgr.Inst.GetCombineCells(EquipmentType.Weapon));

            void Tap(Vector2 at)
            {
                Input.Press(at);
                game.Wait(0.05);
                Input.Release(at);
                game.Wait(gap - 0.05);
            }
        }
        Directory.Delete(folder, true);
    }

    static UIGuideComps? Guide => UniWindowHelper.GetWindow<UIGuide>() is { IsOpen: true, IsCreated: true } guide ? guide.Comps : null;

    static bool IsOver => DataMgr.Inst.Data.DoneGuides.Contains(1);

    static WholeGame Start(string folder, DateTime now) => WholeGame.Start(folder, now, game =>
    {
        FirstMinutesTests.Enter(game);
        game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
    });
}
