namespace Halvost.UI;

/// <summary>The farm on the screen: the player's own, or one that he visits (<see cref="FarmService.CurrentVisit"/>).</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed partial class UIFarm : UIWindow<UIFarmComps>, IPurse
{
    const int firstVisits = 5;

    double sinceTick;
    int shownGuard;

    static FarmService Service => FarmService.Inst;
    NeighborData Visit => Service.CurrentVisit ?? Service.Own;
    PlayerInfo Owner => Visit.PlayerInfo;

    public override IReadOnlyList<Button> WaysOut => [Comps.mBtnReturnToSelf];

    protected override void OnCreate()
    {
        for (var i = 0; i < Comps.mItemPotCompsPotList.Count; i++)
        {
            var index = i;
            Comps.mItemPotCompsPotList[i].mBtnPotClick.onClick = () => OnPotClicked(index);
        }
        CreateThieves();
        CreateLevels();
        Comps.mBtnFlowShop.onClick = () => UniWindowHelper.OpenWindowAsync<UIFarmMall>();
        Comps.mBtnFlowRank.onClick = () => UniWindowHelper.OpenWindowAsync<UIFarmRankReward>();
        Comps.mBtnPet.onClick = () =>
        {
            if (Service.IsAtHome) UniWindowHelper.OpenWindowAsync<UIFarmPet>();
        };
        Comps.mBtnVisit.onClick = () => GoOut().Forget();
        Comps.mBtnFollow.IsSwitch = true;
        Comps.mBtnFollow.onClick = () => Service.RequestFollow(Owner.PlayerUid, !Service.HasFollow(Owner.PlayerUid)).Forget();
        Comps.mBtnReturnToSelf.onClick = Service.VisitSelfFarm;
        Comps.mBtnExit.onClick = Close;
        Comps.mBtnFertilizerPanel.Tells(PropsType.Fertilizer);
        Comps.mBtnVipBuff1.Tells(PropsType.FarmVipSpeedThief);
        Comps.mBtnVipBuff2.Tells(PropsType.FarmVipGuard);
        UIButtonSuper[] seeds = [Comps.mBtnSeedCnt1, Comps.mBtnSeedCnt2, Comps.mBtnSeedCnt3];
        for (var i = 0; i < seeds.Length; i++) seeds[i].Tells(TableMgr.Tables.TbProps.Get(PropsType.Seed, TableMgr.Tables.TbSeed.DataList[i].Id)!.Id);
        Comps.mBtnFlowerCnt1.Tells(PropsType.FlowerUncommon);
        Comps.mBtnFlowerCnt2.Tells(PropsType.FlowerEpic);
        Comps.mBtnFlowerCnt3.Tells(PropsType.FlowerMythic);
    }

    protected override void OnRefresh()
    {
        this.BindRedDot(RedDotMgr.FarmShop, Comps.mRedPointCompsItemRedPointShop);
        this.BindRedDot(RedDotMgr.FarmVisitFree, Comps.mRedPointCompsItemVisit);
        Listen<UIResNumUpdateEvent>(e =>
        {
            ShowCounts();
            // Empty pots tell whether there is something to sow.
            if (e.Type == PropsType.Seed) DrawPots();
        });
        Listen<FarmChangeEvent>(_ => Draw());
        Listen<FarmVisitEvent>(_ => Arrive());
        Arrive();
    }

    protected override void OnClose() => playing.Clear();

    void Arrive()
    {
        playing.Clear();
        calm.Clear();
        shownGuard = -1;
        Comps.mTransThief.SetActive(false);
        Comps.mTransHouseLevel.SetActive(false);
        Draw();
        RefreshPet();
    }

    /// <summary>Everything but what is being played.</summary>
    void Draw()
    {
        var isOwn = Service.IsAtHome;
        Comps.mBtnExit.Node.SetActive(isOwn);
        Comps.mBtnInfo.Node.SetActive(isOwn);
        Comps.mTransLeft.SetActive(isOwn);
        Comps.mTransResPanel.SetActive(isOwn);
        Comps.mTransGuest.SetActive(!isOwn);
        Comps.mBtnReturnToSelf.Node.SetActive(!isOwn);
        Comps.mTmpFollow.Value = L10nHelper.Text(Service.HasFollow(Owner.PlayerUid) ? TextId.Following : TextId.Follow);
        DrawPots();
        UIHelper.RefreshShowHead(Comps.mPlayerHeadCompsItemPlayerHead, Owner.HeadId, Owner.HeadBoxId);
        Comps.mTmpFarmName.Value = Text.Escape(L10nHelper.Text(TextId.FarmOf, NameOf(Owner)));
        ShowCounts();
        DrawThieves();
        if (isOwn && shownGuard != Service.Data.PetId) RefreshPet();
    }

    void DrawPots()
    {
        for (var i = 0; i < Comps.mItemPotCompsPotList.Count; i++)
        {
            Comps.mItemPotCompsPotList[i].Root.SetActive(i < Visit.FarmModule.LandData.Count);
            if (i < Visit.FarmModule.LandData.Count) DrawPot(i);
        }
    }

    void DrawPot(int index)
    {
        if (playing.Contains(index)) return;
        var land = Visit.FarmModule.LandData[index];
        Plots.Check(land, TimeHelper.GetTimeStamp());
        Comps.mItemPotCompsPotList[index].Show(land, Service.IsAtHome);
        // Of a farm that was on the screen before, what is new is seen to come.
        var isRobbed = land.LandState == LandState.Stealing;
        if (isRobbed && calm.Remove(index)) ThiefComes(index);
        else if (!isRobbed) calm.Add(index);
    }

    public static string NameOf(PlayerInfo player) => player.NickName.Length > 0 ? player.NickName : $"{L10nHelper.GetLanguage(TextId.Player)}{player.PlayerUid}";

    void ShowCounts()
    {
        var (store, seeds) = (DataMgr.Inst, TableMgr.Tables.TbSeed.DataList);
        Text[] seedCounts = [Comps.mTmpSeedCnt1, Comps.mTmpSeedCnt2, Comps.mTmpSeedCnt3];
        for (var i = 0; i < seedCounts.Length; i++) seedCounts[i].Value = Amounts.Of(PropsType.Seed, store.GetUIPropsNum(PropsType.Seed, seeds[i].Id));
        Comps.mTmpFlowerCnt1.Value = Amounts.Of(PropsType.FlowerUncommon, store.GetUIPropsNum(PropsType.FlowerUncommon));
        Comps.mTmpFlowerCnt2.Value = Amounts.Of(PropsType.FlowerEpic, store.GetUIPropsNum(PropsType.FlowerEpic));
        Comps.mTmpFlowerCnt3.Value = Amounts.Of(PropsType.FlowerMythic, store.GetUIPropsNum(PropsType.FlowerMythic));
        Comps.mTmpFertilizerCnt.Value = Amounts.Of(PropsType.Fertilizer, store.GetUIPropsNum(PropsType.Fertilizer));
        Comps.mTransBuff1Lock.SetActive(store.GetPropsNum(PropsType.FarmVipSpeedThief).IsZero);
        Comps.mTransBuff2Lock.SetActive(store.GetPropsNum(PropsType.FarmVipGuard).IsZero);

        var house = TableMgr.Tables.TbGreenHouseLevel.GetByExp(Service.IsAtHome ? (int)store.GetPropsNum(PropsType.GreenHouseExp) : Visit.FarmModule.FarmExp, out var exp);
        Comps.mTmpHouseLevel.Value = Amounts.Level(house.Level);
        var isTop = house.Level == TableMgr.Tables.TbGreenHouseLevel.DataList[^1].Level;
        Comps.mTmpFarmLevel.Value = isTop ? L10nHelper.Text(TextId.TopLevel) : $"{exp:N0}/{house.Exp:N0}";
        Comps.mSliderFarmLevel.Value = isTop ? 1 : exp / (float)house.Exp;
    }

    /// <summary>The guard of the farm on the screen; the world knows him best.</summary>
    public void RefreshPet() => ShowPet().Forget();

    async Task ShowPet()
    {
        var (farm, isOwn) = (Visit, Service.IsAtHome);
        if (isOwn) shownGuard = Service.Data.PetId;
        Comps.mPetStageCompsItemPetStage.Root.SetActive(false);
        Comps.mTransNoPet.SetActive(isOwn && shownGuard == 0);
        var (_, reply) = await Service.RequestDeportationStart(Owner.PlayerUid);
        if (!IsOpen || farm.PlayerInfo.PlayerUid != Owner.PlayerUid || reply is not { PetId: > 0 }) return;
        Comps.mPetStageCompsItemPetStage.Root.SetActive(true);
        Comps.mPetStageCompsItemPetStage.Show(reply.PetId, DataMgr.Inst.GetPetFightPower(reply.PetId, reply.PetLevel, reply.Stats));
    }

    protected override void OnUpdate()
    {
        const double tick = 1;
        if ((sinceTick += Time.DeltaTime) < tick) return;
        sinceTick %= tick;
        Tick();
    }

    void Tick()
    {
        var lands = Visit.FarmModule.LandData;
        for (var i = 0; i < lands.Count && i < Comps.mItemPotCompsPotList.Count; i++)
        {
            if (lands[i].LandState is not (LandState.Grow or LandState.Stealing) || playing.Contains(i)) continue;
            if (ItemPotComps.TimeOf(lands[i]).Left > 0) Comps.mItemPotCompsPotList[i].ShowTime(lands[i]);
            else
            {
                Collect(Owner.PlayerUid, lands[i]);
                DrawPot(i);
            }
        }
        TickThieves();
    }

    /// <summary>Whatever window sees it first takes the loot of the player's thief who is done.</summary>
    internal static void Collect(int owner, LandData land)
    {
        if (land.LandState == LandState.Stealing && land.OccupyPlayerId == UserService.Inst.PlayerData.BaseData.PlayerUid && Service.GetThiefInSteal(owner, land.LandId) is > 0 and var thief) TakeLoot(thief).Forget();
    }

    internal static async Task TakeLoot(int thief)
    {
        if (await Service.RequestSteal(thief) is { } loot) _ = UniWindowHelper.OpenWindowAsync(new UIFarmHarvest.Args(loot.DropDatas, loot.VipDropDatas, true));
    }

    void OnPotClicked(int index)
    {
        if (playing.Contains(index)) return;
        var land = Visit.FarmModule.LandData[index];
        if (land.LandState == LandState.Locked)
        {
            if (Service.IsAtHome) UniWindowHelper.OpenWindowAsync(new UIFarmMall.Args(UIFarmMall.Club));
        }
        else if (land.LandState == LandState.Empty)
        {
            if (Service.IsAtHome) UniWindowHelper.OpenWindowAsync(new UIFarmPlantAndSeed.Args(index));
        }
        else UniWindowHelper.OpenWindowAsync(new UIFarmPlantInfo.Args(Owner.PlayerUid, land.LandId));
    }

    async Task GoOut()
    {
        var known = Service.Data.NeighborsId;
        if ((await Service.RequestNeighborsData(known.Count > 0 ? known.Count : firstVisits, [.. known], true)).Ok) _ = UniWindowHelper.OpenWindowAsync<UIFarmVisit>();
    }
}
