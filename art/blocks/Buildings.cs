/*
 * Builds houses, towers, open roofs, doors and windows from boxes, beams and blobs added to a
 * Model, with sizes and colours read from a Part. House draws the body, decay, plinth and trim
 * first, then hands each visible wall to OnWall and finishes with the roof. Doors and windows are
 * drawn around their own origin, with the wall face at y = 0 and the outside at positive y, so
 * callers open a model.At scope to place and turn them. model.Ruined ages surfaces, boards up
 * openings and hollows the gable. Dice are seeded from the measurements, so equal sizes give equal
 * stones and ivy.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Walls and everything that hangs on them. Wall pieces face the lower right; turn them by 90 to face the lower left.</summary>
public static class Buildings
{
    /// <summary>
    /// Window chooses between these two panes; a ruin takes a darkened copy of Glass with its glow
    /// set to 0.
    /// </summary>
    static readonly Surface Glass = new(new(0.42f, 0.66f, 0.80f), Shine: 0.35f, Glow: 0.25f);
    static readonly Surface WarmGlass = new(new(1.0f, 0.83f, 0.42f), Shine: 0.2f, Glow: 0.75f);

    /// <summary>
    /// A house with its first corner at the origin: size [x, y, wall height], wall, trim, roof style and colour, ridge "x" or "y",
    /// shape gable, hip or frame (bare rafters); "left" and "right" list what is on the visible walls, like "window door window".
    /// </summary>
    public static void House(Model model, Part part)
    {
        var size = part.Numbers("size", 1.4f, 1.4f, 0.75f);
        var (width, depth, height) = (size[0], size[1], size[2]);
        Surface wall = part.Surface("wall", "plaster cream"), trim = part.Surface("trim", "bark oak");
        var (style, color) = RoofOf(part);
        float rise = part.Number("rise", 0.62f), eave = part.Number("eave", 0.14f);
        string shape = part.Text("shape", "gable");
        bool alongX = part.Text("ridge", "x") == "x";
        // Ageing has to come before the first Box, because the body, posts, bands, rafters and
        // gable below reuse these two variables.
        if (model.Ruined) (wall, trim) = (Aged(wall), Aged(trim));

        model.Box(0, 0, 0, width, depth, height, wall);
        if (model.Ruined) Decay(model, width, depth, height, rise, shape, alongX, trim);
        if (part.Text("base", "stones") == "stones") Plinth(model, width, depth);
        // Three corners get a post. The fourth, (width, 0), lies behind the two visible walls,
        // which are y = depth and x = 0.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(0, 0), (0, depth), (width, depth)])
            model.Box(x - 0.045f, y - 0.045f, 0, 0.09f, 0.09f, height, trim, 0.015f);
        model.Box(-0.035f, -0.035f, height - 0.08f, width + 0.07f, depth + 0.07f, 0.08f, trim, 0.015f);
        // A tall house gets a second band at mid height. For a height of 1.4 it spans 0.68 to
        // 0.76, just below the upper windows that OnWall places at 0.88.
        if (height > 1)
            model.Box(-0.04f, -0.04f, height / 2 - 0.02f, width + 0.08f, depth + 0.08f, 0.08f, trim, 0.015f);

        // The right wall runs along x at y = depth, the left one along y at x = 0, so the length
        // handed over changes from width to depth.
        OnWall(model, part, part.Text("right"), width, depth, 0, height);
        OnWall(model, part, part.Text("left"), depth, 0, 90, height);

        if (shape == "hip")
            Roofs.Hip(model, width, depth, height, rise, eave, style, color);
        else
        {
            // The roof helpers want the ridge along their own x. For a ridge along y the origin
            // moves to (width, 0) and turns by 90, so local x runs along the depth and local y
            // runs back towards x = 0. A house of 2 by 1.2 then has length 1.2 and span 2.
            var (length, span) = alongX ? (width, depth) : (depth, width);
            using (alongX ? model.At(0, 0) : model.At(width, 0, 0, 90))
            {
                if (shape == "frame")
                {
                    // A frame ends here with bare rafters, without gable walls or roof skin. The
                    // using scope is still closed by the return.
                    Rafters(model, length, span, height, rise, trim);
                    return;
                }
                GableWall(model, length, span, height, rise, part.Has("gable") ? part.Surface("gable", "") : wall, trim);
                Roofs.Gable(model, length, span, height, rise, eave, style, color, trim);
            }
        }
    }

    static Surface Aged(Surface surface) => surface.Mix(Palette.Paint("moss"), 0.16f).Tint(0.90f);

    /// <summary>Adds what only a ruin shows: a dark floor and rafters under the holes in the roof, and ivy on the walls.</summary>
    static void Decay(Model model, float width, float depth, float height, float rise, string shape, bool alongX, Surface wood)
    {
        // The body is a solid box, so a hole in the roof would show its wall-coloured top. This
        // thin dark slab lies on that top, 0.04 in from the edges.
        model.Box(0.04f, 0.04f, height, width - 0.08f, depth - 0.08f, 0.006f, Palette.Surface("planks walnut").Tint(0.45f), 0);
        // Hip roofs are left out because Rafters builds one straight ridge from end to end. The
        // others sit 0.03 lower at the eaves and 0.06 lower at the ridge, so they stay under the
        // roof skin: with the default sizes the ridge beam is at 1.31 instead of 1.37.
        if (shape != "hip")
            using (alongX ? model.At(0, 0) : model.At(width, 0, 0, 90))
                Rafters(model, alongX ? width : depth, alongX ? depth : width, height - 0.03f, rise - 0.03f, wood);
        Ivy(model, width, depth, height);
    }

    static void Ivy(Model model, float width, float depth, float height)
    {
        // The seed depends on size alone: the default 1.4 by 1.4 by 0.75 gives 287.
        var dice = new Dice((int)(width * 70 + depth * 130 + height * 10));
        var leaf = Palette.Surface("pine") with { Soft = 0.5f };
        for (int stem = 0; stem < 5; stem++)
        {
            // Stems 0, 2 and 4 climb the right wall, 1 and 3 the left.
            bool right = stem % 2 == 0;
            float along = dice.Between(0.06f, 0.94f) * (right ? width : depth), reach = dice.Between(0.35f, 1.0f) * height;
            for (float z = 0.02f; z < reach; z += 0.045f)
            {
                float drift = along + 0.10f * MathF.Sin(z * 9 + stem) + dice.Between(-0.05f, 0.05f);
                var place = right ? new Vector3(drift, depth + 0.02f, z) : new Vector3(-0.02f, drift, z);
                var outward = right ? Vector3.UnitY : -Vector3.UnitX;
                // Each leaf starts 0.05 above its place and ends 0.045 below it, tilted outwards.
                // That is about twice the 0.045 step in z, so neighbours overlap and the stem
                // itself needs no drawing.
                model.Leaf(place + new Vector3(0, 0, 0.05f), place + outward * 0.035f - new Vector3(0, 0, 0.045f), 0.075f,
                    Vector3.Normalize(outward + dice.Direction() * 0.4f + new Vector3(0, 0, 0.4f)), leaf.Tint(dice.Between(0.85f, 1.3f)));
            }
        }
    }

    /// <summary>Nails two planks across a door or window of a ruin.</summary>
    static void Boarded(Model model, float width, float height)
    {
        var plank = Palette.Surface("bark oak").Tint(0.92f);
        // The two planks cross at the middle of the opening, leaning 24 degrees each way. They lie
        // between y = 0.063 and 0.087, in front of the window bars that end at 0.06, and are 1.32
        // times the width so that they reach over the frame.
        foreach (int way in (ReadOnlySpan<int>)[-1, 1])
            using (model.At(0, 0.075f, height / 2))
            using (model.Lean(0, way * 24))
                model.Box(-width * 0.66f, -0.012f, -0.035f, width * 1.32f, 0.024f, 0.07f, plank, 0.008f);
    }

    /// <summary>A round tower around the origin: radius, height, wall, roof.</summary>
    public static void Tower(Model model, Part part)
    {
        float radius = part.Number("radius", 0.5f), height = part.Number("height", 1.4f);
        var (style, color) = RoofOf(part);
        var wall = part.Surface("wall", "bricks stone");
        if (model.Ruined) wall = Aged(wall);
        // The taper sets the upper radius: 0.5 with 0.9 gives 0.45. The rim and roof are sized
        // from this value, not from the foot.
        float top = radius * part.Number("taper", 0.9f);
        // Profile points are radius and height, from the foot upwards: a wider base, the tapering
        // wall, then a rim. The last point has radius 0 and closes the top, so a tower without a
        // roof is not open.
        model.Lathe([new(radius * 1.08f, 0), new(radius * 1.08f, 0.1f), new(radius, 0.13f), new(top, height),
                new(top * 1.12f, height + 0.05f), new(top * 1.12f, height + 0.12f), new(0, height + 0.12f)],
            wall, 22);
        // The cone starts at height + 0.06, inside the rim that ends at height + 0.12, and is
        // wider than it (1.42 against 1.12 times top), so no gap shows.
        if (part.Has("roof")) Roofs.Cone(model, top * 1.42f, height + 0.06f, part.Number("rise", 0.8f), style, color);
    }

    public static void Door(Model model, Part part) =>
        Door(model, part.Surface("color", "boards walnut"), part.Number("width", 0.34f), part.Number("height", 0.56f));

    public static void Window(Model model, Part part) =>
        Window(model, part.Surface("color", "white"), part.Number("width", 0.26f), part.Number("height", 0.28f), part.Has("lit"),
            part.Has("flowers"));

    /// <summary>A roof on its own, for open halls and stalls: size [x, y, z of the eaves].</summary>
    public static void Canopy(Model model, Part part)
    {
        var size = part.Numbers("size", 1, 1, 0.7f);
        var (style, color) = RoofOf(part);
        float rise = part.Number("rise", 0.4f), eave = part.Number("eave", 0.1f);
        Surface trim = part.Surface("trim", "bark oak");
        // The ridge runs along x here, with size[0] as length and size[1] as span; turning the
        // whole part is the way to get the other direction.
        if (part.Text("shape", "gable") == "hip") Roofs.Hip(model, size[0], size[1], size[2], rise, eave, style, color);
        else Roofs.Gable(model, size[0], size[1], size[2], rise, eave, style, color, trim);
        // Posts come last because of this return; anything a canopy without posts also needs must
        // go above it. They end 0.04 above the eaves to meet the roof.
        if (!part.Has("posts")) return;
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(0.04f, 0.04f), (0.04f, size[1] - 0.04f), (size[0] - 0.04f, size[1] - 0.04f),
                (size[0] - 0.04f, 0.04f)])
            Roofs.Beam(model, new(x, y, 0), new(x, y, size[2] + 0.04f), 0.045f, trim);
    }

    static (string Style, Surface Color) RoofOf(Part part)
    {
        // The first word is the style and the last word the colour. "tiles red" gives style
        // "tiles" and surface "red", while "boards oak" looks up "bark oak" and "thatch gold"
        // keeps its own prefix. A single word serves as both.
        var words = part.Text("roof", "tiles red").Split(' ');
        return (words[0], Palette.Surface(words[0] switch { "thatch" => "thatch ", "boards" => "bark ", _ => "" } + words[^1]));
    }

    static void OnWall(Model model, Part part, string list, float length, float offset, float turn, float height)
    {
        // Empty entries are dropped, so extra spaces take up no room and an empty list leaves the
        // wall bare.
        var things = list.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < things.Length; i++)
        {
            // Each thing sits in the middle of an equal share of the wall: three on a wall of 1.4
            // stand at about 0.23, 0.70 and 1.17. An unknown word draws nothing but still keeps
            // its share.
            float along = length * (i + 0.5f) / things.Length;
            using (turn == 0 ? model.At(along, offset) : model.At(0, along, 0, 90))
                switch (things[i])
                {
                    case "door": Door(model, part.Surface("door", "boards walnut"), 0.34f, 0.54f); break;
                    case "gate": Door(model, part.Surface("door", "boards walnut"), 0.62f, 0.62f); break;
                    case "window" or "lit" or "flowers":
                        // Low walls pull the window down to keep its frame under the top band. At
                        // height 0.75 it stays at 0.30; at 0.60 it drops to 0.18, and the frame
                        // ends at 0.495, below the band at 0.52.
                        using (model.At(0, 0, MathF.Min(0.30f, height - 0.42f)))
                            Window(model, part.Surface("frame", "white"), 0.24f, 0.28f, things[i] == "lit", things[i] == "flowers");
                        // Upper windows appear only above windows, not above doors. They are lit
                        // at even places in the list, counting doors too, so both are lit for
                        // "window door window".
                        if (height > 1.05f)
                            using (model.At(0, 0, height / 2 + 0.18f))
                                Window(model, part.Surface("frame", "white"), 0.24f, 0.28f, i % 2 == 0, false);
                        break;
                }
        }
    }

    static void Door(Model model, Surface leaf, float width, float height)
    {
        Surface frame = Palette.Surface("bark oak"), step = Palette.Surface("rock stone");
        // The layers step forward so that each shows: frame to y = 0.05, leaf to 0.065, lintel to
        // 0.09 and doorstep to 0.17. The frame starts behind the wall face, which leaves no gap.
        model.Box(-width / 2 - 0.05f, -0.02f, 0, width + 0.10f, 0.07f, height + 0.05f, frame);
        model.Box(-width / 2, 0, 0.03f, width, 0.065f, height - 0.03f, leaf, 0.01f);
        model.Box(-width / 2 - 0.08f, -0.02f, height + 0.02f, width + 0.16f, 0.11f, 0.055f, frame.Tint(1.1f));
        model.Blob(width * 0.30f, 0.08f, height * 0.48f, 0.025f, Palette.Surface("gold") with { Shine = 0.6f });
        model.Box(-width / 2 - 0.06f, 0, 0, width + 0.12f, 0.17f, 0.05f, step);
        if (model.Ruined) Boarded(model, width, height);
    }

    static void Window(Model model, Surface frame, float width, float height, bool lit, bool flowers)
    {
        model.Box(-width / 2 - 0.035f, -0.02f, -0.035f, width + 0.07f, 0.055f, height + 0.07f, frame, 0.012f);
        // Ruin wins over lit, so an abandoned house has no glowing panes.
        model.Box(-width / 2, 0, 0, width, 0.045f, height, model.Ruined ? Glass.Tint(0.4f) with { Glow = 0 } : lit ? WarmGlass : Glass, 0);
        model.Box(-0.014f, 0, 0, 0.028f, 0.06f, height, frame, 0.005f);
        // The crossbar ends at 0.058 and the upright at 0.06, so their front faces do not coincide
        // where they cross.
        model.Box(-width / 2, 0, height * 0.5f - 0.012f, width, 0.058f, 0.024f, frame, 0.005f);
        model.Box(-width / 2 - 0.06f, 0, -0.06f, width + 0.12f, 0.09f, 0.04f, frame.Tint(0.95f), 0.01f);
        if (model.Ruined) Boarded(model, width, height);
        if (!flowers || model.Ruined) return;
        model.Box(-width / 2 - 0.03f, 0.02f, -0.09f, width + 0.06f, 0.11f, 0.09f, Palette.Surface("bark oak"), 0.015f);
        string[] colors = ["rose", "white", "berry", "honey"];
        for (int i = 0; i < 6; i++)
        {
            // Dividing by 5 puts the first and last of the six plants exactly at the window's two
            // edges.
            float x = width * (i / 5f - 0.5f);
            model.Blob(x, 0.08f, 0.01f, 0.035f, Palette.Surface("leaf"));
            model.Blob(x + 0.01f, 0.10f, 0.045f + 0.02f * (i % 2), 0.027f, Palette.Surface(colors[i % 4]));
        }
    }

    static void Plinth(Model model, float width, float depth)
    {
        var stone = Palette.Surface("rock stone");
        model.Box(-0.03f, -0.03f, 0, width + 0.06f, depth + 0.06f, 0.08f, stone.Tint(0.8f));
        var dice = new Dice((int)(width * 100 + depth));
        // Stones line the two visible sides only. Both loops draw from the same dice, so a change
        // to the first row also changes the stones of the second.
        for (float at = 0.04f; at < width; at += 0.14f) Stone(at, depth + 0.015f, 0.075f, 0.035f);
        for (float at = 0.04f; at < depth; at += 0.14f) Stone(-0.015f, at, 0.035f, 0.075f);

        void Stone(float x, float y, float along, float across) =>
            model.Blob(new(x, y, 0.055f), new(along, across, dice.Between(0.055f, 0.075f)),
                stone.Tint(dice.Between(0.88f, 1.08f)), 0.15f, detail: 1);
    }

    static void Rafters(Model model, float length, float span, float z, float rise, Surface wood)
    {
        Roofs.Beam(model, new(0, span / 2, z + rise), new(length, span / 2, z + rise), 0.035f, wood);
        // Dividing by 4 gives five pairs with one at each end: 0, 0.35, 0.70, 1.05 and 1.40 for a
        // length of 1.4.
        for (int i = 0; i < 5; i++)
            foreach (float eave in (ReadOnlySpan<float>)[0, span])
                Roofs.Beam(model, new(length * i / 4, eave, z), new(length * i / 4, span / 2, z + rise), 0.03f, wood);
    }

    /// <summary>The triangular walls under a gable roof whose ridge runs along x, each with a little cross of beams.</summary>
    static void GableWall(Model model, float length, float span, float z, float rise, Surface wall, Surface trim)
    {
        // Stands the flat triangle up: its x goes across the span, its y goes up, and the
        // extrusion along z follows the ridge. The point (span / 2, rise, length) lands at
        // (length, span / 2, z + rise).
        var upright = new Matrix4x4(0, 1, 0, 0, 0, 0, 1, 0, 1, 0, 0, 0, 0, 0, z, 1);
        Vector2[] triangle = [new(0, 0), new(span, 0), new(span / 2, rise)];
        using (model.Within(upright))
            if (!model.Ruined) model.Prism(triangle, length, wall, 0);
            else // holes in the roof show the dark inside, not the wall
            {
                // A ruin gets a slab of 0.05 at each end and a dark core between them, slightly
                // smaller so that it stays under the roof. For a length of 1.4 the core runs from
                // 0.05 to 1.35.
                model.Prism(triangle, 0.05f, wall, 0);
                using (model.At(0, 0, length - 0.05f)) model.Prism(triangle, 0.05f, wall, 0);
                using (model.At(0, 0, 0.05f))
                    model.Prism([new(0.03f, 0), new(span - 0.03f, 0), new(span / 2, rise - 0.04f)], length - 0.1f,
                        Palette.Surface("planks walnut").Tint(0.42f), 0);
            }
        // These beams are outside the upright scope and use plain coordinates again, 0.012 beyond
        // each end wall.
        foreach (float x in (ReadOnlySpan<float>)[-0.012f, length + 0.012f])
        {
            Roofs.Beam(model, new(x, span / 2, z), new(x, span / 2, z + rise - 0.04f), 0.032f, trim);
            // At half the rise the triangle spans 0.25 to 0.75 of the span, so 0.26 to 0.74 just
            // fits inside it.
            Roofs.Beam(model, new(x, span * 0.26f, z + rise * 0.50f), new(x, span * 0.74f, z + rise * 0.50f), 0.028f, trim);
        }
    }
}
