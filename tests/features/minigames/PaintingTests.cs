/*
 * Checks PaintingItem in both of its modes, strokes on a canvas and colours on the parts of a
 * drawing. The constructor starts the client and makes one canvas item, which the tests touch
 * through pointer events built from canvas coordinates. Results are read back from the item's own
 * saved text, either decoded into pixel counts and bounds or loaded again with Init. Init is also
 * fed damaged and foreign data, which has to end in a blank sheet.
 */
using SkiaSharp;

namespace Town.Tests;

/// <summary>Painting on a canvas, colouring the parts of a drawing, and how both are saved as text.</summary>
public sealed class PaintingTests : ClientTest
{
    const int SIDE = 100;

    readonly PaintingItem _kite;

    public PaintingTests() : base(sampleWorld: true)
    {
        // Start has to come first, because Make hangs its nodes below GUIManager's cache root.
        Start();
        _kite = Make(PaintType.Draw);
        _kite.curPaintColor = Color.Black;
        _kite.Clear();
    }

    /// <summary>
    /// The node is switched off while type, radius and target are set, so the item becomes active
    /// with its fields already filled.
    /// </summary>
    static PaintingItem Make(PaintType type)
    {
        var node = new Node("kite");
        node.SetParent(GUIManager.Instance.ugui_cache_root!, keepPlace: false);
        node.Rect.Size = new(SIDE);
        var kite = new Node("canvas");
        kite.SetParent(node, keepPlace: false);
        kite.Rect.Size = new(SIDE);
        node.SetActive(false);
        var painting = node.Add<PaintingItem>();
        painting.type = type;
        painting.paintRadius = 5;
        if (type == PaintType.Draw) painting.canvas = kite.Add<RawImage>();
        else
            painting.sprites =
            [
                .. Enumerable.Range(0, 12).Select(_ =>
                {
                    var part = new Node("part");
                    part.SetParent(kite, keepPlace: false);
                    return part.Add<Image>();
                })
            ];
        node.SetActive(true);
        return painting;
    }

    /// <summary>A place on the canvas, from its lower left.</summary>
    PointerEvent At(float x, float y) => new()
    {
        Position = GUIManager.Instance.m_ui_camera!.ToScreen(_kite.canvas!.Node.ToWorld(new Vector3(x - SIDE / 2f, y - SIDE / 2f, 0))).xy()
    };

    void Dab(float x, float y)
    {
        ((IPress)_kite).OnPress(At(x, y));
        ((IRelease)_kite).OnRelease(At(x, y));
    }

    /// <summary>Counts the painted pixels, and returns their bounds.</summary>
    static (int Count, int Left, int Bottom, int Right, int Top) Painted(PaintingItem kite)
    {
        // The decoded text holds four bytes a pixel, row by row from the bottom: pixel 250 is
        // column 50 of row 2.
        byte[] colors = Convert.FromBase64String(kite.GetData(false));
        int[] dark = [.. Enumerable.Range(0, colors.Length / 4).Where(i => colors[i * 4] < 128)];
        return dark.Length == 0 ? default : (dark.Length, dark.Min(static i => i % SIDE), dark.Min(static i => i / SIDE),
            dark.Max(static i => i % SIDE), dark.Max(static i => i / SIDE));
    }

    /// <summary>
    /// With radius 5 a dab in the open covers 81 pixels and is 11 wide. At the left edge columns 0
    /// to 5 remain: the middle column of 11 and half of the other 70, which makes 46. The touch at
    /// (-40, 120) lies outside and is pulled to the upper left corner, where a quarter of 26
    /// remains.
    /// </summary>
    [Theory]
    [InlineData(50.5f, 30.5f, 81, 45, 25, 55, 35)]
    [InlineData(0.5f, 50.5f, 46, 0, 45, 5, 55)]
    [InlineData(-40, 120, 26, 0, 94, 5, 99)]
    public void A_touch_leaves_a_round_dab_that_ends_at_the_edge(float x, float y, int count, int left, int bottom, int right, int top)
    {
        Dab(x, y);
        Assert.Equal((count, left, bottom, right, top), Painted(_kite));
    }

