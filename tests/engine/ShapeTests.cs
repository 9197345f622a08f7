/*
 * Asks Shapes which shapes lie at a point or within a box, with a flag whose outline has a slope
 * and a hole. Make places such a flag as a SpriteRenderer with a Shape beside it; the tests move,
 * turn, stretch and switch it and ask again without a Step, so the answers have to follow at once.
 */
using SkiaSharp;

namespace Town.Tests;

/// <summary>What lies under a finger or within a box.</summary>
public sealed class ShapeTests : EngineTest
{
    static readonly Texture Picture = new(SKImage.Create(new(200, 100)));

    /// <summary>A flag that waves to the right: 2 x 1 units around its pole, with a hole in it.</summary>
    static readonly Sprite Flag = new(Picture)
    {
        Pivot = new(0, 0.5f),
        Outlines = [[new(0, -0.5f), new(2, 0), new(0, 0.5f)], [new(0.2f, -0.1f), new(0.6f, -0.1f), new(0.6f, 0.1f), new(0.2f, 0.1f)]],
    };

    static Shape Make(Vector3 at, int layer = Layers.MapUnit)
    {
        var node = new Node("flag") { LocalPosition = at, Layer = layer };
        node.Add<SpriteRenderer>().Sprite = Flag;
        return node.Add<Shape>();
    }

    [Fact]
    public void A_shape_follows_the_picture_as_it_stands()
    {
        var shape = Make(new(10, 5, 0));
        var sprite = shape.Get<SpriteRenderer>()!;
        bool Hit(float x, float y) => Shapes.At(new(x, y)).Contains(shape);

        // The flag reaches from 10 to its tip at 12, and its hole from 10.2 to 10.6. At 11.5 it is
        // only 0.125 high to each side, so 5.4 lies above the slope.
        Assert.True(Hit(10.1f, 5) && Hit(11.9f, 5));
        Assert.False(Hit(10.4f, 5), "the hole");
        Assert.False(Hit(11.5f, 5.4f), "beside the slope");
        Assert.False(Hit(9, 5));
        // Mirrored around the pole, it now covers 8 to 10.
        shape.Node.LocalScale = new(-1, 1, 1);
        Assert.True(Hit(9, 5) && !Hit(11, 5));
        shape.Node.SetParent(new Node("turned") { LocalAngles = new(0, 0, 90) }, keepPlace: false);
        // The quarter turn takes (10, 5) to (-5, 10), and the mirrored flag hangs down from there
        // to (-5, 8).
        Assert.True(Hit(-5, 9) && !Hit(9, 5));
        shape.Node.SetParent(null, keepPlace: false);
        shape.Node.LocalScale = Vector3.One;
        // Twice the width moves the tip to 14.
        sprite.Size = new(4, 1);
        Assert.True(Hit(13.5f, 5));

        sprite.Enabled = false;
        Assert.True(Hit(13.5f, 5), "a picture that is switched off");
        // Polygons of its own replace the outline of the picture: (-0.5, 0.9) from the node is
        // inside the square, (3.5, 0) is not.
        shape.Polygons = [[new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)]];
        Assert.True(Hit(9.5f, 5.9f) && !Hit(13.5f, 5));
        shape.Enabled = false;
        Assert.False(Hit(10, 5));
        shape.Enabled = true;
        shape.Node.SetActive(false);
        Assert.False(Hit(10, 5));
    }

    [Fact]
    public void Shapes_answer_by_layer_and_always_in_the_same_order()
    {
        Shape[] all = [.. Enumerable.Range(0, 20).Select(i => Make(default, i % 2 == 0 ? Layers.MapUnit : Layers.UI))];
        // Switching off and on again puts a shape at the end of the order, so number 4 is expected
        // last.
        all[4].Node.SetActive(false);
        all[4].Node.SetActive(true);
        Shape[] expected = [.. all.Where((_, i) => i % 2 == 0 && i != 4), all[4]];
        Assert.Equal(expected, Shapes.At(new(0.1f, 0), Layers.Mask("MapUnit")));
        Assert.Equal(20, Shapes.At(new(0.1f, 0)).Count);
    }

    /// <summary>
    /// The flag's tip is at (2, 0). Turned by 45 degrees, a box of 0.3 reaches 0.21 from its
    /// centre, from 2.2 to 1.99; unturned it would end at 2.05. In the last case the nearest corner
    /// is (1.4, 0.3), where the flag is only 0.15 high: the surrounding rectangles overlap, the
    /// shapes do not.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 0.1f, 0.1f, 0, true)] // inside
    [InlineData(1, 0, 9, 9, 0, true)] // around it
    [InlineData(1, 0, 0.1f, 9, 0, true)] // straight through
    [InlineData(2.2f, 0, 0.2f, 0.2f, 0, false)]
    [InlineData(2.2f, 0, 0.3f, 0.3f, 45, true)] // only its turned corner reaches the tip
    [InlineData(1.6f, 0.5f, 0.4f, 0.4f, 0, false)]
    public void A_box_finds_what_it_touches(float x, float y, float width, float height, float degrees, bool touches)
    {
        var shape = Make(default);
        Assert.Equal(touches ? shape : null, Shapes.InBox(new(x, y), new(width, height), degrees));
    }

    [Fact]
    public void Images_and_plain_rectangles_have_shapes_too()
    {
        var star = new Node("star") { Layer = Layers.UI };
        star.Rect.Size = new(40, 20);
        var shape = star.Add<Shape>();
        // Without a picture the whole rectangle counts, up to (20, 10).
        Assert.Equal([shape], Shapes.At(new(19, 9)));
        star.Add<Image>().Sprite = Flag;
        // The flag is stretched over the 40 x 20 rectangle, with its pole at -20 and its tip at
        // 20, so the upper right corner is empty now.
        Assert.Empty(Shapes.At(new(19, 9)));
        Assert.Equal([shape], Shapes.At(new(-19, 0)));
    }
}
