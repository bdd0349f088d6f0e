namespace Halvost.Battle;

/// <summary>Where the main battle fights, and who with.</summary>
public sealed class BattleData
{
    public StageType CurStageType { get; set; }
    public int CurStageId { get; set; }
    public int CurStageWaveIndex { get; set; }

    /// <summary>The boss has won: the waves repeat until the player asks for him again.</summary>
    public bool InLoop { get; set; }

    /// <summary>Seconds; below 1 for no limit.</summary>
    public int CountDownTime { get; set; } = -1;

    /// <summary>What a boss begins with; 0 for all he has.</summary>
    public BigInteger BossHp { get; set; }

    /// <summary>The time was up, and the player has got some more. Nobody gets it twice.</summary>
    public bool IsContinued { get; set; }
    public IReadOnlyList<int> StageEffects { get; init; } = [];

    public int UsingLeaderId { get; set; }
    public int UsingLeaderSkinId { get; set; }

    /// <summary>By slot, 0 for an empty one; so are the skills.</summary>
    public int[] UsingPetIds { get; set; } = new int[5];
    public int[] UsingSkills { get; set; } = new int[6];

    /// <summary>By class.</summary>
    public int[] UsingRelics { get; set; } = new int[Game.Account.RelicData.Classes];
    public int UsingWeaponId { get; set; }
    public int UsingShieldId { get; set; }

    /// <summary>To where the main line stands.</summary>
    public BattleData MoveTo(StageData at)
    {
        (CurStageType, CurStageId, CurStageWaveIndex, InLoop, BossHp, IsContinued) = (StageType.Main, at.CurMainStageId, at.CurMainStageWaveIndex, at.CurMainInLoop, 0, false);
        return this;
    }

    /// <summary>Takes what the player uses now.</summary>
    public void TakeFrom(DataMgr store)
    {
        var data = store.Data;
        UsingLeaderId = data.LeaderId;
        UsingLeaderSkinId = store.GetLeaderUsingSkin(data.LeaderId);
        Fill(UsingPetIds, data.PetData.UsingPetIds);
        Fill(UsingSkills, data.SkillData.UsingSkillIds);
        Fill(UsingRelics, data.RelicData.UsingRelicIds);
        (UsingWeaponId, UsingShieldId) = (data.EquipData.UsingWeaponId, data.EquipData.UsingArmorId);
    }

    static void Fill(int[] slots, IList<int> from)
    {
        for (var i = 0; i < slots.Length; i++) slots[i] = i < from.Count ? from[i] : 0;
    }

    public override string ToString() =>
        $"{CurStageType} {CurStageId}, wave {CurStageWaveIndex}{(InLoop ? " in loop" : "")}, {CountDownTime} s, leader {UsingLeaderId}, pets [{string.Join(' ', UsingPetIds)}], skills [{string.Join(' ', UsingSkills)}], relics [{string.Join(' ', UsingRelics)}]";
}
