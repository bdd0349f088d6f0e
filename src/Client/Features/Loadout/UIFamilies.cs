namespace Halvost.UI;

public interface IFamiliesComps
{
    List<SkillStrategyComps> mSkillStrategyCompsStrategyList { get; }
    ScrollRect mSRectStrategies { get; }
}

/// <summary>Every family of skills or pets. One tap uses the members of one.</summary>
public abstract class UIFamilies<T> : UIPopup<T> where T : class, IHolder<T>, IFamiliesComps
{
    protected abstract Loadout Loadout { get; }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var card in Comps.mSkillStrategyCompsStrategyList)
            card.mBtnApply.onClick = () =>
            {
                if (card.Family is { } family) Loadout.UseFirst(family.Members);
                Close();
            };
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var (cards, next) = (Comps.mSkillStrategyCompsStrategyList, 0);
        foreach (var family in Loadout.Families.Take(cards.Count))
        {
            cards[next].Root.SetActive(true);
            cards[next++].Init(Loadout, family);
        }
        for (; next < cards.Count; next++) cards[next].Root.SetActive(false);
        Comps.mSRectStrategies.VerticalPosition = 1;
    }

    protected override void OnClose()
    {
        foreach (var card in Comps.mSkillStrategyCompsStrategyList) card.Reset();
    }
}
