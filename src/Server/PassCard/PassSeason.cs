using System.Text.Json.Serialization;

namespace Halvost.Server;

/// <summary>
/// The pass of the season. Its tasks bring crystals, crystals bring levels, and levels bring rewards. At the end everything
/// is taken back, and the next season begins.
/// </summary>
sealed class PassSeason : TaskTable
{
    const int letterTitle = 5016001, letterText = 5016002;

    static readonly PropsType[] ofOneSeason = [PropsType.DragonCrystal, PropsType.PremiumPass, PropsType.PremiumPassPlus];

    static PassCardData Data(Player player) => player.Data.PassCardData;

    public static bool HasPass(Player player) => player.Bag.Count(PropsType.PremiumPass).Sign > 0 || player.Bag.Count(PropsType.PremiumPassPlus).Sign > 0;

    public static BigInteger Crystals(Player player) => player.Bag.Count(PropsType.DragonCrystal);

    // ---- tasks ----

    protected override IEnumerable<CountedTask> Tasks(Player player) => TableMgr.Tables.TbPassCardQuest.DataList.Select(task => new CountedTask(task.Id, task.TaskActionType, task.NumRequire, task.TaskActionType switch
    {
        TaskActionType.Dungeon or TaskActionType.DungeonStart => (int)task.StageType,
        TaskActionType.ShopGet or TaskActionType.ShopGetStart => (int)task.PropsType,
        TaskActionType.EquipmentMerge or TaskActionType.EquipmentEnhance => (int)task.EquipmentType,
        _ => null,
    }));

    protected override int Progress(Player player, int key) => Data(player).Quest.TryGetValue(key, out var task) ? task.Assignments : 0;
    protected override void SetProgress(Player player, int key, int count)
    {
        if (!Data(player).Quest.ContainsKey(key)) Plan(player);
        Data(player).Quest[key].Assignments = count;
    }

    protected override IMessage Tell(Player player, IReadOnlyDictionary<int, int> changed) =>
        new S2CMsgPassCardQuestUpdate { Quest = { changed.Keys.ToDictionary(id => id, id => Data(player).Quest[id]) } };

    /// <summary>Gives each task its place, and the end of its day or week.</summary>
    static void Plan(Player player)
    {
        var (quests, now) = (Data(player).Quest, player.Now);
        foreach (var task in TableMgr.Tables.TbPassCardQuest.DataList)
        {
            if (!quests.TryGetValue(task.Id, out var state)) quests[task.Id] = state = new();
            state.EndTime = (int)(task.TaskLimitType == TaskLimitType.Week ? GameCalendar.WeekStart(now) + GameCalendar.Week : GameCalendar.DayStart(now) + GameCalendar.Day);
        }
    }

    // ---- seasons ----

    public override void Create(Player player)
    {
        player.Data.PassCardData = new();
        Begin(player);
    }

    public override void NewDay(Player player, BegunDay day)
    {
        if (!player.IsOpen(SystemUnLockType.PassCard)) Begin(player);
        else if (player.Now >= Data(player).EndTime) End(player);
        foreach (var task in TableMgr.Tables.TbPassCardQuest.DataList)
            if (task.TaskLimitType != TaskLimitType.Week || day.StartsWeek) Data(player).Quest.Remove(task.Id);
        Plan(player);
    }

    public override void Refresh(Player player)
    {
        // A clock that ran ahead may have begun a season that ends in a year; one of an older version never began.
        if (Data(player).EndTime == 0 || Data(player).EndTime > EndOfNew(player)) Begin(player);
        // The day on which it ended may have begun before, by another clock.
        else if (player.IsOpen(SystemUnLockType.PassCard) && player.Now >= Data(player).EndTime) End(player);
        Plan(player);
        Data(player).Lv = PassLevels.Level(Crystals(player));
        base.Refresh(player);
    }

    static int EndOfNew(Player player) => (int)(GameCalendar.DayStart(player.Now) + TableMgr.Tables.TbCommon.Data.PassCardDays * GameCalendar.Day);

    /// <summary>Nobody gets half a season: until he can see it, it begins anew each day.</summary>
    static void Begin(Player player)
    {
        Data(player).EndTime = EndOfNew(player);
        Plan(player);
    }

    static void End(Player player)
    {
        if (Unclaimed(player) is { Count: > 0 } rewards) PostOffice.Send(player, letterTitle, letterText, rewards);
        foreach (var type in ofOneSeason)
            if (player.Bag.Count(type) is { Sign: > 0 } held) player.Own.SeasonCosts.AddRange(player.Bag.Pay(type, held).Costs);
        foreach (var pass in TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Pass)) player.Data.ShopData.ShopTimes.Remove(pass.Id);
        player.Data.PassCardData = new();
        Begin(player);
    }

    /// <summary>What was earned and not fetched, one entry for each thing.</summary>
    static List<Item> Unclaimed(Player player)
    {
        var (data, level, hasPass) = (Data(player), PassLevels.Level(Crystals(player)), HasPass(player));
        var rewards = new List<Item>();
        foreach (var row in TableMgr.Tables.TbPassCard.DataList.Where(row => row.Level <= level))
        {
            if (!data.NoneRewardIds.Contains(row.Level)) rewards.Add(row.NoneReward);
            if (hasPass && !data.IapRewardIds.Contains(row.Level)) rewards.Add(row.HighReward);
        }
        return [.. rewards.GroupBy(item => item.Id).Select(same => new Item { Id = same.Key, Num = same.Aggregate(BigInteger.Zero, (sum, item) => sum + item.Num) })];
    }

    public override void After(Call call, Player player)
    {
        base.After(call, player);
        if (player.Own.SeasonCosts.Count > 0 && player.Link is { IsReady: true }) call.PushAfter(new S2CMsgPropsDatUpdate { CostDatas = { player.Own.SeasonCosts } }, player);
        player.Own.SeasonCosts.Clear();
        // Asked for once: what other features give on the way comes by here too.
        if (ChestsLeft(player) is var chests && chests > player.Own.AskedChests) call.Afterwards(() => call.World.Give(player));
        player.Own.AskedChests = chests;
    }

    // ---- passes and chests ----

    public override void Sold(Call call, CfgShopItem item, Receipt goods)
    {
        if (item.Page == ShopItemPage.Pass) call.Player.Data.ShopData.ShopTimes[item.Id] = Data(call.Player).EndTime;
        goods.Add(OpenChests(call.Player));
    }

    static int ChestsLeft(Player player) => player.IsOpen(SystemUnLockType.PassCard) ? PassLevels.Chests(Crystals(player)) - Data(player).LvChestNum : 0;

    /// <summary>Chests after the last level open by themselves.</summary>
    public static Receipt OpenChests(Player player)
    {
        if (ChestsLeft(player) is not (var chests and > 0)) return new();
        Data(player).LvChestNum += chests;
        Data(player).LvChestConsumeNum = Data(player).LvChestNum;
        return player.Bag.Add([PassLevels.Chest!.NoneReward], chests);
    }

    /// <summary>Chests for crystals that came another way than by a task or a purchase.</summary>
    public override void Give(Call call, Player player)
    {
        if (OpenChests(player) is { IsEmpty: false } got) call.PushAfter(new S2CMsgPropsDatUpdate { DropDatas = { got.Gains } }, player);
    }
}

public sealed partial class Memory
{
    /// <summary>What the end of a season has taken, until the game hears of it.</summary>
    [JsonIgnore] internal List<DeltaProps> SeasonCosts { get; } = [];
    /// <summary>Chests that are on their way.</summary>
    [JsonIgnore] internal int AskedChests { get; set; }
}
