namespace Halvost.Game;

public sealed record UsingSkillChangeEvent(int Index, int SkillId) : IEventMessage
{
    public static void SendEventMessage(int index, int skillId) => Events.Send(new UsingSkillChangeEvent(index, skillId));
}

public sealed record SkillUpgradeEvent(int SkillId, int CurrentLevel) : IEventMessage
{
    public static void SendEventMessage(int skillId, int currentLevel) => Events.Send(new SkillUpgradeEvent(skillId, currentLevel));
}

public sealed record SkillUnlockEvent(int SkillId) : IEventMessage
{
    public static void SendEventMessage(int skillId) => Events.Send(new SkillUnlockEvent(skillId));
}

public sealed record SkillSiteCountUpdateEvent : Signal<SkillSiteCountUpdateEvent>;

/// <summary>Readies the skill of that slot at once.</summary>
public sealed record ResetSkillCdEvent(BattleCamp Camp, int Index) : IEventMessage
{
    public static void SendEventMessage(BattleCamp camp, int index) => Events.Send(new ResetSkillCdEvent(camp, index));
}

public sealed record UISkillInfoEquipEvent(int Index, int SkillId) : IEventMessage
{
    // The skill comes first here, unlike in the message.
    public static void SendEventMessage(int skillId, int index) => Events.Send(new UISkillInfoEquipEvent(index, skillId));
}
