namespace Halvost.Game;

// Skills, pets and gear are owned from their first copy on. The server says so too, but only at the next login.
public sealed partial class DataMgr
{
    [Flags]
    enum Owned { None, Skills = 1, Pets = 2, Gear = 4 }

    Owned changedKinds;

    static ICollection<int> OpenSystems => SystemUnlockService.Inst.SystemUnlockData.UnlockedSystems;

    /// <summary>0 before the first stage is passed.</summary>
    public static int PassedMainStage => StageService.Inst.GetMaxStageId(StageType.Main, 0);

    void HearOwned()
    {
        Hear<PropsNumUpdateEvent>(OnCopies);
        Hear<MultiPropsNumUpdateEvent>(OnAllCopies);
        Hear<SystemUnLockChange>(OnMoreOpen);
    }

    void OnMoreOpen(SystemUnLockChange e) => OnMoreSites();

    /// <summary>A stage was passed or a system opened: both can open slots.</summary>
    public void OnMoreSites()
    {
        RefreshSkillSiteCount();
        RefreshPetSiteCount();
        Badge(CheckBoomBadge).Ask();
        Badge(CheckChapterBadge).Ask();
        FetchAssignmentBoom();
    }

    void OnCopies(PropsNumUpdateEvent e)
    {
        var id = e.Cfg.Index;
        switch (e.Cfg.Type)
        {
            case PropsType.Skill:
                changedKinds |= Owned.Skills;
                if (Own(Data.SkillData.SkillsLevel, id)) SkillUnlockEvent.SendEventMessage(id);
                break;
            case PropsType.Pet:
                changedKinds |= Owned.Pets;
                if (Own(Data.PetData.PetsLevel, id)) PetUnlocked.SendEventMessage(id);
                break;
            case PropsType.Weapon:
                changedKinds |= Owned.Gear;
                Own(Data.EquipData.WeaponsLevel, id);
                break;
            case PropsType.Armor:
                changedKinds |= Owned.Gear;
                Own(Data.EquipData.ArmorsLevel, id);
                break;
            default: return;
        }
        if (!e.IsMultiple) AnnounceOwned();
    }

    static bool Own(MapField<int, int> levels, int id)
    {
        if (levels.ContainsKey(id)) return false;
        levels[id] = 1;
        return true;
    }

    void OnAllCopies(MultiPropsNumUpdateEvent e) => AnnounceOwned();

    void AnnounceOwned()
    {
        var kinds = changedKinds;
        changedKinds = Owned.None;
        if (kinds.HasFlag(Owned.Skills)) RefreshStats(StatsSystem.Skills);
        if (kinds.HasFlag(Owned.Pets)) RefreshStats(StatsSystem.Pets);
        if (kinds.HasFlag(Owned.Gear)) RefreshEquipmentStats();
    }
}
