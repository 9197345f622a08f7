/*
 * Draws a whole person as nested joints, in a pose for one moment of an animation. Person asks
 * PostureOf for the joint angles and then draws the legs from the hips, and the clothes, arms and
 * head in a frame that bows at the hips; Arm hands the tool to Hold, and the head comes from
 * Portraits. Each joint moves the model's frame inside a using, so what hangs on it follows, and
 * the frames must close in reverse order. A positive lean swings what hangs down forwards and what
 * stands up backwards.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>The townspeople as they walk about: small, round, with the heads of their portraits. They look along y.</summary>
public static class People
{
    /// <summary>
    /// Scale for the portrait head, given to At as its last argument, so that a head drawn at
    /// portrait size fits these small bodies.
    /// </summary>
    const float HeadSize = 0.285f;

    /// <summary>How the joints are turned, in degrees: legs and arms swing forwards, arms also outwards;
    /// the head nods and looks aside.</summary>
    record struct Posture(float Leg, float Left, float Right, float LeftOut = 8, float RightOut = 8, float LeftBend = 12,
        float RightBend = 12, float Bow = 0, float Nod = 0, float Look = 0, float Rise = 0, string Tool = "");

    /// <summary>
    /// A whole person: the settings of a bust, and pants, boots, skirt, coat (its length), pack, lamp. The poses are those of the game's
    /// people: none, await, idle, talk, walk, walk2, and for work mine1 (slice), mine2 (chop), mine3 (dig), mine4_start, mine4_loop,
    /// mine4_end (pick), mine5 (drink).
    /// </summary>
    public static void Person(Model model, Part part)
    {
        Surface skin = part.Surface("skin", "skin") with { Soft = 0.3f, Glow = 0.05f },
            hair = part.Surface("hair", "walnut") with { Soft = 0.15f };
        Surface shirt = part.Surface("shirt", "blue"), pants = part.Surface("pants", "walnut"),
            boots = part.Surface("boots", "cocoa").Tint(0.8f);
        var posture = PostureOf(part.Pose, part.Frame);
        // Stays open to the end of the method, so the bounce of a step lifts legs and body
        // together.
        using var raised = model.At(0, 0, posture.Rise);

        // One angle serves both legs: the sign sends them opposite ways, so a Leg of 30 puts the
        // right one at 30 and the left one at -30.
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            using (model.At(side * 0.048f, 0, 0.155f))
            using (model.Lean(posture.Leg * side))
            {
                model.Tube([new(0, 0, 0, 0.046f), new(0, 0, -0.09f, 0.040f)], pants);
                model.Blob(new(0, 0.018f, -0.122f), new(0.046f, 0.064f, 0.036f), boots);
            }
        using (model.At(0, 0, 0.15f))
        using (model.Lean(-posture.Bow))
        {
            Clothes(model, part, shirt);
            Arm(model, part, skin, shirt, -1, posture.Left, posture.LeftOut, posture.LeftBend, "");
            Arm(model, part, skin, shirt, 1, posture.Right, posture.RightOut, posture.RightBend, posture.Tool);
            using (model.At(0, 0.004f, 0.315f, posture.Look, HeadSize))
            using (model.Lean(11 + posture.Nod + posture.Bow * 0.5f, part.Number("tilt", 0) * 0.5f)) // the camera looks down on them
                Portraits.Head(model, part, skin, hair, 1.4f);
        }
    }

    /// <summary>Everything between neck and knees; the hips are at the origin.</summary>
    static void Clothes(Model model, Part part, Surface shirt)
    {
        // A skirt wins over a coat. The coat's setting is a length below the hips, so 0.07 puts
        // the hem at -0.07; without either the shirt ends just under the hips.
        float hem = part.Has("skirt") ? -0.085f : part.Has("coat") ? -part.Number("coat", 0.07f) : -0.01f;
        Vector2[] body = part.Has("skirt") || part.Has("coat")
            ? [new(0.05f, hem), new(0.138f, hem), new(0.116f, 0), new(0.094f, 0.06f), new(0.086f, 0.12f),
                new(0.062f, 0.175f), new(0.03f, 0.19f)]
            : [new(0.05f, hem), new(0.100f, 0), new(0.102f, 0.05f), new(0.092f, 0.12f), new(0.064f, 0.175f), new(0.03f, 0.19f)];
        model.Lathe(body, shirt, 20);
        // An apron brings its own band and so replaces the belt. A skirt without an apron gets
        // neither.
        if (part.Has("apron"))
        {
            var apron = part.Surface("apron", "white");
            model.Blob(new(0, 0.058f, 0.052f), new(0.074f, 0.056f, 0.098f), apron, detail: 3);
            model.Lathe([new(0.098f, 0.045f), new(0.106f, 0.050f), new(0.104f, 0.068f), new(0.094f, 0.073f)],
                part.Surface("band", "white"), 20);
        }
        else if (!part.Has("skirt"))
        {
            model.Lathe([new(0.098f, 0.036f), new(0.108f, 0.040f), new(0.106f, 0.058f), new(0.096f, 0.062f)],
                part.Surface("belt", "cocoa"), 20);
            model.Blob(0, 0.105f, 0.049f, 0.017f, Palette.Surface("gold") with { Shine = 0.5f });
        }
        // Seven beads follow a curve that is lowest and furthest forward in the middle: there y is
        // 0.088 and z 0.125, and the outer beads have 0.057 and 0.166, so the chain wraps around
        // the chest.
        if (part.Has("chain"))
            for (int i = -3; i <= 3; i++)
                model.Blob(i * 0.022f, 0.088f - 0.0035f * i * i, 0.125f + 0.0045f * i * i, 0.014f,
                    Palette.Surface("gold") with { Shine = 0.6f });
        if (part.Has("scarf"))
        {
            var wool = part.Surface("scarf", "honey");
            model.Lathe([new(0.05f, 0.135f), new(0.088f, 0.145f), new(0.096f, 0.165f), new(0.086f, 0.19f), new(0.05f, 0.195f)], wool, 20);
            model.Tube([new(0.045f, 0.075f, 0.16f, 0.022f), new(0.055f, 0.102f, 0.11f, 0.025f), new(0.058f, 0.110f, 0.05f, 0.026f)],
                wool.Tint(1.05f));
        }
        // The rest hangs on the pack, so "load" has no effect without one.
        if (!part.Has("pack")) return;
        var pack = part.Surface("pack", "oak");
        model.Box(-0.085f, -0.215f, -0.02f, 0.17f, 0.125f, 0.20f, pack, 0.035f);
        // The roll is turned about an upright axis, so it is tipped by 90 degrees to lie across
        // the pack, from x = -0.10 to 0.10.
        using (model.At(-0.10f, -0.155f, 0.215f))
        using (model.Lean(0, 90))
            model.Lathe([new(0, 0), new(0.045f, 0), new(0.045f, 0.2f), new(0, 0.2f)], Palette.Surface("weave honey"), 12);
        // Sway grows with the square of the place in the pile: the lowest parcel stays still and
        // the fourth moves by 0.063. The remainder gives uneven turns of -12, -5, 2 and 9 degrees.
        for (int i = 0; i < part.Count("load", 0); i++) // parcels, piled higher than the carrier, that sway with each step
            using (model.At(0.007f * i * i * MathF.Sin(part.Frame * MathF.Tau), -0.17f - 0.008f * i, 0.255f + 0.15f * i, i * 37 % 30 - 12))
            {
                // Sizes shrink by 0.028 a parcel and stay above zero for the first nine, which
                // limits a sensible load.
                float size = 0.25f - 0.028f * i;
                Surface paper = Palette.Surface(i % 3 == 1 ? "cream" : "birch"), ribbon = Palette.Surface(i % 2 == 0 ? "red" : "blue");
                model.Box(-size / 2, -size * 0.4f, 0, size, size * 0.8f, 0.145f, paper);
                // Ribbons stick out 0.005 beyond the paper on each side and on top; at equal size
                // the faces would coincide and flicker.
                model.Box(-0.017f, -size * 0.4f - 0.005f, 0, 0.034f, size * 0.8f + 0.01f, 0.15f, ribbon, 0.005f);
                model.Box(-size / 2 - 0.005f, -0.015f, 0, size + 0.01f, 0.03f, 0.15f, ribbon, 0.005f);
            }
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
            model.Tube([new(side * 0.055f, -0.1f, 0.15f, 0.013f), new(side * 0.058f, 0.03f, 0.172f, 0.013f),
                    new(side * 0.062f, 0.088f, 0.10f, 0.013f)],
                pack.Tint(0.8f), 6);
    }

    /// <summary>
    /// Draws one arm from the shoulder down, with side -1 for left and 1 for right. The elbow's
    /// frame lies inside the shoulder's, so bend adds to swing, and the tool follows both.
    /// </summary>
    static void Arm(Model model, Part part, Surface skin, Surface shirt, int side, float swing, float outward, float bend, string tool)
    {
        using var shoulder = model.At(side * 0.086f, 0, 0.140f);
        // The lamp goes in the right hand, and only when the pose brings no tool of its own.
        bool carries = part.Has("lamp") && tool == "" && side > 0;
        if (carries)
        {
            // Most of the swing is taken out to keep the lamp steady: a walk's -27 to 27 degrees
            // becomes about 12 to 28.
            swing = swing * 0.3f + 20;
            outward = 26;
            bend = 30;
        }
        // The sign mirrors the arm, so positive values spread either arm away from the body and
        // negative ones bring it across.
        using var turned = model.Lean(swing, -side * outward);
        model.Tube([new(0, 0, 0, 0.034f), new(0, 0, -0.055f, 0.032f)], shirt.Tint(0.96f));
        using (model.At(0, 0, -0.058f))
        using (model.Lean(bend))
        {
            model.Tube([new(0, 0, 0, 0.031f), new(0, 0, -0.038f, 0.030f)], shirt.Tint(0.96f));
            model.Blob(0, 0, -0.068f, 0.031f, skin);
            // Swing and bend tip the hand the same way, so their sum is what Upright turns back;
            // at 20 + 30 that is 50 degrees. Its extra 0.26 radians leave the pole about 15
            // degrees aslant. Lean(0) changes nothing and only gives the other case something to
            // dispose.
            using (model.At(0, 0, -0.07f))
            using (carries ? model.Within(Upright(swing + bend, -side * outward)) : model.Lean(0)) Hold(model, carries ? "lamp" : tool);
        }
    }

    /// <summary>Holds a tool upright whatever the arm's joints do, except for a little slant.</summary>
    static Matrix4x4 Upright(float swing, float outward) =>
        Matrix4x4.CreateRotationY(0.26f - outward * MathF.PI / 180) * Matrix4x4.CreateRotationX(-swing * MathF.PI / 180);

    /// <summary>Puts a tool into the hand; it points along y, as the hand does.</summary>
    static void Hold(Model model, string tool)
    {
        // An empty or unknown name matches no case and leaves the hand empty, which is how poses
        // without a tool work.
        Surface wood = Palette.Surface("oak"), iron = Palette.Surface("slate") with { Shine = 0.4f };
        switch (tool)
        {
            case "sickle":
                model.Tube([new(0, -0.03f, 0, 0.011f), new(0, 0.06f, 0, 0.011f)], wood, 6);
                model.Tube([new(0, 0.06f, 0, 0.012f), new(0.035f, 0.13f, 0, 0.013f), new(0.10f, 0.155f, 0, 0.012f),
                        new(0.155f, 0.12f, 0, 0.005f)],
                    iron, 6);
                break;
            case "axe":
                // The handle starts 0.05 behind the hand, so the fist closes around it and not at
                // its end.
                model.Tube([new(0, -0.05f, 0, 0.014f), new(0, 0.25f, 0, 0.014f)], wood, 6);
                model.Prism([new(-0.03f, 0.175f), new(0.06f, 0.145f), new(0.10f, 0.205f), new(0.06f, 0.275f), new(-0.03f, 0.24f)],
                    0.034f, iron, 0.010f);
                break;
            case "pick":
                model.Tube([new(0, -0.05f, 0, 0.014f), new(0, 0.25f, 0, 0.014f)], wood, 6);
                // The head lies across the handle, along z, and thins from 0.023 in the middle to
                // 0.007 at both points.
                model.Tube([new(0, 0.18f, -0.13f, 0.007f), new(0, 0.24f, -0.06f, 0.021f), new(0, 0.25f, 0, 0.023f),
                        new(0, 0.24f, 0.06f, 0.021f), new(0, 0.18f, 0.13f, 0.007f)],
                    iron, 6);
                break;
            case "cup":
                using (model.At(0, 0.03f, 0))
                    model.Lathe([new(0.022f, -0.02f), new(0.036f, 0.03f), new(0, 0.02f)], Palette.Surface("white"), 12);
                break;
            case "lamp": // the lamplighter's pole, upright whatever the arm does
                model.Tube([new(0, 0.01f, -0.06f, 0.010f), new(0, 0.01f, 0.42f, 0.010f)], Palette.Surface("walnut"), 6);
                model.Tube([new(0, 0.01f, 0.42f, 0.009f), new(0, 0.06f, 0.455f, 0.009f), new(0, 0.105f, 0.43f, 0.009f)],
                    Palette.Surface("iron"), 6);
                // The lantern's top, at 0.33 + 0.10 = 0.43, meets the end of the hook, so move
                // both together.
                using (model.At(0, 0.105f, 0.33f))
                {
                    model.Lathe([new(0.026f, 0), new(0.040f, 0.06f), new(0, 0.065f)], Palette.Surface("honey") with { Glow = 0.95f }, 8);
                    model.Lathe([new(0.050f, 0.058f), new(0.018f, 0.092f), new(0, 0.10f)], Palette.Surface("iron"), 8);
                }
                break;
        }
    }

    /// <summary>
    /// Turns a pose's name and a time from 0 to 1 into joint angles. It keeps no state, so the same
    /// input gives the same posture.
    /// </summary>
    static Posture PostureOf(string pose, float time)
    {
        // Beat swings both ways and is back at zero when time reaches 1, so poses built on it
        // loop; half rises once to 1 and falls back, for a gesture made once.
        float beat = MathF.Sin(time * MathF.Tau), half = MathF.Sin(time * MathF.PI);
        switch (pose)
        {
            case "walk" or "walk2":
                float stride = pose == "walk" ? 30 : 44;
                // The left arm goes with the right leg and the right arm with the left. The body
                // is highest as the legs pass each other and lowest at full stride, so it bobs
                // twice in a cycle.
                return new(beat * stride, beat * stride * 0.9f, -beat * stride * 0.9f, LeftBend: 20, RightBend: 20,
                    Bow: pose == "walk" ? 2 : 9, Rise: MathF.Abs(MathF.Cos(time * MathF.Tau)) * 0.016f);
            case "talk":
                return new(0, 18 + 10 * beat, 48 + 26 * beat, 14, 22, 30, 62, Nod: 4 * MathF.Sin(time * MathF.Tau * 2), Look: 5 * beat);
            case "idle": // looks around, then stretches a little
                bool isStretching = time is > 0.55f and < 0.95f;
                // The look goes to one side, then the other, and is back at zero at 0.5, so the
                // head does not jump when the second half holds it still.
                return new(0, 4, isStretching ? 128 : 4, 10, isStretching ? 24 + 12 * MathF.Sin(time * 40) : 10,
                    Look: time < 0.5f ? 34 * MathF.Sin(time * 2 * MathF.Tau) : 0, Nod: half * 3);
            // The strike moves the right arm sideways, from -46 across the body out to 50, which
            // makes a slicing cut.
            case "mine1": return new(8, 10, 62, 14, -46 + 96 * Strike(time), 14, 6, Bow: 20 + 6 * half, Nod: -6, Tool: "sickle");
            case "mine2" or "mine3":
                // Strike is 0 with the tool raised and 1 when it is down, so the arms go between
                // 112 and 4 degrees, and the body from leaning back by 6 to bowing by 18. Both
                // arms share the swing to keep the hands together.
                float swing = 112 - 108 * Strike(time); // further back the head would hide the tool
                return new(10, swing, swing, -14, 46 * Strike(time) - 50, 10, 6, Bow: 24 * Strike(time) - 6, Nod: -5 * Strike(time),
                    Tool: pose == "mine2" ? "axe" : "pick");
            // Start ends at 70 degrees with a bow of 26, and end begins there. The loop swings
            // around 76 with the same bow, so the three can follow one another without a big jump.
            // In the loop one hand reaches out while the other draws back.
            case "mine4_start": return new(4 * time, 70 * time, 70 * time, 4, 4, 20, 20, Bow: 26 * time, Nod: -6);
            case "mine4_loop": return new(4, 76 + 20 * beat, 76 - 20 * beat, 2, 2, 30 - 14 * beat, 30 + 14 * beat, Bow: 26, Nod: -6);
            case "mine4_end": return new(4 - 4 * time, 70 - 66 * time, 70 - 66 * time, 4, 4, 20, 20, Bow: 26 * (1 - time), Nod: -6);
            // Arm, elbow and head all follow half, so the cup is at its highest at time 0.5 and
            // comes down again by the end.
            case "mine5": return new(0, 4, 44 + 40 * half, 8, -8, 12, 70 + 46 * half, Nod: 12 * half, Tool: "cup");
            // Standing still, also for "none", "await" and unknown names: small movements keep the
            // figure from looking frozen.
            default: return new(0, 3 + 2 * beat, 3 - 2 * beat, Rise: 0.003f * beat, Nod: 1.5f * beat);
        }

        // Slowly back, a moment above, and down with the last picture: chips and sound come at the end.
        static float Strike(float time) => time < 0.45f ? 1 - time / 0.45f : time < 0.75f ? 0 : 1;
    }
}
