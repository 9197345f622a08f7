/*
 * Builds a colour panel out of bare nodes and sends it presses, drags and releases at places
 * measured from its centre. The press decides whether the ring, the triangle or nothing follows
 * the finger until the release. Results are read from the panel's current hue, saturation and
 * brightness, and each change that it reports is collected in a list.
 */
namespace Town.Tests;

/// <summary>The panel for choosing a colour, with a ring of hues and a triangle of shades inside.</summary>
public sealed class ColorPanelTests : ClientTest
{
    readonly PSColorPanel _panel;
    readonly List<Color> _told = [];

    public ColorPanelTests() : base(sampleWorld: true)
    {
        Start();
        // The node stays inactive until all parts are set, so the panel doesn't wake up without
        // them.
        var node = Child(GUIManager.Instance.ugui_cache_root!, 200);
        node.SetActive(false);
        _panel = node.Add<PSColorPanel>();
        _panel.hueRect = Child(node, 200).Add<Image>();
        _panel.svRect = Child(node, 100);
        _panel.hueThumb = Child(_panel.hueRect.Node, 0);
        _panel.svThumb = Child(_panel.svRect, 0);
        _panel.imageSV = Child(_panel.svRect, 100).Add<Image>();
        node.SetActive(true);
        Step(2);
        _panel.SetColor(0, 1, 1);
        // Subscribed only after the first colour is set, so that one is not in the list.
        _panel.OnColorChanged += _told.Add;
    }

    static Node Child(Node parent, float size)
    {
        var node = new Node("part");
        node.SetParent(parent, keepPlace: false);
        node.Rect.Size = new(size);
        return node;
    }

    /// <summary>
    /// Turns a place on the panel into a place on the screen, as a real pointer would report it.
    /// </summary>
    PointerEvent At(float x, float y) =>
        new() { Position = GUIManager.Instance.m_ui_camera!.ToScreen(_panel.Node.ToWorld(new Vector3(x, y, 0))).xy() };

    /// <summary>
    /// The ring reaches out to 100. The triangle has its corners at (-50, 50), (50, 50) and about
    /// (0, -36.6), so at the centre the value is 36.6 / 86.6 = 0.4226.
    /// </summary>
    [Theory]
    [InlineData(90, 0, 0, 1, 1)]
    [InlineData(0, 90, 0.25f, 1, 1)]
    [InlineData(0, -90, 0.75f, 1, 1)]
    [InlineData(0, 0, 0, 0.5f, 0.4226f)]
    [InlineData(0, 49, 0, 0.5f, 0.9885f)]
    public void A_touch_chooses(float x, float y, float hue, float saturation, float value)
    {
        ((IPress)_panel).OnPress(At(x, y));
        AssertColor(hue, saturation, value);
        Assert.Single(_told);
    }

    /// <summary>
    /// The first place lies between triangle and ring, the second outside the ring, the third left
    /// of the triangle. The drag then crosses the ring but must not take hold of it.
    /// </summary>
    [Theory]
    [InlineData(0, 65)]
    [InlineData(110, 0)]
    [InlineData(-45, -20)]
    public void A_touch_beside_both_changes_nothing(float x, float y)
    {
        ((IPress)_panel).OnPress(At(x, y));
        ((IDrag)_panel).OnDrag(At(90, 5));
        Assert.Empty(_told);
    }

    /// <summary>
    /// Far below, the nearest point is the bottom corner with saturation and value 0; far up on
    /// either side it is an upper corner.
    /// </summary>
    [Theory]
    [InlineData(30, -400, 0, 0)]
    [InlineData(400, 400, 1, 1)]
    [InlineData(-400, 400, 0, 1)]
    public void A_drag_that_leaves_the_triangle_stays_on_its_edge(float x, float y, float saturation, float value)
    {
        ((IPress)_panel).OnPress(At(0, 0));
        ((IDrag)_panel).OnDrag(At(x, y));
        AssertColor(0, saturation, value);
        ((IRelease)_panel).OnRelease(At(x, y));
        ((IDrag)_panel).OnDrag(At(0, 0));
        // After the release a drag has no hold any more, so the colour stays.
        AssertColor(0, saturation, value);
    }

    /// <summary>Most of the thumb lies outside the triangle there.</summary>
    [Fact]
    public void The_thumb_can_be_gripped_at_a_corner()
    {
        ((IPress)_panel).OnPress(At(58, 52));
        ((IDrag)_panel).OnDrag(At(0, 0));
        AssertColor(0, 0.5f, 0.4226f);
    }

    void AssertColor(float hue, float saturation, float value)
    {
        Assert.Equal(hue, _panel.currentHue, 0.005f);
        Assert.Equal(saturation, _panel.currentSat, 0.005f);
        Assert.Equal(value, _panel.currentBright, 0.005f);
    }

    /// <summary>
    /// The last two have no hue of their own, and still have to come back unchanged.
    /// </summary>
    [Theory]
    [InlineData("FF0000")]
    [InlineData("3FA9E0")]
    [InlineData("4A3428")]
    [InlineData("808080")]
    [InlineData("000000")]
    public void Every_colour_finds_its_place_and_comes_back(string color)
    {
        var (hue, saturation, value) = PSColorPanel.ToHsv(Color.Parse(color));
        _panel.SetColor(hue, saturation, value);
        Assert.Equal($"#{color}FF", $"{_panel.GetColor()}");
    }
}
