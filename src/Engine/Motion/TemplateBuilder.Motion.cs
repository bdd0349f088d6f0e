namespace Halvost.Engine;

// Tags for what moves by itself.
public static partial class TemplateBuilder
{
    static void RegisterMotion()
    {
        Register("DAnim", (n, v) => n.Add(new TweenAnimation { Clip = v.Read("clip", "pop", Checked), PlayOnEnable = v.Flag("play") }));
        Register("Anim", (n, v) => n.Add(new Animation { Clip = v.Read("clip", "pop", Checked), PlayOnEnable = v.Flag("play", true) }));
        Register("Animt", (n, v) => n.Add(new Animator { Clip = v.Read("clip", "", CheckedStates), PlayOnEnable = v.Flag("play", true) }));
        Register("Spine", (n, v) =>
        {
            var figure = new FigureGraphic { Zoom = v.Number("zoom", 1), RaycastTarget = v.Flag("touch") };
            n.Add(figure);
            if (v.Text("figure") is { Length: > 0 } name) figure.Load(name, v.Text("skin") ?? "");
            return figure;
        });
    }

    static string Checked(string text)
    {
        Clip.Parse(text);
        return text;
    }

    static string CheckedStates(string text)
    {
        _ = new Animator { Clip = text };
        return text;
    }
}
