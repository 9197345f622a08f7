/*
 * Draws a bust, or just its head, from blobs, tubes and lathes on a Model, as the options of a
 * Part ask. Bust sets an upright frame, adds Body unless "alone" is given, then turns and leans a
 * frame for Head, which puts Face, Hair and the hat on a skull at the origin. Head can also be
 * called directly, in a frame set by the caller. Skull is the shared measure: On and Over solve
 * its ellipsoid to lay features and locks on the surface.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Head and shoulders of the townspeople for talks, questions and player rows. They stand upright before the camera;
/// "turn" makes them look aside.</summary>
public static class Portraits
{
    // x to the right of the picture, y towards the viewer, z up.
    static readonly Matrix4x4 Upright = new Matrix4x4(1, 0, 0, 0, 0, 0, 1, 0, 0, -1, 0, 0, 0, 0, 0, 1) * Studio.Facing;
    /// <summary>
    /// Half axes of the head. On and Over derive depths from them, but the nose, the smile, the
    /// glasses and most of the hair use fixed numbers that fit these values and must change with
    /// them. On takes the root of what x and z leave over, so its points must lie inside the
    /// outline seen from the front.
    /// </summary>
    static readonly Vector3 Skull = new(0.53f, 0.47f, 0.475f);
    static readonly Surface Eye = new(new(0.23f, 0.13f, 0.13f), Shine: 0.35f), Light = new(new(1, 0.98f, 0.94f), Glow: 0.9f),
        Lip = new(new(0.55f, 0.20f, 0.20f));

    /// <summary>skin, hair, style (short, bun, long, curls, plaits, bald), beard, hat, glasses, shirt, apron, scarf, chain, mouth (smile,
    /// open, small), brows, wave, look, wink, asleep, turn, tilt; "alone" leaves out the shoulders.</summary>
    public static void Bust(Model model, Part part)
    {
        Surface skin = part.Surface("skin", "skin") with { Soft = 0.35f, Glow = 0.05f },
            hair = part.Surface("hair", "walnut") with { Soft = 0.15f }, shirt = part.Surface("shirt", "blue");
        using var height = model.At(0, 0, 0.35f);
        using var scope = model.Within(Upright);
        // The body is drawn outside the frame for turn, nod and tilt, so the shoulders stay still
        // while the head moves.
        if (!part.Has("alone")) Body(model, part, skin, shirt);
        using (model.At(0, 0.03f, 0.02f, part.Number("turn", 0)))
        using (model.Lean(part.Number("nod", 4), part.Number("tilt", 0)))
            Head(model, part, skin, hair, 1);
    }

    /// <summary>A head around the origin that looks along y. Small figures need larger eyes.</summary>
    public static void Head(Model model, Part part, Surface skin, Surface hair, float eyes)
    {
        model.Blob(Vector3.Zero, Skull, skin, detail: 3);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            model.Blob(new(side * 0.51f, -0.02f, -0.07f), new(0.07f, 0.09f, 0.12f), skin.Mix(Palette.Paint("rose"), 0.15f));
        Face(model, part, skin, hair, eyes);
        Hair(model, part, hair);
        Hats.Wear(model, part);
    }

    static void Face(Model model, Part part, Surface skin, Surface hair, float eyes)
    {
        float look = part.Number("look", 0);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Sleep closes both eyes, a wink just the one at positive x. A closed eye is a curved
            // line without ball or highlights.
            if (part.Has("asleep") || (part.Has("wink") && side > 0))
            {
                float lid = part.Has("asleep") ? -1 : 1; // curved up for a wink, down in sleep
                model.Tube([On(side * 0.12f, -0.04f, 0.02f, 0.018f), On(side * 0.20f, -0.04f + lid * 0.035f, 0.02f, 0.020f),
                        On(side * 0.28f, -0.04f, 0.02f, 0.018f)],
                    Eye, 10);
            }
            else
            {
                var eye = On(side * 0.195f, -0.02f, 0.008f, 0);
                model.Blob(new(eye.X, eye.Y, eye.Z), new(0.062f * eyes, 0.040f, 0.088f * eyes), Eye, detail: 3);
                // The highlights are not mirrored: they sit on the same side in both eyes, as one
                // light would give. look moves the large one alone, at 1 from -0.022 to -0.002 off
                // the middle.
                model.Blob(new(eye.X - 0.022f + look * 0.02f, eye.Y + 0.036f, eye.Z + 0.036f), new(0.022f, 0.012f, 0.026f), Light);
                model.Blob(new(eye.X + 0.020f, eye.Y + 0.036f, eye.Z - 0.036f), new(0.010f, 0.008f, 0.012f), Light);
            }
            // A positive value lifts the inner ends of the brows and lowers the outer ones: at 1
            // the inner end goes from 0.145 to 0.175, the outer from 0.150 to 0.120. A negative
            // value does the reverse.
            float worry = part.Number("brows", 0) * 0.03f;
            model.Tube([On(side * 0.11f, 0.145f + worry, 0.012f, 0.016f), On(side * 0.20f, 0.180f, 0.012f, 0.022f),
                    On(side * 0.285f, 0.150f - worry, 0.012f, 0.014f)],
                hair.Tint(0.82f), 10);
            // The negative lift and the 0.02 added below put the middle of the blob 0.004 in front
            // of the skin, so it shows as a low pad.
            var cheek = On(side * 0.30f, -0.155f, -0.016f, 0);
            model.Blob(new(cheek.X, cheek.Y + 0.02f, cheek.Z), new(0.082f, 0.034f, 0.055f),
                skin.Mix(Palette.Paint("rose"), 0.62f), detail: 3);
        }
        model.Blob(new(0, 0.475f, -0.095f), new(0.055f, 0.055f, 0.046f),
            skin.Mix(Palette.Paint("rose"), 0.22f) with { Shine = 0.10f }, detail: 3);

        // With a beard the closed mouth moves forward by 0.06 * 0.2 = 0.012, towards the front of
        // the hair. The open mouth doesn't use this.
        float chin = part.Has("beard") ? 0.06f : 0;
        if (part.Text("mouth", "smile") == "open")
        {
            var lip = On(0, -0.185f, 0.022f, 0);
            using (model.At(0, lip.Y, lip.Z))
            using (model.Lean(62))
            {
                model.Prism([new(-0.135f, 0.010f), new(0, -0.006f), new(0.135f, 0.010f), new(0.125f, -0.050f), new(0.085f, -0.105f),
                        new(0, -0.130f), new(-0.085f, -0.105f), new(-0.125f, -0.050f)],
                    0.06f, Lip.Tint(0.70f), 0.010f);
                model.Blob(new(0, -0.093f, 0.004f), new(0.066f, 0.030f, 0.014f), Palette.Surface("rose"), detail: 3);
                model.Blob(new(0, -0.018f, 0.006f), new(0.098f, 0.020f, 0.014f), Light with { Glow = 0.6f }, detail: 3);
            }
        }
        else
        {
            float wide = part.Text("mouth", "smile") == "small" ? 0.055f : 0.115f, lift = part.Text("mouth") == "small" ? 0.010f : 0.042f;
            // Seven points on a parabola: towards the ends z rises by lift and y falls back around
            // the face, less so for a narrow mouth. A smile has its middle at z -0.245 and y
            // 0.455, its ends at z -0.203 and y 0.355.
            Vector4[] smile = [.. Enumerable.Range(-3, 7).Select(i => new Vector4(i / 3f * wide,
                0.455f - 0.10f * i * i / 9f * wide / 0.115f + chin * 0.2f, -0.245f + lift * i * i / 9f, 0.015f))];
            model.Tube(smile, Lip, 10);
        }

        // From here on the method draws glasses alone, so anything meant for other faces belongs
        // above.
        if (!part.Has("glasses")) return;
        var wire = part.Surface("glasses", "gold") with { Shine = 0.5f };
        // Points 0 and 20 fall together and close the ring. The depth bends it around the head: y
        // is 0.49 at the inner edge and 0.43 at the outer one.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            model.Tube([.. Enumerable.Range(0, 21).Select(i => new Vector4(side * 0.20f + 0.135f * MathF.Cos(i * MathF.Tau / 20),
                    0.51f - 0.05f * MathF.Abs(MathF.Cos(i * MathF.Tau / 20) * side + 0.6f),
                    -0.03f + 0.135f * MathF.Sin(i * MathF.Tau / 20), 0.014f))],
                wire, 8);
        // The bridge starts at x 0.065, the inner edge of a ring: 0.20 - 0.135.
        model.Tube([new(-0.065f, 0.51f, -0.01f, 0.013f), new(0, 0.53f, 0.005f, 0.013f), new(0.065f, 0.51f, -0.01f, 0.013f)], wire, 8);
    }

    static void Hair(Model model, Part part, Surface hair)
    {
        // The beard comes before the test for "bald", so a bald head can still wear one.
        if (part.Has("beard"))
        {
            model.Blob(new(0, 0.17f, -0.38f), new(0.36f, 0.30f, 0.24f), hair, 0.05f, detail: 3);
            // Seven tufts follow the jaw: from the middle to the sides y falls from 0.36 to 0.198
            // and z climbs from -0.40 to -0.202. i & 1 alternates the tint for negative i too,
            // where i % 2 would give -1.
            for (int i = -3; i <= 3; i++)
                model.Blob(new(i * 0.10f, 0.36f - 0.018f * i * i, -0.40f + 0.022f * i * i), new(0.085f, 0.09f, 0.12f),
                    hair.Tint(0.96f + 0.04f * (i & 1)), detail: 3);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                model.Blob(new(side * 0.075f, 0.468f, -0.172f), new(0.095f, 0.050f, 0.038f), hair.Tint(1.05f), detail: 3);
                model.Blob(new(side * 0.43f, 0.09f, -0.20f), new(0.085f, 0.13f, 0.20f), hair, detail: 3);
            }
        }
        string style = part.Text("style", "short");
        if (style == "bald") return;
        // The cap is larger than the skull but set back: its front reaches y 0.415 against the
        // skull's 0.47, which leaves the face free.
        model.Blob(new(0, -0.085f, 0.085f), new(0.565f, 0.50f, 0.50f), hair, 0.03f, detail: 3);
        Fringe(lower: part.Has("hat") && style is not ("long" or "plaits") ? 0.03f : 0);

        if (style == "bun")
        {
            model.Blob(new(0, -0.10f, 0.62f), new(0.21f, 0.20f, 0.18f), hair.Tint(1.04f), 0.04f, detail: 3);
            model.Lathe([new(0.13f, 0.49f), new(0.17f, 0.505f), new(0.13f, 0.53f)], part.Surface("tie", "red"), 20);
        }
        if (style == "curls")
            for (int i = 0; i < 26; i++)
            {
                // Curls wind down from up = 0.95 to -0.50. Those whose y comes to 0.24 or more are
                // dropped, or they would hang over the face.
                float angle = i * Noise.GoldenTurn, up = 0.95f - i * 0.058f, flat = MathF.Sqrt(MathF.Max(0, 1 - up * up));
                var at = new Vector3(MathF.Cos(angle) * flat * 0.55f, MathF.Sin(angle) * flat * 0.46f - 0.10f, up * 0.48f + 0.10f);
                if (at.Y < 0.24f) model.Blob(at, new(0.15f), hair.Tint(0.95f + 0.03f * (i % 4)), 0.06f, detail: 3, seed: i);
            }
        if (style is "long" or "plaits")
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                if (style == "long") model.Blob(new(side * 0.46f, -0.08f, -0.30f), new(0.16f, 0.24f, 0.46f), hair, 0.05f, detail: 3);
                else
                {
                    // Four blobs step down from z -0.26 to -0.68, moving outwards and narrowing
                    // from 0.115 to 0.091. The tie and the tuft below carry on that line with
                    // fixed numbers, so a new count or step must move them too.
                    for (int i = 0; i < 4; i++)
                        model.Blob(new(side * (0.53f + 0.035f * i), 0.02f + 0.03f * i, -0.26f - i * 0.14f),
                            new(0.115f - 0.008f * i, 0.11f, 0.10f), hair.Tint(1 + 0.05f * (i & 1)), detail: 3);
                    model.Blob(new(side * 0.65f, 0.12f, -0.79f), new(0.055f, 0.055f, 0.045f), part.Surface("tie", "red"), detail: 3);
                    model.Blob(new(side * 0.67f, 0.12f, -0.87f), new(0.07f, 0.07f, 0.075f), hair, detail: 3);
                }

        // Locks that fall from the parting to both temples.
        void Fringe(float lower)
        {
            const int locks = 6;
            float parting = part.Number("part", 0.16f);
            for (int i = 0; i <= locks; i++)
            {
                float end = -0.47f + 0.94f * i / locks, away = end - parting;
                // The further a lock ends from the parting, the lower it hangs, and the two
                // outermost drop 0.07 more. With the parting at 0.16 and no hat, the lock at -0.47
                // ends at 0.235 - 0.42 * 0.63 * 0.63 - 0.07, about -0.002, and the one at 0.47
                // ends at about 0.125.
                float low = 0.235f - lower - 0.42f * away * away - (MathF.Abs(end) > 0.4f ? 0.07f : 0);
                float thick = i is 0 or locks ? 0.06f : 0.105f; // the outer ones would stand out beside the head
                model.Tube([Over(parting + away * 0.22f, 0.46f, 0.07f), Over(parting + away * 0.62f, 0.385f, thick),
                        Over(parting + away * 0.90f, (0.385f + low) / 2, thick), Over(end, low, 0.045f)],
                    hair.Tint(1.01f + 0.04f * (i & 1)), 14);
            }
        }

        static Vector4 Over(float x, float z, float radius)
        {
            // rest is what x and z leave for y on the ellipsoid. Near or beyond the outline it
            // would be tiny or negative, so the point is pulled inwards until rest is 0.02, whose
            // root is about 0.14. For x 0.16 and z 0.46 the squares add up to 1.029 and pull is
            // 0.976, so the point lands at x 0.156, z 0.449 and y 0.066.
            float x1 = x / Skull.X, z1 = z / Skull.Z, rest = 1 - x1 * x1 - z1 * z1;
            if (rest > 0.02f) return new(x, Skull.Y * MathF.Sqrt(rest), z, radius);
            float pull = MathF.Sqrt(0.98f / (x1 * x1 + z1 * z1));
            return new(x * pull, Skull.Y * 0.14f, z * pull, radius);
        }
    }

    static void Body(Model model, Part part, Surface skin, Surface shirt)
    {
        // Heights below are measured from the chest. The neck goes up to 0.85 - 1.13 = -0.28, well
        // inside the skull, which hides the joint.
        using var chest = model.At(0, -0.02f, -1.13f);
        model.Tube([new(0, 0, 0.62f, 0.15f), new(0, 0, 0.85f, 0.15f)], skin.Tint(0.94f), 16);
        model.Lathe([new(0.40f, -0.46f), new(0.44f, -0.2f), new(0.455f, 0.02f), new(0.45f, 0.22f), new(0.415f, 0.38f), new(0.35f, 0.50f),
                new(0.26f, 0.59f), new(0.17f, 0.65f), new(0.15f, 0.64f)],
            shirt, 36);
        if (part.Has("apron"))
        {
            var apron = part.Surface("apron", "white");
            // The profile runs 0.015 to 0.02 outside the shirt's, so a wider shirt needs a wider
            // apron or it would show through.
            model.Lathe([new(0.415f, -0.46f), new(0.46f, -0.2f), new(0.475f, 0.02f), new(0.470f, 0.22f),
                    new(0.453f, 0.30f), new(0.43f, 0.31f)],
                apron, 40);
            model.Lathe([new(0.46f, 0.00f), new(0.492f, 0.015f), new(0.492f, 0.075f), new(0.46f, 0.09f)],
                part.Surface("band", "orange"), 40);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                model.Tube([new(side * 0.17f, 0.425f, 0.28f, 0.034f), new(side * 0.205f, 0.315f, 0.45f, 0.034f),
                        new(side * 0.215f, 0.17f, 0.56f, 0.034f), new(side * 0.21f, 0.02f, 0.61f, 0.034f)],
                    apron, 10);
        }
        else
            for (int i = 0; i < 3; i++) model.Blob(new(0, 0.46f - 0.05f * i * (i == 2 ? 1 : 0), 0.36f - i * 0.19f),
                new(0.033f, 0.02f, 0.033f), part.Surface("buttons", "gold") with { Shine = 0.4f }, detail: 3);
        if (part.Has("scarf"))
        {
            var wool = part.Surface("scarf", "honey");
            model.Lathe([new(0.20f, 0.46f), new(0.30f, 0.48f), new(0.36f, 0.55f), new(0.35f, 0.63f), new(0.26f, 0.70f), new(0.16f, 0.71f)],
                wool, 36);
            model.Tube([new(0.10f, 0.30f, 0.56f, 0.08f), new(0.14f, 0.40f, 0.44f, 0.085f), new(0.165f, 0.45f, 0.28f, 0.085f),
                    new(0.175f, 0.475f, 0.10f, 0.09f), new(0.18f, 0.48f, 0.02f, 0.085f)],
                wool.Tint(1.04f), 14);
        }
        else
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                model.Blob(new(side * 0.115f, 0.19f, 0.60f), new(0.125f, 0.085f, 0.065f), part.Surface("collar", "white"), detail: 3);
        if (part.Has("chain"))
            for (int i = -5; i <= 5; i++)
                model.Blob(new(i * 0.062f, 0.405f - 0.006f * i * i + 0.03f, 0.28f + 0.0105f * i * i), new(0.038f, 0.024f, 0.038f),
                    Palette.Surface("gold") with { Shine = 0.6f }, detail: 3);

        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The value of wave picks the raised arm by its side: 1, the default, or -1. The cast
            // cuts off fractions, and 0 or 2 raises neither arm.
            bool waves = part.Has("wave") && side == (int)part.Number("wave", 1);
            Vector4[] arm = waves
                ? [new(side * 0.32f, 0, 0.42f, 0.135f), new(side * 0.46f, 0.02f, 0.34f, 0.14f), new(side * 0.60f, 0.06f, 0.25f, 0.135f),
                    new(side * 0.72f, 0.11f, 0.24f, 0.13f), new(side * 0.82f, 0.16f, 0.31f, 0.125f), new(side * 0.88f, 0.20f, 0.43f, 0.12f),
                    new(side * 0.90f, 0.22f, 0.56f, 0.115f)]
                : [new(side * 0.30f, 0, 0.44f, 0.12f), new(side * 0.40f, 0.01f, 0.37f, 0.135f), new(side * 0.475f, 0.03f, 0.24f, 0.135f),
                    new(side * 0.515f, 0.05f, 0.06f, 0.13f), new(side * 0.52f, 0.08f, -0.16f, 0.125f),
                    new(side * 0.50f, 0.12f, -0.46f, 0.12f)];
            model.Tube(Shapes.Bend(arm), shirt.Tint(0.96f), 26);
            if (!waves) continue;
            model.Tube([new(side * 0.905f, 0.225f, 0.585f, 0.128f), new(side * 0.925f, 0.235f, 0.635f, 0.128f)],
                part.Surface("cuff", "white"), 18);
            using (model.At(side * 0.965f, 0.26f, 0.80f))
            using (model.Lean(0, side * 12))
            {
                model.Blob(Vector3.Zero, new(0.115f, 0.065f, 0.125f), skin, detail: 3);
                // The fingers fan out, 0.056 apart at the base and 0.074 at the tips. The 1.4
                // makes the second one longest, with its tip at 0.178 against 0.156 for the last.
                for (int finger = 0; finger < 4; finger++)
                    model.Tube([new((finger - 1.5f) * 0.056f, 0.01f, 0.07f, 0.034f),
                            new((finger - 1.5f) * 0.074f, 0.02f, 0.185f - 0.018f * MathF.Abs(finger - 1.4f), 0.031f)],
                        skin, 10);
                // The minus sign puts the thumb on the side towards the head.
                model.Tube([new(-side * 0.07f, 0.03f, -0.01f, 0.036f), new(-side * 0.165f, 0.05f, 0.065f, 0.032f)], skin, 10);
            }
        }
    }

    /// <summary>A place on the face, lifted a little, with a radius for tubes.</summary>
    static Vector4 On(float x, float z, float lift, float radius) =>
        new(x, Skull.Y * MathF.Sqrt(1 - x * x / (Skull.X * Skull.X) - z * z / (Skull.Z * Skull.Z)) + lift, z, radius);
}
