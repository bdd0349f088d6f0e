using System.Diagnostics;
using Halvost.Tests.Home;

namespace Halvost.Tests.Shop;

/// <summary>The home screen, the whole world, and the desktop's own way to pay.</summary>
sealed class ShopFloor : IDisposable
{
    public readonly BoardTable Table;

    public ShopFloor(DateTime? start = null, TableRows? rows = null)
    {
        Table = new(start: start, rows: rows);
        UniSoundHelper.InitGroups();
        SingletonRegistry.Create<SdkMgr>();
        new Node("Host").Add(new AndroidToGame());
        DefaultSdk.PayAddress = $"http://127.0.0.1:{Table.Field.World.Port}/pay/";
        Table.Field.Unlock(
            SystemUnLockType.Shop, SystemUnLockType.GearSummon, SystemUnLockType.SkillSummon, SystemUnLockType.PetSummon, SystemUnLockType.Weapon, SystemUnLockType.Armor, SystemUnLockType.Skill,
            SystemUnLockType.Pet, SystemUnLockType.EquipmentEnhance, SystemUnLockType.BattleBlessings, SystemUnLockType.BattleSpeedX2, SystemUnLockType.AutoMerge, SystemUnLockType.OfflineReward, SystemUnLockType.FlyChest,
            SystemUnLockType.DailyQuest, SystemUnLockType.Daily7, SystemUnLockType.Diary7, SystemUnLockType.DogAdvGuide, SystemUnLockType.PremiumMergeCard);
        Table.Field.Until(() => !SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.PremiumMergeCard));
        Close<UIAutoMergeAdvPack>();
    }

    public void Dispose()
    {
        DefaultSdk.PayAddress = null;
        Table.Dispose();
    }

    public Player Player => Table.Field.Player;
    public static T Window<T>() where T : UIWindow => UniWindowHelper.GetWindow<T>()!;
    public static bool IsOpen<T>() where T : UIWindow => Window<T>() is { IsOpen: true };

    public void Open<T>(WindowArgs<T>? given = null) where T : UIWindow => Table.Field.Open(given);

    /// <summary>He comes in anew, and closes what greets him.</summary>
    public void LogIn()
    {
        Table.Field.LogIn();
        for (Table.Field.Step(20); WholeGame.Popup is { } greeting; Table.Field.Step(20)) greeting.Close();
    }

    public void Close<T>() where T : UIWindow
    {
        Table.Field.Step(20);
        UniWindowHelper.CloseWindow<T>();
        Table.Field.Step(20);
    }

    public void Tap(Node node) => Table.Field.Tap(node);

    public void Do(Action<Player> change)
    {
        Table.Field.Do(change);
        Table.Field.Step(5);
    }

    /// <summary>Says yes in the desktop's dialog. The payment comes over the web, which keeps real time.</summary>
    public void Pay(Node button, Func<bool> isPaid)
    {
        Tap(button);
        Table.Field.Until(IsOpen<UITestPurchase>);
        Table.Field.Step(40);
        Tap(Window<UITestPurchase>().Comps.mBtnYes.Node);
        for (var watch = Stopwatch.StartNew(); !isPaid(); Thread.Sleep(TimeSpan.FromMilliseconds(1)))
        {
            Assert.True(watch.Elapsed.TotalSeconds < 20, "it was never paid");
            Table.Field.Step();
        }
        Table.Field.Step(60);
    }
}
