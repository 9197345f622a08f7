/*
 * Draws small scenes into a window off the screen and compares the colours of single pixels with
 * what the scene should show. Paint makes striped textures, Show puts them into the world, Window
 * and Add build pictures of the user interface, and Look runs one frame and reads the colours at
 * places of the world. Each call of Look or At is therefore a step in time too, which matters
 * wherever a test counts frames. Several tests deal with the kept picture of the world: they
 * compare it with a fresh painting through Wrong, or count the pixels painted into it.
 */
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Town.Tests;

/// <summary>Pictures are drawn as in a window, on GL where this machine has it, and looked at pixel by pixel.</summary>
public sealed class DrawingTests : EngineTest
{
    static readonly Color Red = new(1, 0, 0), Green = new(0, 1, 0), Blue = new(0, 0, 1);

    /// <summary>
    /// Together with the camera's Size of 1.8, which is half the height, this shows x from -3.2 to
    /// 3.2 and y from -1.8 to 1.8.
    /// </summary>
    readonly Window _window = new("test", (640, 360), offscreen: true);
    readonly Camera _camera;

    public DrawingTests()
    {
        _camera = new Node("camera") { Position = new(0, 0, -10) }.Add<Camera>();
        (_camera.Size, _camera.Background) = (1.8f, Color.Black); // a world unit is 100 pixels
    }

    public override void Dispose()
    {
        // The window is closed even if the engine's own cleanup throws, so that a failed test
        // leaves none open for the next.
        try { base.Dispose(); }
        finally { _window.Dispose(); }
    }

