/*
 * Builds animals from blobs, tubes and lathed shapes, posed anew for the Part's Pose and Frame.
 * Each figure faces positive y and turns Frame into a sine beat that repeats after a whole unit,
 * then feeds it to legs, tail, head or wings. Moving pieces are drawn inside nested model scopes:
 * Legs goes through Limb for swinging joints, and Neck returns a scope in which the head is built
 * around its own origin. Scopes must be closed in reverse order, which the using statements take
 * care of, or later pieces would land in the wrong place.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Jointed figures that look to the lower right; turn them by 90 to look to the lower left. Frame drives the joints.</summary>
public static class Creatures
{
    static readonly Surface Eye = new(new(0.20f, 0.14f, 0.17f), Shine: 0.5f);

    public static void Cow(Model model, Part part)
    {
        Surface hide = Coat(part, "color", "white"), spot = Coat(part, "spots", "cocoa"), pink = Palette.Surface("rose");
        // The beat is 0 at Frame 0, 1 at 0.25 and -1 at 0.75, so frame 1 joins up with frame 0
        // without a jump.
        float beat = MathF.Sin(part.Frame * MathF.Tau);
        // The legs swing up to 22 degrees while walking and stand straight in other poses; the
        // tail and head below follow the beat in each pose.
        Legs(model, 0.085f, 0.15f, 0.17f, 0.036f, hide, Palette.Surface("ink"), beat * (part.Pose == "walk" ? 22 : 0));
        model.Blob(new(0, -0.01f, 0.265f), new(0.145f, 0.245f, 0.135f), hide, 0.04f, detail: 3);
        model.Blob(new(0.085f, 0.06f, 0.32f), new(0.075f, 0.10f, 0.075f), spot);
        model.Blob(new(-0.095f, -0.08f, 0.31f), new(0.065f, 0.09f, 0.075f), spot);
        model.Blob(new(0.06f, -0.17f, 0.29f), new(0.07f, 0.07f, 0.07f), spot);
        model.Blob(new(0, -0.10f, 0.155f), new(0.06f, 0.06f, 0.045f), pink);
        // Tube points are x, y, z and radius. The root of the tail stays fixed while the middle
        // moves by 0.03 and the tip by 0.05, which makes it swish from the body.
        model.Tube([new(0, -0.24f, 0.33f, 0.014f), new(0.03f * beat, -0.285f, 0.24f, 0.011f), new(0.05f * beat, -0.28f, 0.17f, 0.022f)],
            spot);
        // A raised head touches the body, but a lowered one sits at y = 0.31 and z = 0.15, so
        // eating needs this extra neck to bridge the gap.
        if (part.Pose == "eat") model.Tube([new(0, 0.17f, 0.27f, 0.075f), new(0, 0.27f, 0.19f, 0.062f)], hide);
        // From here coordinates are relative to the head, so ears, horns and eyes follow it up,
        // down and through the nod.
        using (Neck(model, part, new(0, 0.25f, 0.36f), new(0, 0.31f, 0.15f), beat * 0.006f))
        {
            model.Blob(new(0, 0, 0.02f), new(0.092f, 0.088f, 0.098f), hide);
            model.Blob(new(0, 0.075f, -0.028f), new(0.080f, 0.055f, 0.055f), pink.Mix(Vector3.One, 0.35f));
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                model.Blob(new(side * 0.115f, -0.01f, 0.055f), new(0.048f, 0.018f, 0.028f), spot);
                model.Tube([new(side * 0.045f, 0, 0.10f, 0.020f), new(side * 0.075f, 0, 0.145f, 0.011f)], Palette.Surface("cream"));
                model.Blob(new(side * 0.052f, 0.070f, 0.045f), new(0.017f, 0.014f, 0.022f), Eye);
                model.Blob(new(side * 0.030f, 0.125f, -0.018f), new(0.010f), Eye);
            }
        }
    }

    public static void Sheep(Model model, Part part)
    {
        Surface wool = Coat(part, "color", "white") with { Soft = 0.25f }, face = Coat(part, "face", "cocoa");
        float beat = MathF.Sin(part.Frame * MathF.Tau);
        // The hooves reuse the face colour, tinted darker, so changing "face" recolours the legs
        // as well.
        Legs(model, 0.065f, 0.09f, 0.13f, 0.026f, face, face.Tint(0.7f), beat * (part.Pose == "walk" ? 22 : 0));
        model.Blob(new(0, 0, 0.21f), new(0.125f, 0.165f, 0.11f), wool, detail: 2);
        for (int i = 0; i < 46; i++)
        {
            // Tufts follow a golden-angle spiral over the body. up falls from about 0.98 to -0.68,
            // which leaves the belly bare, and flat is the radius of the unit sphere at that
            // height. up stays between -1 and 1, so the root is defined.
            float up = 1 - 1.7f * (i + 0.5f) / 46, flat = MathF.Sqrt(1 - up * up);
            var (sin, cos) = MathF.SinCos(i * Noise.GoldenTurn);
            model.Blob(new(flat * cos * 0.125f, flat * sin * 0.165f, 0.21f + up * 0.105f), new(0.040f),
                wool.Tint(0.97f + 0.05f * (i % 3)), detail: 1);
        }
        using (Neck(model, part, new(0, 0.18f, 0.27f), new(0, 0.20f, 0.12f), beat * 0.005f))
        {
            model.Blob(new(0, 0.015f, -0.005f), new(0.055f, 0.070f, 0.062f), face);
            // Six steps of 1.05 radians make almost one full turn, so the tufts form a closed ring
            // on top of the head.
            for (int i = 0; i < 6; i++)
                model.Blob(new(0.040f * MathF.Cos(i * 1.05f), -0.015f + 0.03f * MathF.Sin(i * 1.05f), 0.055f),
                    new(0.032f), wool, detail: 1);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                model.Blob(new(side * 0.075f, 0, 0.015f), new(0.034f, 0.014f, 0.018f), face);
                model.Blob(new(side * 0.036f, 0.066f, 0.018f), new(0.013f, 0.011f, 0.015f), Palette.Surface("white"));
                // The pupil reaches y = 0.085 and the white only 0.077, so the pupil stays visible
                // in front.
                model.Blob(new(side * 0.037f, 0.075f, 0.018f), new(0.008f, 0.007f, 0.010f), Eye);
            }
        }
    }

    public static void Chicken(Model model, Part part)
    {
        Surface feather = Coat(part, "color", "white"), comb = Palette.Surface("red"), beak = Palette.Surface("honey");
        float beat = MathF.Sin(part.Frame * MathF.Tau);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            Limb(model, new(side * 0.028f, 0, 0.07f), part.Pose == "walk" ? beat * side * 34 : 0, () =>
                model.Tube([new(0, 0, 0, 0.009f), new(0, 0.005f, -0.062f, 0.009f), new(0, 0.035f, -0.064f, 0.009f)], beak, 6));
        model.Blob(new(0, 0, 0.115f), new(0.070f, 0.092f, 0.068f), feather);
        model.Blob(new(0, -0.085f, 0.165f), new(0.028f, 0.042f, 0.058f), feather.Tint(0.94f));
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            model.Blob(new(side * 0.062f, -0.012f, 0.118f), new(0.020f, 0.058f, 0.040f), feather.Tint(0.9f));
        // Shifts the beat to the range 0 to 1: eating starts at 0.5 in frame 0, is lowest at 0.25
        // and fully upright at 0.75. Other poses keep 0, which also removes the stretched neck
        // below.
        float peck = part.Pose == "eat" ? 0.5f + 0.5f * beat : 0;
        if (peck > 0) model.Tube([new(0, 0.05f, 0.14f, 0.042f), new(0, 0.075f + peck * 0.04f, 0.17f - peck * 0.08f, 0.036f)], feather);
        // The head follows the same peck value as the neck, so they stay joined: at 1 the neck
        // ends at y = 0.115, z = 0.09 and the head is at 0.12, 0.065. The absolute beat when
        // walking gives two bobs per cycle, one for each step.
        using (model.At(0, 0.065f + peck * 0.055f + (part.Pose == "walk" ? MathF.Abs(beat) * 0.018f : 0), 0.19f - peck * 0.125f))
        using (model.Lean(-38 * peck))
        {
            model.Blob(new(0, 0, 0), new(0.044f, 0.044f, 0.054f), feather);
            model.Tube([new(0, 0.035f, -0.004f, 0.014f), new(0, 0.062f, -0.010f, 0.005f)], beak, 6);
            model.Blob(new(0, 0.040f, -0.036f), new(0.012f, 0.010f, 0.018f), comb);
            for (int i = 0; i < 3; i++) model.Blob(new(0, 0.022f - i * 0.022f, 0.055f), new(0.010f, 0.014f, 0.020f), comb);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1]) model.Blob(new(side * 0.032f, 0.026f, 0.010f), new(0.008f), Eye);
        }
    }

    /// <summary>A harbour cat, which sits unless it walks or eats; "cap" makes it an admiral.</summary>
    public static void Cat(Model model, Part part)
    {
        Surface fur = part.Surface("color", "orange") with { Soft = 0.2f }, stripe = fur.Tint(0.78f), white = Palette.Surface("white");
        float beat = MathF.Sin(part.Frame * MathF.Tau);
        // A pose that is neither "walk" nor "eat" counts as sitting, whatever its name.
        bool sits = part.Pose is not ("walk" or "eat");
        if (sits)
        {
            model.Blob(new(0, -0.030f, 0.100f), new(0.078f, 0.086f, 0.104f), fur, detail: 3);
            model.Blob(new(0, 0.030f, 0.125f), new(0.052f, 0.046f, 0.085f), white, detail: 3);
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                model.Blob(new(side * 0.062f, -0.020f, 0.048f), new(0.040f, 0.070f, 0.048f), fur);
                model.Tube([new(side * 0.030f, 0.052f, 0.105f, 0.021f), new(side * 0.032f, 0.068f, 0.020f, 0.022f)], fur);
                model.Blob(new(side * 0.032f, 0.080f, 0.016f), new(0.023f, 0.028f, 0.016f), white);
            }
            // The tail curls round the right side to the front. Its tip uses the absolute beat, so
            // it only lifts from 0.03 to 0.06 and never dips towards the ground.
            model.Tube(Shapes.Bend([new(0.02f, -0.10f, 0.03f, 0.022f), new(0.105f, -0.09f, 0.025f, 0.022f),
                    new(0.135f, 0f, 0.025f + 0.01f * beat, 0.021f), new(0.105f, 0.075f, 0.03f + 0.03f * MathF.Abs(beat), 0.018f)]),
                fur, 10);
        }
        else
        {
            // Passing white as the hoof surface gives the cat white paws.
            Legs(model, 0.036f, 0.080f, 0.11f, 0.021f, fur, white, beat * (part.Pose == "walk" ? 26 : 0));
            model.Blob(new(0, 0, 0.140f), new(0.062f, 0.125f, 0.060f), fur, detail: 3);
            foreach (float y in (ReadOnlySpan<float>)[-0.06f, 0, 0.06f]) model.Blob(new(0, y, 0.165f), new(0.055f, 0.016f, 0.040f), stripe);
            model.Tube(Shapes.Bend([new(0, -0.11f, 0.15f, 0.021f), new(0.01f * beat, -0.165f, 0.20f, 0.020f),
                    new(0.03f * beat, -0.165f, 0.29f, 0.019f), new(0.05f * beat, -0.13f, 0.34f, 0.016f)]),
                fur, 10);
        }
        // A sitting head is turned by "look" and does not nod; a standing one goes through Neck,
        // where "look" has no effect. Both give a scope, so the face below is written once.
        using (sits
            ? model.At(0, 0.030f, 0.245f, part.Number("look", 0))
            : Neck(model, part, new(0, 0.14f, 0.215f), new(0, 0.16f, 0.075f), beat * 0.006f))
        {
            model.Blob(Vector3.Zero, new(0.078f, 0.064f, 0.062f), fur, detail: 3);
            model.Blob(new(0, 0.050f, -0.022f), new(0.036f, 0.022f, 0.024f), white);
            model.Blob(new(0, 0.072f, -0.012f), new(0.010f, 0.008f, 0.008f), Palette.Surface("rose"));
            foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            {
                model.Blob(new(side * 0.034f, 0.055f, 0.010f), new(0.012f, 0.009f, 0.016f), Eye);
                using (model.At(side * 0.046f, 0, 0.040f))
                using (model.Lean(0, side * 14))
                {
                    model.Lathe([new(0.029f, 0), new(0.020f, 0.030f), new(0, 0.062f)], fur, 10);
                    model.Blob(new(0, 0.017f, 0.022f), new(0.014f, 0.008f, 0.020f), Palette.Surface("rose"));
                }
            }
            // What follows belongs to the cap alone. It is drawn within the head's scope and
            // therefore turns and nods with it.
            if (!part.Has("cap")) return;
            using (model.At(0, -0.004f, 0.052f))
            using (model.Lean(8, -8))
            {
                model.Lathe([new(0.040f, 0), new(0.044f, 0.004f), new(0.044f, 0.022f), new(0.040f, 0.024f)], Palette.Surface("navy"), 18);
                // The value of "cap" colours the crown; the band stays navy. The crown starts at
                // 0.022, just inside the band that ends at 0.024, so they join without a slit.
                model.Lathe([new(0.042f, 0.022f), new(0.060f, 0.040f), new(0.054f, 0.052f), new(0, 0.056f)],
                    part.Surface("cap", "white"), 18);
                model.Blob(new(0, 0.042f, 0.002f), new(0.036f, 0.026f, 0.006f), Palette.Surface("ink") with { Shine = 0.4f });
                model.Blob(new(0, 0.046f, 0.016f), new(0.010f, 0.006f, 0.010f), Palette.Surface("gold") with { Shine = 0.6f });
            }
        }
    }

    /// <summary>Moves to where the head is: up in the air, or down in the grass while the animal eats.</summary>
    static Model.Scope Neck(Model model, Part part, Vector3 up, Vector3 down, float nod)
    {
        var place = part.Pose == "eat" ? down : up;
        // The nod is a height, and times 12 it becomes a small angle in radians: the cow's 0.006
        // adds up to 0.072 to the downward tilt of 0.75.
        var turned = Matrix4x4.CreateRotationX(part.Pose == "eat" ? -0.75f + nod * 12 : 0);
        // Rotation comes before translation, so the head tips about its own centre instead of
        // swinging around the body's origin. The caller has to dispose the scope.
        return model.Within(turned * Matrix4x4.CreateTranslation(place.X, place.Y, place.Z + nod));
    }

    /// <summary>A lamp moth: round and furry, with wings that glow; color, wings, basket (the colour of its pollen).</summary>
    public static void Moth(Model model, Part part)
    {
        Surface fur = part.Surface("color", "honey") with { Glow = 0.25f }, wing = part.Surface("wings", "cream") with { Glow = 0.55f };
        // Hovering uses the cosine, a quarter cycle apart from the wings, and moves between 0.44
        // and 0.48.
        float flap = MathF.Sin(part.Frame * MathF.Tau), rise = 0.46f + 0.02f * MathF.Cos(part.Frame * MathF.Tau);
        using var air = model.At(0, 0, rise);
        // The basket is drawn before the bow is applied, so it keeps hanging straight down while a
        // feeding moth tips forward.
        if (part.Has("basket")) Basket(model, part.Surface("basket", "gold") with { Glow = 0.4f }, 0.012f * flap);
        using var bow = model.Lean(part.Pose == "eat" ? -24 : 0);
        model.Blob(new(0, -0.02f, -0.02f), new(0.052f, 0.080f, 0.056f), fur, 0.06f);
        model.Blob(new(0, 0.065f, 0.02f), new(0.056f, 0.052f, 0.052f), fur.Tint(1.06f));
        model.Blob(new(0, 0.035f, -0.012f), new(0.060f, 0.030f, 0.045f), wing);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            model.Blob(new(side * 0.026f, 0.108f, 0.028f), new(0.014f, 0.010f, 0.018f), Eye);
            model.Tube([new(side * 0.018f, 0.085f, 0.065f, 0.006f), new(side * 0.045f, 0.11f, 0.115f, 0.006f),
                    new(side * 0.062f, 0.115f, 0.12f, 0.012f)],
                fur.Tint(0.8f), 5);
            using (model.At(side * 0.03f, 0.01f, 0.02f))
            using (model.Lean(0, -side * (24 + 40 * flap)))
            {
                model.Blob(new(side * 0.10f, 0.02f, 0), new(0.105f, 0.078f, 0.012f), wing);
                model.Blob(new(side * 0.075f, -0.075f, -0.004f), new(0.072f, 0.055f, 0.011f), wing.Tint(0.95f));
                model.Blob(new(side * 0.125f, 0.025f, 0.006f), new(0.026f, 0.024f, 0.011f), Palette.Surface("honey") with { Glow = 0.7f });
            }
        }
    }

    /// <summary>The basket of pollen that hangs below a moth at work.</summary>
    static void Basket(Model model, Surface pollen, float swing)
    {
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            model.Tube([new(side * 0.03f, 0, -0.05f, 0.005f), new(side * 0.058f, swing, -0.155f, 0.005f)], Palette.Surface("walnut"), 5);
        using var hanging = model.At(0, swing, -0.235f);
        // The profile ends at 0.06 in the centre, below the rim at 0.078, which leaves a shallow
        // dish for the pollen.
        model.Lathe([new(0.040f, 0), new(0.066f, 0.075f), new(0.056f, 0.078f), new(0, 0.06f)], Palette.Surface("weave oak"), 16);
        model.Blob(0, 0, 0.095f, 0.026f, pollen);
        for (int i = 0; i < 4; i++) model.Blob(0.03f * MathF.Cos(i * 1.57f), 0.03f * MathF.Sin(i * 1.57f), 0.08f, 0.026f, pollen);
    }

    /// <summary>
    /// Replaces the shine of the chosen surface with the part's own value, so a coat is matt unless
    /// "shine" is given.
    /// </summary>
    static Surface Coat(Part part, string name, string otherwise) => part.Surface(name, otherwise) with { Shine = part.Number("shine", 0) };

    static void Legs(Model model, float x, float y, float height, float radius, Surface coat, Surface hoof, float step)
    {
        for (int i = 0; i < 4; i++)
        {
            // Gives the four corners in the order back left, back right, front left, front right.
            // side * end is 1, -1, -1, 1, so diagonal legs swing together as in a trot.
            int side = i % 2 == 0 ? -1 : 1, end = i < 2 ? -1 : 1;
            Limb(model, new(side * x, end * y, height), step * side * end, () =>
            {
                // The leg hangs from the hip at z = 0 down to -height, and the joint is at height,
                // so an unswung hoof stands exactly on the ground.
                model.Tube([new(0, 0, 0.02f, radius * 1.1f), new(0, 0, radius - height + 0.02f, radius * 0.85f)], coat);
                model.Lathe([new(radius * 0.9f, -height), new(radius, -height + 0.035f), new(0, -height + 0.04f)], hoof, 10);
            });
        }
    }

    /// <summary>Builds a part that hangs from a joint and swings forwards and back.</summary>
    static void Limb(Model model, Vector3 joint, float swing, Action build)
    {
        // Moving to the joint before leaning makes the piece turn about the joint. build must
        // therefore draw relative to it, with hanging pieces at negative z.
        using (model.At(joint.X, joint.Y, joint.Z))
        using (model.Lean(swing))
            build();
    }
}
