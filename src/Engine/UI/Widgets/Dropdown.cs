namespace Halvost.Engine;

/// <summary>One of several texts. A tap opens the list, a tap on an option or beside the list closes it.</summary>
public class Dropdown : Selectable, IPointerClick
{
    /// <summary>Above every window.</summary>
    const int ListOrder = 30000;

    public Action<int>? onValueChanged;

    int value;
    Node? pattern, blocker;

    public int Value
    {
        get => value;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(0, Options.Count - 1));
            var changed = this.value != value;
            this.value = value;
            ShowLabel();
            if (changed) onValueChanged?.Invoke(value);
        }
    }

    public List<string> Options { get; set { field = value; ShowLabel(); } } = [];
    public Text? Label { get; set { field = value; ShowLabel(); } }

    /// <summary>The list that opens; hidden in the template. Its first <see cref="Button"/> with a text is the pattern of an option.</summary>
    public Node? List { get; set; }

    public bool IsOpen => blocker is { IsDestroyed: false };

    void ShowLabel()
    {
        if (Label is { } label) label.Value = value < Options.Count ? Options[value] : "";
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (!CanInteract) return;
        if (IsOpen) Close(); else Open();
    }

    public void Open()
    {
        if (IsOpen || List is not { } list) return;
        pattern ??= list.GetInChildren<Button>()?.Node;
        if (pattern?.Parent is not { } holder) return;
        // Catches the tap beside the list. It lies under the same canvas, large enough for any screen.
        blocker = new Node("DropdownBlocker", Node) { SizeDelta = new(6000), Layer = Node.Layer };
        blocker.Add(new Image { Color = Color.Clear });
        blocker.Add(new Button { Gives = false }).onClick = Close;
        blocker.Add(new SortRoot { SortOrder = ListOrder });
        blocker.Add(new LayoutElement { Ignore = true });
        list.GetOrAdd<SortRoot>().SortOrder = ListOrder + 1;
        pattern.SetActive(false);
        for (var i = 0; i < Options.Count; i++)
        {
            var index = i;
            var option = pattern.Copy(holder, active: true);
            option.Name = "Option" + i;
            if (option.GetInChildren<Text>() is { } text) text.Value = Options[i];
            option.Find("On")?.SetActive(i == value);
            option.GetInChildren<Button>()!.onClick = () =>
            {
                Close();
                Value = index;
            };
        }
        list.SetActive(true);
    }

    public void Close()
    {
        if (!IsOpen) return;
        blocker!.Destroy();
        blocker = null;
        List?.SetActive(false);
        if (pattern?.Parent is not { } holder) return;
        for (var i = holder.ChildCount - 1; i >= 0; i--)
            if (holder[i] != pattern && holder[i].Name.StartsWith("Option", StringComparison.Ordinal)) holder[i].Destroy();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        blocker = null;
    }

    protected override void OnEnable()
    {
        List?.SetActive(false);
        ShowLabel();
    }

    protected override void OnDisable() => Close();
}
