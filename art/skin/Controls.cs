/*
 * Draws the parts of the interface that players press, fill in or read progress from. Each method
 * hands Paint a size and a drawing callback and returns one finished piece. A state such as "open"
 * or "on" is a flag of the Part, so each state is a picture of its own. Both kinds of tab share
 * TabLeaf and differ in where they clip it.
 */
using SkiaSharp;
using static Town.Art.Strokes;

namespace Town.Art;

/// <summary>Buttons, tabs and other things to touch, and the bars that show progress.</summary>
static class Controls
{
    public static SkinPiece Button(Part part) => Paint(120, 88, 40, canvas =>
        Plate(canvas, Area(120, 88), 26, Color(part, "leaf"), lip: 9), top: 40, bottom: 40);

    public static SkinPiece Round(Part part) => Paint(112, 112, 55, canvas =>
    {
        var color = Color(part, "honey");
        Plate(canvas, Area(112, 112), 48, color, lip: 8);
        // The mark is a darker shade of the button's own colour, except "help", which is always
        // based on navy.
        if (part.Has("mark"))
            Glyphs.Stroke(canvas, part.Text("mark"), new(20, 16, 92, 88),
                Dark(part.Text("mark") == "help" ? Palette.Color("navy") : color, 0.55f));
    });

    public static SkinPiece Tab(Part part) => Paint(120, 84, 34, canvas =>
    {
        // The leaf reaches down to 120, so the clip cuts off its lower rounded corners and leaves
        // a straight edge at 78. An open tab starts 8 pixels higher.
        canvas.ClipRect(new(0, 0, 120, 78));
        bool open = part.Has("open");
        TabLeaf(canvas, new(8, open ? 8 : 16, 112, 120), open);
    }, top: 40, bottom: 10);

    /// <summary>A tab that sticks out to the right of a drawer.</summary>
    public static SkinPiece SideTab(Part part) => Paint(100, 110, 34, canvas =>
    {
        bool open = part.Has("open");
        // The leaf's left corners lie outside the picture. Closed, the first 14 columns stay
        // empty; open, the leaf runs to the edge and reaches 8 pixels further right.
        canvas.ClipRect(new(open ? 0 : 14, 0, 100, 110));
        TabLeaf(canvas, new(-40, 6, open ? 92 : 84, 100), open);
    });

    /// <summary>
    /// Draws a whole rounded leaf, so callers must set their clip first. Radii shrink along with
    /// the area, which keeps the borders evenly wide around the corners.
    /// </summary>
    static void TabLeaf(SKCanvas canvas, SKRect area, bool open)
    {
        Shadow(canvas, area, 24, 2);
        Box(canvas, area, 24, Dark(Wood, 0.62f));
        Box(canvas, Grow(area, -3), 21, open ? Paper : Light(Wood, 0.25f), open ? Paper : Wood);
        Stroke(canvas, Grow(area, -5), 19, SKColors.White.WithAlpha(130), 3);
    }

    public static SkinPiece Check(Part part) => Paint(64, 64, 0, canvas =>
    {
        var area = new SKRect(5, 5, 59, 59);
        Box(canvas, area, 16, Dark(Wood, 0.72f));
        Box(canvas, Grow(area, -3), 13, new(0xFFF3DFB6), SKColors.White);
        Inset(canvas, Grow(area, -3), 13, 6);
        // Leaves only the callback, so an unchecked box is still a complete piece. When checked,
        // the green covers the pale field and its inner shadow.
        if (!part.Has("on")) return;
        Box(canvas, Grow(area, -3), 13, Light(Palette.Color("leaf"), 0.25f), Palette.Color("leaf"));
        Glyphs.Stroke(canvas, "check", new(9, 9, 55, 55), Dark(Palette.Color("leaf"), 0.55f));
    });

    public static SkinPiece Input() => Paint(100, 80, 30, canvas =>
    {
        var area = new SKRect(3, 3, 97, 77);
        Box(canvas, area, 22, new(0xFFC4945C));
        Box(canvas, Grow(area, -3), 19, new(0xFFF6E6C4), new(0xFFFFFBF0));
        Inset(canvas, Grow(area, -3), 19, 6);
    });

    public static SkinPiece Knob(SKColor color) => Paint(72, 72, 35, canvas => Plate(canvas, Area(72, 72), 28, color, lip: 6));

    /// <summary>A sunken groove for bars, sliders and counters.</summary>
    public static SkinPiece Well(int width, int height, int radius, SKColor color) => Paint(width, height, radius, canvas =>
    {
        var area = new SKRect(1, 1, width - 1, height - 1);
        Box(canvas, area, radius - 1, Light(Wood, 0.35f));
        // The groove lies 4 pixels inside the picture, so the radius must be at least 4 to stay
        // out of the negative.
        Box(canvas, Grow(area, -3), radius - 4, Dark(color, 0.80f), color);
        Inset(canvas, Grow(area, -3), radius - 4, 5);
    }, top: height / 2, bottom: height / 2 - 1);

    public static SkinPiece Liquid(SKColor color) => Paint(80, 36, 17, canvas =>
    {
        var area = new SKRect(5, 5, 75, 31);
        // The radius is half the height of 26, which makes both ends half circles.
        Box(canvas, area, 13, Light(color, 0.30f), Dark(color, 0.90f));
        Box(canvas, new(14, 8, 66, 14), 3, SKColors.White.WithAlpha(120));
    });
}
