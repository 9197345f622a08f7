/*
 * Builds vessels from flat outlines that Prism thickens, stacked from the bottom up with their bow
 * towards positive x. Boat uses one fixed outline at several sizes. Ship computes its outlines
 * from length and width, so that hull, raised ends, rails and decks all follow the same curve.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Boats and ships.</summary>
public static class Boats
{
    /// <summary>A little sailing boat along x.</summary>
    public static void Boat(Model model, Part part)
    {
        Vector2[] hull = [new(-0.55f, 0), new(-0.42f, -0.2f), new(0.1f, -0.24f), new(0.45f, -0.14f), new(0.66f, 0), new(0.45f, 0.14f),
            new(0.1f, 0.24f), new(-0.42f, 0.2f)];
        model.Prism([.. hull.Select(p => p * 0.9f)], 0.16f, part.Surface("hull", "boards oak"), 0.05f);
        using (model.At(0, 0, 0.13f)) model.Prism(hull, 0.06f, part.Surface("color", "red"), 0.02f);
        using (model.At(0, 0, 0.19f)) model.Prism([.. hull.Select(p => p * 0.82f)], 0.012f, Palette.Surface("planks birch"), 0);
        if (!part.Has("sail")) return;
        model.Tube([new(0.05f, 0, 0.15f, 0.028f), new(0.05f, 0, 1.15f, 0.018f)], Palette.Surface("bark walnut"));
        // Stands an outline up: its y becomes height, leaning sideways by a tenth of it, and its
        // thickness runs along y. The sail's top at 1.10 ends up 0.11 to the side.
        var upright = new Matrix4x4(1, 0, 0, 0, 0, 0.10f, 1, 0, 0, -1, 0, 0, 0, 0, 0, 1);
        using (model.Within(upright))
        {
            model.Prism([new(0.01f, 0.32f), new(-0.22f, 0.30f), new(-0.50f, 0.36f), new(-0.30f, 0.72f), new(0.01f, 1.10f)], 0.035f,
                part.Surface("sail", "white"), 0.015f);
            // Starts at 0.09 where the other sail ends at 0.01: the mast at 0.05 stands in the
            // gap.
            model.Prism([new(0.09f, 0.32f), new(0.52f, 0.30f), new(0.30f, 0.62f), new(0.09f, 0.98f)], 0.03f,
                part.Surface("color", "red"), 0.015f);
        }
    }

    /// <summary>A cargo ship along x around the origin, from the waterline up: length, width, hull, color of its rails; with "ends" both
    /// ends are bows. Its deck is 0.37 high, a little more at the ends.</summary>
    public static void Ship(Model model, Part part)
    {
        float half = part.Number("length", 3) / 2, side = part.Number("width", 1) / 2;
        bool bows = part.Has("ends");
        Surface hull = part.Surface("hull", "planks red"), rail = part.Surface("color", "honey"), deck = Palette.Surface("planks birch");
        // Each layer is wider and lighter than the one below. They are 0.095 high but only 0.075
        // apart, so they overlap and leave no gap.
        for (int row = 0; row < 4; row++)
            using (model.At(0, 0, row * 0.075f))
                model.Prism(Outline(-half, half, 0.80f + 0.065f * row), 0.095f, hull.Tint(0.90f + 0.04f * row), 0.03f);
        Deck(-half, half, 0.30f);
        Raise(half - 1.24f * side, half, 0.20f);
        Raise(-half, -half + (bows ? 1.24f : 0.9f) * side, bows ? 0.20f : 0.14f);

        void Raise(float from, float to, float height)
        {
            // Starts below the main deck's top at 0.367, so no slit shows between them.
            using (model.At(0, 0, 0.34f)) model.Prism(Outline(from, to, 0.97f), height, hull, 0.03f);
            Deck(from, to, 0.34f + height);
        }

        void Deck(float from, float to, float height)
        {
            using (model.At(0, 0, height)) model.Prism(Outline(from, to, 1.03f), 0.06f, rail);
            using (model.At(0, 0, height + 0.055f)) model.Prism(Outline(from, to, 0.86f), 0.012f, deck, 0);
        }

        // The hull from above: straight sides that meet at the bow.
        Vector2[] Outline(float from, float to, float size)
        {
            const int steps = 24;
            Vector2[] rim =
                [.. Enumerable.Range(0, steps + 1).Select(i => At(i, 1)), .. Enumerable.Range(0, steps + 1).Select(i => At(steps - i, -1))];
            // Both sides meet in one point at a bow; of points that nearly coincide with the one
            // before, only one stays. The first is compared with the last, as the outline is
            // closed.
            return [.. rim.Where((place, i) => Vector2.Distance(place, rim[i == 0 ? ^1 : i - 1]) > 0.004f)];

            Vector2 At(int step, int way)
            {
                // The stern value is 0 until half a width from the back, then rises to 1, where a
                // flat stern has narrowed by 30%.
                float middle = (from + to) / 2, x = float.Lerp(from, to, step / (float)steps), stern = MathF.Max(0, 1 - (x + half) / side);
                // Length shrinks by only 35% of what width does: size 0.80 leaves 0.93 of the
                // length.
                return new(middle + (x - middle) * float.Lerp(1, size, 0.35f),
                    way * side * size * Closing(half - x) * (bows ? Closing(x + half) : 1 - 0.3f * stern * stern));
            }

            // The share of full width at a distance from the tip: 0 at the tip, about 0.88
            // halfway, 1 from 2.2 half-widths on.
            float Closing(float left) => MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(MathF.Max(0, 1 - left / (2.2f * side)), 2.2f)));
        }
    }
}
