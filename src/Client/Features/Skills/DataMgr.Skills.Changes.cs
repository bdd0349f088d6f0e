using System.Text;
using Buf;
using Cfg;
using Halvost.Rules;

namespace Halvost.Game;

// What the player does with skills.
public sealed partial class DataMgr
{
    /// <param name="skillId">0 empties the slot.</param>
    public void SetUsingSkill(int slot, int skillId)
    {
        int[] slots = [.. Data.SkillData.UsingSkillIds];
        slots[slot] = skillId;
        SetUsingSkill(slots);
    }

    /// <summary>Asks for these slots. Those that changed are announced, in their order.</summary>
    public void SetUsingSkill(IReadOnlyList<int> slots) => ChangeSlots(slots).Forget();

    async Task ChangeSlots(IReadOnlyList<int> slots)
    {
        int[] old = [.. Data.SkillData.UsingSkillIds];
        if ((await SkillService.Inst.RequestUsingSkillUpdate(slots)).Error != ErrorCode.None) return;
        for (var i = 0; i < slots.Count; i++)
            if (i >= old.Length || old[i] != slots[i]) UsingSkillChangeEvent.SendEventMessage(i, slots[i]);
    }

    /// <summary>Puts the owned ones of these skills into the slots, and nothing else.</summary>
    public void ApplySkills(IEnumerable<int> skills)
    {
        var slots = new int[Data.SkillData.UsingSkillIds.Count];
        var next = 0;
        foreach (var id in skills)
            if (next < Data.SkillData.UnlockedSkillSiteCount && IsSkillOwned(id)) slots[next++] = id;
        SetUsingSkill(slots);
    }

    public void ApplySkillStrategy(SkillStrategy strategy) => ApplySkills(TableMgr.Tables.TbSkillStrategy.Get(strategy).Skills);

    public Task<Result<S2CSkillUpgrade>> UpgradeSkillLevel(int id) => SkillService.Inst.RequestSkillUpgrade(id);

    public Task UpgradeAllSkillLevelToMax() => UpgradeSkillLevel(0);

    /// <summary>What one tier of a strategy gives, in words.</summary>
    /// <param name="addFront">Begins with the tier's number.</param>
    public string GetSkillStrategyEffectDesc(int level, IEnumerable<StatsAdd> effects, bool addFront)
    {
        var text = new StringBuilder(addFront ? $"({level})" : "");
        foreach (var effect in effects)
        {
            if (TableMgr.Tables.TbStats.GetOrDefault(effect.Type) is not { } stat) continue;
            if (text.Length > 0 && text[^1] != ')') text.Append("  ");
            text.Append(L10nHelper.GetLanguage(stat.Name)).Append(" +")
                .Append(effect.IsRatio || stat.IsRatio ? BigIntegerFormatter.AAFormatPercent(effect.Value) + "%" : StatsValueFormatter.Format(effect.Type, effect.Value));
        }
        return text.ToString();
    }
}
