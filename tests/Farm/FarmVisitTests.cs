using Halvost.Tests.Home;

namespace Halvost.Tests.Farm;

/// <summary>The farm played by pointer events alone, in the whole game.</summary>
public sealed class FarmVisitTests(ITestOutputHelper output)
{
    const int firstSeed = 10001;

    static int Stage => MainLine.StageOf(SystemUnLockType.FlowerRoom) + 1;

    WholeGame game = null!;

    static T? Window<T>() where T : UIWindow => UniWindowHelper.GetWindow<T>() is { IsOpen: true, IsCreated: true } window ? window : null;

    static FarmData Own => FarmService.Inst.Data;
    static NeighborData There => FarmService.Inst.CurrentVisit!;
    static int Self => UserService.Inst.PlayerData.BaseData.PlayerUid;

    T Opened<T>() where T : UIWindow
    {
        game.Until(() => Window<T>() is not null, typeof(T).Name, 20);
        game.Wait(0.4);
        return Window<T>()!;
    }

    void Gone<T>() where T : UIWindow => game.Until(() => Window<T>() is null, $"{typeof(T).Name} closed", 20);

    /// <summary>By the key, which clicks the cross.</summary>
    void Shut<T>() where T : UIWindow
    {
        game.Wait(0.5);
        Input.Push(new(InputKind.KeyDown, Key: Key.Escape));
        Gone<T>();
    }

    UIFarmPlantInfo Plant(int land)
    {
        game.Tap(Opened<UIFarm>().Comps.mItemPotCompsPotList[land - 1].mBtnPotClick.Node);
        return Opened<UIFarmPlantInfo>();
    }

    /// <summary>Walks from farm to farm until one has what he looks for.</summary>
    int Find(Func<LandData, bool> wanted)
    {
        for (var list = 0; list < 5; list++)
        {
            game.Tap(Opened<UIFarm>().Comps.mBtnVisit.Node);
            var visit = Opened<UIFarmVisit>();
            if (list > 0)
            {
                game.Tap(visit.Comps.mBtnRefreshFree.Node);
                game.Wait(0.3);
            }
            var row = FarmService.Inst.NeighborDatas.FindIndex(farm => farm.FarmModule.LandData.Any(wanted));
            game.Tap(row >= 0 ? visit.Comps.mNeighborCompsNeighborInfoList[row].mBtnGoVisit.Node : visit.Root.FindDeep("Close")!);
            Gone<UIFarmVisit>();
            game.Wait(0.5);
            if (row >= 0) return There.FarmModule.LandData.First(wanted).LandId;
        }
        throw new InvalidOperationException("nobody has that");
    }

    static int Flowers => new[] { PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.FlowerMythic }.Sum(flower => (int)DataMgr.Inst.GetPropsNum(flower));

