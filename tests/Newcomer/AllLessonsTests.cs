/*
 * Plays the lessons of the guide table with a made-up pupil and checks that none of them gets
 * stuck, ends too early or fails to go on after the game was closed. Begin plays the opening once,
 * keeps that save in folder 0 and starts each game from a copy of it, with Prepare writing the
 * state in which the lesson is due. Follow then lets Curious play until the lesson is over, time
 * runs out or the caller has seen enough, and the tests judge what is left. The fields saves and
 * now tie this together: saves names the folder in use, so Start without Begin goes on with the
 * same game, and now only moves forward.
 */
using Halvost.Tests.Home;

namespace Halvost.Tests.Newcomer;

/// <summary>Each lesson, in the place of the game where it belongs.</summary>
public sealed class AllLessonsTests(ITestOutputHelper output) : IDisposable
{
    /// <summary>
    /// Ids from the guide table. Lessons leaves First out, and the others mark lessons that are
    /// prepared or judged in their own way.
    /// </summary>
    const int First = 1, Skills = 11, Pets = 14, Gear = 16, Relics = 19, Market = 21, Boss = 22, Bomb = 113;

    readonly string folder = Directory.CreateTempSubdirectory("all-lessons").FullName;
    DateTime now = new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc);
    /// <summary>
    /// While uid is 0 the opening has not been played yet; saves is the number of the folder in
    /// use, and 0 is the one to copy from.
    /// </summary>
    int uid, saves;

    /// <summary>
    /// Prepare empties all of these, so a kind of payment missing here would leave the pupil with
    /// whatever the new game gave him.
    /// </summary>
    static readonly PropsType[] purse =
    [
        PropsType.Gold, PropsType.Gem, PropsType.SkillTicket, PropsType.PetTicket, PropsType.MagicGearTicket, PropsType.RelicCoin, PropsType.Pickaxe, PropsType.GemKey,
        PropsType.GoldKey, PropsType.RelicKey, PropsType.TraitKey, PropsType.FlowerUncommon, PropsType.Seed,
    ];

    /// <summary>
    /// Reads its own tables, since the list of cases is needed before a game has set TableMgr.
    /// </summary>
    public static TheoryData<int> Lessons => [.. Field.Rows().ToTables().TbGuide.DataList.Where(guide => !guide.IsWeak && guide.Id != First).Select(guide => guide.Id)];

    /// <summary>Whoever has nothing for it is left alone, and whoever has plenty comes to its end, however much of it he has done before.</summary>
    [Theory, MemberData(nameof(Lessons))]
    public void NoStepHoldsAnybody(int lesson)
    {
        Play(lesson, hasPlenty: false, 0);
        // The strict one of the three: only with plenty and no steps ahead must the lesson be both
        // shown and over.
        Play(lesson, hasPlenty: true, 0);
        Play(lesson, hasPlenty: true, Curious.Everything);
    }

    [Theory, MemberData(nameof(Lessons)), Trait("Kind", "slow")]
    public void NorWhoHasDoneSomeOfThem(int lesson)
    {
        // Steps reads TableMgr.Tables, and no game has been started yet that could have set them.
        TableMgr.Use(Field.Rows().ToTables());
        // A lesson of four steps is played with 3, 2 and 1 steps ahead; none and all are covered
        // by NoStepHoldsAnybody.
        for (var ahead = Steps(lesson).Count() - 1; ahead > 0; ahead--) Play(lesson, hasPlenty: true, ahead);
    }

    /// <param name="ahead">So many steps he does by himself before the lesson begins.</param>
    void Play(int lesson, bool hasPlenty, int ahead)
    {
        using var game = Begin(lesson, hasPlenty);
        var player = new Curious(game) { IsPupil = true, StepsAhead = _ => ahead };
        Follow(game, player, lesson, 60, () => false);
        var seen = player.Lessons.Seen.Contains(lesson);
        output.WriteLine($"{(hasPlenty ? "plenty" : "nothing")}, {ahead} steps ahead: {(seen ? "shown" : "not shown")}, {(IsOver(lesson) ? "over" : "not over")}");
        // Holds for everybody: a lesson may stay away from who can't pay for it or has done it
        // already, but it must not keep him in its grip.
        Assert.False(GuideMgr.Inst.IsMainGuiding);
        if (hasPlenty && ahead == 0) Assert.True(seen && IsOver(lesson), FirstMinutesTests.Describe());
    }

    /// <summary>While he listens to the cat, Auto merges a piece of a new rarity.</summary>
    [Fact]
    public void NoPieceEndsALesson()
    {
        var level = 0;
        using var game = Begin(Gear, hasPlenty: true, player =>
        {
            var pieces = TableMgr.Tables.TbEquipment;
            // Stops at the lowest level whose rarity differs from the one below. If levels 1 to 4
            // share a rarity and 5 has the next, level is 5 and two pieces of level 4 go on the
            // board.
            for (level = 2; pieces.Get(EquipmentType.Weapon, level)!.Rarity == pieces.Get(EquipmentType.Weapon, level - 1)!.Rarity;) level++;
            var board = player.Data.CombineData.Packets[(int)EquipmentType.Weapon];
            (board.Cells[0], board.Cells[1], board.UsingIndex) = (level - 1, level - 1, 0);
        });
        DataMgr.Inst.SwitchAutoCombine(true);
        // The merge has to fall into an open lesson, so the first step must be on the screen
        // before it is sent.
        game.Until(() => UniWindowHelper.GetWindow<UIGuide>() is { IsOpen: true, IsCreated: true, Comps.mUEPShowArea.Node.IsActive: true }, "the first step");
        CombineDropEvent.SendEventMessage(EquipmentType.Weapon, 0, 1);
        game.Wait(2);
        // Without this the test could pass although nothing was merged.
        Assert.Equal(level, DataMgr.Inst.GetUsingEquipmentLevel(EquipmentType.Weapon));
        Follow(game, new Curious(game) { IsPupil = true }, Gear, 60, () => false);
        Assert.True(IsOver(Gear) && HasLearnt(Gear), FirstMinutesTests.Describe());
    }

    /// <summary>Who closes the game while the cat tells of the bomb, before the market's workers are out of their boxes, and between a summons and the hero's page.</summary>
    [Theory, InlineData(Bomb, 11303), InlineData(Market, 2105), InlineData(Market, 2106), InlineData(Skills, 1105), InlineData(Gear, 1605)]
    public void WhoLeavesInTheMiddleHearsTheRest(int lesson, int step) => CutOff(lesson, step);

    [Theory, MemberData(nameof(Lessons)), Trait("Kind", "slow")]
    public void EachLessonGoesOnWhereverItWasCutOff(int lesson)
    {
        TableMgr.Use(Field.Rows().ToTables());
        foreach (var step in Steps(lesson).Select(step => step.Id).ToList()) CutOff(lesson, step);
    }

    /// <summary>
    /// Plays until the step begins, closes the game there, and goes on with the same save later. A
    /// step that doesn't begin passes with a note, as the lesson had no need of it.
    /// </summary>
    void CutOff(int lesson, int step)
    {
        var wasSeen = false;
        using (var game = Begin(lesson, hasPlenty: true))
        {
            var events = new EventGroup();
            // Once true it stays true, so later steps don't wipe it out before Follow asks.
            events.AddListener<GuideStepStartEvent>(e => wasSeen |= e.GuideStepId == step);
            Follow(game, new Curious(game) { IsPupil = true }, lesson, 60, () => wasSeen);
            events.Clear();
            game.Close(() => { });
        }
        if (!wasSeen)
        {
            output.WriteLine($"{step} is not needed");
            return;
        }
        // A night later something else may greet him where the lesson goes on.
        now = now.AddHours(13);
        // Start leaves saves as it is, so this opens the save that was just closed; Begin would
        // give him a fresh one.
        using var again = Start();
        // First he takes what is there to be taken, and the next task is another.
        if (AssignmentService.Inst.GetAssignment(out _, out var isComplete, out _) && isComplete) again.Tap(UniWindowHelper.GetWindow<UIMain>()!.Comps.mBtnAssignment.Node);
        Follow(again, new Curious(again) { IsPupil = true }, lesson, 60, () => false);
        // What was only to be shown, or has been taken since, needs no cat any more.
        var isFree = IsOver(lesson) || GuideMgr.Inst.IsMainGuidesOver;
        output.WriteLine($"cut off at {step}: {(IsOver(lesson) ? "over" : "nothing left")}");
        // Being free is not enough: a lesson that vanished without its deed done would be free as
        // well. HasLearnt says yes to lessons it has no check for.
        Assert.True(isFree && HasLearnt(lesson), $"cut off at {step}\n{FirstMinutesTests.Describe()}");
    }

    /// <summary>What the lesson was about has been done.</summary>
    static bool HasLearnt(int lesson) => lesson switch
    {
        Skills => DataMgr.Inst.Skills.Using.Any(id => id > 0),
        Pets => DataMgr.Inst.Pets.Using.Any(id => id > 0),
        Gear => DataMgr.Inst.Weapons.UsingId > 0,
        Relics => DataMgr.Inst.GetUsingRelicId((int)RelicClass.Stone) > 0,
        Market => DataMgr.Inst.GetMarketStart() == 3,
        _ => true,
    };

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>Of the game that is played now.</summary>
    string Save => Path.Combine(folder, $"{saves}");

    WholeGame Start() => WholeGame.Start(Save, now, FirstMinutesTests.Enter);

    /// <summary>The game of somebody who is due the lesson. Each begins with the same save.</summary>
    WholeGame Begin(int lesson, bool hasPlenty, Action<Player>? prepare = null)
    {
        // True on the first call only. The game must be closed before its files are copied below,
        // and uid is kept because each copy holds the same player.
        if (uid == 0)
        {
            using var first = Start();
            first.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
            uid = first.Player.Uid;
            first.Close(() => { });
        }
        var fresh = Path.Combine(folder, "0");
        // Raised before copying, because Save is made from it. Folder 0 is not played again after
        // this, and the new folder is empty, which File.Copy needs as it doesn't overwrite.
        saves++;
        foreach (var file in Directory.GetFiles(fresh, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(Save, Path.GetRelativePath(fresh, file));
            // Only files are listed, so the folders above them, Save included, are made here.
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        now = now.AddHours(12);
        return WholeGame.Start(Save, now, game =>
        {
            // The player is changed before Enter, so that the game he enters is already the
            // prepared one.
            game.World.Do(game.World.Find(uid)!, call =>
            {
                Prepare(call.Player, lesson, hasPlenty);
                prepare?.Invoke(call.Player);
            });
            FirstMinutesTests.Enter(game);
        });
    }

    /// <summary>
    /// Running out of time is no failure here; whoever calls must check IsOver or what he waited
    /// for. Faults of the lesson watch do fail at once.
    /// </summary>
    static void Follow(WholeGame game, Curious player, int lesson, double seconds, Func<bool> isEnough)
    {
        for (var end = Time.UnscaledNow + seconds; Time.UnscaledNow < end && !isEnough() && !IsOver(lesson); player.Play(0.1))
            // This one begins with a touch.
            if (lesson == Bomb && UniWindowHelper.CheckTopWindowName<UIMainCombine>() && !GuideMgr.Inst.IsMainGuiding && UniWindowHelper.GetWindow<UIMain>()!.Comps.mOBtnSceneMiddle.Node is { IsActive: true } bomb) game.Tap(bomb);
        // The watch is ended before its faults are read.
        player.Lessons.End();
        Assert.Empty(player.Lessons.Faults);
    }

    /// <summary>
    /// Being noted as done doesn't suffice while a main lesson still runs.
    /// </summary>
    static bool IsOver(int lesson) => DataMgr.Inst.Data.DoneGuides.Contains(lesson) && !GuideMgr.Inst.IsMainGuiding;

    /// <summary>Somebody who has just come there, knows all other lessons, and is due this one.</summary>
    static void Prepare(Player player, int lesson, bool hasPlenty)
    {
        var (data, guide) = (player.Data, TableMgr.Tables.TbGuide.Get(lesson));
        // The first task that any step insists on, or null if none does.
        var task = Find(Steps(lesson).SelectMany(step => step.Conditions), (int)GuideConditionType.TaskIs);
        var passed = Find(guide.Triggers, (int)GuideTriggerType.StagePassed) ?? (lesson == Bomb ? MainLine.StageOf(SystemUnLockType.CatBomb) : null);
        var last = Find(guide.Conditions, (int)GuideConditionType.TaskIdBelow);
        var stages = TableMgr.Tables.TbMainStage.DataList;
        // A stage named by the lesson wins. Otherwise, if stages 1, 2 and 3 stand at tasks 10, 20
        // and 30, a lesson asking for task 20 gets stage 3, the first beyond it, and one for tasks
        // below 30 gets stage 2, the last before it. A lesson with none of the three would leave
        // TakeWhile empty, and Last throws.
        var stage = passed ?? (task is { } asks ? stages.Find(row => MainLine.TaskAt(row.Id) > asks)! : stages.TakeWhile(row => MainLine.TaskAt(row.Id) < last).Last()).Id;
        (data.StageData.MaxPassedStageIds[(int)StageType.Main], data.StageData.CurMainStageId, data.StageData.CurMainInLoop) = (stage, stage + 1, lesson == Boss);
        // The task a step asks for comes before the one that belongs to the stage, or its
        // condition would not be met.
        data.AssignmentData = new() { CurId = task ?? MainLine.TaskAt(stage) };
        var guides = data.PlayerData.GuideData = new();
        // With all others done, no other lesson can come in between.
        guides.DoneGuides.Add(TableMgr.Tables.TbGuide.DataList.Select(row => row.Id).Where(id => id != lesson));
        // The bomb's lesson is not put among those under way, since Follow begins it with a touch.
        if (lesson != Bomb) guides.DoingGuides.Add(lesson);
        foreach (var type in purse)
            foreach (var item in TableMgr.Tables.TbProps.DataList.Where(item => item.Type == type))
            {
                // Paid down to nothing in both cases, so what the opening gave him doesn't blur
                // the difference between nothing and plenty.
                player.Bag.Pay(item.Id, player.Bag.Count(item.Id));
                if (hasPlenty) player.Bag.Add(item.Id, 5000);
            }
    }

    /// <summary>
    /// Only the first config of the type counts, and its first parameter must be a whole number.
    /// Null means there is none, which Prepare uses to fall back.
    /// </summary>
    static int? Find(IEnumerable<GuideConfig> configs, int type) =>
        configs.FirstOrDefault(config => config.Type == type) is { } found ? int.Parse(found.Params[0], CultureInfo.InvariantCulture) : null;

    /// <summary>
    /// Goes from FirstStep along NextId until 0. It is lazy and reads the tables while being
    /// walked, so a caller that starts games in between should list the steps first.
    /// </summary>
    static IEnumerable<CfgGuideStep> Steps(int lesson)
    {
        for (var id = TableMgr.Tables.TbGuide.Get(lesson).FirstStep; id != 0;)
        {
            var step = TableMgr.Tables.TbGuideStep.Get(id);
            yield return step;
            id = step.NextId;
        }
    }
}
