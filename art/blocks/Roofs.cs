/*
 * Covers sloped faces with small separate prisms and trims their edges. Gable, Hip and Cone work
 * out the corner points and hand each face to Slope, which does the tiling; Beam and Ridge then
 * cover edges where faces end or meet. Slope needs its corners as seen from outside, left to right
 * along the lower edge, because the outward side follows from their order. On a ruined model,
 * Slope and Ridge each skip some of their pieces.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Roofs are laid tile by tile on slopes, so that every roof has the same hand-made rhythm.</summary>
public static class Roofs
{
    /// <summary>
    /// Both outlines fill a unit square that Slope stretches to one tile, x across and y up the
    /// slope. The rounded end lies at y = 0, so it shows at the lower edge while the straight end
    /// goes under the next row.
    /// </summary>
    static readonly Vector2[] RoundTile =
        [new(0, 0.25f), new(0.14f, 0.08f), new(0.5f, 0), new(0.86f, 0.08f), new(1, 0.25f), new(1, 1), new(0, 1)];
    static readonly Vector2[] FlatTile = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];

    /// <summary>Covers a slope given by its lower and upper edge. Styles: tiles, shingles, thatch, boards.</summary>
    public static void Slope(Model model, Vector3 lowLeft, Vector3 lowRight, Vector3 highLeft, Vector3 highRight,
        string style, Surface surface)
    {
        // A row length of 9 keeps boards in one piece on slopes shorter than 13.5, where the
        // rounding below still gives one row. An unknown style falls through to tiles.
        var (width, length, thick, outline) = style switch
        {
            "thatch" => (0.20f, 0.27f, 0.085f, RoundTile),
            "shingles" => (0.15f, 0.155f, 0.026f, FlatTile),
            "boards" => (0.17f, 9f, 0.03f, FlatTile),
            _ => (0.165f, 0.165f, 0.034f, RoundTile),
        };
        var upward = (highLeft + highRight - lowLeft - lowRight) / 2;
        // Rounding to whole rows stretches the tiles to fit: a tiled slope 1.0 long gives
        // round(6.06) = 6 rows of about 0.167.
        int rows = Math.Max(1, (int)MathF.Round(upward.Length() / length));
        var dice = new Dice(rows + (int)(lowLeft.X * 91 + lowLeft.Y * 57));
        for (int row = 0; row < rows; row++)
        {
            Vector3 left = Vector3.Lerp(lowLeft, highLeft, row / (float)rows), right = Vector3.Lerp(lowRight, highRight, row / (float)rows);
            Vector3 nextLeft = Vector3.Lerp(lowLeft, highLeft, (row + 1f) / rows),
                nextRight = Vector3.Lerp(lowRight, highRight, (row + 1f) / rows);
            float span = Vector3.Distance(left, right);
            // Counted anew for each row, so a triangular face loses tiles as it narrows instead of
            // squeezing them. The row's lower line is measured, which still has length in the last
            // row when the upper edge is a single point.
            int count = Math.Max(1, (int)MathF.Round(span / width));
            for (int i = 0; i < count; i++)
            {
                Vector3 corner = Vector3.Lerp(left, right, i / (float)count), across = (right - left) / count;
                if (model.Ruined && IsHole(corner)) continue;
                // Measured through the middle of the tile, so tiles lean inwards along the sides
                // of a tapering face.
                var up = Vector3.Lerp(nextLeft, nextRight, (i + 0.5f) / count) - Vector3.Lerp(left, right, (i + 0.5f) / count);
                var normal = Vector3.Normalize(Vector3.Cross(across, up));
                up = up * (row + 1 < rows ? 1.12f : 1) - normal * thick * 0.9f; // the next row lies on top of this one
                // across and up keep their lengths, so the unit outline becomes one tile, while
                // normal has length 1 and leaves the thickness in model units. The corner is
                // raised by thick and up sinks by 0.9 of it, so the upper end lies just 0.1 of
                // thick above the slope.
                var transform = new Matrix4x4(
                    across.X, across.Y, across.Z, 0, up.X, up.Y, up.Z, 0, normal.X, normal.Y, normal.Z, 0,
                    corner.X + normal.X * thick, corner.Y + normal.Y * thick, corner.Z + normal.Z * thick, 1);
                float tone = dice.Between(0.90f, 1.08f) * (0.94f + 0.10f * row / rows);
                using (model.Within(transform))
                    model.Prism(outline, thick * dice.Between(0.9f, 1.3f), surface.Tint(tone), 0);
            }
        }
    }

    /// <summary>A gable roof with its ridge along x, over a floor plan that starts at (0, 0).</summary>
    public static void Gable(Model model, float width, float depth, float z, float height, float eave, string style,
        Surface surface, Surface trim)
    {
        // The eave carries on at the pitch of the roof: with depth 4, height 2 and eave 0.3 it
        // falls 0.3 * 2 / 2 = 0.3 below z.
        float drop = eave * height / (depth / 2), middle = depth / 2, side = eave * 0.8f;
        foreach (int way in (ReadOnlySpan<int>)[-1, 1])
        {
            // Gives -eave for the near side and depth + eave for the far one.
            float edge = middle + way * (middle + eave);
            Vector3 nearLow = new(-side, edge, z - drop), farLow = new(width + side, edge, z - drop);
            Vector3 nearHigh = new(-side, middle, z + height), farHigh = new(width + side, middle, z + height);
            // The far side is seen from the other direction, so its ends change places; otherwise
            // its tiles would face into the house.
            if (way > 0) Slope(model, farLow, nearLow, farHigh, nearHigh, style, surface);
            else Slope(model, nearLow, farLow, nearHigh, farHigh, style, surface);
            foreach (float x in (ReadOnlySpan<float>)[-side - 0.02f, width + side + 0.02f])
                Beam(model, new(x, edge, z - drop + 0.01f), new(x, middle, z + height + 0.02f), style == "thatch" ? 0.05f : 0.038f, trim);
        }
        Ridge(model, new(-side - 0.03f, middle, z + height + 0.03f), new(width + side + 0.03f, middle, z + height + 0.03f), style, surface);
    }

    /// <summary>Whether a ruin's roof has lost its tile at this place: they go missing in patches.</summary>
    static bool IsHole(Vector3 place) =>
        Noise.Value(place.X * 2.6f + 7, place.Y * 2.6f + 3, place.Z * 2.6f)
        + 0.16f * Noise.Hash((int)(place.X * 31), (int)(place.Y * 31), (int)(place.Z * 31)) > 0.66f;

    /// <summary>A hip roof; a square plan gives a pyramid.</summary>
    public static void Hip(Model model, float width, float depth, float z, float height, float eave, string style, Surface surface)
    {
        // Half the shorter side as inset gives all four faces the same pitch.
        float inset = MathF.Min(width, depth) / 2, drop = eave * height / inset;
        Vector3 a = new(-eave, -eave, z - drop), b = new(width + eave, -eave, z - drop), c = new(width + eave, depth + eave, z - drop),
            d = new(-eave, depth + eave, z - drop);
        Vector3 first = new(inset, inset, z + height), last = new(width - inset, depth - inset, z + height);
        // Ridge ends this close are joined into one peak: a 4.2 by 4 plan has them 0.2 apart, and
        // both move to x = 2.1.
        if (Vector3.Distance(first, last) < 0.3f) first = last = (first + last) / 2;
        bool wide = width >= depth;
        // The corners go round counterclockwise, which keeps each face outward. The two faces
        // along the longer side get the whole ridge as upper edge, the other two a single point.
        Slope(model, a, b, first, wide ? last : first, style, surface);
        Slope(model, b, c, wide ? last : first, last, style, surface);
        Slope(model, c, d, last, wide ? first : last, style, surface);
        Slope(model, d, a, wide ? first : last, first, style, surface);
        foreach (var (corner, top) in (ReadOnlySpan<(Vector3, Vector3)>)[(a, first), (b, wide ? last : first), (c, last),
                (d, wide ? first : last)])
            Ridge(model, corner + new Vector3(0, 0, 0.03f), top + new Vector3(0, 0, 0.03f), style, surface);
        if (Vector3.Distance(first, last) > 0.05f)
            Ridge(model, first + new Vector3(0, 0, 0.03f), last + new Vector3(0, 0, 0.03f), style, surface);
        foreach (var top in (ReadOnlySpan<Vector3>)[first, last])
            using (model.At(top.X, top.Y, top.Z - 0.06f))
                model.Lathe([new(0.13f, 0), new(0.10f, 0.08f), new(0.055f, 0.13f), new(0.05f, 0.17f), new(0.065f, 0.20f),
                        new(0.04f, 0.25f), new(0, 0.27f)],
                    surface.Tint(1.08f));
    }

    /// <summary>A pointed round roof around the origin.</summary>
    public static void Cone(Model model, float radius, float z, float height, string style, Surface surface)
    {
        const int sides = 12;
        var tip = new Vector3(0, 0, z + height);
        for (int i = 0; i < sides; i++)
            Slope(model, Rim(i), Rim(i + 1), tip, tip, style, surface);
        model.Lathe([new(0.05f, z + height - 0.08f), new(0.045f, z + height), new(0.02f, z + height + 0.05f), new(0, z + height + 0.12f)],
            Palette.Surface("gold") with { Shine = 0.5f });

        // Rising angles run counterclockwise, as Slope needs, and Rim(sides) comes back round to
        // Rim(0).
        Vector3 Rim(int i)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            return new(radius * cos, radius * sin, z);
        }
    }

    public static void Beam(Model model, Vector3 from, Vector3 to, float half, Surface surface)
    {
        // The helper axis is the one of x and y that along follows less, so the cross product
        // cannot vanish for a beam with any length, upright ones included.
        Vector3 along = to - from,
            side = Vector3.Normalize(Vector3.Cross(along, MathF.Abs(along.X) > MathF.Abs(along.Y) ? Vector3.UnitY : Vector3.UnitX));
        var up = Vector3.Normalize(Vector3.Cross(along, side));
        // along keeps its full length, so a prism of height 1 reaches exactly from one end to the
        // other; side and up have length 1 and keep half in model units.
        var transform = new Matrix4x4(
            side.X, side.Y, side.Z, 0, up.X, up.Y, up.Z, 0, along.X, along.Y, along.Z, 0, from.X, from.Y, from.Z, 1);
        using (model.Within(transform))
            model.Prism([new(-half, -half), new(half, -half), new(half, half), new(-half, half)], 1, surface, half * 0.35f);
    }

    static void Ridge(Model model, Vector3 from, Vector3 to, string style, Surface surface)
    {
        float radius = style == "thatch" ? 0.085f : 0.045f;
        // A ridge 1.0 long gives 5 caps, each set on a step of 0.2 and ending at 86 % of it.
        int count = Math.Max(2, (int)(Vector3.Distance(from, to) / 0.17f));
        for (int i = 0; i < count; i++)
        {
            if (model.Ruined && Noise.Hash(i, count, 5) < 0.45f) continue;
            Vector3 a = Vector3.Lerp(from, to, i / (float)count), b = Vector3.Lerp(from, to, (i + 0.86f) / count);
            model.Tube([new(a, radius), new(b, radius * 0.9f)], surface.Tint(0.98f + 0.10f * Noise.Hash(i, count)));
        }
    }
}
