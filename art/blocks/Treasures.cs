/*
 * Builds jars, chests and treasure heaps out of turned profiles, boxes, prisms and blobs. Each
 * public method reads its options from the Part, falls back to defaults, and adds its pieces to
 * the Model under transforms that end with their using. In Coffer the pieces of the lid pass
 * through one hinge rotation, so a single angle opens shell, bands and lining together. Hoard
 * spreads its pieces by a fixed spiral and takes only small variations from seeded dice.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Jars of jam, chests, and heaps of gems or gold.</summary>
public static class Treasures
{
    /// <summary>A jar of something sweet, under a cloth tied with a string: color, cloth. "open" leaves out the cloth, "lid" is the cloth
    /// alone, which hops while the jam boils.</summary>
    public static void Jar(Model model, Part part)
    {
        Surface sweet = part.Surface("color", "berry") with { Shine = 0.6f, Glow = 0.16f }, cloth = part.Surface("cloth", "red"),
            white = Palette.Surface("white");
        // Profiles are pairs of radius and height. "lid" skips the jar and "open" stops before the
        // cloth, so an animation can draw the two halves apart.
        if (!part.Has("lid"))
            model.Lathe([new(0, 0), new(0.105f, 0), new(0.130f, 0.018f), new(0.136f, 0.06f), new(0.136f, 0.22f), new(0.124f, 0.26f),
                    new(0.104f, 0.28f), new(0.104f, 0.30f), new(0, 0.30f)],
                sweet, 28);
        if (part.Has("open")) return;
        // The absolute sine makes two hops while Frame goes from 0 to 1, the first at its full
        // 0.018 when Frame is 0.25. The shift holds to the end of the method, so string, folds and
        // dots hop along.
        using var hop = model.At(0, 0, 0.018f * MathF.Abs(MathF.Sin(part.Frame * MathF.Tau)));
        model.Lathe([new(0.112f, 0.275f), new(0.118f, 0.295f), new(0.118f, 0.320f), new(0.100f, 0.336f), new(0, 0.345f)], cloth, 28);
        model.Lathe([new(0.112f, 0.282f), new(0.127f, 0.288f), new(0.127f, 0.300f), new(0.112f, 0.306f)], Palette.Surface("honey"), 28);
        // Kept even, so that the two colours still alternate where the ring closes.
        const int folds = 16;
        for (int i = 0; i < folds; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / folds);
            model.Tube([new(cos * 0.116f, sin * 0.116f, 0.288f, 0.016f), new(cos * 0.150f, sin * 0.150f, 0.258f, 0.026f)],
                i % 2 == 0 ? cloth : white, 8);
            if (i % 2 == 0) model.Blob(new(cos * 0.068f, sin * 0.068f, 0.337f), new(0.017f, 0.017f, 0.010f), white);
        }
    }

    /// <summary>A chest with a round lid: size [width, depth, height of its box], color, lid, metal, lock, bands, feet; "open" is the
    /// colour of its lining.</summary>
    public static void Coffer(Model model, Part part)
    {
        const float band = 0.07f, far = 104 * MathF.PI / 180;
        float[] size = part.Numbers("size", 0.6f, 0.42f, 0.24f);
        var (width, depth, height) = (size[0], size[1], size[2]);
        // The opened lid turns 104 degrees, which is 14 past upright, so it leans back.
        float turn = part.Has("open") ? far : 0, shine = part.Number("shine", 0.1f);
        int bands = part.Count("bands", 2);
        // Without a colour of its own the lid takes the wording of the box's colour.
        Surface wood = part.Surface("color", "planks oak") with { Shine = shine },
            top = part.Surface("lid", part.Text("color", "planks oak")) with { Shine = shine },
            metal = part.Surface("metal", "gold") with { Shine = part.Number("polish", 0.5f) };
        Middle(0, 0, width, depth, height, wood);
        Lid(0, width, [.. Arc(0)], top);
        for (int i = 0; i < bands; i++)
        {
            // Spreads the bands evenly between the ends: with two bands and width 0.6 they sit at
            // -0.235 and 0.235, each 0.03 in from the end.
            float x = (width - band - 0.06f) * (i / (bands - 1f) - 0.5f);
            Middle(x, -0.005f, band, depth + 0.035f, height + 0.005f, metal);
            Lid(x, band, [.. Arc(0.018f)], metal);
        }
        // A solid plate over the whole box rather than a frame; its top lies at height + 0.015.
        Middle(0, height - 0.035f, width + 0.02f, depth + 0.02f, 0.05f, metal);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            foreach (int end in (ReadOnlySpan<int>)[-1, 1])
                if (part.Has("feet"))
                    model.Blob(new(side * (width / 2 - 0.05f), end * (depth / 2 - 0.04f), -0.02f), new(0.06f, 0.06f, 0.05f),
                        part.Surface("feet", "gold") with { Shine = 0.5f });
        if (part.Has("open"))
        {
            // The lining is given in lid coordinates, just beneath the flat face, and so turns
            // with the lid and shows once that stands open.
            Lid(0, width - 0.1f, [Turned(0.05f, 0), Turned(depth - 0.05f, 0), Turned(depth - 0.05f, -0.02f), Turned(0.05f, -0.02f)],
                part.Surface("open", "sand"));
            // The glow has to rise above the metal plate to be seen: its top is at height + 0.025.
            // The return then leaves out lock and keyhole, which belong to a closed front.
            Middle(0, height - 0.01f, width - 0.08f, depth - 0.08f, 0.035f, Palette.Surface("honey") with { Glow = 0.75f });
            return;
        }
        // The lock reaches from 0.115 below the joint to 0.055 above it, so it spans box and lid.
        // The keyhole is centred further forward to stand out of its face.
        using (model.At(0, depth / 2 + 0.012f))
            Middle(0, height - 0.115f, 0.15f, 0.05f, 0.17f, part.Surface("lock", "gold") with { Shine = 0.55f });
        model.Blob(new(0, depth / 2 + 0.045f, height - 0.035f), new(0.022f, 0.012f, 0.032f), Palette.Surface("ink"));

        void Middle(float x, float z, float wide, float deep, float high, Surface surface) =>
            model.Box(x - wide / 2, -deep / 2, z, wide, deep, high, surface);

        // The outline is what one sees from the end of the chest: y, z.
        void Lid(float x, float wide, Vector2[] outline, Surface surface)
        {
            // The lean lays the prism on its side, so that its height runs along the chest. The
            // outline is handed over as (-z, y) to come out upright again after that quarter turn.
            using (model.At(x - wide / 2, 0))
            using (model.Lean(0, 90))
                model.Prism([.. outline.Select(static point => new Vector2(-point.Y, point.X))], wide, surface);
        }

        // Nine points over half a circle, from the hinge to the front, flattened to 0.92. wider
        // enlarges the arc about the same centre, which lets the bands stand out evenly from the
        // wood.
        IEnumerable<Vector2> Arc(float wider) =>
            Enumerable.Range(0, 9).Select(i => MathF.SinCos(i * MathF.PI / 8))
                .Select(arc => Turned(depth / 2 - (depth / 2 + wider) * arc.Cos, (depth / 2 + wider) * 0.92f * arc.Sin));

        // A point of the lid, by its distance from the hinge and its height, turned as far as the lid is open.
        Vector2 Turned(float away, float up) =>
            new(-depth / 2 + away * MathF.Cos(turn) - up * MathF.Sin(turn), height + away * MathF.Sin(turn) + up * MathF.Cos(turn));
    }

    /// <summary>A mound of gems, or of "coins": size [x, y, height], count, each (how large one is).</summary>
    public static void Hoard(Model model, Part part)
    {
        var size = part.Numbers("size", 0.25f, 0.25f, 0.18f);
        float each = part.Number("each", 0.4f);
        int count = part.Count("count", 14);
        var dice = new Dice(part.Count("seed", 1));
        Surface gem = Palette.Surface("teal") with { Shine = 0.7f, Glow = 0.3f }, gold = Palette.Surface("gold") with { Shine = 0.55f };
        using (model.Within(Matrix4x4.CreateScale(size[0], size[1], size[2]))) // fills the gaps between them
            model.Lathe([new(1, 0), new(0.87f, 0.5f), new(0.5f, 0.87f), new(0, 1)], part.Has("coins") ? gold : gem, 20);
        // The square root gives each piece an equal share of the floor, and the height falls
        // evenly with i. With 14 pieces the first lies 0.15 of the way out near the top, the last
        // 0.98 out near the ground. These heights stay within the core, so no piece floats.
        for (int i = 0; i < count; i++)
        {
            float away = MathF.Sqrt((i + 0.3f) / count), turn = i * Noise.GoldenTurn;
            var (sin, cos) = MathF.SinCos(turn);
            // Gems and coins draw from the dice in the same order, size before the two leans; an
            // extra draw here would shift all later pieces. Coins lean up to about 30 degrees more
            // towards the edge of the heap.
            using (model.At(size[0] * away * cos, size[1] * away * sin, size[2] * (1 - away * away), turn * 180 / MathF.PI,
                    each * dice.Between(0.9f, 1.1f)))
            using (model.Lean(dice.Between(-20, 20), dice.Between(-16, 16) + (part.Has("coins") ? 30 * away : 0)))
                if (part.Has("coins"))
                {
                    // The profile climbs to a rim at 0.06 and drops to a field at 0.048, on which
                    // the five-sided mark then stands.
                    model.Lathe([new(0, 0), new(0.19f, 0), new(0.21f, 0.015f), new(0.21f, 0.045f), new(0.19f, 0.06f), new(0.155f, 0.06f),
                            new(0.145f, 0.048f), new(0, 0.048f)],
                        gold, 24);
                    model.Lathe([new(0.075f, 0.048f), new(0.065f, 0.062f), new(0, 0.062f)], Palette.Surface("honey"), 5);
                }
                else
                {
                    // The gem stands on its point and is cut flat at 0.48. The pale facet starts
                    // slightly higher and narrower, so the two faces don't coincide.
                    model.Lathe([new(0, 0), new(0.34f, 0.34f), new(0.22f, 0.48f), new(0, 0.48f)], gem, 8);
                    model.Lathe([new(0.20f, 0.482f), new(0, 0.486f)], Palette.Surface("mint") with { Glow = 0.6f }, 8);
                }
        }
    }
}
