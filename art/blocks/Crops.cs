/*
 * Lays out a bed of soil and plants a crop on it at a given stage of growth. Field works out rows
 * and spacing, then opens a scattered, turned and scaled scope for each plant and calls Plant,
 * which draws one specimen around its own origin. The value grown acts twice: it scales the whole
 * plant, and thresholds in Plant switch on ears, flowers or fruit. Blade is the shared leaf shape
 * of the broad-leaved crops.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Fields and what grows on them, from the first green to the harvest.</summary>
public static class Crops
{
    /// <summary>A tilled bed with rows of a crop, its first corner at the origin: size [x, y], crop, grown 0..1.</summary>
    public static void Field(Model model, Part part)
    {
        var size = part.Numbers("size", 1, 1);
        float grown = part.Number("grown", 1);
        string crop = part.Text("crop", "wheat");
        var soil = Palette.Surface("soil soil");
        // Spacing jitter, turns and tints come from this seed, so two beds that should look
        // different need different seeds.
        var dice = new Dice(part.Count("seed", 3));
        bool bare = part.Has("bare");
        // A bare bed leaves out the soil and ridges, but the plants keep their height of 0.07
        // above the origin.
        if (!bare) model.Box(0.03f, 0.03f, -0.02f, size[0] - 0.06f, size[1] - 0.06f, 0.055f, soil.Tint(0.86f), 0.03f);
        // One row for each 0.25 of depth, rounded: a depth of 1 gives 4. A very shallow bed rounds
        // to 0 rows, and then the loop with its division by rows does not run.
        int rows = (int)MathF.Round(size[1] / 0.25f);
        // Thin stalks stand close and leafy plants far apart. On a bed 1 long, wheat gets 13
        // plants per row and cabbage 5.
        float apart = crop is "wheat" or "flax" ? 0.068f : crop is "corn" or "sunflower" ? 0.13f : 0.20f;
        for (int row = 0; row < rows; row++)
        {
            // Centres the rows within a margin of 0.07: for a depth of 1 they lie at about 0.18,
            // 0.39, 0.61 and 0.82.
            float y = 0.07f + (row + 0.5f) * (size[1] - 0.14f) / rows;
            if (!bare)
                model.Tube([new(0.10f, y, 0.02f, 0.062f), new(size[0] / 2, y + 0.01f, 0.026f, 0.066f),
                    new(size[0] - 0.10f, y, 0.02f, 0.062f)], soil);
            // The ridge is already drawn at this point, so a field at 0 shows tilled soil without
            // plants.
            if (grown <= 0) continue;
            // The last argument of At is the scale: 0.35 for a seedling just above 0, 0.675 at
            // half growth and 1 when ripe. Sizes in Plant are therefore those of a full-grown
            // plant.
            for (float x = 0.12f; x < size[0] - 0.06f; x += apart)
                using (model.At(x + dice.Between(-0.015f, 0.015f), y + dice.Between(-0.015f, 0.015f), 0.07f, dice.Between(0, 360),
                        0.35f + 0.65f * grown))
                    Plant(model, crop, grown, dice);
        }
    }

    static void Plant(Model model, string crop, float grown, Dice dice)
    {
        Surface leaf = Palette.Surface("leaf") with { Soft = 0.5f }, lime = Palette.Surface("lime") with { Soft = 0.5f };
        switch (crop)
        {
            case "wheat":
                // Wheat is green below 0.7 and straw-coloured from 0.7 on; the ears are there at
                // each stage and only change colour.
                var straw = (grown < 0.7f ? lime : Palette.Surface("straw")) with { Soft = 0.5f };
                for (int i = 0; i < 3; i++)
                {
                    Vector3 root = new(dice.Between(-0.03f, 0.03f), dice.Between(-0.03f, 0.03f), 0),
                        top = root + new Vector3(dice.Between(-0.04f, 0.04f), dice.Between(-0.04f, 0.04f), dice.Between(0.24f, 0.30f));
                    model.Tube([new(root, 0.009f), new(top, 0.008f)], straw.Tint(0.9f), 4);
                    model.Blob(top, new(0.029f, 0.029f, 0.062f), straw.Tint(dice.Between(0.95f, 1.15f)), detail: 1);
                }
                break;
            case "sunflower":
                model.Tube([new(0, 0, 0, 0.014f), new(0.01f, 0, 0.36f, 0.012f)], leaf, 5);
                // A step of 2.4 radians, close to the golden angle, keeps successive leaves from
                // standing above each other.
                for (int i = 0; i < 5; i++)
                    Blade(model, new(0, 0, 0.06f + i * 0.055f), i * 2.4f, 0.11f, 0.065f, leaf.Tint(dice.Between(0.9f, 1.15f)), 0.02f);
                // Below 0.6 there is only stem and leaves. The flower then starts with petals at
                // 0.6 of their reach and opens fully above 0.9.
                if (grown < 0.6f) break;
                float open = grown > 0.9f ? 1 : 0.6f;
                using (model.At(0, 0, 0.38f))
                using (model.Within(Matrix4x4.CreateRotationX(0.9f) * Matrix4x4.CreateRotationZ(dice.Between(0.3f, 1.1f))))
                {
                    for (int i = 0; i < 11; i++)
                    {
                        var (sin, cos) = MathF.SinCos(i * MathF.Tau / 11);
                        model.Leaf(new(cos * 0.03f, sin * 0.03f, 0), new(cos * 0.105f * open, sin * 0.105f * open, 0.01f), 0.05f,
                            Vector3.UnitZ, Palette.Surface("gold") with { Soft = 0.4f });
                    }
                    model.Blob(new(0, 0, 0.006f), new(0.048f, 0.048f, 0.022f), Palette.Surface("walnut"), detail: 1);
                }
                break;
            case "flax":
                for (int i = 0; i < 3; i++)
                {
                    Vector3 root = new(dice.Between(-0.03f, 0.03f), dice.Between(-0.03f, 0.03f), 0),
                        top = root + new Vector3(dice.Between(-0.05f, 0.05f), dice.Between(-0.05f, 0.05f), dice.Between(0.24f, 0.32f));
                    model.Tube([new(root, 0.007f), new(top, 0.006f)], leaf.Tint(dice.Between(0.95f, 1.2f)), 4);
                    // Flax has bare stems up to 0.6, mint buds up to and including 0.9, and blue
                    // flowers after that.
                    if (grown > 0.6f)
                        model.Blob(top, new(0.026f, 0.026f, 0.018f),
                            Palette.Surface(grown > 0.9f ? "blue" : "mint").Tint(dice.Between(0.95f, 1.2f)), detail: 1);
                }
                break;
            case "corn":
                model.Tube([new(0, 0, 0, 0.014f), new(0, 0, 0.42f, 0.010f)], leaf, 5);
                for (int i = 0; i < 5; i++)
                    Blade(model, new(0, 0, 0.05f + i * 0.07f), i * 2.4f, 0.17f, 0.05f, leaf.Tint(dice.Between(0.9f, 1.15f)));
                // Ripe corn carries two golden cobs on opposite sides, at heights 0.24 and 0.32.
                // Between 0.7 and 1 a single small green one stands in for them.
                if (grown >= 1)
                    for (int i = 0; i < 2; i++)
                        model.Blob(new(0.035f - 0.07f * i, 0.03f, 0.24f + 0.08f * i), new(0.04f, 0.04f, 0.085f),
                            Palette.Surface("gold") with { Shine = 0.15f }, detail: 1);
                else if (grown > 0.7f) model.Blob(new(0.02f, 0.02f, 0.26f), new(0.022f, 0.022f, 0.05f), leaf.Tint(1.25f), detail: 1);
                break;
            case "cabbage":
                // The inner ring is shorter, lighter and steeper. Its offset of 0.5 radians is
                // about half the step of 1.05, so its leaves cover the gaps of the outer ring.
                for (int ring = 0; ring < 2; ring++)
                    for (int i = 0; i < 6; i++)
                        Blade(model, new(0, 0, 0.01f), i * 1.05f + ring * 0.5f, 0.11f - ring * 0.03f, 0.10f,
                            (ring == 0 ? leaf : lime).Tint(dice.Between(0.92f, 1.1f)), 0.05f + ring * 0.05f);
                model.Blob(0, 0, 0.05f, 0.058f, lime.Tint(1.1f));
                break;
            case "pumpkin":
                for (int i = 0; i < 4; i++)
                    Blade(model, new(0, 0, 0.01f), i * 1.6f, 0.14f, 0.09f, leaf.Tint(dice.Between(0.9f, 1.1f)), 0.05f);
                if (grown > 0.7f)
                    model.Blob(new(0.02f, 0, 0.055f), new(0.078f, 0.078f, 0.062f), Palette.Surface("orange") with { Shine = 0.15f });
                break;
            // An unknown crop name also ends up here and grows as carrots.
            default: // carrots
                for (int i = 0; i < 7; i++)
                    Blade(model, new(0, 0, 0.02f), i * 0.9f, 0.05f, 0.03f, leaf.Tint(dice.Between(0.9f, 1.2f)), 0.15f);
                // Ripe carrots can be told from afar.
                if (grown >= 1) model.Blob(new(0, 0, 0.03f), new(0.066f, 0.066f, 0.06f), Palette.Surface("orange") with { Shine = 0.15f });
                else if (grown > 0.7f) model.Blob(new(0, 0, 0), new(0.036f, 0.036f, 0.04f), Palette.Surface("orange"));
                break;
        }
    }

    /// <summary>
    /// turn is in radians, unlike the degrees given to model.At. lift raises the tip above the
    /// root, so larger values make steeper leaves, and the normal points mostly up and a little
    /// outwards along the leaf.
    /// </summary>
    static void Blade(Model model, Vector3 root, float turn, float length, float width, Surface color, float lift = 0.08f) =>
        model.Leaf(root, root + new Vector3(length * MathF.Cos(turn), length * MathF.Sin(turn), lift), width,
            Vector3.Normalize(new(0.5f * MathF.Cos(turn), 0.5f * MathF.Sin(turn), 0.9f)), color);
}
