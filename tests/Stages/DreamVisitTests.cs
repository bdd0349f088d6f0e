using Halvost.Tests.Home;

namespace Halvost.Tests.Stages;

/// <summary>Dreamland and the traits open together: the first run brings the flowers for the first line.</summary>
[Trait("Long", "")]
public sealed class DreamVisitTests : IDisposable
{
    const int DreamLesson = 23, TraitLesson = 24;

    readonly string folder = Directory.CreateTempSubdirectory("dream-visit").FullName;
    WholeGame game = null!;

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>Puts the player before stage 61, armed well enough to pass it.</summary>
    static void Move(Player player)
    {
        var data = player.Data;
        (data.StageData.CurMainStageId, data.StageData.MaxPassedStageIds[(int)StageType.Main]) = (61, 60);
        data.AssignmentData = new() { CurId = MainLine.TaskAt(60) };
        data.PlayerData.GuideData.DoneGuides.Add(TableMgr.Tables.TbGuide.DataList.Select(guide => guide.Id).Where(id => id is not (DreamLesson or TraitLesson)));
        // All but the traits, which begin here.
        var traits = data.TraitData.Clone();
        player.World.Population.Arm(player, 90);
        data.TraitData = traits;
    }

    static bool IsThere<T>() where T : UIWindow => UniWindowHelper.GetWindow<T>() is { IsCreated: true };
    static MainTabTogComps Tab(int number) => UniWindowHelper.GetWindow<UIMainTab>()!.Comps.mMainTabTogCompsItem[number];
    static UICharacteristicComps Garden => UniWindowHelper.GetWindow<UICharacteristic>()!.Comps;

    /// <summary>Does what the lessons show.</summary>
    void PlayUntil(Func<bool> condition, double seconds)
    {
        var player = new Stranger(game);
        for (var end = Time.UnscaledNow + seconds; !condition(); player.Play(0.3)) Assert.True(Time.UnscaledNow < end, FirstMinutesTests.Describe());
    }

    static (string, string) Entry => (Garden.mItemCharacteristicEntryCompsCharacteristicEntryList[0].mTmpAddition.Value, $"{DataMgr.Inst.GetPropsNum(PropsType.FlowerUncommon)} {DataMgr.Inst.GetPropsNum(PropsType.FlowerUncommonExp)}");

    [Fact]
    public void TheFirstRunFillsTheFirstLine()
    {
        var start = new DateTime(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc);
        using (game = new(folder, start, "en"))
        {
            FirstMinutesTests.Enter(game);
            game.World.Do(game.Player, call => Move(call.Player));
            game.Close(() => { });
        }
        (string, string) kept;
        using (game = new(folder, start.AddMinutes(1), "en"))
        {
            FirstMinutesTests.Enter(game);
            PlayUntil(() => BattleMgr.Inst.Stage is TraitStage, 240);
            game.Until(IsThere<UITraitSettlement>, "the rewards", 90);
            game.Wait(3.5);
            var flowers = DataMgr.Inst.GetPropsNum(PropsType.FlowerUncommon);
            Assert.InRange((int)flowers, 14, 200);
            game.TapAnywhere();
            game.Until(() => !UniWindowHelper.HasWindow<UITraitSettlement>(), "the page");
            game.Wait(0.5);
            // The first visit took the only key.
            Assert.False(UniWindowHelper.HasWindow<UIDungeonInfo>());
            game.Tap(Tab(4).mBtnClose.Node);
            PlayUntil(() => DataMgr.Inst.Data.DoneGuides.Contains(TraitLesson), 60);
            Assert.Equal($"{flowers - 10} 10", Entry.Item2);
            game.Wait(1);
            Assert.Contains("+", Entry.Item1);

            game.Tap(Garden.mItemCharacteristicEntryCompsCharacteristicEntryList[0].mBtnChangeLock.Node);
            game.Until(() => TraitService.Inst.GetLockCnt(PropsType.FlowerUncommon) == 1, "the lock");
            kept = Entry;
            game.Tap(Garden.mBtnChange.Node);
            game.Wait(1);
            Assert.Equal(kept, Entry);
            game.Close(() => { });
        }
        using (game = new(folder, start.AddMinutes(9), "en"))
        {
            FirstMinutesTests.Enter(game);
            game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
            game.CloseGreetings();
            game.Tap(Tab(2).mBtnTab.Node);
            game.Until(IsThere<UISlimeTab>, "the hero");
            game.Wait(0.5);
            game.Tap(UniWindowHelper.GetWindow<UISlimeTab>()!.Comps.mCharacterTabCompsTabList[4].mBtnTab.Node);
            game.Until(IsThere<UICharacteristic>, "the garden");
            game.Wait(0.5);
            Assert.Equal(kept, Entry);
            Assert.Equal(1, TraitService.Inst.GetLockCnt(PropsType.FlowerUncommon));
        }
    }
}
