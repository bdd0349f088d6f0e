using System.Runtime.CompilerServices;

namespace Halvost.UI;

/// <summary>Tells the engine where the game's templates, texts and own components are.</summary>
public static class UITemplates
{
    // Whatever of the game runs first, in the game, the gallery or a test, finds its templates.
#pragma warning disable CA2255
    [ModuleInitializer]
#pragma warning restore CA2255
    public static void Register()
    {
        TemplateBuilder.Register("Btn", (node, v) =>
        {
            var button = new UIButtonSuper { m_ClickAnim = v.Flag("anim", true), m_CanDoubleClick = v.Flag("double"), m_CanLongPress = v.Flag("press"), IsSwitch = v.Flag("switch") };
            if (v.Text("sound") is { } sound)
            {
                button.m_ButtonUISounds.Clear();
                if (sound.Length > 0) button.m_ButtonUISounds.Add(new(ButtonSoundType.Click, sound));
            }
            return TemplateBuilder.Touchable(node, v).Add(button);
        });
        TemplateBuilder.Register("AnimCB", (node, _) => node.Add(new AnimationCallBack()));
        // Eight faces of eight moods each: the picture's name is face and mood.
        Text.InlineSprite = n => n is >= 0 and < 64 ? Templates.Sprites?.Invoke($"emoji/{n / 8}{n % 8}") : null;
        LocalizedText.Texts = L10nHelper.GetLanguage;
        Templates.Source = new EmbeddedTemplates(typeof(UITemplates).Assembly);
    }

    /// <summary>Reads the templates from the folder where they are edited, and shows what is saved there at once.</summary>
    public static void Watch(string folder) => Templates.Source = new FolderTemplates(folder);
}
