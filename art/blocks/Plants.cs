/*
 * Builds three kinds of plant from tubes, blobs and leaf shapes on a Model. Each method reads its
 * measures and colours from the Part and takes its chance variations from a Dice of its own,
 * seeded by "seed". The methods share no state and can be called in any order. Inside a method the
 * order of the dice draws matters, because an added or skipped draw shifts those that follow.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Leaves, pollen and thorns, for plants that grow in dreams.</summary>
public static class Plants
{
    /// <summary>A ring of thick leaves or petals: count, length, width, from (the gap in the middle), rise,
    /// bow (how far the tips sink).</summary>
    public static void Leaves(Model model, Part part)
    {
        // The scope below squashes z to this share, which flattens the round tube into a blade.
        // Heights are divided by it first, so rise and bow keep their full size.
        const float thick = 0.22f;
        int count = part.Count("count", 5);
        float from = part.Number("from", 0), length = part.Number("length", 0.3f), width = part.Number("width", 0.14f) / 2,
            rise = part.Number("rise", 0.12f), bow = part.Number("bow", 0.12f);
        var dice = new Dice(part.Count("seed", 1));
        var leaf = part.Surface("color", "leaf") with { Soft = 0.3f, Shine = part.Number("shine", 0) };
        for (int i = 0; i < count; i++)
            using (model.At(0, 0, 0, 360f * i / count + dice.Between(-8, 8), dice.Between(0.92f, 1.06f)))
            using (model.Within(Matrix4x4.CreateScale(1, 1, thick)))
                model.Tube([.. Enumerable.Range(0, 11).Select(step =>
                {
                    float t = step / 10f;
                    // The sine shapes the blade: the radius is 0.31 of width at t = 0 and about
                    // 0.06 at t = 1, so the tip is nearly a point.
                    return new Vector4(from + length * t, 0, (rise * MathF.Sin(t * 2.2f) - bow * t * t) / thick,
                        width * MathF.Sin(MathF.PI * (0.10f + 0.88f * MathF.Pow(t, 0.8f))));
                })], leaf.Tint(dice.Between(0.92f, 1.10f)), 14);
    }

    /// <summary>A fluffy ball of pollen: radius, color.</summary>
    public static void Pollen(Model model, Part part)
    {
        const int tufts = 700;
        float radius = part.Number("radius", 0.2f);
        var dust = part.Surface("color", "gold") with { Soft = 0.6f, Glow = 0.12f };
        var dice = new Dice(part.Count("seed", 1));
        model.Blob(Vector3.Zero, new(radius * 0.8f), dust.Tint(0.8f), detail: 3);
        for (int i = 0; i < tufts; i++)
        {
            // Equal steps in up, with GoldenTurn between neighbours, spread the tufts over the
            // ball. The half step keeps up between -0.9986 and 0.9986, so flat stays above zero.
            float up = 1 - 2 * (i + 0.5f) / tufts, flat = MathF.Sqrt(1 - up * up);
            var outward = new Vector3(flat * MathF.Cos(i * Noise.GoldenTurn), flat * MathF.Sin(i * Noise.GoldenTurn), up) * radius;
            model.Leaf(outward * 0.8f, outward * dice.Between(0.96f, 1.08f) + dice.Direction() * radius * 0.16f, radius * 0.17f,
                Vector3.Normalize(outward + dice.Direction() * radius * 0.2f), dust.Tint(dice.Between(0.92f, 1.22f)));
        }
    }

    /// <summary>A thorny cane with leaves: path [x, y, z, radius ...], color, berries.</summary>
    public static void Bramble(Model model, Part part)
    {
        Vector4[] path = Shapes.Bend(Shapes.Path(part));
        Surface cane = part.Surface("color", "plum"), leaf = Palette.Surface("pine") with { Soft = 0.4f },
            berry = part.Surface("berries", "ink") with { Shine = 0.4f };
        var dice = new Dice(part.Count("seed", 1));
        model.Tube(path, cane, 10);
        // The first and last points are skipped, which leaves both ends of the cane bare.
        for (int i = 1; i + 1 < path.Length; i++)
        {
            var (place, radius) = (new Vector3(path[i].X, path[i].Y, path[i].Z), path[i].W);
            var thorn = Vector3.Normalize(dice.Direction() + new Vector3(-0.3f, 0.3f, 0.6f)) * radius * 2.8f;
            model.Tube([new(place, radius * 0.8f), new(place + thorn, 0.002f)], cane.Tint(1.25f), 6);
            // Even points carry three leaves, one radian apart; odd ones may carry six berries.
            // The die for berries is thrown only if the part has them, so adding berries also
            // changes the later thorns and leaves.
            if (i % 2 == 0)
                for (int side = -1; side <= 1; side++)
                {
                    var outward = Vector3.Normalize(new(MathF.Cos(i * Noise.GoldenTurn + side),
                        MathF.Sin(i * Noise.GoldenTurn + side), 0.25f));
                    model.Leaf(place + outward * radius * 0.5f, place + outward * 0.15f, 0.10f,
                        Vector3.Normalize(outward * 0.4f + Vector3.UnitZ), leaf.Tint(dice.Between(0.9f, 1.35f)));
                }
            else if (part.Has("berries") && dice.Next() < 0.6f)
                for (int drop = 0; drop < 6; drop++)
                    model.Blob(place + new Vector3(0.03f * MathF.Cos(drop * 1.05f) - 0.03f, 0.03f * MathF.Sin(drop * 1.05f) + 0.03f,
                            -0.04f - 0.024f * (drop % 2)),
                        new(0.028f), berry, detail: 1);
        }
    }
}
