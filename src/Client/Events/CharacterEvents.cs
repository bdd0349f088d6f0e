using Cfg.Mastery;
using Halvost.Battle;
using Halvost.Engine;

namespace Halvost.Game;

public sealed record UsingLeaderChangeEvent(int LeaderId, int SkinId) : IEventMessage
{
    public static void SendEventMessage(int leaderId, int skinId) => Events.Send(new UsingLeaderChangeEvent(leaderId, skinId));
}

public sealed record LeaderUpgradeEvent(int LeaderId, int NewLevel) : IEventMessage
{
    public static void SendEventMessage(int leaderId, int newLevel) => Events.Send(new LeaderUpgradeEvent(leaderId, newLevel));
}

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

public sealed record UsingPetChangeEvent(int Index, int PetId) : IEventMessage
{
    public static void SendEventMessage(int index, int petId) => Events.Send(new UsingPetChangeEvent(index, petId));
}

public sealed record PetUpgrade(int PetId, int NewLevel) : IEventMessage
{
    public static void SendEventMessage(int petId, int newLevel) => Events.Send(new PetUpgrade(petId, newLevel));
}

public sealed record PetUnlocked(int PetId) : IEventMessage
{
    public static void SendEventMessage(int petId) => Events.Send(new PetUnlocked(petId));
}

public sealed record PetSiteCountUpdateEvent : Signal<PetSiteCountUpdateEvent>;

public sealed record UIPetInfoEquipEvent(int PetId) : IEventMessage
{
    public static void SendEventMessage(int petId) => Events.Send(new UIPetInfoEquipEvent(petId));
}

public sealed record RelicUnlockedEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new RelicUnlockedEvent(id));
}

public sealed record RelicEnhancedEvent(int Id, int Level) : IEventMessage
{
    public static void SendEventMessage(int id, int level) => Events.Send(new RelicEnhancedEvent(id, level));
}

public sealed record ChangeUsingRelicEvent(int Index, int Id, int Level) : IEventMessage
{
    public static void SendEventMessage(int index, int id, int level) => Events.Send(new ChangeUsingRelicEvent(index, id, level));
}

public sealed record RelicListSwitchEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new RelicListSwitchEvent(id));
}

public sealed record EquipUpgradeEvent : Signal<EquipUpgradeEvent>;

public sealed record UsingEquipChangeEvent(bool IsWeapon, int Id) : IEventMessage
{
    public static void SendEventMessage(bool isWeapon, int id = -1) => Events.Send(new UsingEquipChangeEvent(isWeapon, id));
}

public sealed record UIMasterySelectEvent(CfgMastery CfgMastery) : IEventMessage
{
    public static void SendEventMessage(CfgMastery cfgMastery) => Events.Send(new UIMasterySelectEvent(cfgMastery));
}

public sealed record MasteryUpgradeEvent(int Id, int NewLevel) : IEventMessage
{
    public static void SendEventMessage(int id, int newLevel) => Events.Send(new MasteryUpgradeEvent(id, newLevel));
}

public sealed record ReSearchStartEvent : Signal<ReSearchStartEvent>;
public sealed record ReSearchSpeedEvent : Signal<ReSearchSpeedEvent>;
public sealed record PictorialBookUpgradeEvent : Signal<PictorialBookUpgradeEvent>;

/// <summary>The head, its frame or the title in use changed.</summary>
public sealed record UsingHeadChangeEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new UsingHeadChangeEvent(id));
}

public sealed record UsingHeadBoxChangeEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new UsingHeadBoxChangeEvent(id));
}

public sealed record UsingPlayerTitleChangeEvent(int Id) : IEventMessage
{
    public static void SendEventMessage(int id) => Events.Send(new UsingPlayerTitleChangeEvent(id));
}

public sealed record UISkillInfoEquipEvent(int Index, int SkillId) : IEventMessage
{
    // The skill comes first here, unlike in the message.
    public static void SendEventMessage(int skillId, int index) => Events.Send(new UISkillInfoEquipEvent(index, skillId));
}
