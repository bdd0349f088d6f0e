namespace Halvost.UI;

// What is seen when a pot is worked on. Until it is over the pot keeps its look.
public sealed partial class UIFarm
{
    /// <summary>Pots on which something is shown now, from 0.</summary>
    readonly HashSet<int> playing = [];

    /// <summary>Pots at which nobody was when they were drawn last.</summary>
    readonly HashSet<int> calm = [];

    void ThiefComes(int index)
    {
        var pot = Comps.mItemPotCompsPotList[index];
        pot.mSpineThief.SetAnimation(0, "appear");
        pot.mSpineThief.AddAnimation(0, "idle", true);
        Effects.Play("farm-uproot", pot.mSpineThief.Node);
        Sound.Play("FarmThief", "UI");
    }

    static ItemPotComps? PotOf(int index, out UIFarm farm) =>
        (farm = UniWindowHelper.GetWindow<UIFarm>()!) is { IsOpen: true } && index < farm.Comps.mItemPotCompsPotList.Count ? farm.Comps.mItemPotCompsPotList[index] : null;

    /// <summary>Keeps the pot as it is for the request that comes now; the moment that follows shows what has become of it.</summary>
    public static void Hold(int index)
    {
        if (PotOf(index, out var farm) is not null) farm.playing.Add(index);
    }

    public static void LetGo(int index)
    {
        if (PotOf(index, out var farm) is null || !farm.playing.Remove(index)) return;
        farm.DrawPot(index);
    }

    /// <summary>The pot runs through the kinds of plants and stops at what will grow in it.</summary>
    public static async Task PlayPlant(int index)
    {
        if (PotOf(index, out var farm) is not { } pot) return;
        var rarity = TableMgr.Tables.TbPlant.Get(Service.Data.LandData[index].PlantId).Rarity;
        const double first = 0.12, slower = 0.05;
        pot.mTmpPotState.Value = "";
        for (var kind = RarityType.Common; kind <= rarity; kind++)
        {
            var color = Constants.RarityColors[(int)kind - 1];
            pot.ShowPot(kind);
            pot.mTransFlowerPot.DoPunchScale(0.14f, 0.16, 2);
            Effects.Play("farm-turn", pot.mTransEffect, new(0, -60), color: color);
            SounndPlayEvent.SendEventMessage(SoundType.CommonSlide);
            await Tasks.Delay(first + slower * (int)kind);
            if (!farm.playing.Contains(index)) return;
        }
        Effects.Play("farm-sown", pot.mTransEffect, new(0, -50), 0.8f + 0.08f * (int)rarity, color: Constants.RarityColors[(int)rarity - 1]);
        Sound.Play(rarity >= RarityType.Epic ? "FarmRareSeed" : "FarmSown", "UI");
        LetGo(index);
        pot.Sprout();
    }

    /// <summary>A can tilts over the pot.</summary>
    public static async Task PlayWater(int index)
    {
        if (PotOf(index, out var farm) is not { } pot) return;
        farm.Place(Comps => Comps.mDAnimWatering, pot);
        Sound.Play("FarmWater", "UI");
        await Tasks.Delay(0.25);
        Effects.Play("farm-water", pot.mTransEffect, new(4, 66));
        await Tasks.Delay(0.45);
        Effects.Play("farm-splash", pot.mTransEffect, new(0, -10));
        await Tasks.Delay(0.3);
        LetGo(index);
    }

    /// <summary>A handful of fertiliser, and the plant shoots up.</summary>
    public static async Task PlayFertilize(int index)
    {
        if (PotOf(index, out var farm) is not { } pot) return;
        farm.Place(Comps => Comps.mDAnimFertilize, pot);
        await Tasks.Delay(0.2);
        Effects.Play("farm-feed", pot.mTransEffect, new(0, 90));
        await Tasks.Delay(0.4);
        if (!farm.playing.Contains(index)) return;
        LetGo(index);
        pot.Sprout();
        Effects.Play("farm-grow", pot.mTransEffect);
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhance);
    }

    public static void PlayRemove(int index)
    {
        if (PotOf(index, out _) is not { } pot) return;
        Effects.Play("farm-uproot", pot.mTransEffect, new(0, -20));
        pot.Uproot(() => LetGo(index));
    }

    void Place(Func<UIFarmComps, TweenAnimation> of, ItemPotComps pot)
    {
        var tool = of(Comps);
        tool.Node.SetActive(true);
        tool.Node.WorldPosition = pot.mTransEffect.WorldPosition;
        tool.Restart();
        tool.OnStepComplete = () => tool.Node.SetActive(false);
    }

    public Node? PlaceOf(PropsType type) => type switch
    {
        PropsType.GreenHouseExp => Comps.mTmpHouseLevel.Node,
        PropsType.Fertilizer => Comps.mBtnFertilizerPanel.Node,
        _ => null,
    };
}
