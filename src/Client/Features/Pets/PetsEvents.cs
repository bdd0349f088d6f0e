namespace Halvost.Game;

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
