/*
 * Maps the name in a part's "skin" text to the method that paints it. Draw looks the name up in
 * Pieces and runs the delegate found there; nothing painted is kept here, so each call runs it
 * again. A name without an entry throws KeyNotFoundException.
 */
using static Town.Art.Strokes;

namespace Town.Art;

/// <summary>The window pieces by the names that recipes use.</summary>
public static class Skin
{
    /// <summary>
    /// Methods that take a Part stand here as they are; the others get a lambda that drops the part
    /// or first takes a colour from it. Colours are looked up when a piece is drawn, not when this
    /// table is built. A name entered twice raises no error: the later entry replaces the earlier
    /// one.
    /// </summary>
    static readonly Dictionary<string, Func<Part, SkinPiece>> Pieces = new()
    {
        ["panel"] = _ => Panels.Panel(), ["board"] = _ => Panels.Board(), ["parchment"] = Panels.Parchment, ["row"] = Panels.Row,
        ["tray"] = _ => Panels.Tray(), ["slot"] = Panels.Slot, ["frame"] = part => Panels.Frame(Color(part, "gold")),
        ["tooltip"] = _ => Panels.Tooltip(), ["bubble"] = _ => Panels.Bubble(), ["speech"] = _ => Panels.Speech(), ["tail"] = Panels.Tail,
        ["shade"] = _ => Panels.Shade(), ["strip"] = _ => Panels.Strip(), ["line"] = _ => Panels.Line(),

        ["button"] = Controls.Button, ["round"] = Controls.Round, ["tab"] = Controls.Tab, ["side-tab"] = Controls.SideTab,
        ["check"] = Controls.Check, ["input"] = _ => Controls.Input(), ["slider"] = _ => Controls.Well(120, 24, 12, Groove),
        ["knob"] = part => Controls.Knob(Color(part, "honey")), ["bar"] = _ => Controls.Well(120, 36, 18, Groove),
        ["fill"] = part => Controls.Liquid(Color(part, "lime")), ["counter"] = _ => Controls.Well(120, 60, 30, new(0xE65A3A28)),

        ["ribbon"] = part => Banners.Ribbon(Color(part, "red")), ["tag"] = part => Banners.Tag(Color(part, "red")),
        ["badge"] = part => Banners.Badge(Color(part, "red")), ["awning"] = Banners.Awning, ["garland"] = Banners.Garland,
        ["floats"] = Banners.Floats, ["curtain"] = part => Banners.Curtain(Color(part, "red")), ["wheel"] = Banners.Wheel,

        ["veil"] = part => Shine.Veil(Color(part, "ink")), ["rays"] = _ => Shine.Rays(),
        ["glow"] = part => Shine.Glow(Color(part, "straw")), ["spark"] = _ => Shine.Spark(), ["glyph"] = Glyphs.Draw,
        ["speck"] = Specks.Draw, ["letters"] = Letters.Draw,
    };

    public static SkinPiece Draw(Part part) => Pieces[part.Text("skin")](part);
}