    [Theory, InlineData("en")]
    public void AVisitWithEverythingThatCanBeDone(string language)
    {
        var folder = Directory.CreateTempSubdirectory("farm").FullName;
        var now = new DateTime(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc);
        int uid;
        using (game = new WholeGame(folder, now, language))
        {
            FirstMinutesTests.Enter(game);
            uid = game.Player.Uid;
            game.Close(() => { });
        }
        using (game = new WholeGame(folder, now.AddHours(1), language, WholeGame.Pictures($"farm-visit-{language}")))
        {
            game.World.Do(game.World.Find(uid)!, call => Equip(call.Player));
            FirstMinutesTests.Enter(game);
            game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
            game.CloseGreetings();
            var start = Time.UnscaledNow;
            FarmService.Inst.EnterFarm();
            var farm = Opened<UIFarm>();
            game.Save("farm");

            // Free seeds, and into the first pot with one.
            game.Tap(farm.Comps.mBtnFlowShop.Node);
            game.Tap(Opened<UIFarmMall>().Comps.mItemShopDayPackageCompsDayItems[0].mShopBuyBtnCompsBuy.mBtnBuy.Node);
            game.Until(() => DataMgr.Inst.GetPropsNum(PropsType.Seed, firstSeed) >= 12, "free seeds");
            game.Save("seeds");
            game.Wait(1.5);
            game.Tap(Opened<UICommGet>().Comps.mBtngetReward.Node);
            Gone<UICommGet>();
            game.Wait(1);
            game.Tap(Opened<UIFarmMall>().Comps.mBtnClose.Node);
            Gone<UIFarmMall>();
            game.Tap(farm.Comps.mItemPotCompsPotList[0].mBtnPotClick.Node);
            game.Tap(Opened<UIFarmPlantAndSeed>().Comps.mBtnPlant.Node);
            game.Until(() => Own.LandData[0].LandState == LandState.Grow, "a plant");
            game.Wait(0.4);
            game.Save("planted");
            game.Wait(1.2);
            // Sown once, all pots are, as far as the seeds go.
            Assert.True(Own.LandData.All(land => land.LandState != LandState.Empty) || !DataMgr.Inst.IsOwnSeed());

            game.Tap(Plant(1).Comps.mBtnFertilize.Node);
            var feed = Opened<UIFarmFertilize>();
            game.Tap(feed.Comps.mBtnAddPlus.Node);
            game.Tap(feed.Comps.mBtnFertilize.Node);
            game.Until(() => Own.LandData[0].LandState == LandState.Mature, "a ripe plant");
            game.Wait(1.5);
            game.Save("ripe");
            var (ripe, before) = (Plant(1).Comps, Flowers);
            var promised = ripe.mRewardPropCompsFlowerList.Where(cell => cell.Root.ActiveSelf).Sum(cell => int.Parse(cell.mTmpNum.Value, CultureInfo.InvariantCulture));
            game.Tap(ripe.mBtnHarvest.Node);
            var harvest = Opened<UIFarmHarvest>();
            Assert.Equal(before + promised, Flowers);
            game.Wait(1);
            game.Save("harvest");
            game.Tap(harvest.Comps.mBtnHarvest.Node);
            game.Until(() => Own.LandData[0].LandState == LandState.Empty, "an empty pot");

            // A guard, before there is somebody to chase.
            game.Tap(farm.Comps.mBtnPet.Node);
            game.Tap(Opened<UIFarmPet>().Comps.mBtnUse.Node);
            game.Until(() => Own.PetId > 0, "a guard");
            game.Save("guard");
            Shut<UIFarmPet>();

            var land = Find(one => one.LandState == LandState.Grow && one.WaterEndTime < TimeHelper.GetTimeStamp() && one.GrowEndTime > TimeHelper.GetTimeStamp() + 60);
            game.Save("neighbour");
            game.Tap(Plant(land).Comps.mBtnWarteFree.Node);
            game.Until(() => Own.FreeWaterCnt == 1, "watered");
            game.Wait(0.5);
            game.Save("water");
            game.Wait(1);
            game.Tap(farm.Comps.mBtnFollow.Node);
            game.Until(() => Own.FollowsId.Count == 1, "followed");

            var tips = new List<string>();
            var events = new EventGroup();
            events.AddListener<ShowCommonTipsEvent>(tip => tips.Add(tip.Tips));
            // Some owners catch him.
            for (var turn = 0; turn < 5 && !Steal(); turn++) Shut<UIFarmPlantInfo>();
            Opened<UIFarmHarvest>();
            Assert.Equal([Self], There.FarmModule.LandData[land - 1].ThiefPlayerIds);
            game.Wait(1);
            game.Save("loot");
            game.TapAnywhere();
            Gone<UIFarmHarvest>();
            game.Wait(1);
            Assert.Empty(tips);
            events.Clear();
            game.Save("stolen");
            Shut<UIFarmPlantInfo>();

            var (won, fought) = (false, new HashSet<int>());
            for (var fight = 0; fight < 4 && !won; fight++)
            {
                land = Find(one => one.LandState == LandState.Stealing && one.OccupyPlayerId != Self && !fought.Contains(one.OccupyPlayerId));
                fought.Add(There.FarmModule.LandData[land - 1].OccupyPlayerId);
                game.Tap(Plant(land).Comps.mBtnFight.Node);
                Opened<UIFarmPvp>();
                game.Wait(3);
                game.Save("duel");
                var result = Opened<UIFarmPvpResult>(40);
                game.Wait(1.2);
                game.Save("result");
                won = result.Comps.mTransWin.IsActive;
                game.Tap(won ? result.Comps.mBtnWin.Node : result.Comps.mBtnFail.Node);
                game.Wait(1);
                if (won) game.Until(() => There.FarmModule.LandData[land - 1].LandState == LandState.Mature, "a thief who is gone");
                if (Window<UIFarmPlantInfo>() is { } info) game.Tap(info.Root.FindDeep("Close")!);
                game.Wait(0.5);
            }
            Assert.True(won, "every duel was lost");
            Assert.True(Halvost.Battle.BattleMgr.Inst.Duel is null, "the main battle goes on");
            game.Save("end");
            output.WriteLine($"{Time.UnscaledNow - start:0} seconds");
            Assert.True(Time.UnscaledNow - start < 900);

            bool Steal()
            {
                land = Find(one => one.LandState == LandState.Mature && one.ThiefPlayerIds.Count == 0);
                game.Tap(Plant(land).Comps.mBtnSteal.Node);
                game.Until(() => Own.ThiefData[0].TargetId > 0, "a thief on his way");
                game.Wait(0.5);
                game.Save("thief");
                // He is done while both the farm and the plot are looked at: they ask for his loot once.
                tips.Clear();
                var end = (int)TimeHelper.GetTimeStamp() + 3;
                game.World.Do(game.World.Find(uid)!, call => call.Player.Data.FarmData.ThiefData[0].StealEndTime = end);
                Own.ThiefData[0].StealEndTime = There.FarmModule.LandData[land - 1].StealEndTime = end;
                game.Until(() => Own.ThiefData[0].TargetId == 0, "a thief at home");
                game.Wait(0.5);
                return Window<UIFarmHarvest>() is not null;
            }
        }
        Directory.Delete(folder, true);
    }

