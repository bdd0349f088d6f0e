using Halvost.Content;

namespace Halvost.Tests.Content;

public sealed class ArtTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("art-test").FullName;

    string Package => Path.Combine(folder, ArtStep.PackageFile);

    public void Dispose() => Directory.Delete(folder, true);

    void Write(string name, string root, string body)
    {
        var path = Path.Combine(folder, "art", name + ".svg");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, $"<svg xmlns=\"http://www.w3.org/2000/svg\" {root}>{body}</svg>");
    }

    StepResult Build() => new ArtStep().Build(folder, folder);

    static byte[] Pixels(Sprite sprite)
    {
        var rgba = new byte[sprite.Pixels.Width * sprite.Pixels.Height * 4];
        sprite.Pixels.Read(rgba);
        return rgba;
    }

    [Fact]
    public void Sprites_keep_measures_and_pixels_through_the_package()
    {
        Write("a/box", "viewBox=\"0 0 50 30\" data-pivot=\"0.5 0\"", "<rect x=\"21\" y=\"5\" width=\"6\" height=\"5\" fill=\"#ff0000\"/>");
        Write("a/frame", "viewBox=\"0 0 40 24\" data-border=\"8 4 12 6\"", "<rect x=\"10\" width=\"4\" height=\"24\" fill=\"#0000ff\" opacity=\"0.5\"/>");
        Write("line", "viewBox=\"0 0 16 16\"", "<rect width=\"16\" height=\"16\" fill=\"#2b1e3f\"/>");
        Write("cup", "viewBox=\"0 0 8 8\" data-each=\"red #ff0000; green #00ff00\"", "<rect width=\"8\" height=\"8\" fill=\"$1\"/>");
        File.WriteAllText(Path.Combine(folder, "art", "names.txt"), "# path = sprite\nUI/Cup.png = cup-green\n");
        Assert.Empty(Build().Faults);

        using var pack = SpritePack.Open(Package);
        var box = pack.Get("a/box")!;
        Assert.Equal((new Vector2(50, 30), new Vector2(0.5f, 0)), (box.Size, box.Pivot));
        // The cut leaves a little room and is on a grid of 4 units, counted from the upper left corner: x 20 to 28, y 4 to 12 from above.
        Assert.Equal(new RectF(20, 18, 8, 8), box.Trim);
        Assert.Equal((16, 16), (box.Pixels.Width, box.Pixels.Height));
        var inside = (2 * 16 + 2) * 4;
        Assert.Equal([255, 0, 0, 255], Pixels(box)[inside..(inside + 4)]);
        Assert.Equal([0, 0, 0, 0], Pixels(box)[..4]);
        Assert.Equal([0, 0, 0, 0], Pixels(box)[^4..]);
        Assert.Equal([255, 255, 255, 255], Pixels(box.Silhouette!)[inside..(inside + 4)]);
        // A flash fills the shape and keeps its outline.
        Assert.Equal([0, 0, 0, 0], Pixels(pack.Get("line")!.Silhouette!)[inside..(inside + 4)]);
        Assert.Equal([255, 255, 255, 255], Pixels(pack.Get("line@white")!)[inside..(inside + 4)]);

        var frame = pack.Get("a/frame")!;
        Assert.Equal((new Vector4(8, 4, 12, 6), new RectF(0, 0, 40, 24)), (frame.Border, frame.Trim));
        Assert.InRange(Pixels(frame)[10 * 2 * 4 + 2], 127, 128);

        Assert.Same(pack.Get("cup-green"), pack.Get("UI/Cup.png"));
        Assert.Equal([0, 255, 0, 255], Pixels(pack.Get("cup-green")!)[..4]);
        Assert.Null(pack.Get("cup"));
        Assert.Null(pack.Get("cup@gray"));
    }

    [Fact]
    public void Only_changed_pictures_are_made_again()
    {
        for (var i = 0; i < 3; i++) Write($"p{i}", "viewBox=\"0 0 8 8\"", "<rect width=\"8\" height=\"8\"/>");
        Assert.Contains("3 new", Build().Summary);
        var time = File.GetLastWriteTimeUtc(Package);
        Assert.Contains("none new", Build().Summary);
        Assert.Equal(time, File.GetLastWriteTimeUtc(Package));

        Write("p1", "viewBox=\"0 0 8 8\"", "<rect width=\"8\" height=\"8\" fill=\"#00ff00\"/>");
        File.Delete(Path.Combine(folder, "art", "p2.svg"));
        Assert.Contains("2 sprites, 1 new", Build().Summary);
        using var pack = SpritePack.Open(Package);
        Assert.Equal([0, 255, 0, 255], Pixels(pack.Get("p1")!)[..4]);
        Assert.Equal([0, 0, 0, 255], Pixels(pack.Get("p0")!)[..4]);
        Assert.Null(pack.Get("p2"));
    }

    [Theory]
    [InlineData("viewBox=\"0 0 10 8\" data-border=\"2\"", "multiples of 4")]
    [InlineData("viewBox=\"0 0 8 8\" data-border=\"5 0 5 0\"", "larger than the picture")]
    [InlineData("viewBox=\"0 0 8 8\" data-border=\"1 2\"", "must be 4 numbers")]
    [InlineData("width=\"8\"", "no viewBox")]
    [InlineData("viewBox=\"0 0 8 8\" fill=\"url(#golld)\"", "no #golld")]
    public void A_fault_names_its_file_and_keeps_the_old_package(string root, string fault)
    {
        Write("good", "viewBox=\"0 0 8 8\"", "<rect width=\"8\" height=\"8\"/>");
        Build();
        Write("sub/bad", root, "<rect width=\"8\" height=\"8\"/>");
        var line = Assert.Single(Build().Faults);
        Assert.StartsWith("content/art/sub/bad.svg", line);
        Assert.Contains(fault, line);
        using var pack = SpritePack.Open(Package);
        Assert.NotNull(pack.Get("good"));
    }

    [Fact]
    public void A_damaged_package_is_named()
    {
        Write("only", "viewBox=\"0 0 64 64\"", "<circle cx=\"32\" cy=\"32\" r=\"30\" fill=\"#ff8800\"/>");
        Build();
        var good = File.ReadAllBytes(Package);
        for (var length = 0; length < good.Length; length += 7) Fails(good[..length]);
        for (var at = 0; at < good.Length; at += 5)
        {
            var bad = (byte[])good.Clone();
            bad[at] ^= 0x55;
            Fails(bad);
        }
        good[^9] ^= 0x55;
        File.WriteAllBytes(Package, good);
        Assert.Contains("1 new", Build().Summary);

        static void Fails(byte[] bytes)
        {
            var error = Assert.Throws<InvalidDataException>(() =>
            {
                using var pack = SpritePack.Open(bytes, "some.pack");
                var picture = pack.Get("only")!;
                picture.Pixels.Read(Pixels(picture), 1);
            });
            Assert.Contains("some.pack", error.Message);
        }
    }
}