    [Fact]
    public void A_stroke_is_one_step_and_twenty_are_kept()
    {
        ((IPress)_kite).OnPress(At(10, 50));
        ((IDrag)_kite).OnDrag(At(90, 50));
        ((IRelease)_kite).OnRelease(At(90, 50));
        // Two separate dabs would give 162 pixels, so more than 700 means that the way between
        // them was filled.
        Assert.True(Painted(_kite).Count > 700);
        Assert.True(_kite.Undo());
        Assert.True(_kite.IsBlank);
        Assert.False(_kite.Undo());
        for (int i = 0; i < 25; i++) Dab(4 * i, 10);
        Dab(0, 10); // changes nothing
        int steps = 0;
        while (_kite.Undo()) steps++;
        // Nineteen steps lead from the newest of twenty kept states to the oldest, which still
        // shows the earliest dabs.
        Assert.Equal(19, steps);
        Assert.False(_kite.IsBlank);
    }

    [Fact]
    public void What_is_handed_in_looks_the_same_to_others()
    {
        Dab(50, 80);
        var before = Painted(_kite);
        string text = _kite.GetData(true);
        Assert.True(text.Length < 4000);
        _kite.Clear();
        _kite.Init(text, isFinal: true);
        var after = Painted(_kite);
        Assert.InRange(after.Count, before.Count - 12, before.Count + 12);
        Assert.InRange(after.Bottom, before.Bottom - 1, before.Bottom + 1);
    }

    /// <summary>
    /// Each entry fails at another stage: no bytes, bytes that are no image, a tiny archive that
    /// unpacks to 50 million bytes, an archive that breaks off, and a proper image one pixel too
    /// wide and high.
    /// </summary>
    public static TheoryData<string, byte[]> Foreign => new()
    {
        { "nothing", [] },
        { "no picture", GZIPWrapper.ZipBytes([1, 2, 3], 9) },
        { "a bomb", GZIPWrapper.ZipBytes(new byte[50_000_000], 9) },
        { "cut off", GZIPWrapper.ZipBytes(Picture(SIDE), 9)[..50] },
        { "too large", GZIPWrapper.ZipBytes(Picture(SIDE + 1), 9) }
    };

    static byte[] Picture(int side)
    {
        using var black = new SKBitmap(side, side);
        black.Erase(SKColors.Black);
        return black.Encode(SKEncodedImageFormat.Jpeg, 75).ToArray();
    }

    [Theory]
    [MemberData(nameof(Foreign))]
    public void Whatever_is_no_kite_is_a_blank_sheet(string what, byte[] data)
    {
        // Without this dab the sheet would be blank anyway, and the check would pass even if Init
        // did nothing.
        Dab(50, 50);
        _kite.Init(Convert.ToBase64String(data), isFinal: true);
        Assert.True(_kite.IsBlank, what);
        Dab(50, 50);
        _kite.Init("no text of this kind!", isFinal: true);
        Assert.True(_kite.IsBlank);
    }

    [Fact]
    public void Parts_of_a_drawing_take_their_colour_and_give_it_back()
    {
        var caterpillar = Make(PaintType.Fill);
        caterpillar.Clear();
        caterpillar.UpdateSpriteColor(caterpillar.sprites![3], Color.Black);
        string text = caterpillar.GetData(true);
        // Twelve parts at four bytes each are 48 bytes, which make 64 characters of Base64.
        Assert.Equal((64, Color.Black), (text.Length, caterpillar.sprites[3].Color));
        caterpillar.UpdateSpriteColor(new Node("stranger").Add<Image>(), Color.Black);
        Assert.Equal(text, caterpillar.GetData(false));
        // A single step back reaches the blank drawing, so the stranger's image left no step of
        // its own.
        caterpillar.Undo();
        Assert.Equal((true, Color.White), (caterpillar.IsBlank, caterpillar.sprites[3].Color));
        caterpillar.Init(text, isFinal: true);
        Assert.Equal(Color.Black, caterpillar.sprites[3].Color);
        caterpillar.Init(_kite.GetData(false), isFinal: false); // of another kite
        Assert.True(caterpillar.IsBlank);
    }
}