    /// <summary>The first seeds, and the cat shows where they belong.</summary>
    [Fact]
    public void TheFirstSeedsLeadToTheFirstPot()
    {
        const int lesson = 30, square = 3;
        var folder = Directory.CreateTempSubdirectory("flowers").FullName;
        var now = new DateTime(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc);
        int uid;
        using (game = new WholeGame(folder, now, "en"))
        {
            FirstMinutesTests.Enter(game);
            uid = game.Player.Uid;
            game.Close(() => { });
        }
        using (game = new WholeGame(folder, now.AddHours(1), "en", WholeGame.Pictures("farm-lesson")))
        {
            game.World.Do(game.World.Find(uid)!, call =>
            {
                Equip(call.Player);
                call.Player.Data.PlayerData.GuideData.DoneGuides.Remove(lesson);
                call.Player.Data.AssignmentData = new() { CurId = MainLine.TaskAt(Stage) };
            });
            FirstMinutesTests.Enter(game);
            game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
            game.CloseGreetings();
            game.World.Do(game.World.Find(uid)!, call => call.PushAfter(new S2CMsgPropsDatUpdate { DropDatas = { call.Player.Bag.Add(PropsType.Seed, 3, firstSeed).Gains } }, call.Player));
            Guided(() => Window<UISquare>() is not null, () =>
            {
                OpenMainTabUIEvent.SendEventMessage(square);
                return null;
            });
            Guided(() => Window<UIFarm>() is not null, () => Window<UISquare>()!.Comps.mBtnFarm.Node);
            Guided(() => Window<UIFarmPlantAndSeed>() is not null, () => Window<UIFarm>()!.Comps.mItemPotCompsPotList[0].mBtnPotClick.Node);
            Guided(() => Own.LandData[0].LandState == LandState.Grow, () => Window<UIFarmPlantAndSeed>()?.Comps.mBtnPlant.Node);
            game.Until(() => DataMgr.Inst.Data.DoneGuides.Contains(lesson), "the end of the lesson", 40);
            game.Save("end");
        }
        Directory.Delete(folder, true);
    }

    /// <summary>Waits for the hand, and does what it shows.</summary>
    void Guided(Func<bool> isDone, Func<Node?> target)
    {
        game.Until(() => UniWindowHelper.GetWindow<UIGuide>() is { IsOpen: true }, "the cat", 20);
        game.Wait(1.2);
        game.Save("hand");
        game.Until(isDone, "what the hand shows", 30, () =>
        {
            if (target() is { } node) game.Tap(node);
            game.Wait(0.5);
        });
        game.Wait(0.5);
    }

    T Opened<T>(double seconds) where T : UIWindow
    {
        game.Until(() => Window<T>() is not null, typeof(T).Name, seconds);
        return Window<T>()!;
    }

    /// <summary>As strong as others who have come so far.</summary>
    static void Equip(Player player)
    {
        var (data, model) = (player.Data, player.World.Population.Of(player.ServerId).MinBy(citizen => Math.Abs(citizen.Stage - Stage))!.Data.Clone());
        data.StageData.MaxPassedStageIds[(int)StageType.Main] = Stage;
        data.StageData.CurMainStageId = Stage + 1;
        (data.CombineData, data.EquipmentEnhanceData, data.SkillData, data.PetData, data.MagicPropsData, data.RoleData) = (model.CombineData, model.EquipmentEnhanceData, model.SkillData, model.PetData, model.MagicPropsData, model.RoleData);
        // Against thieves of any strength.
        foreach (var pet in data.PetData.PetsLevel.Keys.ToList()) data.PetData.PetsLevel[pet] = 200;
        data.PlayerData.GuideData.DoneGuides.Clear();
        data.PlayerData.GuideData.DoneGuides.Add(TableMgr.Tables.TbGuide.DataList.Select(guide => guide.Id));
        player.Bag.Add(PropsType.Fertilizer, 4);
    }
}
