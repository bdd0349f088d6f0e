namespace Halvost.Battle;

/// <summary>
/// Something that a leader carries and that acts by itself. Each object is used once: it is switched on when it is made, and
/// takes back what it has changed when it is switched off.
/// </summary>
public abstract class Relic
{
    readonly EventGroup eventGroup = new();

    protected BattleServiceMgr ServiceMgr { get; private set; } = null!;

    /// <summary>The leader who carries it.</summary>
    public Unit Owner { get; private set; } = null!;
    public CfgRelic Cfg { get; private set; } = null!;
    public int Level { get; private set; }

    protected BattleType BattleType { get; private set; }
    protected IBattleUnitHelper Units => ServiceMgr.GetService<IBattleUnitHelper>();

    public virtual void Enable(BattleServiceMgr serviceMgr, Unit owner, CfgRelic cfg, int level)
    {
        (ServiceMgr, Owner, Cfg, Level) = (serviceMgr, owner, cfg, level);
        BattleType = serviceMgr.GetService<IBattleDataHelper>().BattleType;
    }

    public virtual void Disable() => eventGroup.Clear();
    public virtual void Update(double deltaTime) { }

    // ---- what its row says ----

    protected int P(int index) => Cfg.Params[index];

    /// <summary>A curve of the row at the relic's level.</summary>
    protected long G(int index) => Cfg.GradeParams[index].GetValue(Level);

    /// <summary>Whether enough of its own pets belong to a family. The first two numbers of most rows: the family, and how many.</summary>
    protected bool HasPets => CheckCondition(RelicConditionType.PetTagNum, P(0), P(1));

    public bool CheckCondition(RelicConditionType type, int tag, int count) =>
        type != RelicConditionType.PetTagNum || tag == 0 || Pets(tag).Count >= count;

    // ---- who is there ----

    /// <summary>Its own pets, by slot.</summary>
    /// <param name="tag">A family, 0 for all.</param>
    protected List<Pet> Pets(int tag = 0)
    {
        var pets = new List<Pet>();
        foreach (var unit in Units.GetUsingPets(Owner.Camp))
            if (unit is Pet pet && (tag == 0 || IsOf(pet, tag))) pets.Add(pet);
        return pets;
    }

    protected static bool IsOf(Pet pet, int tag) => (int)TableMgr.Tables.TbPet.Get(pet.CfgId).Tag == tag;

    /// <summary>Those whom its owner fights, and those who wait.</summary>
    protected List<Unit> Enemies => [.. Units.GetCurEnemies(Owner.Camp), .. Units.GetPreEnemies(Owner.Camp)];

    protected IReadOnlyList<Skill?> Skills => ServiceMgr.FindService<IBattleSkillHelper>()?.GetUsingSkills(Owner.Camp) ?? [];

    protected void Cast(int skill) => SkillInvokeEvent.SendById(Owner, skill);

    // ---- what it hears, all of it of its own battle ----

    protected void Hear<T>(Action<T> handler) where T : BattleEvent => eventGroup.AddListener<T>(e =>
    {
        if (e.BattleType == BattleType) handler(e);
    });

    /// <summary>Messages that belong to no battle, or that count whatever battle they come from.</summary>
    protected void HearAny<T>(Action<T> handler) where T : class, IEventMessage => eventGroup.AddListener(handler);

    /// <summary>Its side has other pets than before.</summary>
    protected void HearPets(Action handler) => Hear<BattleSetPetOverEvent>(e =>
    {
        if (e.Unit.Camp == Owner.Camp) handler();
    });

    /// <summary>Somebody new on the other side.</summary>
    protected void HearEnemies(Action<Unit> handler) => Hear<BattleUnitCreated>(e =>
    {
        if (e.Unit.Camp != Owner.Camp) handler(e.Unit);
    });

    /// <summary>One of its side shoots.</summary>
    protected void HearShots(Action<Unit> handler) => Hear<BattleUnitShootEvent>(e =>
    {
        if (e.Unit.Camp == Owner.Camp) handler(e.Unit);
    });

    /// <summary>A skill of its side is cast from its slot.</summary>
    protected void HearCasts(Action<Skill> handler) => Hear<BattleSkillInvoked>(e =>
    {
        if (e.Skill.Owner.Camp == Owner.Camp) handler(e.Skill);
    });

    /// <summary>Its owner is about to be hurt.</summary>
    protected void HearWounds(Action handler) => Hear<BattleUnitCutHpEvent>(e =>
    {
        if (e.Sufferer == Owner) handler();
    });
}

public enum RelicConditionType { PetTagNum }

/// <summary>A relic whose effect is there or not.</summary>
public abstract class SwitchRelic : Relic
{
    protected bool IsOn { get; private set; }

    protected abstract void SwitchOn();
    protected abstract void SwitchOff();

    protected void SwitchEffect(bool newEnable)
    {
        if (newEnable == IsOn) return;
        IsOn = newEnable;
        if (IsOn) SwitchOn();
        else SwitchOff();
    }

    /// <summary>Works the effect out anew.</summary>
    protected void Renew()
    {
        SwitchEffect(false);
        SwitchEffect(true);
    }

    public override void Disable()
    {
        base.Disable();
        SwitchEffect(false);
    }
}
