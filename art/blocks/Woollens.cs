/*
 * Makes soft household things from simple solids: boxes for quilt patches, turned profiles for
 * cushions and wool, and tubes along curves for feathers and caps. Each public method stands
 * alone, reading sizes and colours from its Part and adding to the Model. Feather and Nightcap
 * each have a local Spine that places points by a parameter t, from the root at 0 to the tip at 1,
 * and Cushion's Seam gives its corners in order. Most measures are shares of the given size, so
 * the shapes scale as a whole.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Quilts, cushions, yarn and the like, as Granny Lull sews and knits them.</summary>
public static class Woollens
{
    /// <summary>A patchwork quilt with its first corner at the origin: size [x, y].</summary>
    public static void Quilt(Model model, Part part)
    {
        string[] colors = ["berry", "cream", "teal", "honey", "lilac", "blue", "rose"];
        var size = part.Numbers("size", 1, 1);
        // Patches stretch to fill the quilt exactly: a side of 1.25 gives round(6.25) = 6 patches
        // of about 0.208.
        int columns = Math.Max(1, (int)MathF.Round(size[0] / 0.2f)), rows = Math.Max(1, (int)MathF.Round(size[1] / 0.2f));
        float width = size[0] / columns, depth = size[1] / rows;
        for (int column = 0; column < columns; column++)
            for (int row = 0; row < rows; row++)
            {
                // A step of one column moves 2 colours on, one row 3, and a diagonal 5 or 1. None
                // is a multiple of 7, so touching patches differ; another number of colours or
                // other factors would need the same check. The sum must not be negative, as it
                // becomes an index.
                var cloth = Palette.Surface(colors[(column * 2 + row * 3 + part.Count("seed", 0)) % colors.Length]);
                model.Box(column * width, row * depth, 0, width, depth, 0.05f,
                    (column + row) % 3 == 0 ? cloth with { Pattern = Pattern.Weave } : cloth, 0.024f);
            }
    }

    /// <summary>A stuffed cushion that lies flat: size [x, y, z], color, piping, "button" in its middle.</summary>
    public static void Cushion(Model model, Part part)
    {
        var size = part.Numbers("size", 0.5f, 0.5f, 0.2f);
        // A lathe with four sides has its corners at the given radius, so half the diagonal is
        // needed: side 0.5 gives 0.354.
        var (half, high) = (size[0] * MathF.Sqrt(0.5f), size[2] / 2);
        Surface cloth = part.Surface("color", "red") with { Shine = 0.1f }, piping = part.Surface("piping", "white");
        // Lifts the cushion by half its height so that it rests on z = 0. Inside, z = 0 is the
        // seam, and the scale turns the square into the wanted rectangle.
        using (model.At(0, 0, high))
        using (model.Within(Matrix4x4.CreateScale(1, size[1] / size[0], 1)))
        {
            // The power 0.45 keeps the sides full and closes them only near top and bottom.
            // Rounding can make the cosine at the ends slightly negative, and Max keeps Pow from
            // returning NaN there.
            Vector2[] belly = [.. Enumerable.Range(0, 21).Select(i => MathF.SinCos((i / 20f - 0.5f) * MathF.PI))
                .Select(arc => new Vector2(half * MathF.Pow(MathF.Max(0, arc.Cos), 0.45f), high * arc.Sin))];
            using (model.At(0, 0, 0, 45)) model.Lathe(belly, cloth, 4);
            for (int corner = 0; corner < 4; corner++)
            {
                model.Tube([Seam(corner), Seam(corner + 1)], piping, 10);
                model.Blob(new(Seam(corner).X, Seam(corner).Y, 0), new(size[0] * 0.058f), piping);
            }
        }
        // Placed after the transforms have ended, so its height counts from the ground and it
        // stays round on an oblong cushion.
        if (part.Has("button"))
            model.Blob(new(0, 0, size[2] * 0.98f), new(size[0] * 0.075f, size[0] * 0.075f, size[2] * 0.10f),
                part.Surface("button", "gold") with { Shine = 0.5f });

        // Corners go round the square and repeat after four, so Seam(4) closes the piping. The
        // factor 0.505 puts it just outside the cloth.
        Vector4 Seam(int corner) =>
            new(new Vector2(corner % 4 is 0 or 3 ? 1 : -1, corner % 4 < 2 ? 1 : -1) * size[0] * 0.505f, 0, size[0] * 0.032f);
    }

    /// <summary>A feather, flat as on paper: its quill begins at the origin, its tip points up and a little to the left; size, color, tip,
    /// quill, tilt (degrees to the right).</summary>
    public static void Feather(Model model, Part part)
    {
        const int barbs = 15;
        float size = part.Number("size", 0.4f);
        Surface vane = part.Surface("color", "white") with { Soft = 0.3f },
            tip = part.Surface("tip", part.Text("color", "white")) with { Soft = 0.3f },
            quill = part.Surface("quill", "honey") with { Shine = 0.3f };
        // The half turn sends the spine, built along +y with a bend to +x, towards -y and -x. It
        // holds for the quill as well.
        using var tilted = model.At(0, 0, 0, 180 + part.Number("tilt", 0));
        for (int i = 0; i < barbs; i++)
        {
            // The barbs begin at 0.22 and leave the lower quill bare. The sine's argument stays
            // between 0.16 and 0.96 of a half turn, so it is positive for Pow, and the longest
            // barbs are a little below the middle.
            float t = 0.22f + 0.74f * i / (barbs - 1),
                reach = 0.25f * MathF.Pow(MathF.Sin(MathF.PI * (0.16f + 0.80f * i / (barbs - 1f))), 0.8f);
            // The direction comes from a short step along the curve, so barbs follow its bend;
            // away is that direction turned by a right angle to either side.
            Vector3 root = Spine(t), ahead = Vector3.Normalize(Spine(t + 0.02f) - root);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                var away = new Vector3(side * ahead.Y, -side * ahead.X, 0);
                Vector3 middle = root + (away * 0.6f + ahead * 0.28f) * reach, end = root + (away * 0.95f + ahead * 0.85f) * reach;
                model.Tube([new(root * size, 0.030f * size), new(middle * size, 0.046f * size), new(end * size, 0.022f * size)],
                    (t > 0.72f ? tip : vane).Tint(i % 2 == 0 ? 1 : 0.95f), 8);
            }
        }
        // Raised by 0.035 so that the quill lies over the barb roots, thinning from 0.030 to about
        // 0.012 of size.
        model.Tube([.. Enumerable.Range(0, 9)
            .Select(i => new Vector4((Spine(i * 0.115f) + new Vector3(0, 0, 0.035f)) * size, (0.030f - 0.0022f * i) * size))], quill, 8);

        static Vector3 Spine(float t) => new(0.26f * t * t, t, 0);
    }

    /// <summary>A ball of wool around the origin: radius, color.</summary>
    public static void Yarn(Model model, Part part)
    {
        const float thick = 0.085f;
        float radius = part.Number("radius", 0.3f);
        var wool = part.Surface("color", "blue") with { Soft = 0.2f };
        model.Blob(Vector3.Zero, new(radius * 0.96f), wool.Tint(0.7f), detail: 3);
        (float AboutX, float AboutY, int Threads)[] windings = [(0, 0, 9), (70, 25, 6), (-40, 65, 5), (25, -75, 4)];
        for (int layer = 0; layer < windings.Length; layer++)
            using (model.Lean(windings[layer].AboutX, windings[layer].AboutY))
                for (int thread = 0; thread < windings[layer].Threads; thread++)
                {
                    // Heights are centred on the ball of radius 1, and the ring follows its
                    // outline. Nine threads reach 0.76; more than 11 would pass 1 and put a
                    // negative number under the root. Each later layer is 0.025 larger and so lies
                    // over the one before.
                    float height = (thread - (windings[layer].Threads - 1) / 2f) * 0.19f,
                        ring = MathF.Sqrt(1 - height * height) * (0.98f + 0.025f * layer);
                    // Seven points from -180 to 180 degrees close a hexagonal cross-section,
                    // starting on its inner side; radius scales the finished ring.
                    Vector2[] round = [.. Enumerable.Range(-3, 7).Select(i =>
                        new Vector2(ring + thick * MathF.Cos(i * MathF.PI / 3), height + thick * MathF.Sin(i * MathF.PI / 3)) * radius)];
                    model.Lathe(round, wool.Tint(0.94f + 0.05f * ((thread + layer) % 4)), 30);
                }
    }

    /// <summary>A striped cap that droops over something round: radius, height, color, stripes, tip (where its bobble hangs).</summary>
    public static void Nightcap(Model model, Part part)
    {
        const int folds = 7;
        float radius = part.Number("radius", 0.6f), height = part.Number("height", radius * 1.5f), thick = radius * 0.17f;
        // Fewer than three numbers put the tip at the origin, and numbers after the third are
        // ignored.
        var tip = part.Numbers("tip", radius * 0.9f, radius * 0.9f, radius * 0.2f) is [var x, var y, var z, ..]
            ? new Vector3(x, y, z)
            : default;
        Surface color = part.Surface("color", "lilac"), white = Palette.Surface("white") with { Soft = 0.3f };
        int stripes = part.Count("stripes", 7);
        for (int stripe = 0; stripe < stripes; stripe++)
        {
            // Each stripe reaches a little under the next one.
            Vector4[] cloth = [.. Enumerable.Range(0, folds + 2).Select(fold => Spine((stripe + fold / (float)folds) / stripes))];
            // The added first point lies slightly before the stripe with almost no radius and
            // closes its lower end. The last point is narrowed to 0.9, so the overlap stays hidden
            // inside the next stripe.
            model.Tube([Vector4.Lerp(cloth[0], cloth[1], -0.02f) with { W = 0.01f }, .. cloth[..^1],
                    cloth[^1] with { W = cloth[^1].W * 0.9f }],
                stripe % 2 == 0 ? color : white, 26);
        }
        // A closed ring of 13 points around the opening; its centre lies a little outside radius,
        // so the brim bulges outwards.
        model.Lathe([.. Enumerable.Range(0, 13).Select(i =>
                new Vector2(radius + thick * 0.2f - thick * MathF.Cos(i * MathF.Tau / 12), -thick * MathF.Sin(i * MathF.Tau / 12)))],
            white, 30);
        model.Blob(tip - new Vector3(0, 0, radius * 0.14f), new(radius * 0.19f), white, 0.06f, detail: 3);

        Vector4 Spine(float t)
        {
            // rise and over are the inner control points of a cubic Bézier curve from the origin
            // to tip: the cap first goes straight up, then droops. The last stripe runs slightly
            // past t = 1, where Max holds the radius at 0.09 of the full one.
            Vector3 rise = new(0, 0, height * 0.85f), over = new(tip.X * 0.75f, tip.Y * 0.75f, height * 1.35f);
            return new(3 * (1 - t) * (1 - t) * t * rise + 3 * (1 - t) * t * t * over + t * t * t * tip,
                radius * (0.09f + 0.91f * MathF.Pow(MathF.Max(0, 1 - t), 0.85f)));
        }
    }
}