    /// <summary>
    /// Gives the columns equal widths from left to right; Paint(100, 100, Red, Blue) is red up to
    /// pixel 50 and blue after it. Widths are whole numbers, so the count of colours should divide
    /// the width.
    /// </summary>
    static Texture Paint(int width, int height, params ReadOnlySpan<Color> columns)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint();
        for (int i = 0; i < columns.Length; i++)
        {
            paint.ColorF = columns[i].ToSkia();
            surface.Canvas.DrawRect(width * i / columns.Length, 0, width / columns.Length, height, paint);
        }
        return new(surface.Snapshot());
    }

    /// <summary>
    /// A texture of 100 pixels is one unit wide in the world, with its middle at the given place.
    /// Each sprite gets a node of its own at the end of the tree, so with all else equal a later
    /// call covers an earlier one.
    /// </summary>
    static SpriteRenderer Show(Texture texture, float x = 0, float y = 0, int order = 0, float z = 0)
    {
        var renderer = new Node("sprite") { Position = new(x, y, z) }.Add<SpriteRenderer>();
        renderer.Sprite = new Sprite(texture);
        renderer.Order = order;
        return renderer;
    }

    /// <summary>What the cameras show at a place of the world, as "RRGGBB".</summary>
    string At(float x, float y) => Look([(x, y)])[0];

    /// <summary>
    /// Reads all points from the same frame, so one call with many points is not the same as many
    /// calls of At.
    /// </summary>
    string[] Look(params (float X, float Y)[] points)
    {
        _window.Step(1 / 60f);
        using var picture = Capture.Frame();
        using var pixels = SKBitmap.FromImage(picture.Image);
        return [.. points.Select(point =>
        {
            var at = _camera.ToScreen(new(point.X, point.Y, 0));
            // The engine counts screen rows from below and the bitmap from above, so the row is
            // turned round.
            var color = pixels.GetPixel((int)at.X, Screen.Height - 1 - (int)at.Y);
            return $"{color.Red:X2}{color.Green:X2}{color.Blue:X2}";
        })];
    }

    [Fact]
    public void Sprites_stand_upright_turned_mirrored_and_stretched()
    {
        var plain = Show(Paint(100, 100, Red, Blue));
        Assert.Equal(["FF0000", "0000FF", "000000"], Look((-0.25f, 0), (0.25f, 0), (0.75f, 0)));
        plain.Node.LocalScale = new(-1, 1, 1);
        Assert.Equal(["0000FF", "FF0000"], Look((-0.25f, 0), (0.25f, 0)));
        plain.Node.LocalScale = Vector3.One;
        plain.Node.LocalAngles = new(0, 0, 90);
        // A quarter turn against the clock brings the left side, which is red, to the bottom.
        Assert.Equal(["FF0000", "0000FF"], Look((0, -0.25f), (0, 0.25f)));
        plain.Node.LocalAngles = new(0, 180, 0); // its back
        Assert.Equal(["0000FF", "FF0000"], Look((-0.25f, 0), (0.25f, 0)));
        plain.Node.LocalAngles = default;
        plain.Size = new(4, 1);
        Assert.Equal(["FF0000", "0000FF"], Look((-1.5f, 0), (1.5f, 0)));
        plain.Color = new(0.5f, 1, 1, 0.5f);
        // Over black, the tint and the alpha both darken: red is 1 * 0.5 * 0.5 = 0.25, or 40 in
        // hex, and blue is 1 * 0.5, or 80.
        Assert.Equal(["400000", "000080"], Look((-1.5f, 0), (1.5f, 0)));
    }

    [Fact]
    public void Sprites_lean_over_their_foot_and_fade_with_their_window()
    {
        var tree = Show(Paint(100, 100, Red));
        tree.Sprite = new Sprite(Paint(100, 100, Red)) { Pivot = new(0.5f, 0) };
        tree.Lean = 0.5f;
        // The foot stays in place and the top moves right by half the height. At y = 0.95 the
        // shift is 0.475, so the picture reaches from about -0.03 to 0.98: -0.4 is empty there and
        // 0.8 is covered.
        Assert.Equal(["FF0000", "000000", "FF0000"], Look((-0.4f, 0.05f), (-0.4f, 0.95f), (0.8f, 0.95f)));
        tree.Node.Layer = Layers.UI;
        tree.Node.Add<AlphaGroup>().Alpha = 0.5f;
        Assert.Equal("800000", At(0, 0.05f));
        tree.Node.Get<AlphaGroup>()!.Alpha = 0;
        Assert.Equal("000000", At(0, 0.05f));
    }

    [Fact]
    public void A_texture_is_written_from_its_lowest_row_up_and_read_back()
    {
        // One pixel wide and 20 rows high: ten rows of solid red, then ten of half transparent
        // green. The mixed alpha shows that reading back returns the very bytes that were written.
        byte[] rgba = [.. Enumerable.Range(0, 20).SelectMany(static row => row < 10 ? (byte[])[255, 0, 0, 255] : [0, 255, 0, 128])];
        var texture = Texture.FromPixels(rgba, 1, 20);
        Assert.Equal(rgba, texture.ReadPixels());
        var shown = Show(texture);
        shown.Size = new(1, 2);
        Assert.Matches("^F.0000$", At(0, -0.8f)); // red is below
        // 4 by 4 pixels need 64 bytes, so three are refused.
        Assert.Throws<ArgumentException>(static () => Texture.FromPixels([1, 2, 3], 4, 4));
    }

    sealed class Speaker : Component
    {
        /// <summary>
        /// Asks for the label anew in every frame; once the node is off, nobody asks and the label
        /// is gone.
        /// </summary>
        protected override void Update() => ScreenLabel.Show("||||||||||||||||||||", new(0, 130), 100, Color.White);
    }

    [Fact]
    public void Labels_of_developers_lie_over_everything_for_one_frame()
    {
        Show(Paint(640, 360, Red), order: 32000);
        var speaker = new Node("speaker").Add<Speaker>();
        (float, float)[] line = [.. Enumerable.Range(0, 40).Select(static i => (-3 + i * 0.02f, 0f))];
        Assert.Contains("FFFFFF", Look(line));
        speaker.Node.SetActive(false);
        Assert.DoesNotContain("FFFFFF", Look(line));
    }

    [Fact]
    public void Layer_order_depth_and_tree_decide_who_covers_whom()
    {
        var red = Show(Paint(50, 50, Red));
        var green = Show(Paint(50, 50, Green));
        var blue = Show(Paint(50, 50, Blue));
        Assert.Equal("0000FF", At(0, 0)); // the later one in the tree
        // The camera stands at z = -10, so a smaller z is nearer to it.
        red.Node.Position = new(0, 0, -1);
        Assert.Equal("FF0000", At(0, 0)); // the nearer one
        green.Order = 1;
        // Order counts before depth: red is still the nearer one. In the same way the sorting
        // layer set next counts before order.
        Assert.Equal("00FF00", At(0, 0));
        blue.SortingLayer = 1;
        Assert.Equal("0000FF", At(0, 0));
        blue.SortingLayer = 0;
        green.Order = 0;
        // All three are level again, so that only the tree decides from here on.
        red.Node.Position = default;
        // The new parent comes last in the tree, so both its children cover red, and between them
        // the later child wins.
        blue.Node.SetParent(new Node("parent"));
        green.Node.SetParent(blue.Node.Parent);
        Assert.Equal("00FF00", At(0, 0));
        green.Node.SetAsFirst();
        Assert.Equal("0000FF", At(0, 0));
        blue.Node.SetActive(false);
        Assert.Equal("00FF00", At(0, 0));
        green.Node.Layer = Layers.MapUnit;
        // Green is now on a layer that this camera does not show, so red, the lowest of the three,
        // appears.
        _camera.Mask = Layers.Mask("Default");
        Assert.Equal("FF0000", At(0, 0));
    }

    [Fact]
    public void Pictures_come_and_go_on_a_page_and_huge_ones_stand_alone()
    {
        // Lies behind everything and fills the view, so a place whose texture has been destroyed
        // shows blue.
        var huge = Show(Paint(3000, 1200, Blue), order: -1);
        for (int round = 0; round < 3; round++)
        {
            Color[] colors = [Red, Green, new(1, 1, 0), new(1, 0, 1), new(0, 1, 1)];
            var shown = colors.Select((color, i) => Show(Paint(900, 700 + 20 * i, color), i - 2)).ToList();
            for (int i = 0; i < shown.Count; i++) shown[i].Size = new(0.5f);
            string[] expected = ["FF0000", "00FF00", "FFFF00", "FF00FF", "00FFFF"];
            Assert.Equal(expected, Look((-2, 0), (-1, 0), (0, 0), (1, 0), (2, 0)));
            // Round 0 destroys pictures 0, 2 and 4, round 1 destroys 1 and 3, and round 2 destroys
            // 2 and 4. This leaves gaps of different heights between living pictures, which the
            // next round's textures may fill without spoiling anything.
            for (int i = round; i < 5; i += 2) // the others stay on the page, beside the next round's
            {
                shown[i].Sprite!.Texture.Destroy();
                expected[i] = "0000FF";
            }
            Assert.Equal(expected, Look((-2, 0), (-1, 0), (0, 0), (1, 0), (2, 0)));
            foreach (var one in shown) one.Node.DestroyNow();
        }
        Assert.True(huge.IsRunning);
    }

    /// <summary>Returns how many pixels on the screen differ from a picture that is painted from scratch.</summary>
    int Wrong()
    {
        _window.Step(1 / 60f);
        // The capture draws the camera's view again after the frame, so both pictures show the
        // same moment.
        using var capture = new Capture().Draw(_camera);
        using Texture shown = Capture.Frame(), fresh = capture.Read();
        // Compares pixel by pixel, four bytes each. A channel may be off by 3, which allows for
        // rounding in blending.
        return shown.ReadPixels().Chunk(4).Zip(fresh.ReadPixels().Chunk(4))
            .Count(static pair => pair.First.Zip(pair.Second).Any(static color => Math.Abs(color.First - color.Second) > 3));
    }

    [Fact]
    public void What_is_kept_of_the_world_never_differs_from_the_world()
    {
        // The fixed seed gives the same changes in every run, so a failure can be repeated.
        var random = new Random(1);
        Color[] colors = [Red, Green, Blue, new(1, 1, 0, 0.5f)];
        Texture[] pictures = [.. colors.Select(color => Paint(60, 90, color, Color.White))];
        var all = Enumerable.Range(0, 80).Select(i => Show(pictures[i % 4], Place(), Place(), random.Next(5))).ToList();
        var drift = new Node("fog").Add<Drift>();
        foreach (var cloud in all[60..]) cloud.Node.SetParent(drift.Node);
        // The last one stays in the common sorting layer, so that one child of the drifting node
        // lies among the sprites that stand still.
        foreach (var cloud in all[60..79]) cloud.SortingLayer = 1;
        for (int i = 0; i < 200; i++)
        {
            var one = all[random.Next(all.Count)];
            switch (i % 10)
            {
                case 0: one.Node.Position = new(Place(), Place(), 0); break;
                case 1: one.Color = colors[random.Next(4)]; break;
                case 2: one.Order = random.Next(5); break;
                case 3: one.Sprite = new(pictures[random.Next(4)]); break;
                case 4: one.Enabled = !one.Enabled; break;
                case 5: one.Node.SetAsFirst(); break;
                case 6: one.Node.LocalAngles = new(0, 0, random.Next(360)); break;
                case 7: one.Size = new(random.Next(1, 5)); break; // some fill the screen
                case 8: _camera.Node.Position = new(random.Next(-200, 200) / 100f, random.Next(-200, 200) / 100f, -10); break;
                case 9 when i % 20 == 9: drift.Offset = new(random.Next(-30, 30) / 50f, random.Next(-30, 30) / 50f); break;
                // Reached only where the case above does not match: i = 9 and 109 go there, so the
                // zoom changes at 59 and 159, to 0.9 and back to 1.8. The other odd rounds change
                // nothing and check a quiet frame.
                case 9 when i % 50 == 9: _camera.Size = _camera.Size > 1 ? 0.9f : 1.8f; break;
            }
            Assert.InRange(Wrong(), 0, 5); // now and then a turned edge falls on the next pixel
        }

        // Up to 4 units from the middle, while the view ends at 3.2 and 1.8, so some sprites lie
        // partly or wholly outside and come in when the camera moves.
        float Place() => random.Next(-400, 400) / 100f;
    }

    [Fact]
    public void A_zoom_stretches_what_is_kept_until_it_rests()
    {
        foreach (var (color, x) in new[] { (Red, -2), (Green, 0), (Blue, 2) }) Show(Paint(100, 100, color), x, x / 2f);
        var drift = new Node("fog").Add<Drift>();
        Show(Paint(60, 60, Color.White), 0, 1, order: 1).Node.SetParent(drift.Node);
        drift.Offset = new(0.5f, 0);
        // Twenty frames of zooming in, to about 1.2, then twenty back out, with the camera moving
        // all the while.
        foreach (float step in new[] { 0.98f, 1 / 0.98f })
            for (int i = 0; i < 20; i++)
            {
                _camera.Size *= step;
                _camera.Node.Position += new Vector3(0.01f, 0.003f, 0);
                // Each place is only 0.05 units from an edge. The white square, for one, reaches
                // from x = 0.2 to 0.8 after its drift of 0.5, so 0.25 is white and 0.85 black. A
                // kept picture stretched or moved wrongly by a few pixels would be caught.
                Assert.Equal(["FF0000", "00FF00", "0000FF", "FFFFFF", "000000"],
                    Look((-1.55f, -0.55f), (0.45f, -0.45f), (1.55f, 0.55f), (0.25f, 0.75f), (0.85f, 0.75f)));
            }
        _camera.Size = 1.8f;
        _camera.Node.Position = new(0.4f, 0.1f, -10);
        // Gives the resting camera enough frames to have the kept picture painted sharply again
        // before it is compared.
        for (int i = 0; i < 8; i++) At(0, 0);
        Assert.InRange(Wrong(), 0, 5);
    }

    [Fact]
    public void Only_what_has_changed_is_painted_anew()
    {
        var ground = Show(Paint(640, 360, Red));
        var small = Show(Paint(30, 30, Green));
        int Painted(Action? change = null)
        {
            change?.Invoke();
            _window.Step(1 / 60f);
            return Drawing.World.Painted;
        }
        // At first the whole view is painted, with some margin round it but no more than 800 by
        // 450.
        Assert.InRange(Painted(), 640 * 360, 800 * 450);
        Assert.Equal(0, Painted());
        Assert.InRange(Painted(() => small.Node.Position = new(1, 0, 0)), 1, 20_000);
        // 0.4 units are 40 pixels, so only a strip at the side is new.
        Assert.InRange(Painted(() => _camera.Node.Position = new(0.4f, 0, -10)), 1, 40_000);
        // A thousandth of a unit is a tenth of a pixel, too little to need new paint.
        Assert.Equal(0, Painted(() => _camera.Node.Position = new(0.401f, 0, -10)));
        Assert.Equal(0, Painted(() => _camera.Size = 1.7f)); // the kept picture is only enlarged
        // Zooming out shows edges that the kept picture does not have, so these alone are painted.
        Assert.InRange(Painted(() => _camera.Size = 1.9f), 1, 100_000);
        // The sum over ten frames allows one full painting, in whichever frame it comes, but not
        // two.
        Assert.InRange(Enumerable.Range(0, 10).Sum(_ => Painted()), 640 * 360, 800 * 450); // once more when the camera rests
        Assert.Equal(0, Painted());
        for (int i = 0; i < 5; i++) Painted(() => ground.Color = ground.Color with { A = 1 - i / 10f });
        Assert.Equal(0, Painted(() => ground.Color = Green)); // large and often changed: it is painted over what is kept

        var drift = new Node("fog").Add<Drift>();
        for (int i = 0; i < 2; i++) Show(Paint(300, 200, Blue), i, order: 1).Node.SetParent(drift.Node);
        // Lets the new sprites be painted once, so that the next line measures only the change of
        // colour and the drift.
        Painted();
        Assert.Equal(0, Painted(() => (ground.Color, drift.Offset) = (Red, new(0.5f, 0.1f))));
    }

    [Fact]
    public void What_nobody_holds_any_more_makes_room_on_the_card()
    {
        var first = ShowOnce();
        Step(2);
        // The texture is given back by way of its finalizer, so the collection must be waited for,
        // and one more frame must run before the place is free again.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Step();
        Assert.Equal(first, ShowOnce());

        // Kept as a method of its own so that no local variable of the test still holds the
        // texture when the garbage is collected.
        [MethodImpl(MethodImplOptions.NoInlining)]
        Vector2 ShowOnce()
        {
            var texture = Paint(200, 100, Red);
            var sprite = Show(texture);
            Assert.Equal("FF0000", At(0, 0));
            sprite.Node.DestroyNow();
            return texture.Place is { At: var at } ? new(at.X, at.Y) : default;
        }
    }

    [Fact]
    public void Captures_take_cameras_and_textures_and_give_parts()
    {
        Show(Paint(100, 100, Red));
        // The capture is told which camera to draw, so it must work though the camera is off and
        // shows nothing in the window.
        _camera.Enabled = false;
        // Places and sizes are in pixels here: the green picture fills the corner from 0 to 100,
        // so x = 50 is green and x = 110 shows the background.
        using var capture = new Capture().Draw(_camera).Draw(new Sprite(Paint(10, 10, Green)), new(0, 0), new(100, 100));
        using var corner = capture.Read(0, 0, 120, 90);
        using var pixels = SKBitmap.FromImage(corner.Image);
        Assert.Equal((120, 90), (corner.Width, corner.Height));
        Assert.Equal((SKColors.Lime, SKColors.Black), (pixels.GetPixel(50, 45), pixels.GetPixel(110, 45)));
        // The middle of the view is at (320, 180), well within the red sprite. This part goes
        // through PNG and back, which checks the encoding too.
        using var middle = capture.Read(300, 160, 40, 40);
        using var read = SKBitmap.Decode(middle.Encode(SKEncodedImageFormat.Png));
        Assert.Equal(SKColors.Red, read.GetPixel(20, 20));
    }

    [Fact]
    public void Effects_paint_what_their_names_say()
    {
        var orange = new Color(1, 0.5f, 0);
        // Draws one orange sprite with the effect and removes it again, so that the effects do not
        // cover each other. Without points, only the middle is looked at.
        string[] Painted(string effect, Action<Material>? set = null, params (float, float)[] points)
        {
            var material = new Material(effect) { Name = effect };
            set?.Invoke(material);
            var shown = Show(Paint(200, 200, orange));
            shown.Material = material;
            string[] seen = Look(points.Length == 0 ? [(0, 0)] : points);
            shown.Node.DestroyNow();
            return seen;
        }
        Assert.Equal(["989898"], Painted("mat_ui_grey"));
        Assert.Equal(["FF8000"], Painted("mat_model_normal"));
        // Orange times pure green leaves only the green half: (0, 0.5, 0).
        Assert.Equal(["008000"], Painted("mat_model_normal", static it => it.SetColor("_Multiplier", Color.Parse("00FF00"))));
        Assert.Equal(["804000"], Painted("Brightness", static it => it.SetVector("_Multiplier", new(0.5f))));
        // The mask paints black and leaves a hole in the middle, so a white background is needed
        // to tell the two apart.
        _camera.Background = Color.White;
        Assert.Equal(["FFFFFF", "000000"], Painted("StoryMask", static it =>
        {
            it.SetFloat("_Alpha", 1);
            it.SetFloat("_Radius", 0.2f);
        }, (0, 0), (0.9f, 0.9f)));
        _camera.Background = Color.Black;
        Assert.Equal(["FF8000", "000000"], Painted("Progress", static it => it.SetFloat("_move", 0.5f), (-0.5f, 0), (0.5f, 0)));
        // Keeps only the first hex digit of each channel, because the points lie a little inside
        // the corners, where the colours are not quite pure.
        Assert.Equal(["FFF", "00F", "000"],
            Painted("HueTriangle", static it => it.SetFloat("_Hue", 240), (-0.97f, 0.99f), (0.97f, 0.99f), (0, -0.97f))
                .Select(static color => $"{color[0]}{color[2]}{color[4]}"));
        // An unknown name must not fail or hide the sprite; it is drawn like a plain one.
        Assert.Equal(["FF8000"], Painted("an effect that nobody wrote"));
    }

    [Fact]
    public void Every_effect_is_a_program_without_mistakes()
    {
        var shown = Show(Paint(100, 100, Red));
        var effects = Effect.ReadAll().Keys.ToArray();
        Assert.True(effects.Length > 25);
        foreach (string name in effects)
        {
            shown.Material = new(name) { Name = name };
            // The colour does not matter: the call is there to have each effect drawn in a frame.
            At(0, 0);
        }
    }

    [Fact]
    public void A_skewed_picture_leans_and_keeps_all_of_its_texture()
    {
        var canvas = new Node("canvas") { Layer = Layers.UI };
        canvas.Add<Canvas>();
        canvas.Rect.Size = new(6.4f, 3.6f);
        var leaning = new Node("leaning", canvas) { Layer = Layers.UI }.Add<SkewedImage>();
        leaning.Node.Rect.Size = new(2, 2);
        leaning.SkewVector = new(0.5f, 0);
        leaning.Texture = Paint(40, 40, Red, Blue);
        Assert.Equal(["FF0000", "0000FF"], Look((-0.4f, 0), (0.4f, 0)));
        // At y = 0.9 the picture has moved right by 0.45 and reaches from -0.55 to 1.45; at y =
        // -0.9 it has moved left by as much and ends at 0.55. The four places lie on both sides of
        // these edges.
        Assert.Equal(["000000", "FF0000", "0000FF", "000000"], Look((-0.9f, 0.9f), (-0.4f, 0.9f), (1.2f, 0.9f), (0.9f, -0.9f)));
    }

    [Fact]
    public void A_window_that_grows_and_shrinks_always_fills_the_screen()
    {
        var window = Window();
        // Even at the smallest scale it is 8 * 0.9 = 7.2 units wide, which still covers the view
        // of 6.4.
        Add(window, Blue, 8, 0); // its veil
        for (int x = -2; x <= 2; x++) Add(window, Red, 0.5f, x);
        foreach (float size in new[] { 0.9f, 0.92f, 0.95f, 1, 1.05f, 1.03f, 1, 0.96f, 0.92f })
        {
            window.LocalScale = new(size);
            // The red squares scale with the window: one has its middle at 2 * size, while 1.5 *
            // size falls into the gap beside it.
            Assert.Equal(["0000FF", "0000FF", "FF0000", "0000FF"], Look((-3.15f, 1.75f), (3.15f, -1.75f), (2 * size, 0), (1.5f * size, 0)));
        }
    }

    [Fact]
    public void Light_is_as_bright_in_a_kept_picture()
    {
        Show(Paint(640, 360, new Color(0.2f, 0.2f, 0.2f)));
        var window = Window();
        Add(window, new(0, 0, 1, 0.6f), 2, -1);
        for (int i = 0; i < 4; i++)
        {
            var lamp = Add(window, Color.White, 2, i / 2f);
            lamp.Sprite = new(Paint(40, 40, new Color(1, 0, 0, 0.2f)));
            // Light is added to what lies below it, so each lamp gives 0.2 of red, or 33 in hex,
            // and takes nothing away.
            lamp.Light = true;
        }
        Add(window, new(0, 1, 0, 0.4f), 1, 0);
        (float, float)[] points = [(-1.5f, 0), (-0.75f, 0), (-0.25f, 0), (0.75f, 0), (2.25f, 0)];
        string[] fresh = Look(points);
        // At 0.75 all four lamps overlap: 33 + 4 * 33 is FF. At -0.25 two lamps give red 14 + 66 =
        // 7A over the blue pane, and the green pane on top leaves 0.6 of that, which is 49.
        AssertAlike(["1414AD", "4714AD", "497268", "FF3333", "663333"], fresh);
        // The window does not change for twenty frames, so it may be shown from a kept picture,
        // which must look the same as the first painting.
        for (int i = 0; i < 20; i++) AssertAlike(fresh, Look(points));

        window.Add<AlphaGroup>().Alpha = 0.5f;
        AssertAlike(fresh, Look(points), 0.5f);
        window.Children[0].Get<Image>()!.Repaint(); // now it can't be kept
        AssertAlike(fresh, Look(points), 0.5f);

        // Without GL, some shades are rounded the other way.
        static void AssertAlike(string[] expected, string[] actual, float alpha = 1) =>
            Assert.All(Convert.FromHexString(string.Concat(expected)).Zip(Convert.FromHexString(string.Concat(actual))),
                pair => Assert.Equal(pair.First * alpha + 0x33 * (1 - alpha), pair.Second, 1.0));
    }

    [Fact]
    public void Nobody_paints_what_is_hidden()
    {
        var town = new Node("town").Add<Witness>();
        var curtain = Add(Window(), Color.White, 8, 0);
        Add(Window(order: 1), Green, 1, 0);
        Assert.Equal(["FFFFFF", "00FF00"], Look((-1, 0), (0, 0)));
        Assert.Equal(0, town.Paintings);
        // Each action spoils the curtain as a cover in one way. Turned by 45 degrees it would
        // still reach every corner, but a turned picture is not counted as covering. Switching it
        // off comes last because the loop does not undo it.
        foreach (var open in (Action[])[() => curtain.Color = new(0, 0, 1, 0.9f), () => curtain.Node.Rect.Size = new(4),
            () => curtain.Node.LocalAngles = new(0, 0, 45), () => curtain.Light = true, () => curtain.Node.SetActive(false)])
        {
            curtain.Color = Color.White;
            curtain.Node.Rect.Size = new(8);
            curtain.Node.LocalAngles = default;
            curtain.Light = false;
            // One frame for the restored curtain to take effect, before the counting starts.
            _window.Step(1 / 60f);
            int before = town.Paintings;
            _window.Step(1 / 60f);
            Assert.Equal(before, town.Paintings);
            open();
            _window.Step(1 / 60f);
            Assert.Equal(before + 1, town.Paintings);
        }
    }

    static Node Window(int order = 0)
    {
        var window = new Node("window") { Layer = Layers.UI };
        window.Add<Canvas>().Order = order;
        window.Rect.Size = new(6.4f, 3.6f);
        return window;
    }

    static Image Add(Node window, Color color, float side, float x)
    {
        var image = new Node("image", window) { Layer = Layers.UI }.Add<Image>();
        (image.Color, image.Node.Rect.Size, image.Node.Rect.AnchoredPosition) = (color, new(side), new(x, 0));
        return image;
    }

    sealed class Witness : Renderer
    {
        public int Paintings { get; private set; }

        /// <summary>
        /// Has the town drawn in each frame in which it can be seen, so that Paintings counts such
        /// frames and not just changes.
        /// </summary>
        internal override bool CanBeKept => false;

        protected internal override void Draw(SKCanvas canvas, Camera camera) => Paintings++;
    }

    [Fact]
    public void What_is_stretched_takes_nothing_from_its_neighbours()
    {
        var cloud = SKRect.Create(0, 0, 31, 31);
        // One empty column, 31, lies between the two places.
        var sky = SKRect.Create(32, 0, 31, 31);
        var sight = SKRect.Create(0, 0, 63, 31);
        using EndlessPicture picture = new(64, 32);
        using var seen = Drawing.MakeSurface(80, 40);
        // The second round covers only the sky, so the white cloud of the first round is still in
        // the picture but no longer belongs to what is shown.
        foreach (var (place, color) in new[] { (cloud, SKColors.White), (sky, SKColors.Transparent) })
        {
            picture.Look(sight);
            picture.Cover(place);
            picture.Paint((canvas, _) => canvas.Clear(color));
        }
        seen.Canvas.Clear(SKColors.Transparent);
        // A shift and a scale that are no whole numbers make the linear filter mix neighbouring
        // pixels, which is how white from beside the sky could get in. No pixel may have any
        // alpha.
        seen.Canvas.Translate(0.3f, 0.3f);
        seen.Canvas.Scale(1.07f);
        picture.CopyTo(seen.Canvas, isOpaque: false, new(SKFilterMode.Linear));
        using var shown = seen.Snapshot();
        using var pixels = SKBitmap.FromImage(shown);
        Assert.Equal(0, pixels.Pixels.Max(static pixel => pixel.Alpha));
    }
}
