/*
 * Runs particle effects frame by frame and checks how many particles live, whether the effect
 * still plays, and which pixels it colours. Make builds each effect on a sleeping node and wakes
 * it once it is set up; the tests then advance time with Step, 60 frames to the second, and read
 * Count or draw a frame into a small bitmap. Screen is static, so the tests that draw shrink it to
 * 200 x 100 and set 1920 x 1080 again at the end.
 */
using SkiaSharp;

namespace Town.Tests;

/// <summary>Sparks, smoke and petals: when they come, where they are seen, when they end.</summary>
public sealed class ParticleTests : EngineTest
{
    static Particles Make(Action<Particles> set)
    {
        // The node sleeps until "set" has run, because hooks run inside SetActive(true): an effect
        // that was awake from the start would begin with default values.
        var node = new Node("effect") { ActiveSelf = false };
        var particles = node.Add<Particles>();
        set(particles);
        node.SetActive(true);
        return particles;
    }

    [Fact]
    public void A_burst_runs_out_and_is_done()
    {
        // Bursts come at 0 and 0.5 s and live 0.3 s. After 21 frames (0.35 s) the first is gone,
        // and after 32 frames (0.53 s) the second is there.
        var effect = Make(it => (it.Burst, it.BurstAt, it.Lifetime) = (10, [0, 0.5f], [0.3f]));
        Step();
        Assert.Equal((10, false), (effect.Count, effect.IsStopped));
        Step(20);
        Assert.Equal(0, effect.Count);
        Step(11);
        Assert.Equal((10, true), (effect.Count, effect.IsPlaying));
        effect.Stop(); // living particles run out
        Step();
        Assert.Equal((10, false), (effect.Count, effect.IsStopped));
        Step(20);
        Assert.True(effect.IsStopped);

        effect.Burst = 4;
        effect.Play();
        Step();
        Assert.Equal(4, effect.Count);
        effect.Node.SetActive(false); // hidden and shown within one call: it starts over
        effect.Node.SetActive(true);
        Assert.Equal(0, effect.Count);
        Step();
        Assert.Equal(4, effect.Count);
        effect.Rewind();
        Assert.True(effect.IsStopped);
    }

    [Fact]
    public void A_stream_can_be_changed_while_it_runs()
    {
        // 60 a second for 30 frames gives 30 particles; none dies yet, as each lives a whole
        // second.
        var effect = Make(it => (it.Rate, it.Loops, it.Lifetime) = (60, true, [1]));
        Step(30);
        Assert.InRange(effect.Count, 29, 31);
        // Ten times the rate would add about 300 in the next half second, so the count can only
        // stand at 50 if Most holds it there.
        effect.RateFactor = 10;
        effect.Most = 50;
        Step(30);
        Assert.Equal(50, effect.Count);
        effect.Emits = false;
        // Two frames more than the lifetime of one second, so that the youngest particle is gone
        // too.
        Step(62);
        Assert.Equal((0, false), (effect.Count, effect.IsStopped)); // an effect that loops never stops by itself
        effect.Emits = true;
        effect.RateFactor = 0;
        Step(30);
        Assert.Equal(0, effect.Count);
        var prewarmed = Make(it =>
        {
            it.Rate = 20;
            it.Loops = true;
            it.Duration = 2;
            it.Prewarm = true;
            it.Lifetime = [2];
        });
        // Counted without a single Step: 20 a second living 2 s make about 40, which prewarming
        // must provide at once.
        Assert.InRange(prewarmed.Count, 36, 40);
    }

    [Fact]
    public void Particles_rise_from_any_of_their_places_and_beat_their_wings()
    {
        Screen.Set(200, 100);
        new Node("camera").Add<Camera>().Size = 1;
        var pictures = new[] { SKColors.Red, SKColors.Blue }.Select(Square).ToArray();
        Make(it =>
        {
            it.Burst = 40;
            it.Lifetime = [10];
            it.Speed = [0];
            it.Size = [0.2f];
            // Read as pairs of x and y: (-1, 0) and (1, 0). Nothing appears at the centre, so the
            // middle pixel shows the background.
            it.Places = [-1, 0, 1, 0];
            it.Sprites = pictures;
            it.FrameRate = 1;
        });
        Step();
        var before = Look();
        Assert.NotEqual(before.Middle, before.Left);
        Assert.NotEqual(before.Middle, before.Right);
        // At one picture a second, 60 frames turn each wing beat to the other colour; speed 0
        // keeps the particles on the same pixels.
        Step(60);
        Assert.NotEqual(before.Left, Look().Left);
        Screen.Set(1920, 1080);

        static Sprite Square(SKColor color)
        {
            using var surface = SKSurface.Create(new SKImageInfo(4, 4));
            surface.Canvas.Clear(color);
            return new(new Texture(surface.Snapshot()));
        }

        static (SKColor Left, SKColor Middle, SKColor Right) Look()
        {
            using var surface = SKSurface.Create(new SKImageInfo(200, 100));
            Drawing.Frame(surface.Canvas);
            using var picture = SKBitmap.FromImage(surface.Snapshot());
            // 100 pixels show 2 units, so x = -1, 0 and 1 fall on columns 50, 100 and 150.
            return (picture.GetPixel(50, 50), picture.GetPixel(100, 50), picture.GetPixel(150, 50));
        }
    }

    [Fact]
    public void Particles_are_seen_where_they_are()
    {
        Screen.Set(200, 100);
        new Node("camera").Add<Camera>().Size = 1; // 100 points for 2 units
        var effect = Make(it =>
        {
            it.Burst = 1;
            it.Lifetime = [10];
            it.Speed = [1];
            it.Direction = it.Spread = 0;
            it.Size = [0.4f];
            it.StartColor = new(1, 0, 0);
        });
        // Column 50 and row 25: 50 pixels to the unit, counted from the centre (100, 50), with
        // rows growing downwards.
        effect.Node.LocalPosition = new(-1, 0.5f, 0);
        Step(60);
        Assert.True(Red(50) == 0 && Red(100) > 200); // it has flown one unit to the right
        // No Step follows, so the value has to reach a particle that is already flying.
        effect.Material!.SetFloat("_Opaciy", 0); // as code fades a whole effect
        Assert.Equal(0, Red(100));
        Screen.Set(1920, 1080);

        static int Red(int x)
        {
            using var surface = SKSurface.Create(new SKImageInfo(200, 100));
            Drawing.Frame(surface.Canvas);
            using var picture = SKBitmap.FromImage(surface.Snapshot());
            return picture.GetPixel(x, 25).Red;
        }
    }
}
