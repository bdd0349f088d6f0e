using System.Numerics;
using Halvost.Rules;

namespace Halvost.Battle;

/// <summary>A number that jumps out of whoever was hit.</summary>
public sealed class DamageNumber : Component, IUpdated
{
    const double seconds = 0.75, grow = 0.13, shrink = 0.15;
    const float rise = 62;
    const int rows = 7, columns = 3;

    /// <summary>What one number takes.</summary>
    static readonly Vector2 room = new(72, 27);

    static readonly Color great = Color.Parse("#ffe45e"), loss = Color.Parse("#ffa79a");

    Text text = null!;
    float start;
    double age;
    bool isCrit;

    public Action<DamageNumber>? OnOver { get; set; }

    /// <summary>Of its battle.</summary>
    public double Speed { get; set; } = 1;

    protected override void OnCreate() => text = Node.Add(new Text { Overflow = TextOverflow.Visible });

    public void Show(Vector2 at, BigInteger amount, bool crit, bool isOwnLoss)
    {
        (start, age, isCrit) = (at.Y, 0, crit);
        Node.AnchoredPosition = at;
        text.Value = BigIntegerFormatter.AAFormat(BigInteger.Abs(amount));
        (text.FontSize, text.Outline, text.Color) = crit ? (38, 5, isOwnLoss ? loss : great) : (26, 4, isOwnLoss ? loss : Color.White);
        Node.SetAsLastSibling();
        Move();
    }

    /// <summary>
    /// The nearest place around a hit where neither another number is nor what somebody says: numbers come faster than they
    /// fade, and each is to be read.
    /// </summary>
    public static Vector2 FreePlace(List<DamageNumber> shown, Vector2 at)
    {
        for (var row = 0; row < rows; row++)
            for (var i = 0; i < columns; i++)
            {
                // 0, 1, -1
                var aside = (i + 1) / 2 * (i % 2 == 0 ? -1 : 1);
                var place = at + new Vector2((aside + row % 2 * 0.5f) * room.X, row * room.Y);
                if (IsFree(shown, place)) return place;
            }
        return at + new Vector2(0, rows * room.Y);
    }

    static bool IsFree(List<DamageNumber> shown, Vector2 place)
    {
        foreach (var number in shown)
        {
            var way = Vector2.Abs(number.Node.AnchoredPosition - place);
            if (way.X < room.X && way.Y < room.Y) return false;
        }
        return !UnitHUD.IsSaid(new(place.X - room.X / 2, place.Y - room.Y / 2, room.X, room.Y + rise));
    }

    public void Update()
    {
        age += Time.DeltaTime * Speed;
        if (age < seconds) Move();
        else OnOver?.Invoke(this);
    }

    void Move()
    {
        var k = (float)(age / seconds);
        Node.AnchoredPosition = new(Node.AnchoredPosition.X, start + rise * k * (2 - k));
        var size = age < grow ? 0.5f + (float)(age / grow) * (isCrit ? 0.8f : 0.6f) : 1 + Math.Max(0, (float)(1 - (age - grow) / 0.1)) * (isCrit ? 0.3f : 0.1f);
        // Fading would show where the outlines of its digits overlap.
        Node.LocalScale = new(size * (float)Math.Clamp((seconds - age) / shrink, 0, 1));
    }
}
