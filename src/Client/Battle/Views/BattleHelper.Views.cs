namespace Halvost.Battle;

// Views come from pools: a battle makes and drops several every second.
public static partial class BattleHelper
{
    const int mostIdle = 20;

    static readonly ObjectPool<UnitView> unitViews = Pool<UnitView>("Unit");
    static readonly ObjectPool<BulletView> bulletViews = Pool<BulletView>("Bullet");
    static readonly ObjectPool<DamageNumber> damageNumbers = Pool<DamageNumber>("Damage");

    static ObjectPool<T> Pool<T>(string name) where T : Component, new() => new(
        () => new Node(name).Add(new T()),
        onReturn: view =>
        {
            view.Node.SetActive(false);
            view.Node.SetParent(null);
        },
        onDestroy: view => view.Node.Destroy(), maxIdle: mostIdle);

    /// <summary>Null without a root: a battle that nobody sees has no views.</summary>
    public static UnitViewBase? CreateUnitView(Node? unitRoot, Unit unit, string path, string skin)
    {
        if (unitRoot is null) return null;
        var view = unitViews.Take();
        view.Node.LocalScale = Vector2.One;
        Join(unitRoot, view.Node, unit.PosY);
        view.Node.SetActive(true);
        view.Init(unit, path, skin);
        return view;
    }

    /// <summary>Who stands further up the road is further away.</summary>
    static void Join(Node unitRoot, Node node, float height)
    {
        node.SetParent(unitRoot);
        var place = 0;
        foreach (var other in unitRoot)
            if (other != node && other.AnchoredPosition.Y >= height) place++;
        node.SiblingIndex = place;
    }

    public static void ReleaseUnitView(Unit? unit)
    {
        if (unit?.View is not UnitView view) return;
        unit.SetView(null);
        if (view.IsDestroyed) return;
        if (unit is Enemy { IsDead: true }) view.Fall(() => Return(view));
        else Return(view);
    }

    static void Return(UnitView view)
    {
        view.DeInit();
        unitViews.Return(view);
    }

    /// <summary>What runs goes among the units.</summary>
    public static BulletView? CreateBulletView(IBattleSceneHelper scene, Bullet bullet, float scale)
    {
        if (scene is not { BulletRoot: { } bullets, UnitRoot: { } units }) return null;
        var view = bulletViews.Take();
        if (bullet.Cfg.Skin.Length > 0) Join(units, view.Node, bullet.PosY);
        else view.Node.SetParent(bullets);
        view.Node.SetActive(true);
        view.Init(bullet, bullet.Cfg.ResPath, scale);
        return view;
    }

    public static void ReleaseBulletView(Bullet bullet)
    {
        if (bullet.View is not { } view) return;
        bullet.View = null;
        if (!view.IsDestroyed) bulletViews.Return(view);
    }

    /// <param name="onOver">Called when the number has faded, before it is used again.</param>
    public static DamageNumber CreateDamage(Node parent, Vector2 at, BigInteger delta, bool isCrit, Action<DamageNumber>? onOver, bool isOwnLoss = false, bool isDodged = false)
    {
        var number = damageNumbers.Take();
        number.Node.SetParent(parent);
        number.Node.SetActive(true);
        number.OnOver = onOver;
        number.Show(at, delta, isCrit, isOwnLoss, isDodged);
        if (isCrit) CameraPunchEvent.SendEventMessage();
        return number;
    }

    public static void ReturnDamage(DamageNumber number)
    {
        number.OnOver = null;
        if (!number.IsDestroyed) damageNumbers.Return(number);
    }

    /// <summary>Forgets what an earlier game has left in the pools.</summary>
    internal static void ClearPools()
    {
        unitViews.Clear();
        bulletViews.Clear();
        damageNumbers.Clear();
        SkillViews.Clear();
    }
}
