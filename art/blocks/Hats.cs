/*
 * Builds one hat out of turned profiles, blobs and tubes and adds it to the given model. The kind
 * and the colour come from a single text; the model's frame is then shifted and tilted, and one
 * switch branch draws the shape. Nothing is kept between calls, and the sizes are fixed numbers,
 * so the caller's frame decides where the hat sits and how big it comes out. In the profiles each
 * pair is a radius and a height, and +y is the front, where peaks and badges go.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Hats and caps, for portraits and for people on the map.</summary>
public static class Hats
{
    /// <summary>Puts on a hat, which "hat" names by kind and colour: chef, captain, flat, wool, tall, mushroom, pot, kerchief, plume, or
    /// felt and straw.</summary>
    public static void Wear(Model model, Part part)
    {
        if (!part.Has("hat")) return;
        // The first word picks the shape and the last one the cloth, so "chef white" gives "chef"
        // and "white", and words between them are ignored. A single word serves as both.
        string kind = part.Text("hat").Split(' ')[0];
        var cloth = Palette.Surface(part.Text("hat").Split(' ')[^1]);
        // Shift and tilt hold for the whole switch, so each branch can draw as if the hat stood
        // straight around its own axis.
        using (model.At(0, -0.05f, 0.30f))
        using (model.Lean(9, part.Number("cocked", -5)))
            switch (kind)
            {
                case "chef":
                    model.Lathe([new(0.50f, 0), new(0.525f, 0.02f), new(0.515f, 0.20f), new(0.49f, 0.22f)], cloth, 36);
                    // Nine puffs stand 40 degrees apart. The tint alternates between 0.98 and 1.00
                    // to set neighbours apart, except that the first and the last are both even
                    // and match.
                    for (int i = 0; i < 9; i++)
                    {
                        var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
                        model.Blob(new(cos * 0.36f, sin * 0.36f, 0.36f), new(0.24f, 0.24f, 0.22f),
                            cloth.Tint(0.98f + 0.02f * (i & 1)), detail: 3);
                    }
                    model.Blob(new(0, 0, 0.44f), new(0.42f, 0.42f, 0.20f), cloth, detail: 3);
                    break;
                case "captain":
                    // The band is navy whatever the text says; the colour asked for reaches only
                    // the crown below.
                    model.Lathe([new(0.50f, 0), new(0.53f, 0.02f), new(0.53f, 0.13f), new(0.50f, 0.14f)], Palette.Surface("navy"), 36);
                    model.Lathe([new(0.51f, 0.13f), new(0.66f, 0.27f), new(0.62f, 0.33f), new(0.30f, 0.38f), new(0, 0.39f)], cloth, 36);
                    model.Blob(new(0, 0.42f, -0.01f), new(0.40f, 0.25f, 0.045f), Palette.Surface("ink") with { Shine = 0.4f }, detail: 3);
                    model.Blob(new(0, 0.56f, 0.12f), new(0.075f, 0.03f, 0.075f), Palette.Surface("gold") with { Shine = 0.6f }, detail: 3);
                    break;
                case "flat": // a cap with a peak and a button on top
                    model.Blob(new(0, 0.01f, 0.15f), new(0.62f, 0.57f, 0.25f), cloth, detail: 3);
                    model.Blob(new(0, 0.50f, 0), new(0.37f, 0.27f, 0.05f), cloth.Tint(0.78f), detail: 3);
                    model.Blob(0, 0.01f, 0.40f, 0.05f, part.Surface("band", "red"));
                    break;
                case "wool":
                    model.Lathe([new(0.54f, -0.06f), new(0.59f, -0.03f), new(0.59f, 0.12f), new(0.54f, 0.15f)],
                        part.Surface("band", "white"), 36);
                    // The crown starts at height 0.10, inside the cuff that goes up to 0.15, so no
                    // gap shows where they meet.
                    model.Lathe([new(0.55f, 0.10f), new(0.54f, 0.24f), new(0.46f, 0.38f), new(0.30f, 0.48f), new(0, 0.52f)], cloth, 36);
                    model.Blob(new(0, 0, 0.60f), new(0.17f), part.Surface("band", "white"), 0.08f, detail: 3);
                    break;
                case "tall":
                    model.Lathe([new(0.48f, 0.02f), new(0.72f, -0.02f), new(0.74f, 0.03f), new(0.48f, 0.07f), new(0.45f, 0.60f),
                            new(0.50f, 0.86f), new(0.46f, 0.89f), new(0, 0.89f)],
                        cloth, 40);
                    // The band bulges to 0.51, outside the wall, and its upper edge returns to
                    // 0.46, just inside the wall's radius of about 0.47 there, so it closes
                    // without a slit.
                    model.Lathe([new(0.48f, 0.08f), new(0.51f, 0.09f), new(0.495f, 0.24f), new(0.46f, 0.25f)],
                        part.Surface("band", "red"), 40);
                    break;
                case "mushroom":
                    model.Lathe([new(0.46f, 0.04f), new(0.80f, -0.10f), new(0.86f, 0.02f), new(0.77f, 0.22f), new(0.60f, 0.39f),
                            new(0.34f, 0.50f), new(0, 0.54f)],
                        cloth with { Shine = 0.15f }, 40);
                    for (int i = 0; i < 7; i++)
                    {
                        // Seven steps of 0.9 radians make 6.3, almost exactly one turn, so the
                        // spots look evenly spread. At height 0.31 the cap is about 0.68 wide, so
                        // centres at 0.66 leave the spots half sunk in it.
                        var (sin, cos) = MathF.SinCos(i * 0.9f + 0.1f);
                        model.Blob(new(cos * 0.66f, sin * 0.66f, 0.31f), new(0.10f + 0.02f * (i % 3), 0.10f, 0.07f),
                            part.Surface("band", "white"), detail: 3);
                    }
                    model.Blob(new(0.02f, 0.12f, 0.51f), new(0.14f, 0.13f, 0.05f), part.Surface("band", "white"), detail: 3);
                    break;
                case "pot": // upside down, handles and all
                    model.Lathe([new(0.50f, -0.04f), new(0.60f, -0.05f), new(0.62f, 0.01f), new(0.59f, 0.04f), new(0.59f, 0.36f),
                            new(0.52f, 0.45f), new(0, 0.46f)],
                        cloth with { Shine = 0.55f }, 40);
                    // The sign mirrors one handle to both sides. Its ends, at 0.56 and 0.57, lie
                    // inside the wall of about 0.59, so the tube seems to grow out of the pot.
                    foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                        model.Tube(Shapes.Bend([new(side * 0.56f, 0, 0.29f, 0.035f), new(side * 0.74f, 0.02f, 0.28f, 0.035f),
                                new(side * 0.74f, 0.02f, 0.13f, 0.035f), new(side * 0.57f, 0, 0.12f, 0.035f)]),
                            part.Surface("band", "iron") with { Shine = 0.4f }, 10);
                    break;
                case "kerchief":
                    model.Blob(new(0, 0, -0.04f), new(0.62f, 0.585f, 0.45f), cloth, detail: 3);
                    foreach (int side in (ReadOnlySpan<int>)[-1, 1])
                    {
                        // Both tails leave the same knot at +x; here the sign changes only how low
                        // they hang, with tips at -0.12 and -0.44.
                        model.Tube([new(0.50f, -0.16f, -0.10f, 0.07f), new(0.68f, -0.14f, -0.16f + side * 0.12f, 0.085f),
                                new(0.78f, -0.12f, -0.28f + side * 0.16f, 0.03f)],
                            cloth.Tint(0.92f), 12);
                        model.Blob(new(side * 0.55f, 0.10f, -0.56f), new(0.065f), Palette.Surface("gold") with { Shine = 0.6f }, detail: 3);
                    }
                    for (int i = 0; i < 9; i++)
                    {
                        // Dots alternate between two rows. Their depth solves the equation of the
                        // cloth's ellipsoid for y: 0.384 and 0.2025 are the squares of 0.62 and
                        // 0.45, and 0.04 undoes its lowered centre. The middle dot gets y = 0.485.
                        // The outermost, at 0.5 across, leaves only about 0.065 under the root, so
                        // a wider row would soon give NaN. Change these numbers together with the
                        // blob's.
                        float across = (i - 4) * 0.125f, up = i % 2 == 0 ? 0.20f : 0.04f;
                        model.Blob(new(across,
                                0.585f * MathF.Sqrt(1 - across * across / 0.384f - (up + 0.04f) * (up + 0.04f) / 0.2025f) - 0.01f, up),
                            new(0.045f, 0.03f, 0.045f), part.Surface("band", "white"), detail: 2);
                    }
                    break;
                default:
                    // Felt, straw and unknown kinds share this brimmed hat, and a plume is only an
                    // addition to it. The feather is flattened to 0.4 in depth first and moved
                    // afterwards, so the shift of 0.10 is not shrunk too.
                    if (kind == "plume")
                        using (model.Within(Matrix4x4.CreateScale(1, 0.4f, 1) * Matrix4x4.CreateTranslation(0, 0.10f, 0)))
                            model.Tube(Shapes.Bend([new(0.50f, 0, 0.02f, 0.03f), new(0.56f, 0, 0.30f, 0.13f), new(0.46f, 0, 0.62f, 0.18f),
                                    new(0.20f, 0, 0.86f, 0.17f), new(-0.12f, 0, 0.90f, 0.12f), new(-0.30f, 0, 0.76f, 0.04f)]),
                                part.Surface("band", "white"), 20);
                    model.Lathe([new(0.50f, -0.02f), new(0.84f, -0.07f), new(0.86f, -0.03f), new(0.54f, 0.04f), new(0.50f, 0.28f),
                            new(0.38f, 0.40f), new(0, 0.43f)],
                        cloth, 40);
                    model.Lathe([new(0.53f, 0.045f), new(0.56f, 0.06f), new(0.545f, 0.15f), new(0.51f, 0.16f)],
                        part.Surface("band", "red"), 40);
                    break;
            }
    }
}
