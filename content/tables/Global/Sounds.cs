namespace Halvost.Content.Tables;

/// <summary>All sounds. Each has the name of its type in content/sounds.</summary>
sealed class Sounds : ITableSource
{
    public void AddTo(TableRows rows)
    {
        rows.Add(Sound(SoundType.BGMMain, SoundGroupType.Bgm, 1, isConstant: true));
        Add(SoundGroupType.UI, isConstant: true,
            SoundType.CommonTouch, SoundType.CommonTouchDisable, SoundType.CommonClose, SoundType.CommonEquip, SoundType.CommonSlide,
            SoundType.CommonEnhance, SoundType.CommonResourceReach, SoundType.CommonGetGold, SoundType.CommonGetGem, SoundType.CommonRewardAppear,
            SoundType.EquipmentMerge, SoundType.EquipmentMerge1, SoundType.EquipmentMerge2, SoundType.EquipmentMerge3, SoundType.EquipmentMerge4,
            SoundType.EquipmentMerge5, SoundType.EquipmentMerge6, SoundType.EquipmentMerge7, SoundType.EquipmentMerge8,
            SoundType.EquipmentSold, SoundType.EquipmentSummon);
        Add(SoundGroupType.UI, isConstant: false,
            SoundType.CommonEnhanceAll, SoundType.CommonRewardArrange, SoundType.CommonGetReward, SoundType.MainMatch, SoundType.CharacterUpgrade,
            SoundType.BombTimeCount, SoundType.StoreSummonItem, SoundType.StoreRareItemAppear, SoundType.PizzaRouletteRoll,
            SoundType.TreasurePickaxeBreakIce, SoundType.TreasureDrillBreakIce, SoundType.TreasureBombBreakIce, SoundType.TreasureIceBreak,
            SoundType.TreasureIronBreak);
        Add(SoundGroupType.BattleNormal, isConstant: true,
            SoundType.EnemyDeath, SoundType.EnemyHit, SoundType.BulletCommonHit, SoundType.BulletLightningHit);
        Add(SoundGroupType.BattleStress, isConstant: false,
            SoundType.CharacterDeath, SoundType.SkillCommon1Hit, SoundType.SkillCommon2Hit, SoundType.SkillCommon3Hit, SoundType.SkillUncommon2Hit,
            SoundType.SkillUncommon3Hit, SoundType.SkillRare2Hit, SoundType.SkillRare3Hit, SoundType.SkillEpic1Hit, SoundType.SkillEpic2Hit,
            SoundType.SkillEpic3Hit, SoundType.SkillMythic1Hit);

        void Add(SoundGroupType group, bool isConstant, params SoundType[] types) =>
            rows.Add(types.Select(type => Sound(type, group, 1, isConstant)));
    }

    /// <param name="volume">The sounds are made equally loud where they are written; here is only what a group needs.</param>
    static CfgSound Sound(SoundType type, SoundGroupType group, float volume, bool isConstant) =>
        new() { Type = type, Group = group, Volume = volume, IsConstant = isConstant, Path = $"{type}" };
}
