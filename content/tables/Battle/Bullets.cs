using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>What flies. Speeds are in hundredths of a scene unit a second and must beat a leader in full run.</summary>
sealed class Bullets : ITableSource
{
    const int Tenth = 1000;

    public void AddTo(TableRows rows) => rows.Add(
        Straight(Ids.Bullets.LeaderSlash, "slash", 1400, "slash-hit"),
        Straight(Ids.Bullets.LeaderArrow, "arrow", 1600, "slash-hit"),
        Straight(Ids.Bullets.LeaderMagic, "magic", 1200, "magic-hit"),
        Arc(Ids.Bullets.EnemyShot, "enemy-shot", 700, height: 80, "hit"),
        Arc(Ids.Bullets.PetSpit, "pet-spit", 1000, height: 60, "hit"),
        // Only what hits by contact reaches others as well.
        Arc(Ids.Bullets.PetSplash, "pet-spit", 1000, height: 60, "hit") with { ArrivedHit = false, HitRange = 0 },

        Arc(Ids.Bullets.Egg, "egg", 900, height: 140, "hit"),
        Straight(Ids.Bullets.Spark, "spark", 1300, "magic-hit"),
        Straight(Ids.Bullets.Coin, "coin", 1000, "magic-hit"),
        Straight(Ids.Bullets.Spirit, "spirit", 1000, "magic-hit"),
        Straight(Ids.Bullets.HydraBolt, "hydra-bolt", 900, "magic-hit") with { ArrivedHit = false, HitRange = 40 },
        Runs(Ids.Bullets.ImpRunner, "hero", "imp", 0.5f, 800, "hit") with { ArrivedHit = false, HitRange = 30 },
        Runs(Ids.Bullets.Soldier, "hero", "skeleton", 0.62f, 800, "slash-hit") with { HitRange = 60 },
        Runs(Ids.Bullets.Bird, "beast", "bird", 0.62f, 750, "hit") with { FlyType = 2, HitRange = 50, HitNoRotatation = true },
        Straight(Ids.Bullets.DragonFire, "dragon-fire", 1200, "fire-hit") with { FlyType = 2, DelayHide = 2 * Tenth, HitNoRotatation = true },

        Falls(Ids.Bullets.Press, "press", 1500, reach: 90, "dust") with { HitShake = true, DelayHide = 5 * Tenth },
        Falls(Ids.Bullets.Meteor, "meteor", 1100, reach: 80, "meteor-hit") with { HitShake = true },
        Falls(Ids.Bullets.SmallMeteor, "meteor-small", 1300, reach: 60, "fire-hit"),
        Falls(Ids.Bullets.ArrowRain, "arrow-rain", 1500, reach: 70, "slash-hit"),
        // Dropped by somebody who flies: the way aside is its time, not the height.
        Falls(Ids.Bullets.BatBomb, "bat-bomb", 240, reach: 70, "fire-hit") with { MainAxisY = false },
        Falls(Ids.Bullets.BoomSlime, "boom-slime", 800, reach: 130, "explosion") with { HitShake = true },
        Falls(Ids.Bullets.Scythe, "scythe", 1200, reach: 40, "slash-hit") with { HitShake = true },
        Falls(Ids.Bullets.Dread, "dread", 700, reach: 150, "magic-hit"),
        Falls(Ids.Bullets.HellFist, "hell-fist", 1400, reach: 260, "explosion") with { HitShake = true, DelayHide = 6 * Tenth },

        // These are at their end when they begin; the picture stays for a moment.
        Strikes(Ids.Bullets.Lightning, "lightning", reach: 60, "lightning"),
        Strikes(Ids.Bullets.CloudBolt, "cloud-bolt", reach: 70, "lightning"),
        Strikes(Ids.Bullets.FlamePillar, "flame-pillar", reach: 70, "fire-hit"),
        Strikes(Ids.Bullets.IceShard, "ice-shard", reach: 60, "magic-hit"));

    /// <param name="hit">Of content/effects.</param>
    static CfgBullet Straight(int id, string art, int speed, string hit, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        new(file, line) { Id = id, Speed = speed, HitRange = 20, ArrivedHit = true, ResPath = "bullet/" + art, HitEffectPath = "effect/" + hit };

    /// <summary>A figure that stays for its own blow.</summary>
    static CfgBullet Runs(int id, string rig, string skin, float scale, int speed, string hit, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Straight(id, "", speed, hit, file, line) with { ResPath = rig, Skin = skin, Scale = scale, DelayHide = 3 * Tenth };

    static CfgBullet Arc(int id, string art, int speed, int height, string hit, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Straight(id, art, speed, hit, file, line) with { FlyType = 1, DeltaHeight = height };

    /// <summary>Takes as long as its fall, so it needs a height to start from.</summary>
    static CfgBullet Falls(int id, string art, int speed, int reach, string hit, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Straight(id, art, speed, hit, file, line) with { FlyType = 2, MainAxisY = true, HitRange = reach, HitNoRotatation = true };

    static CfgBullet Strikes(int id, string art, int reach, string hit, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        Straight(id, art, 1000, hit, file, line) with { HitRange = reach, DelayHide = 3 * Tenth, HitNoRotatation = true };
}
