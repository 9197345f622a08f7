/*
 * Builds small props, most with a method of their own, by reading measures and colours from a Part
 * and adding boxes, tubes, blobs and lathes to a Model. The methods keep no state between calls
 * and can run in any order; they share a few fixed surfaces for wood and iron. Moving props take
 * their pose from part.Frame, so the same Frame gives the same picture, and model.Ruined drops or
 * dims pieces of some props. A few build on others: Hoist hangs a Crate, Logs repeats Log, and
 * Crate and Barrel use Pile for their filling.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Things that people make and leave standing around: barrels, fences, lamps and the like.</summary>
public static class Props
{
    static readonly Surface Oak = Palette.Surface("bark oak"), Walnut = Palette.Surface("bark walnut"),
        Iron = Palette.Surface("iron") with { Shine = 0.25f };

    public static void Chimney(Model model, Part part)
    {
        float height = part.Number("height", 0.5f);
        var wall = part.Surface("color", "bricks brick");
        model.Box(-0.11f, -0.11f, 0, 0.22f, 0.22f, height, wall, 0.015f);
        model.Box(-0.14f, -0.14f, height - 0.05f, 0.28f, 0.28f, 0.07f, Palette.Surface("rock stone"));
        model.Box(-0.07f, -0.07f, height, 0.14f, 0.14f, 0.04f, Palette.Surface("ink"), 0);
    }

    /// <summary>A striped cloth roof on a wall that faces the lower right: width, depth, color.</summary>
    public static void Awning(Model model, Part part)
    {
        float width = part.Number("width", 0.9f), depth = part.Number("depth", 0.34f);
        Surface color = part.Surface("color", "red"), white = Palette.Surface("white");
        // The | 1 makes the count odd, so both outer stripes get the colour. Width 0.9 gives 7.5,
        // cut to 7; width 1 gives 8.3, cut to 8 and raised to 9. step then stretches the stripes
        // to fill the width.
        int stripes = Math.Max(3, (int)(width / 0.12f) | 1);
        float step = width / stripes;
        for (int i = 0; i < stripes; i++)
        {
            // The hash depends on the stripe and the count alone, so a ruined awning lacks the
            // same stripes each time it is drawn.
            if (model.Ruined && Noise.Hash(i, stripes) < 0.5f) continue;
            var cloth = i % 2 == 0 ? color : white;
            float x = -width / 2 + i * step;
            Roofs.Beam(model, new(x + step / 2, 0, 0.16f), new(x + step / 2, depth, 0), step / 2, cloth);
            model.Blob(new(x + step / 2, depth + 0.005f, -0.03f), new(step / 2, 0.025f, 0.07f), cloth);
        }
        // Height zero is the front edge of the cloth, so the posts reach down from there by their
        // own length.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            if (part.Has("posts"))
                Roofs.Beam(model, new(side * (width / 2 - 0.04f), depth - 0.04f, -part.Number("posts", 0.5f)),
                    new(side * (width / 2 - 0.04f), depth - 0.04f, 0), 0.025f, Oak);
    }

    /// <summary>A hanging board with an emblem of the given colour.</summary>
    public static void Sign(Model model, Part part)
    {
        model.Tube([new(0, 0, 0.3f, 0.014f), new(0, 0.30f, 0.3f, 0.014f)], Iron);
        model.Box(-0.02f, 0.06f, 0.03f, 0.04f, 0.24f, 0.22f, Palette.Surface("boards birch"));
        model.Blob(new(-0.025f, 0.18f, 0.14f), new(0.02f, 0.065f, 0.065f), part.Surface("color", "gold") with { Shine = 0.3f });
    }

    /// <summary>A picket fence along x.</summary>
    public static void Fence(Model model, Part part)
    {
        float length = part.Number("length", 1);
        var wood = part.Surface("color", "bark birch");
        // The seed comes from the length, so fences whose lengths agree down to the tenth get the
        // same pickets: 1.0 and 1.05 both give 10.
        var dice = new Dice((int)(length * 10));
        // This counts the gaps. The loop below sets one picket more, so that both ends have one:
        // length 1 gives 6 gaps of 0.167 and 7 pickets.
        int pickets = Math.Max(2, (int)(length / 0.155f));
        foreach (float z in (ReadOnlySpan<float>)[0.10f, 0.22f])
            model.Box(0, -0.015f, z, length, 0.03f, 0.04f, wood.Tint(0.9f), 0.008f);
        for (int i = 0; i <= pickets; i++)
        {
            float height = dice.Between(0.30f, 0.34f);
            using (model.At(length * i / pickets, 0.02f))
                model.Lathe([new(0.04f, 0), new(0.04f, height), new(0, height + 0.05f)], wood.Tint(dice.Between(0.94f, 1.08f)), 6);
        }
    }

    public static void Crate(Model model, Part part)
    {
        float size = part.Number("size", 0.3f), half = size / 2, bar = size * 0.13f;
        model.Box(-half + 0.01f, -half + 0.01f, 0, size - 0.02f, size - 0.02f, size * 0.92f, Palette.Surface("planks birch"), 0.01f);
        // The upper ring ends at 0.84 + 0.13 = 0.97 of the size, which is also the height of the
        // uprights below, so these three shares must change together.
        foreach (float z in (ReadOnlySpan<float>)[0, size * 0.84f])
        {
            model.Box(-half, half - bar, z, size, bar, bar, Oak, 0.008f);
            model.Box(-half, -half, z, bar, size, bar, Oak, 0.008f);
            model.Box(half - bar, -half, z, bar, size, bar, Oak, 0.008f);
            model.Box(-half, -half, z, size, bar, bar, Oak, 0.008f);
        }
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-half, -half), (-half, half - bar), (half - bar, half - bar)])
            model.Box(x, y, 0, bar, bar, size * 0.97f, Oak, 0.008f);
        // At size 0.3 the balls have their middles at 0.258 and a radius of 0.051, while the
        // planks end at 0.276. The pile is thus sunk into the crate and just its upper part shows.
        if (part.Has("fill")) Pile(model, size * 0.86f, half * 0.72f, size * 0.17f, part.Surface("fill", "red"));
    }

    public static void Barrel(Model model, Part part)
    {
        float r = 0.135f;
        // Pairs are radius and height. After the rim at 0.36 the profile turns inwards and down to
        // 0.34, which sinks the lid by 0.02.
        model.Lathe([new(r * 0.82f, 0), new(r, 0.11f), new(r * 1.04f, 0.18f), new(r, 0.25f), new(r * 0.82f, 0.36f), new(r * 0.70f, 0.36f),
                new(r * 0.70f, 0.34f), new(0, 0.34f)],
            part.Surface("color", "boards oak"), 16);
        foreach (float z in (ReadOnlySpan<float>)[0.06f, 0.27f])
            model.Lathe([new(r * 0.9f, z), new(r * 1.04f, z), new(r * 1.04f, z + 0.035f), new(r * 0.9f, z + 0.035f)], Iron, 16);
        if (part.Has("fill")) Pile(model, 0.34f, r * 0.62f, 0.05f, part.Surface("fill", "red"));
    }

    public static void Sack(Model model, Part part)
    {
        var cloth = part.Surface("color", "weave sand");
        // The neck is narrowest at height 0.235, with radius 0.045, and flares again above. The
        // red ring has its widest point, 0.058, at that same height, so it must move with the
        // neck.
        model.Lathe([new(0.06f, 0), new(0.12f, 0.02f), new(0.135f, 0.09f), new(0.10f, 0.19f), new(0.045f, 0.235f), new(0.075f, 0.29f),
                new(0.05f, 0.285f), new(0, 0.26f)],
            cloth, 14);
        model.Lathe([new(0.04f, 0.225f), new(0.058f, 0.235f), new(0.04f, 0.25f)], Palette.Surface("red"), 12);
    }

    public static void Hay(Model model, Part part)
    {
        var straw = part.Surface("color", "thatch straw");
        // The bale is shaped around z and then tipped on its side, so it is lifted by its largest
        // radius, 0.15, to rest on the ground.
        using (model.At(0, 0, 0.15f))
        using (model.Lean(0, 90))
            model.Lathe([new(0, -0.17f), new(0.13f, -0.17f), new(0.15f, -0.14f), new(0.15f, 0.14f), new(0.13f, 0.17f), new(0, 0.17f)],
                straw, 18);
    }

    public static void Lamp(Model model, Part part)
    {
        model.Lathe([new(0.06f, 0), new(0.05f, 0.05f), new(0.022f, 0.07f), new(0.018f, 0.62f), new(0.05f, 0.64f), new(0, 0.64f)], Iron, 10);
        model.Lathe([new(0.04f, 0.64f), new(0.065f, 0.78f), new(0, 0.78f)],
            model.Ruined ? Palette.Surface("slate") : Palette.Surface("honey") with { Glow = 0.9f }, 6);
        model.Lathe([new(0.09f, 0.78f), new(0.03f, 0.84f), new(0, 0.88f)], Iron, 6);
    }

    /// <summary>Windmill sails that face the lower left; they turn once per animation.</summary>
    public static void Sails(Model model, Part part)
    {
        float length = part.Number("length", 0.95f);
        Surface cloth = part.Surface("color", "weave cream");
        model.Blob(new(-0.03f, 0, 0), new(0.09f), Walnut);
        for (int i = 0; i < 4; i++)
        {
            if (model.Ruined && i == 2) continue;
            // While Frame goes from 0 to 1 the sails make a quarter turn. With four sails each
            // then stands where the next one was, so the loop closes without a jump. The 0.07 of a
            // turn, about 25 degrees, keeps them from starting upright.
            var turned = Matrix4x4.CreateRotationX((i / 4f + part.Frame / 4 + 0.07f) * MathF.Tau);
            using (model.Within(turned))
            {
                model.Box(-0.05f, -0.02f, 0, 0.04f, 0.04f, length, Walnut, 0.008f);
                if (!model.Ruined) model.Box(-0.035f, 0.02f, length * 0.24f, 0.02f, 0.20f, length * 0.74f, cloth, 0.008f);
                for (int bar = 0; bar < 5; bar++)
                    model.Box(-0.055f, -0.01f, length * (0.24f + 0.18f * bar), 0.025f, 0.24f, 0.022f, Oak, 0.005f);
            }
        }
    }

    /// <summary>A turning wheel that faces the lower right: "paddles" is a water wheel, "blade" a saw, "cups" a wind gauge.</summary>
    public static void Wheel(Model model, Part part)
    {
        float radius = part.Number("radius", 0.2f), thick = part.Number("thick", 0.06f);
        bool blade = part.Has("blade"), cups = part.Has("cups");
        // Raising the axle by the radius puts the rim of a standing wheel on the ground. A wind
        // gauge isn't tipped and spins flat around z; the other wheels are tipped by 90.
        using (model.At(0, 0, radius))
        using (cups ? model.Lean(0) : model.Lean(90))
        {
            if (blade)
                model.Lathe([new(0, -thick / 2), new(radius, -thick / 2), new(radius, thick / 2), new(0, thick / 2)],
                    Palette.Surface("slate") with { Shine = 0.5f }, 24);
            else if (!cups)
                model.Lathe([new(radius * 0.80f, -thick / 2), new(radius, -thick / 2), new(radius, thick / 2),
                        new(radius * 0.80f, thick / 2), new(radius * 0.80f, -thick / 2)],
                    Oak, 20);
            model.Lathe([new(radius * 0.2f, -thick * 0.7f), new(radius * 0.2f, thick * 0.7f), new(0, thick * 0.7f)], Walnut, 12);
            int spokes = cups ? 4 : 8;
            // One cycle of Frame goes forward by one spoke, 45 degrees with eight and 90 with
            // four. As the spokes are alike, the loop closes.
            for (int i = 0; i < spokes; i++)
                using (model.At(0, 0, 0, (i + part.Frame) * 360 / spokes))
                    if (blade)
                        model.Leaf(new(radius * 0.95f, -0.02f, 0), new(radius * 1.10f, 0.03f, 0), 0.05f, Vector3.UnitZ,
                            Palette.Surface("slate"));
                    else
                    {
                        model.Box(0, -radius * 0.05f, -thick * 0.3f, radius * 0.9f, radius * 0.1f, thick * 0.6f, Walnut, 0.005f);
                        if (part.Has("paddles")) model.Box(radius * 0.9f, -0.015f, -thick, radius * 0.28f, 0.03f, thick * 2, Oak, 0.005f);
                        if (cups) model.Blob(new(radius, 0, 0), new(0.05f, 0.04f, 0.05f), Palette.Surface("red") with { Shine = 0.3f });
                    }
        }
    }

    /// <summary>A small fire that flickers: size.</summary>
    public static void Fire(Model model, Part part)
    {
        float size = part.Number("size", 1);
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // leap swings between 0.40 and 1.10 and scales heights, not widths. Each flame runs
            // 0.37 of a cycle ahead of the one before, so they don't rise together. The first
            // stands in the middle and has the taller tip.
            float leap = 0.75f + 0.35f * MathF.Sin((part.Frame + i * 0.37f) * MathF.Tau), away = i == 0 ? 0 : 0.085f;
            var glow = Palette.Surface(i == 0 ? "gold" : i % 2 == 0 ? "orange" : "honey") with { Glow = 0.95f };
            model.Lathe([new(0.05f * size, 0), new(0.062f * size, 0.06f * size * leap), new(0.03f * size, 0.17f * size * leap),
                    new(0, (i == 0 ? 0.30f : 0.22f) * size * leap)],
                glow, 8, new(cos * away * size, sin * away * size));
        }
    }

    /// <summary>The glass of a lamp, with a light that swells and fades.</summary>
    public static void Flame(Model model, Part part)
    {
        float breath = 0.5f + 0.5f * MathF.Sin(part.Frame * MathF.Tau);
        model.Lathe([new(0.17f, 0), new(0.205f, 0.10f), new(0.205f, 0.24f), new(0.15f, 0.36f)],
            new Surface(Vector3.Lerp(new(1, 0.80f, 0.36f), new(1, 0.90f, 0.58f), breath), Shine: 0.4f, Glow: 0.92f), 8);
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 8);
            // The bars run 0.01 to 0.02 outside the glass, so the two profiles must change
            // together.
            model.Tube([new(cos * 0.19f, sin * 0.19f, 0, 0.013f), new(cos * 0.215f, sin * 0.215f, 0.17f, 0.013f),
                    new(cos * 0.17f, sin * 0.17f, 0.36f, 0.013f)],
                Palette.Surface("gold") with { Shine = 0.5f }, 5);
        }
    }

    /// <summary>Water that springs up in jets and falls in drops: jets, reach, drop (how deep it falls).</summary>
    public static void Spray(Model model, Part part)
    {
        float reach = part.Number("reach", 0.3f), drop = part.Number("drop", 0.3f);
        int jets = part.Count("jets", 7);
        var water = new Surface(new(0.80f, 0.94f, 1), Shine: 0.5f, Glow: 0.45f);
        for (int jet = 0; jet < jets; jet++)
            for (int i = 0; i < 5; i++)
            {
                // t is how far a drop is through its flight. The five drops of a jet are a fifth
                // apart, and one cycle of Frame carries each to the place of the next, while % 1
                // sends the last back to the start. The hash shifts each jet as a whole, so the
                // jets don't pulse together.
                float t = (i + part.Frame + Noise.Hash(jet)) / 5 % 1;
                var (sin, cos) = MathF.SinCos(jet * MathF.Tau / jets + 0.3f);
                // At t = 1 the height is 0.30 - (0.30 + drop) = -drop, at distance reach. With
                // drop 0.3 the top of the arc comes at t = 0.25 and is 0.0375 high.
                model.Blob(new(cos * reach * t, sin * reach * t, 0.30f * t - (0.30f + drop) * t * t),
                    new Vector3(0.017f, 0.017f, 0.022f) * (0.7f + 0.5f * t), water, detail: 1);
            }
    }

    /// <summary>A rope that lets a crate down and pulls it up again: drop.</summary>
    public static void Hoist(Model model, Part part)
    {
        // The rope has half its length at Frame 0 and all of it at 0.5: a drop of 0.8 goes from
        // 0.4 to 0.8 and back.
        float drop = part.Number("drop", 0.8f) * (0.75f - 0.25f * MathF.Cos(part.Frame * MathF.Tau));
        model.Tube([new(0, 0, 0, 0.014f), new(0, 0, -drop, 0.014f)], Palette.Surface("sand"), 6);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            model.Tube([new(0, 0, -drop, 0.011f), new(side * 0.15f, side * 0.15f, -drop - 0.14f, 0.011f)], Palette.Surface("sand"), 6);
        // The 0.44 is the 0.14 of the slings plus a crate of the default size, 0.3, so its top
        // meets the rope ends. Crate reads "size" and "fill" from this same part, and the offset
        // fits the default size.
        using (model.At(0, 0, -drop - 0.44f)) Crate(model, part);
    }

    /// <summary>Poles and planks around a building under construction: size [x, y, height].</summary>
    public static void Scaffold(Model model, Part part)
    {
        var size = part.Numbers("size", 1.4f, 1.4f, 0.9f);
        var (width, depth, height) = (size[0], size[1], size[2]);
        Surface pole = Palette.Surface("bark birch"), plank = Palette.Surface("planks oak");
        (float X, float Y)[] poles = [(0, 0), (0, depth / 2), (0, depth), (width / 2, depth), (width, depth)];
        // The poles, like the planks below, follow two sides, x = 0 and y = depth, and leave the
        // other two open.
        foreach (var (x, y) in poles)
            model.Tube([new(x, y, 0, 0.028f), new(x + 0.01f, y, height + 0.12f, 0.024f)], pole);
        // Height 0.9 gives floors at 0.42 and 0.87; a height below 0.42 gives none.
        for (float z = 0.42f; z <= height; z += 0.45f)
        {
            model.Box(-0.06f, -0.05f, z, 0.20f, depth + 0.1f, 0.035f, plank, 0.008f);
            model.Box(-0.05f, depth - 0.14f, z, width + 0.1f, 0.20f, 0.035f, plank, 0.008f);
        }
        Roofs.Beam(model, new(0, 0.05f, 0.05f), new(0, depth / 2, height), 0.018f, pole);
        Roofs.Beam(model, new(width / 2, depth, 0.05f), new(width, depth, height), 0.018f, pole);
    }

    /// <summary>A low platform with its first corner at the origin: size [x, y, height], posts (how high they lift it).</summary>
    public static void Floor(Model model, Part part)
    {
        var size = part.Numbers("size", 1, 1, 0.08f);
        float lift = part.Number("posts", 0);
        model.Box(0, 0, lift, size[0], size[1], size[2], part.Surface("color", "planks oak"), 0.015f);
        if (lift <= 0) return;
        // Posts stand a third of the span apart, but at least 0.4: size 1 puts them at 0.06, 0.46
        // and 0.86, size 3 sets four, 0.96 apart. The minimum also makes the loop end, since at
        // size 0.12 a third of the span is zero.
        for (float x = 0.06f; x <= size[0]; x += MathF.Max(0.4f, (size[0] - 0.12f) / 3))
            model.Tube([new(x, size[1], 0, 0.05f), new(x, size[1], lift + size[2] + 0.09f, 0.045f)], Walnut);
        for (float y = 0.06f; y <= size[1]; y += MathF.Max(0.4f, (size[1] - 0.12f) / 3))
            model.Tube([new(0, y, 0, 0.05f), new(0, y, lift + size[2] + 0.09f, 0.045f)], Walnut);
    }

    public static void Flag(Model model, Part part)
    {
        float height = part.Number("height", 0.8f);
        var cloth = part.Surface("color", "blue");
        model.Tube([new(0, 0, 0, 0.018f), new(0, 0, height, 0.013f)], Palette.Surface("white"));
        model.Blob(0, 0, height + 0.02f, 0.028f, Palette.Surface("gold") with { Shine = 0.5f });
        // Strips are 0.050 wide but start 0.045 apart, so they overlap and leave no gap. Per strip
        // the bottom climbs by 0.01 and the height shrinks by 0.02, which tapers the cloth evenly
        // around height - 0.12.
        for (int i = 0; i < 8; i++)
            model.Box(0.01f + i * 0.045f, 0.016f * MathF.Sin(i * 0.9f + part.Frame * MathF.Tau), height - 0.22f + 0.010f * i, 0.050f,
                0.016f, 0.20f - i * 0.020f, cloth, 0);
    }

    /// <summary>A pile of cut logs along x: rows (how many high), length, radius, color.</summary>
    public static void Logs(Model model, Part part)
    {
        int rows = part.Count("rows", 3);
        float length = part.Number("length", 0.5f), r = part.Number("radius", 0.07f);
        // Each row has one log fewer and starts half a log further on, so its logs lie in the
        // hollows below: 3 rows make 3 + 2 + 1 = 6. Touching round logs would climb 1.73 radii a
        // row, and 1.75 is close to that.
        for (int row = 0; row < rows; row++)
            for (int i = 0; i < rows - row; i++)
                using (model.At(0.02f * Noise.Hash(row, i), (i + row * 0.5f) * r * 2, r + row * r * 1.75f))
                    Log(model, length, r, part.Surface("color", "bark walnut"));
    }

    public static void Log(Model model, float length, float radius, Surface bark)
    {
        using (model.Lean(0, 90))
        {
            // The ends narrow over a length of 0.02 each, so length must be more than 0.04 or the
            // profile would fold back on itself.
            model.Lathe([new(radius * 0.93f, 0), new(radius, 0.02f), new(radius, length - 0.02f), new(radius * 0.93f, length)], bark, 12);
            // Each end disc is 0.01 thick, with 0.001 inside the log and 0.009 outside, so its
            // rings cover the end and don't share a plane with it.
            foreach (bool far in (ReadOnlySpan<bool>)[false, true])
                using (model.At(0, 0, far ? length - 0.001f : -0.009f))
                    model.Lathe([new(0, 0), new(radius * 0.9f, 0), new(radius * 0.9f, 0.01f), new(0, 0.01f)],
                        Palette.Surface("rings birch"), 12);
        }
    }

    static void Pile(Model model, float z, float reach, float radius, Surface surface)
    {
        // Six balls form a ring, as 1.05 is close to a sixth of a turn, and the seventh sits in
        // the middle, 0.9 of a radius higher. z is the height of the ring's middles, not of its
        // underside.
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.05f);
            float away = i == 6 ? 0 : reach;
            model.Blob(cos * away, sin * away, z + (i == 6 ? radius * 0.9f : 0), radius,
                surface.Tint(0.92f + 0.05f * (i % 4)) with { Shine = 0.15f });
        }
    }
}
