namespace Halvost.Engine;

/// <summary>Something that reacts to touches and shows it.</summary>
public abstract class Selectable : Component
{
    public virtual bool interactable { get; set; } = true;

    /// <summary>What darkens when pressed or disabled; the node's own graphic unless set.</summary>
    public Graphic? Target { get; set; }
}

public partial class Button : Selectable
{
    public Action? onClick;
}

public partial class Toggle : Selectable
{
    public Action<bool>? onValueChanged;

    public bool IsOn { get; set; }
    public ToggleGroup? Group { get; set; }

    /// <summary>Shown while on.</summary>
    public Node? OnLook { get; set; }

    /// <summary>Shown while off.</summary>
    public Node? OffLook { get; set; }
}

/// <summary>At most one of its toggles is on.</summary>
public sealed class ToggleGroup : Component
{
    public bool AllowNone { get; set; }
}

public partial class Slider : Selectable
{
    public Action<float>? onValueChanged;

    public float Value { get; set; }
    public float Min { get; set; }
    public float Max { get; set; } = 1;
    public bool WholeNumbers { get; set; }
    public bool Vertical { get; set; }

    /// <summary>Stretched (or filled, when it is a filled image) to the value.</summary>
    public Node? Fill { get; set; }
    public Node? Handle { get; set; }
}

public partial class Scrollbar : Selectable
{
    public Action<float>? onValueChanged;

    /// <summary>0 to 1.</summary>
    public float Value { get; set; }

    /// <summary>Length of the handle, 0 to 1.</summary>
    public float HandleSize { get; set; } = 0.2f;
    public bool Vertical { get; set; } = true;
    public Node? Handle { get; set; }
}

public partial class Dropdown : Selectable
{
    public Action<int>? onValueChanged;

    public int Value { get; set; }
    public List<string> Options { get; set; } = [];
    public Text? Label { get; set; }

    /// <summary>The list that opens; hidden in the template. Its first child with a <see cref="Button"/> is the pattern of an option.</summary>
    public Node? List { get; set; }
}

public partial class InputField : Selectable
{
    public Action<string>? onValueChanged, onEndEdit, onSubmit;

    public string Value { get; set; } = "";
    public Text? Label { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    public Node? Placeholder { get; set; }

    /// <summary>Most characters; 0 for any number.</summary>
    public int CharacterLimit { get; set; }
    public bool ReadOnly { get; set; }
    public bool MultiLine { get; set; }
}
