namespace Halvost.Engine;

// Tags for what moves by itself.
public static partial class TemplateBuilder
{
    static void RegisterMotion()
    {
        Register("DAnim", (n, v) => n.Add(new TweenAnimation { Clip = ClipOf(v, "pop", static t => Clip.Parse(t)), PlayOnEnable = v.Flag("play") }));
        Register("Anim", (n, v) => n.Add(new Animation { Clip = ClipOf(v, "pop", static t => Clip.Parse(t)), PlayOnEnable = v.Flag("play", true) }));
        Register("Animt", (n, v) => n.Add(new Animator { Clip = ClipOf(v, "", static t => _ = new Animator { Clip = t }), PlayOnEnable = v.Flag("play", true) }));
        Register("Spine", (n, v) =>
        {
            var figure = new FigureGraphic { Zoom = v.Pair("zoom", System.Numerics.Vector2.One), RaycastTarget = v.Flag("touch") };
            n.Add(figure);
            if (v.Text("figure") is { Length: > 0 } name) figure.Load(name, v.Text("skin") ?? "");
            return figure;
        });
    }

    /// <summary>A clip that cannot be read is one line in the log; its window opens without it.</summary>
    static string ClipOf(TemplateValues v, string otherwise, Action<string> read)
    {
        try
        {
            return v.Read("clip", otherwise, text =>
            {
                read(text);
                return text;
            });
        }
        catch (TemplateException e)
        {
            Log.Error(e.ToString());
            return "";
        }
    }
}
