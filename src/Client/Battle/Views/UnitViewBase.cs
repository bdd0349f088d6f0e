using Cfg;

namespace Halvost.Battle;

/// <summary>Draws a unit. It reads the unit once a tick and never changes it.</summary>
public abstract class UnitViewBase : Component
{
    public Unit Unit { get; protected set; } = null!;

    public virtual void OnUpdate(double deltaTime) { }
    public virtual void SetAnimTimeScale(double timeScale) { }
    public virtual void RefreshEquipments(EquipmentType type, int level) { }
    public virtual void PlayDialog(int textId) { }
}

public class BulletView : Component
{
    public virtual void DoUpdate(double deltaTime) { }
    public virtual void DoHit(IReadOnlyList<Unit> targets) { }
}

public static partial class BattleHelper
{
    public static UnitViewBase? CreateUnitView(Node? unitRoot, Unit unit, string path, string skin) => null;
    public static void ReleaseUnitView(Unit? unit) { }
    public static BulletView? CreateBulletView(Node? bulletRoot, Bullet bullet, float scale) => null;
    public static void ReleaseBulletView(Bullet bullet) { }
    public static Node? CreateDamage(Node parent, BattlePoint pos, System.Numerics.BigInteger delta, bool isCrit, Action<Node> onOver) => null;
    public static void ReturnDamage(Node damage) { }
}
