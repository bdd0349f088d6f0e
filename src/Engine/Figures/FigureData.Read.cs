/*
 * Turns the text of a figure into a FigureData in one pass over its lines. Bones and slots are
 * appended to lists, and later lines refer to them by name but are stored with their index, which
 * stays valid because nothing is removed or reordered. Timelines gather in a shared list until the
 * next "anim" or the end of the text closes the animation they belong to. So a bone must stand
 * before its children, its slots and the timelines that move it. The first mistake ends the
 * reading with a FigureError.
 */
namespace Halvost.Engine;

/// <summary>A figure's text says something that cannot be. The message names file and line.</summary>
public sealed class FigureError(string message) : Exception(message);

// The text of a figure:
//   figure skin=knight
//   bone NAME X Y [PARENT]              where it lies in the drawing, y down
//   slot NAME BONE [look=L] [hold=X,Y,DEGREES,SIZE]
//   anim NAME SECONDS
//     BONE rot|x|y|s|sx|sy TIME:VALUE ...        time from 0 to 1
//     SLOT alpha|tint|look|order TIME:VALUE ...
// A letter behind a value tells the way to the next one: l straight, i slow start, o slow end, b past it and back,
// s jumps; without one it starts and ends slowly. "//" begins a remark.
public sealed partial class FigureData
{
    /// <param name="name">The file's name, for messages.</param>
    public static FigureData Read(string name, string text)
    {
        var skin = "";
        var bones = new List<FigureBone>();
        var slots = new List<FigureSlot>();
        var animations = new Dictionary<string, FigureAnimation>();
        var lines = new List<FigureTimeline>();
        (string Name, float Seconds)? current = null;
        var number = 0;

        FigureError Fault(string what) => new($"{name}({number}): {what}");
        // The invariant culture keeps the point as decimal sign on every machine; NaN and infinity
        // are refused because they would pass range checks or spread through a pose.
        float Number(string t) => float.TryParse(t, NumberStyles.Float, CultureInfo.InvariantCulture, out var v) && float.IsFinite(v) ? v : throw Fault($"\"{t}\" is no number");
        // Only bones already read are found, so a parent's index is lower than its child's.
        // FigureGraphic.Pose relies on this when it multiplies by the parent's finished matrix.
        int Bone(string t) => bones.FindIndex(b => b.Name == t) is >= 0 and var i ? i : throw Fault($"there is no bone {t}");
        string Word(string[] words, int i) => i < words.Length ? words[i] : throw Fault("something is missing");
        // Copies the timelines before clearing the list for the next animation. Before the first
        // "anim" there is nothing to store; a repeated name replaces the earlier animation.
        void End()
        {
            if (current is { } c) animations[c.Name] = new(c.Name, c.Seconds, [.. lines]);
            lines.Clear();
        }

        foreach (var written in text.Split('\n'))
        {
            number++;
            var words = written.Split("//")[0].Split([' ', '\t', '\r'], StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0) continue;
            string? Setting(string key) => words.FirstOrDefault(w => w.StartsWith(key + "=", StringComparison.Ordinal))?[(key.Length + 1)..];
            switch (words[0])
            {
                case "figure": skin = Setting("skin") ?? throw Fault("skin= is missing"); break;
                case "bone":
                    var bone = Word(words, 1);
                    if (bones.Exists(b => b.Name == bone)) throw Fault($"there are two bones {bone}");
                    // Y is negated because the drawing counts down and the figure up: "bone head 0
                    // -120" gets the pivot (0, 120). A parent of -1 marks a root.
                    bones.Add(new(bone, words.Length > 4 ? Bone(words[4]) : -1, new(Number(Word(words, 2)), -Number(Word(words, 3)))));
                    break;
                case "slot":
                    var hold = (Setting("hold") ?? "0,0").Split(',').Select(Number).ToArray();
                    if (hold.Length < 2) throw Fault("hold= needs at least x and y");
                    var slot = Word(words, 1);
                    if (slots.Exists(s => s.Name == slot)) throw Fault($"there are two slots {slot}");
                    slots.Add(new(slot, Bone(Word(words, 2)), Setting("look") ?? "", new(hold[0], -hold[1]), hold.Length > 2 ? hold[2] : 0, hold.Length > 3 ? hold[3] : 1));
                    break;
                case "anim":
                    // Must come before current changes, or the collected timelines would go to the
                    // new animation.
                    End();
                    var seconds = Number(Word(words, 2));
                    if (seconds <= 0) throw Fault("an animation needs seconds");
                    current = (Word(words, 1), seconds);
                    break;
                default:
                    if (current is null) throw Fault($"\"{words[0]}\" says nothing here");
                    lines.AddRange(ReadLine(words));
                    break;
            }
        }
        End();
        number = 0;
        if (bones.Count == 0 || slots.Count == 0 || skin.Length == 0) throw Fault("a figure needs a default skin, bones and slots");
        return new(Path.GetFileNameWithoutExtension(name), skin, [.. bones], [.. slots], animations);

        IEnumerable<FigureTimeline> ReadLine(string[] words)
        {
            var kind = Word(words, 1);
            var ofSlot = kind is "alpha" or "tint" or "look" or "order";
            var target = ofSlot ? slots.FindIndex(s => s.Name == words[0]) : Bone(words[0]);
            if (target < 0) throw Fault($"there is no slot {words[0]}");
            if (words.Length < 3) throw Fault("there are no values");
            // An empty value is refused here, which lets v[^1] below read a last character.
            var keys = words[2..].Select(w => w.Split(':') is [var t, { Length: > 0 } v] ? (Time: Number(t), Value: v) : throw Fault($"\"{w}\" is no TIME:VALUE")).ToArray();
            // Times must rise strictly, since FigureTimeline.At divides by the distance between
            // neighbouring keys.
            for (var i = 1; i < keys.Length; i++)
                if (keys[i].Time <= keys[i - 1].Time) throw Fault($"time {keys[i].Time} does not come after {keys[i - 1].Time}");
            float[] times = [.. keys.Select(k => k.Time)];
            // Looks switch without blending, so values and eases are only blank arrays of the
            // right length. "-" becomes the empty look, for which FigureSkin.Look returns the
            // slot's usual sprite.
            if (kind == "look") return [new(target, FigureChannel.Look, times, new TweenValue[times.Length], new char[times.Length], [.. keys.Select(k => k.Value == "-" ? "" : k.Value)])];
            // A key without a letter keeps '\0', which falls to the slow start and end in
            // FigureTimeline.At.
            var eases = new char[times.Length];
            var values = new TweenValue[times.Length];
            for (var i = 0; i < keys.Length; i++)
            {
                var v = keys[i].Value;
                if (kind == "tint")
                {
                    values[i] = Color.TryParse(v, out var c) ? c : throw Fault($"\"{v}\" is no colour");
                    continue;
                }
                // "0.5:12o" gives the value 12 with ease 'o'. A letter alone leaves an empty text,
                // which Number refuses.
                if (char.IsLetter(v[^1]))
                {
                    if (!"liobs".Contains(v[^1])) throw Fault($"\"{v[^1]}\" is no way from one value to the next");
                    (eases[i], v) = (v[^1], v[..^1]);
                }
                values[i] = Number(v);
            }
            // For "s" both scale timelines share the same arrays, which works because
            // FigureTimeline only reads them.
            FigureTimeline Line(FigureChannel channel) => new(target, channel, times, values, eases, null);
            return kind switch
            {
                "rot" => [Line(FigureChannel.Rotate)],
                "x" => [Line(FigureChannel.X)],
                "y" => [Line(FigureChannel.Y)],
                "s" => [Line(FigureChannel.ScaleX), Line(FigureChannel.ScaleY)],
                "sx" => [Line(FigureChannel.ScaleX)],
                "sy" => [Line(FigureChannel.ScaleY)],
                "alpha" => [Line(FigureChannel.Alpha)],
                "tint" => [Line(FigureChannel.Tint)],
                "order" => [Line(FigureChannel.Order)],
                _ => throw Fault($"\"{kind}\" cannot be animated"),
            };
        }
    }
}
