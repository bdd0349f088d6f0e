using Cfg;
using Cfg.Battle;

namespace Halvost.Content.Tables;

/// <summary>What flies. Speeds are in hundredths of a scene unit a second and must beat a leader in full run.</summary>
sealed class Bullets : ITableSource
{
    public void AddTo(TableRows rows) => rows.Add(
        new CfgBullet { Id = Ids.Bullets.LeaderSlash, Speed = 1400, HitRange = 20, ArrivedHit = true, ResPath = "bullet/slash", HitEffectPath = "effect/slash-hit" },
        new CfgBullet { Id = Ids.Bullets.LeaderArrow, Speed = 1500, HitRange = 20, ArrivedHit = true, ResPath = "bullet/arrow", HitEffectPath = "effect/slash-hit" },
        new CfgBullet { Id = Ids.Bullets.LeaderMagic, Speed = 1200, HitRange = 20, ArrivedHit = true, ResPath = "bullet/magic", HitEffectPath = "effect/magic-hit" },
        new CfgBullet { Id = Ids.Bullets.EnemyShot, Speed = 700, HitRange = 20, ArrivedHit = true, FlyType = 1, DeltaHeight = 80, ResPath = "bullet/enemy-shot", HitEffectPath = "effect/hit" },
        new CfgBullet { Id = Ids.Bullets.PetSpit, Speed = 1000, HitRange = 20, ArrivedHit = true, FlyType = 1, DeltaHeight = 60, ResPath = "bullet/pet-spit", HitEffectPath = "effect/hit" });
}
