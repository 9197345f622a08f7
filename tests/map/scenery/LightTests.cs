/*
 * Checks how dark maps and their lights are shaded, mostly by reading vertex colours from the
 * light mask's mesh. The constructor opens a plain map, moves the camera and sets the background
 * to 0.4. Tests then put lights relative to the camera's middle and step once before reading, so
 * that the mask takes them in. The last test draws a real picture instead, because it is about the
 * brightness of what lies below the mask.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>Dark maps: as dark as they say, with lights that belong to the map.</summary>
public sealed class LightTests : ClientTest
{
    static LightMask Mask => LightMask.instance!;

    public LightTests()
    {
        WriteTables(Content);
        Start();
        OpenGround(Content, 40, 40);
        Step(5);
        MapCameraController.instance.SetCameraXYPosition(30, 0);
        Mask.SetBgBrightness(0.4f);
        Step();
    }

    static Vector2 Middle => Camera.Main!.Node.Position.xy();

    /// <summary>
    /// Takes the colour of the closest vertex without blending, so a reading can be off by part of
    /// a mesh cell. Tests therefore measure well inside or outside a light's edge.
    /// </summary>
    static Color At(Vector2 place)
    {
        var mesh = Mask.Get<MeshRenderer>()!;
        int nearest = Enumerable.Range(0, mesh.Vertices.Length).MinBy(i => Vector2.DistanceSquared(mesh.Vertices[i].xy(), place));
        return mesh.Colors[nearest];
    }

    static float Brightness(Vector2 place)
    {
        var color = At(place);
        return (color.R + color.G + color.B) / 3;
    }

    static PointLight Light(Vector2 place, float radius)
    {
        var node = new Node("light") { Position = new(place, 0) };
        var light = node.Add<PointLight>();
        light.radius = radius;
        light.color = new(1, 1, 1, 0.5f);
        return light;
    }

    [Fact]
    public void Only_dark_maps_are_darkened()
    {
        Assert.True(Mask.Node.Active);
        Assert.Equal(0.4f, Brightness(Middle), 0.012f);
        Mask.SetBgBrightness(1);
        Assert.False(Mask.Node.Active);
    }

    [Fact]
    public void A_light_ends_half_way_and_keeps_its_size_on_the_map()
    {
        var light = Light(Middle, 4); // half of that is 4.47 in the world
        // The light's reach of 4.47 must not change with the zoom: 2.2 lies about half-way out and
        // is partly lit, 4.8 lies just outside.
        foreach (float zoom in new[] { 8f, 15f })
        {
            MapCameraController.instance.ZDistance = zoom;
            Step();
            Assert.Equal(0.9f, Brightness(Middle), 0.05f);
            Assert.InRange(Brightness(Middle + new Vector2(2.2f, 0)), 0.45f, 0.85f);
            Assert.Equal(0.4f, Brightness(Middle + new Vector2(4.8f, 0)), 0.012f);
        }
        light.Node.SetActive(false);
        Step();
        Assert.Equal(0.4f, Brightness(Middle), 0.012f);
    }

    [Fact]
    public void Of_many_lights_the_nearest_twenty_shine()
    {
        // Lights are made from the farthest to the nearest, so taking the first twenty made would
        // fail. Place 22 is checked rather than 21, since light 20 reaches about 0.89 and would
        // still brighten a spot 0.6 away.
        for (int i = 25; i > 0; i--) Light(Middle + new Vector2(i * 0.6f, 0), 0.8f);
        Step();
        Assert.True(Brightness(Middle + new Vector2(20 * 0.6f, 0)) > 0.5f);
        Assert.Equal(0.4f, Brightness(Middle + new Vector2(22 * 0.6f, 0)), 0.012f);
    }

    [Fact]
    public void A_fan_shines_one_way()
    {
        var fan = new Node("lighthouse") { Position = new(Middle, 0) }.Add<FanLight>();
        fan.radius = 6;
        // 180 points towards smaller x. The spot above the fan is 90 degrees off that axis,
        // outside a fan of 60.
        fan.direction = 180;
        fan.angle = 60;
        Step();
        Assert.True(Brightness(Middle - new Vector2(2, 0)) > 0.6f);
        Assert.Equal(0.4f, Brightness(Middle + new Vector2(2, 0)), 0.012f);
        Assert.Equal(0.4f, Brightness(Middle + new Vector2(0, 2)), 0.012f);
    }

    /// <summary>
    /// The ground is 0.4 grey, so the expected value is 0.4 times the limit: 0.4 * 1.5 = 0.6. An
    /// intensity of 10 goes far past both limits, which leaves the limit to decide.
    /// </summary>
    [Theory]
    [InlineData(1, 0.4f)]
    [InlineData(1.5f, 0.6f)]
    public void Lit_places_are_as_bright_as_the_map_allows(float most, float seen)
    {
        var ground = new Node("grey") { Position = new(Middle, 0) }.Add<MeshRenderer>();
        ground.Vertices = [new(-9, -9, 0), new(-9, 9, 0), new(9, 9, 0), new(9, -9, 0)];
        ground.Colors = [.. Enumerable.Repeat(new Color(0.4f, 0.4f, 0.4f), 4)];
        ground.Triangles = [0, 1, 2, 0, 2, 3];
        ground.Order = 100;
        Mask.SetMaxBrightness(most);
        Light(Middle, 8).intensity = 10;
        Step();
        using var capture = new Capture();
        using var picture = capture.Draw(Camera.Main!).Read(Screen.Width / 2, Screen.Height / 2, 1, 1);
        // The picture goes through PNG into a bitmap whose single pixel can be read.
        using var pixel = SkiaSharp.SKBitmap.Decode(picture.Encode(SkiaSharp.SKEncodedImageFormat.Png));
        Assert.Equal(seen, pixel.GetPixel(0, 0).Green / 255f, 0.02f);
    }
}
