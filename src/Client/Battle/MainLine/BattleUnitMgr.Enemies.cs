namespace Halvost.Battle;

public sealed partial class BattleUnitMgr
{
    /// <summary>The wave that waited is the one to fight now. False when none did.</summary>
    public bool StepForward()
    {
        if (PreEnemies.Count == 0) return false;
        (CurEnemies, PreEnemies) = (PreEnemies, CurEnemies);
        return true;
    }

    /// <summary>Takes away the wave that is fought, or the one that waits, and gives its empty list.</summary>
    public List<Enemy> NewWave(bool isPre)
    {
        var wave = isPre ? PreEnemies : CurEnemies;
        RemoveEnemies(wave);
        return wave;
    }

    public T CreateEnemy<T>(int statsId, int styleId, long posX, int posY) where T : Enemy, new() => BattleHelper.CreateEnemy<T>(ServicesMgr, statsId, styleId, posX, posY);

    public T CreateModelEnemy<T>(int statsId, int modelId, long posX, int posY) where T : Enemy, new() => BattleHelper.CreateModelEnemy<T>(ServicesMgr, statsId, modelId, posX, posY);

    public void RemoveEnemy(Enemy enemy)
    {
        BattleHelper.ReleaseUnitView(enemy);
        CurEnemies.Remove(enemy);
    }

    public static void RemoveEnemies(List<Enemy> list)
    {
        foreach (var enemy in list) BattleHelper.ReleaseUnitView(enemy);
        list.Clear();
    }
}
