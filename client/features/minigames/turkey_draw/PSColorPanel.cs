/*
 * Turns presses and drags on a hue ring and a triangle into a hue, saturation and brightness, each
 * from 0 to 1. A press decides which of the two is being edited, and drags keep to that choice
 * until the release. Edit stores the new values, moves the thumb that belongs to them and raises
 * OnColorChanged. SetColor takes the same way from code, so it raises the event too.
 */
namespace Town;

/// <summary>A colour picker: a ring for the hue, and inside it a triangle that leads to white and to black.</summary>
public sealed class PSColorPanel : Component, IPress, IRelease, IDrag
{
    public enum EditType { None, Hue, Sature }

    /// <summary>
    /// INNER and MIDDLE are shares of the ring's outer radius. HEIGHT is that of an equilateral
    /// triangle with side 1; it hangs from the top edge of svRect, so its black corner points down
    /// and lies at APEX, about 0.134.
    /// </summary>
    const float INNER = 0.73f, MIDDLE = (1 + INNER) / 2, HEIGHT = 0.8660254f, APEX = 1 - HEIGHT;

    public Node hueThumb, svThumb, svRect;
    public Image hueRect, imageSV;
    public Image? pickColor;

    [NonSerialized] public EditType curType;
    public float currentHue, currentSat = 1, currentBright = 1;

    public event Action<Color>? OnColorChanged;

    protected override void OnCreated()
    {
        hueRect.Material = new("HueRing");
        imageSV.Material = new("HueTriangle");
    }

    protected override void OnStarted() => SetColor(currentHue, currentSat, currentBright);

    /// <summary>
    /// Needs the material from OnCreated, as placing the hue thumb also writes the hue to the
    /// triangle. The values aren't clamped.
    /// </summary>
    public void SetColor(float h, float s, float v)
    {
        currentHue = h;
        currentSat = s;
        currentBright = v;
        SetHueThumbPos();
        SetSatureThumbPos();
        UpdatePickColor();
    }

    public Color GetColor() => FromHsv(currentHue, currentSat, currentBright);

    void IPress.OnPress(PointerEvent it)
    {
        // The thumb is tested first, so that it can still be grabbed where it covers the ring.
        var type = IsOnSVThumb(it.Position) ? EditType.Sature
            : IsInHueRing(it.Position) ? EditType.Hue
            : IsInSVTriangle(it.Position) ? EditType.Sature
            : EditType.None;
        if (type == EditType.None) return;
        if (EventListener.CheckIsStory())
        {
            if (EventListener.CheckStoryDeter(Node)) return;
            StoryDataManager.Instance.current_button_name = "";
            StoryDataManager.Instance.CheckEndTrigger(false);
        }
        curType = type;
        Edit(it.Position);
    }

    void IDrag.OnDrag(PointerEvent it)
    {
        if (!EventListener.CheckIsStory()) Edit(it.Position);
    }

    void IRelease.OnRelease(PointerEvent it) => curType = EditType.None;

    void Edit(Vector2 screen)
    {
        if (curType == EditType.Hue)
        {
            var way = InArea(hueRect.Node, screen) - new Vector2(0.5f);
            // Atan2 gives half a turn either way from the right; negative angles move up by one
            // turn, so straight down is 0.75, not -0.25.
            float turn = MathF.Atan2(way.Y, way.X) / MathF.Tau;
            currentHue = turn < 0 ? turn + 1 : turn;
            SetHueThumbPos();
        }
        else if (curType == EditType.Sature)
        {
            var at = InArea(svRect, screen);
            // The row gives the brightness and limits how far the point may lie from the middle.
            // At (0.6, 0.567) brightness is 0.5, the row runs from 0.25 to 0.75, and saturation is
            // 0.35 / 0.5 = 0.7. At the black corner the row has no width, hence the check against
            // dividing by zero.
            currentBright = (Math.Clamp(at.Y, APEX, 1) - APEX) / HEIGHT;
            float half = currentBright / 2;
            currentSat = currentBright == 0 ? 0 : (Math.Clamp(at.X, 0.5f - half, 0.5f + half) - 0.5f + half) / currentBright;
            SetSatureThumbPos();
        }
        if (curType != EditType.None) UpdatePickColor();
    }

    bool IsInHueRing(Vector2 screen) => ((InArea(hueRect.Node, screen) - new Vector2(0.5f)) * 2).Length() is >= INNER and <= 1;

    /// <summary>Whether a point is inside the triangle. Its edges don't count.</summary>
    bool IsInSVTriangle(Vector2 screen)
    {
        var at = InArea(svRect, screen);
        return at.Y < 1 && at.Y > APEX && MathF.Abs(at.X - 0.5f) < (at.Y - APEX) / HEIGHT / 2;
    }

    /// <summary>Whether a point is on the thumb, which may reach far over the edge of the triangle.</summary>
    bool IsOnSVThumb(Vector2 screen)
    {
        const float RADIUS = 14;
        return svThumb.ToLocal(GUIManager.Instance.m_ui_camera!.ToGround(screen)).xy().Length() <= RADIUS;
    }

    /// <summary>Where a point of the screen lies within a node: 0 to 1, from the lower left.</summary>
    static Vector2 InArea(Node node, Vector2 screen)
    {
        var (min, max) = node.Rect.Area;
        return (node.ToLocal(GUIManager.Instance.m_ui_camera!.ToGround(screen)).xy() - min) / (max - min);
    }

    void SetHueThumbPos()
    {
        float turn = currentHue * MathF.Tau;
        hueThumb.LocalPosition = new(new Vector2(MathF.Cos(turn), MathF.Sin(turn)) * MIDDLE * hueRect.Node.Rect.Size / 2, 0);
        imageSV.Material!.SetFloat("_Hue", currentHue * 360);
    }

    /// <summary>
    /// The reverse of the sums in Edit: saturation 0.7 at brightness 0.5 gives (0.6, 0.567) again,
    /// then measured from the middle.
    /// </summary>
    void SetSatureThumbPos() => svThumb.LocalPosition = new(
        (new Vector2((currentSat - 0.5f) * currentBright + 0.5f, currentBright * HEIGHT + APEX) - new Vector2(0.5f)) * svRect.Rect.Size, 0);

    void UpdatePickColor()
    {
        var color = GetColor();
        pickColor?.Color = color;
        OnColorChanged?.Invoke(color);
    }

    public static Color FromHsv(float hue, float saturation, float value)
    {
        return new(Part(0), Part(4), Part(2));

        float Part(float shift)
        {
            // The shifts set the channels a third of the circle apart. At hue 0 red stands at 0
            // and gets the full value, while green at 4 and blue at 2 drop to value * (1 -
            // saturation).
            float position = (hue * 6 + shift) % 6;
            return value * (1 - saturation * (1 - Math.Clamp(MathF.Abs(position - 3) - 1, 0, 1)));
        }
    }

    public static (float Hue, float Saturation, float Value) ToHsv(Color color)
    {
        float most = MathF.Max(color.R, MathF.Max(color.G, color.B)), range = most - MathF.Min(color.R, MathF.Min(color.G, color.B));
        // Greys have no hue and come back with 0, which also avoids dividing by zero.
        if (range <= 0) return (0, 0, most);
        float hue = most == color.R ? (color.G - color.B) / range
            : most == color.G ? 2 + (color.B - color.R) / range
            : 4 + (color.R - color.G) / range;
        // Adding 6 wraps reds that lean to blue: (1, 0, 0.5) gives -0.5, then 5.5 / 6, about
        // 0.917.
        return ((hue + 6) % 6 / 6, range / most, most);
    }
}
