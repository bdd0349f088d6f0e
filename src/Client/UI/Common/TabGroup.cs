namespace Halvost.UI;

/// <summary>Buttons of the kit's <c>Tab</c>, of which one is on.</summary>
public sealed class TabGroup
{
    readonly List<UIButtonSuper> tabs;
    readonly Action<int> onSelect;

    /// <param name="onSelect">Called with the index, also for the tab that is on already.</param>
    public TabGroup(List<UIButtonSuper> tabs, Action<int> onSelect)
    {
        (this.tabs, this.onSelect) = (tabs, onSelect);
        for (var i = 0; i < tabs.Count; i++)
        {
            var index = i;
            tabs[i].onClick += () => Select(index);
        }
    }

    /// <summary>-1 before the first selection.</summary>
    public int Index { get; private set; } = -1;

    public void Select(int index)
    {
        Show(index);
        onSelect(index);
    }

    /// <summary>Opens that page, or the first with a badge when it has none.</summary>
    /// <param name="badges">One for each page.</param>
    public void SelectCalling(int index, params ReadOnlySpan<string> badges)
    {
        static bool Calls(string badge) => RedDotMgr.Inst.IsLogicAlreadyShow(badge, RedDotType.RedDot);
        for (var i = 0; i < badges.Length && !Calls(badges[index]); i++)
            if (Calls(badges[i])) index = i;
        Select(index);
    }

    /// <summary>Changes the look alone.</summary>
    public void Show(int index)
    {
        Index = index;
        for (var i = 0; i < tabs.Count; i++)
        {
            tabs[i].Node.Find("On")?.SetActive(i == index);
            tabs[i].Node.Find("Off")?.SetActive(i != index);
        }
    }
}
