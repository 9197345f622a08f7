/*
 * Draws plants, stones and weather into a model from a part's settings. Most methods read a size,
 * make a dice from the part's seed and scatter leaves, blobs or stones with it; trees and bushes
 * hand their leaf balls to Foliage, and grass comes from Blades. Draws are taken from the dice in
 * program order, so adding or moving one changes what comes after it. Ground level is z = 0, and
 * details gather towards -x and +y. Rain alone depends on the animation frame, and so takes its
 * places from a hash of the drop's number.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Trees and other plants, rocks, clouds, fog and rain. Foliage is many small leaves lit like one soft ball.</summary>
public static class Nature
{
    /// <summary>
    /// Shared by Tree and Pine, and looked up once when the class is first used.
    /// </summary>
    static readonly Surface Bark = Palette.Surface("bark walnut");

    /// <summary>A leafy tree around the origin: size, color, fruit, seed; "tall" makes it a poplar.</summary>
    public static void Tree(Model model, Part part)
    {
        float size = part.Number("size", 1);
        int seed = part.Count("seed", 1);
        var dice = new Dice(seed);
        var leaf = part.Surface("color", "leaf");
        using (model.At(0, 0, 0, 0, size))
        {
            // The last argument of At scales the frame, so all numbers below are for a tree of
            // size 1. The fourth number of each tube point is its thickness.
            model.Tube([new(0, 0, 0, 0.10f), new(0.01f, 0, 0.12f, 0.070f), new(dice.Between(-0.03f, 0.03f), 0, 0.45f, 0.055f),
                new(0, 0, 0.75f, 0.04f)], Bark);
            // Three roots, 2.1 radians apart, run from the trunk down to the ground.
            foreach (int way in (ReadOnlySpan<int>)[0, 1, 2])
                model.Tube([new(0, 0, 0.02f, 0.05f), new(0.13f * MathF.Cos(way * 2.1f + 2), 0.13f * MathF.Sin(way * 2.1f + 2), 0, 0.025f)],
                    Bark);
            // A poplar is six balls stacked 0.21 apart, from 0.42 to 1.47, with radii that shrink
            // upwards; the lowest loses another 0.05 and narrows to 0.20. The list is filled at
            // once, so the dice are drawn here and only once. Other trees start with one big ball
            // and get six more below.
            List<(Vector3 Center, float Radius)> crowns = part.Has("tall")
                ? [.. Enumerable.Range(0, 6).Select(i =>
                    (new Vector3(dice.Between(-0.04f, 0.04f), dice.Between(-0.04f, 0.04f), 0.42f + i * 0.21f),
                        0.25f - 0.022f * i - (i == 0 ? 0.05f : 0)))]
                : [(new(0, 0, 0.98f), 0.36f)];
            for (int i = 0; i < 5 && !part.Has("tall"); i++)
            {
                // Five balls go round the big one, 72 degrees apart plus a random turn.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5 + dice.Next());
                crowns.Add((new(cos * 0.25f, sin * 0.25f, dice.Between(0.70f, 0.92f)), dice.Between(0.23f, 0.29f)));
            }
            if (!part.Has("tall")) crowns.Add((new(dice.Between(-0.08f, 0.08f), 0.02f, 1.22f), 0.22f));
            foreach (var (center, radius) in crowns) Foliage(model, center, radius, leaf, dice, 0.125f);
            // The fruit comes last, after all leaf draws, so a tree keeps the same leaves with or
            // without it.
            if (!part.Has("fruit") || model.Ruined) return; // picked
            var fruit = part.Surface("fruit", "red") with { Shine = 0.35f };
            for (int i = 0; i < 16; i++)
            {
                // Going round the crowns shares the fruit out: with seven balls, 16 fruits give
                // the first two balls three each and the others two. At 1.06 radii they sit just
                // outside the leaf stems, which end at 1.02.
                var (center, radius) = crowns[i % crowns.Count];
                var way = Vector3.Normalize(new Vector3(-0.6f, 0.6f, 0.1f) + dice.Direction() * 0.9f);
                model.Blob(center + way * radius * 1.06f, new(0.052f), fruit);
            }
        }
    }

    /// <summary>
    /// A trunk with seven tiers of drooping needles and one upright leaf as the tip. Each tier is a
    /// dark cone under two rings of leaves.
    /// </summary>
    public static void Pine(Model model, Part part)
    {
        float size = part.Number("size", 1);
        var dice = new Dice(part.Count("seed", 1));
        var needle = part.Surface("color", "pine") with { Soft = 0.5f };
        using (model.At(0, 0, 0, 0, size))
        {
            model.Lathe([new(0.09f, 0), new(0.06f, 0.08f), new(0.05f, 0.4f)], Bark);
            const int tiers = 7;
            for (int tier = 0; tier < tiers; tier++)
            {
                // Without the cast to float, t would be 0 for each tier but the last. The power
                // 0.92 lifts the tiers in between a little, so the gaps are widest at the bottom.
                float t = tier / (float)(tiers - 1), radius = float.Lerp(0.42f, 0.10f, t),
                    z = float.Lerp(0.24f, 1.32f, MathF.Pow(t, 0.92f));
                // The dark cone fills the tier, so gaps between the needles show shade and not the
                // far side.
                model.Lathe([new(radius * 0.70f, z + 0.02f), new(radius * 0.15f, z + 0.30f), new(0, z + 0.3f)], needle.Tint(0.72f), 10);
                // Wide tiers need more leaves: radius 0.42 gives 26 + 5 = 31 per ring, radius 0.10
                // gives 6 + 5 = 11.
                int count = (int)(radius * 62) + 5;
                for (int i = 0; i < count * 2; i++)
                {
                    // The turn divides by count while i runs to twice that, so the loop goes round
                    // two times. The first round makes the long outer ring, the second a shorter
                    // one lifted by 0.08, which is also tinted lighter by that lift.
                    float turn = (i + dice.Next() * 0.6f) * MathF.Tau / count,
                        reach = radius * (i < count ? dice.Between(0.92f, 1.08f) : dice.Between(0.62f, 0.74f)),
                        lift = i < count ? 0 : 0.08f;
                    var way = new Vector3(MathF.Cos(turn), MathF.Sin(turn), 0);
                    model.Leaf(way * reach * 0.25f + new Vector3(0, 0, z + 0.19f + lift), way * reach + new Vector3(0, 0, z - 0.02f + lift),
                        0.13f, Vector3.Normalize(way + new Vector3(0, 0, 0.75f)),
                        needle.Tint(dice.Between(0.86f, 1.12f) + 0.10f * t + lift));
                }
            }
            model.Leaf(new(0, 0, 1.42f), new(0, 0, 1.66f), 0.09f, Vector3.Normalize(new(-0.5f, 0.3f, 1)), needle.Tint(1.2f));
        }
    }

    /// <summary>The crown of a palm.</summary>
    public static void Palm(Model model, Part part)
    {
        // Only the fronds are drawn, spreading from the origin, so the frame must already be at
        // the top of a trunk.
        var dice = new Dice(part.Count("seed", 1));
        var frond = part.Surface("color", "leaf") with { Soft = 0.5f };
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9 + dice.Between(-0.15f, 0.15f));
            for (int step = 0; step < 6; step++)
            {
                // Each frond is six leaves in a row. Each runs a quarter step into the next, as
                // from 0 to 1.25 sixths, so that the bend shows no gaps.
                float from = step / 6f, to = (step + 1.25f) / 6f;
                // The sine lifts the frond and the square pulls it down: halfway out it is about
                // 0.10 above the start, at full length about 0.09 below it.
                Vector3 start = new(cos * 0.52f * from, sin * 0.52f * from, 0.16f * MathF.Sin(from * 2.4f) - 0.20f * from * from),
                    end = new(cos * 0.52f * to, sin * 0.52f * to, 0.16f * MathF.Sin(to * 2.4f) - 0.20f * to * to);
                model.Leaf(start, end, 0.20f - 0.018f * step, Vector3.Normalize(new(cos * 0.3f, sin * 0.3f, 0.9f)),
                    frond.Tint(dice.Between(0.92f, 1.15f)));
            }
        }
    }

    /// <summary>A round bush: size, color, flower.</summary>
    public static void Bush(Model model, Part part)
    {
        float size = part.Number("size", 0.24f);
        var dice = new Dice(part.Count("seed", 1));
        var leaf = part.Surface("color", "leaf");
        // Size is the radius of the main ball. Two smaller ones at its sides, of 0.66 and 0.62
        // times that radius, break up the round outline.
        Foliage(model, new(0, 0, size * 0.70f), size, leaf, dice, 0.10f);
        Foliage(model, new(-size * 0.6f, size * 0.6f, size * 0.42f), size * 0.66f, leaf, dice, 0.09f);
        Foliage(model, new(size * 0.7f, size * 0.35f, size * 0.45f), size * 0.62f, leaf, dice, 0.09f);
        if (!part.Has("flower") || model.Ruined) return; // picked
        var flower = part.Surface("flower", "rose");
        for (int i = 0; i < 14; i++)
        {
            // The fixed vector pulls the random directions towards -x, +y and up, so most flowers
            // land on that side.
            var way = Vector3.Normalize(new Vector3(-0.5f, 0.5f, 0.6f) + dice.Direction());
            model.Blob(new Vector3(0, 0, size * 0.68f) + way * size * 1.05f, new(0.032f), flower.Tint(dice.Between(0.92f, 1.08f)));
        }
    }

    /// <summary>A clipped hedge with its first corner at the origin: size [x, y, height], color, seed.</summary>
    public static void Hedge(Model model, Part part)
    {
        var size = part.Numbers("size", 1, 0.3f, 0.35f);
        var dice = new Dice(part.Count("seed", 1));
        var leaf = part.Surface("color", "leaf") with { Soft = 0.5f };
        // A dark box, set in by 0.03, closes the hedge behind the leaves. The leaves are rooted on
        // its faces, so both must use the same 0.03.
        model.Box(0.03f, 0.03f, 0, size[0] - 0.06f, size[1] - 0.06f, size[2] - 0.03f, leaf.Tint(0.72f), 0.05f);
        // Leaves go by area, top plus four sides: the default size has 0.3 + 0.91 = 1.21, which
        // makes 399 leaves.
        int count = (int)((size[0] * size[1] + 2 * (size[0] + size[1]) * size[2]) * 330);
        for (int i = 0; i < count; i++)
        {
            // About 40% of the leaves go on top, 35% on the +y face and the rest on the -x face.
            // The other sides stay bare box.
            var outward = dice.Next() switch { < 0.4f => Vector3.UnitZ, < 0.75f => Vector3.UnitY, _ => -Vector3.UnitX };
            var place = new Vector3(dice.Next() * size[0], dice.Next() * size[1], dice.Next() * size[2]);
            // The random point lies anywhere in the hedge; replacing one coordinate pushes it onto
            // the chosen face.
            place = outward.Z > 0 ? place with { Z = size[2] - 0.03f }
                : outward.Y > 0 ? place with { Y = size[1] - 0.03f }
                : place with { X = 0.03f };
            var droop = Vector3.Normalize(new Vector3(0, 0, -1) + dice.Direction() * 0.8f - outward * 0.2f);
            model.Leaf(place, place + (droop + outward * 0.35f) * 0.07f, 0.055f, Vector3.Normalize(outward + dice.Direction() * 0.3f),
                leaf.Tint(dice.Between(0.9f, 1.15f) + 0.08f * outward.Z));
        }
    }

    /// <summary>Chipped stones: size, color, seed.</summary>
    public static void Rock(Model model, Part part)
    {
        float size = part.Number("size", 0.3f);
        int seed = part.Count("seed", 1);
        var stone = part.Surface("color", "rock stone");
        // The centres are low enough for each stone to reach below the ground, so none seems to
        // float. Different seeds keep the three from having one shape.
        Stone(model, new(0, 0, size * 0.45f), size, stone, seed);
        Stone(model, new(-size * 0.75f, size * 0.62f, size * 0.2f), size * 0.52f, stone.Tint(1.05f), seed + 1);
        Stone(model, new(size * 0.85f, size * 0.45f, size * 0.18f), size * 0.45f, stone.Tint(0.96f), seed + 2);
        var dice = new Dice(seed);
        for (int i = 0; i < 5; i++)
            Blades(model, dice.Between(-1.2f, 1.2f) * size, dice.Between(0.7f, 1.1f) * size, 0.10f, Palette.Surface("leaf"), dice, 4);
    }

    /// <summary>A rock with bright crystals or nuggets: size, seed, find (their colour).</summary>
    public static void Ore(Model model, Part part)
    {
        float size = part.Number("size", 0.34f);
        // Rock reads the same part, so its settings for colour and seed work here too.
        Rock(model, part);
        var find = part.Surface("find", "gold") with { Shine = 0.5f, Glow = 0.15f };
        // The added 9 gives the nuggets draws of their own, apart from those Rock makes with the
        // plain seed.
        var dice = new Dice(part.Count("seed", 1) + 9);
        for (int i = 0; i < 9; i++)
        {
            // Nuggets gather on the upper -x, +y side, and at 0.98 of the size they stay partly
            // sunk in the main stone.
            var way = Vector3.Normalize(new Vector3(-0.62f, 0.62f, 0.55f) + dice.Direction() * 0.62f);
            model.Stone(new Vector3(0, 0, size * 0.42f) + way * size * 0.98f, new Vector3(dice.Between(0.17f, 0.28f)) * size,
                find.Tint(dice.Between(0.9f, 1.1f)), i);
        }
    }

    /// <summary>A loose patch of blossoms: radius, color.</summary>
    public static void Flowers(Model model, Part part)
    {
        float radius = part.Number("radius", 0.3f);
        var dice = new Dice(part.Count("seed", 1));
        Surface petal = part.Surface("color", "rose"), heart = Palette.Surface("gold");
        for (int i = 0; i < part.Count("count", 9); i++)
        {
            // The square root spreads the flowers evenly over the disc: a draw of 0.25 gives half
            // the radius, and a quarter of the area lies within that. Without it they would crowd
            // in the middle.
            float turn = dice.Between(0, MathF.Tau), away = radius * MathF.Sqrt(dice.Next()), x = away * MathF.Cos(turn),
                y = away * MathF.Sin(turn), z = dice.Between(0.09f, 0.17f);
            Blades(model, x, y, 0.10f, Palette.Surface("leaf"), dice, 3);
            model.Tube([new(x, y, 0, 0.008f), new(x, y, z, 0.008f)], Palette.Surface("leaf"), 5);
            for (int p = 0; p < 5; p++)
            {
                var (sin, cos) = MathF.SinCos(p * MathF.Tau / 5);
                model.Blob(new(x + cos * 0.026f, y + sin * 0.026f, z + 0.01f), new(0.021f, 0.021f, 0.014f),
                    petal.Tint(dice.Between(0.95f, 1.08f)), detail: 1);
            }
            model.Blob(x, y, z + 0.02f, 0.015f, heart);
        }
    }

    /// <summary>Grass blades: height, color.</summary>
    public static void Tuft(Model model, Part part) =>
        Blades(model, 0, 0, part.Number("height", 0.18f), part.Surface("color", "leaf"), new Dice(part.Count("seed", 1)),
            part.Count("count", 9));

    /// <summary>A rocky drop along x with grass on top: length, height.</summary>
    public static void Cliff(Model model, Part part)
    {
        float length = part.Number("length", 1), height = part.Number("height", 0.5f);
        var dice = new Dice(part.Count("seed", 1));
        var stone = Palette.Surface("rock birch");
        // Columns start each 0.17 while x is below the length, so length 1 makes six columns of
        // three stones. Higher rows step back along -y, which gives the face a slope.
        for (float x = 0; x < length; x += 0.17f)
            for (int level = 0; level < 3; level++)
                model.Stone(new(x + dice.Between(0, 0.1f), 0.02f - level * 0.05f, height * (0.12f + 0.30f * level)),
                    new(0.19f, 0.17f, height * 0.28f), stone.Tint(dice.Between(0.84f, 1.0f) + level * 0.04f), (int)(x * 90) + level);
        // Turf lies at 0.94 of the height, over the tops of the highest stones, and its closer
        // step of 0.12 hides the joints between columns.
        for (float x = 0; x < length; x += 0.12f)
            model.Blob(new(x + 0.05f, -0.06f, height * 0.94f), new(0.12f, dice.Between(0.12f, 0.17f), dice.Between(0.06f, 0.10f)),
                Palette.Surface("grass grass") with { Soft = 0.4f }, 0.1f, detail: 2);
    }

    /// <summary>A soft heap of cloud: size.</summary>
    public static void Cloud(Model model, Part part)
    {
        float size = part.Number("size", 1);
        var dice = new Dice(part.Count("seed", 1));
        var mist = new Surface(new(0.90f, 0.92f, 0.96f), Soft: 1, Glow: 0.25f);
        for (int i = 0; i < 22; i++)
        {
            // Puffs wind outwards by a fixed turn. The square root keeps their density even, and
            // dividing by 21 brings the last of the 22 exactly to 0.66. Outer puffs are smaller,
            // lower and bluer.
            float turn = i * Noise.GoldenTurn, away = 0.66f * MathF.Sqrt(i / 21f),
                radius = dice.Between(0.24f, 0.36f) * (1.2f - away * 0.8f), lift = 0.30f * (1 - away);
            model.Blob(new Vector3(away * MathF.Cos(turn) * 1.1f, away * MathF.Sin(turn) * 1.1f, radius * 0.6f + lift) * size,
                new Vector3(radius, radius, radius * 0.8f) * size, mist.Mix(new(0.70f, 0.80f, 0.96f), 0.9f * away), 0.05f,
                detail: 3, seed: i);
        }
    }

    /// <summary>A bank of fog a little wider than 4 x 4 cells, so that there are no gaps between several: size, seed.</summary>
    public static void Fog(Model model, Part part)
    {
        float size = part.Number("size", 1);
        var dice = new Dice(part.Count("seed", 1));
        var mist = new Surface(new(0.86f, 0.89f, 0.95f), Soft: 1, Glow: 0.34f);
        const int count = 20;
        for (int i = 0; i < count; i++)
        {
            // The half step keeps the first puff off the exact centre. The height falls with the
            // square of the distance, so the bank is a flat mound whose outer puffs dip into the
            // ground.
            float turn = i * Noise.GoldenTurn + dice.Next(), away = MathF.Sqrt((i + 0.5f) / count),
                radius = dice.Between(0.48f, 0.80f) * (1.15f - 0.42f * away);
            var place = new Vector3(away * MathF.Cos(turn) * 1.08f, away * MathF.Sin(turn) * 1.08f,
                radius * 0.15f + 0.30f * (1 - away * away));
            model.Blob(place * size, new Vector3(radius, radius, radius * 0.50f) * size, mist.Mix(new(0.66f, 0.75f, 0.93f), 0.60f * away),
                0.14f, detail: 3, seed: i + part.Count("seed", 1));
        }
    }

    /// <summary>Drops that fall on a square: size [x, y, from how high], count, color.</summary>
    public static void Rain(Model model, Part part)
    {
        var size = part.Numbers("size", 0.6f, 0.6f, 0.6f);
        var drop = part.Surface("color", "blue") with { Shine = 0.5f, Glow = 0.3f };
        for (int i = 0; i < part.Count("count", 12); i++)
        {
            // Each drop has its own starting phase, and the remainder sends it back to the top.
            // With a hash of 0.7 and a frame of 0.5 it has fallen 0.2 of the way. A frame going
            // from 0 to 1 brings each drop back to its start, so the animation loops.
            float fallen = (Noise.Hash(i, 2) + part.Frame) % 1;
            model.Blob(new((Noise.Hash(i) - 0.5f) * size[0], (Noise.Hash(i, 1) - 0.5f) * size[1], size[2] * (1 - fallen)),
                new(0.020f, 0.020f, 0.045f), drop, detail: 1);
        }
    }

    /// <summary>A ball of leaves around a dark heart; leaves get lighter and yellower towards the top.</summary>
    static void Foliage(Model model, Vector3 center, float radius, Surface color, Dice dice, float leaf)
    {
        color = color with { Soft = 0.55f };
        // The heart fills 0.84 of the radius, just under the innermost stems at 0.86, so gaps
        // between leaves look like deep shade.
        model.Blob(center, new(radius * 0.84f), color.Tint(0.70f), 0.1f);
        // The number follows the ball's surface over the leaf's, which keeps the cover equally
        // dense: radius 0.36 with leaves of 0.125 gives 70 * 2 = 140.
        int count = (int)(radius * radius * 8.5f / (leaf * leaf)) * 2;
        for (int i = 0; i < count; i++)
        {
            // Equal steps in height with a fixed turn spread points evenly over a ball. The half
            // step keeps up between -1 and 1 without reaching either, so the root stays above
            // zero.
            float up = 1 - 2 * (i + 0.5f) / count, flat = MathF.Sqrt(1 - up * up);
            var (sin, cos) = MathF.SinCos(i * Noise.GoldenTurn);
            var way = Vector3.Normalize(new Vector3(flat * cos, flat * sin, up) + dice.Direction() * 0.18f);
            var droop = new Vector3(0, 0, -1) + dice.Direction() * 0.6f;
            var hang = Vector3.Normalize(droop - way * Vector3.Dot(droop, way)); // flat on the ball, tips down
            var stem = center + way * radius * dice.Between(0.86f, 1.02f);
            // Yellow is mixed in only on the upper half, at most 0.16, while brightness changes
            // over the whole ball, from about -0.10 at the bottom to +0.10 at the top.
            var tone = color.Mix(new(1.0f, 0.93f, 0.35f), 0.16f * MathF.Max(0, up)).Tint(dice.Between(0.93f, 1.15f) + 0.10f * up);
            model.Leaf(stem, stem + (hang + way * 0.30f) * leaf, leaf * 0.78f, Vector3.Normalize(way + dice.Direction() * 0.22f), tone);
        }
    }

    /// <summary>
    /// Makes the three axes unequal, so that no stone of Rock looks like a ball.
    /// </summary>
    static void Stone(Model model, Vector3 center, float size, Surface surface, int seed) =>
        model.Stone(center, new(size * 1.15f, size * 1.05f, size * 0.95f), surface, seed);

    /// <summary>
    /// Fans blades out from roots on a small circle around x, y. How far they lean grows with the
    /// height, so short and tall tufts have the same form. They share one fixed facing, which
    /// lights them alike, and only the random tint tells them apart.
    /// </summary>
    static void Blades(Model model, float x, float y, float height, Surface color, Dice dice, int count)
    {
        color = color with { Soft = 0.6f };
        for (int i = 0; i < count; i++)
        {
            float turn = i * Noise.GoldenTurn, lean = dice.Between(0.2f, 0.55f) * height;
            var root = new Vector3(x + 0.02f * MathF.Cos(turn), y + 0.02f * MathF.Sin(turn), 0);
            model.Leaf(root, root + new Vector3(lean * MathF.Cos(turn), lean * MathF.Sin(turn), height * dice.Between(0.7f, 1.1f)), 0.035f,
                Vector3.Normalize(new(-0.4f, 0.3f, 0.9f)), color.Tint(dice.Between(0.9f, 1.25f)));
        }
    }
}
