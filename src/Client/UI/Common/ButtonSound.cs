namespace Halvost.UI;

public enum ButtonSoundType { Down, Up, Click, Enter, Exit }

/// <summary>The sound of one moment of a button; the text names a value of <c>SoundType</c>.</summary>
public sealed class ButtonSoundCell(ButtonSoundType buttonSoundType = ButtonSoundType.Click, string uiSoundType = "CommonTouch")
{
    public ButtonSoundType ButtonSoundType { get; set; } = buttonSoundType;
    public string UISoundType { get; set; } = uiSoundType;
}

/// <summary>Asks for a button's sound. Who plays it ignores names that it does not know.</summary>
public sealed record ButtongSoundPlayEvent(string SoundType) : IEventMessage
{
    public static void SendEventMessage(string soundType) => Events.Send(new ButtongSoundPlayEvent(soundType));
}
