/*
 * Composes the title picture from the gallery's sprites, painting from back to front. Draw moves
 * the origin to the upper left of the lettering, so its local functions work in pixels of that
 * image and share its size. The scenery comes first, then three halos from the widest to the
 * narrowest, then the lit window. The letters go on last and cover whatever lies under their solid
 * parts.
 */
using SkiaSharp;

namespace Town.Art;

/// <summary>The game's name: clay letters with the town growing out of them.</summary>
public static class Title
{
    public const int Width = 1480, Height = 850;

    public static void Draw(SKCanvas canvas, Gallery gallery)
    {
        var letters = gallery["logo-letters"].Whole().Image;
        // Centres the letters across the picture and puts their middle at y = 530, below half the
        // height, which leaves room above for the scenery.
        canvas.Translate((Width - letters.Width) / 2f, 530 - letters.Height / 2f);
        float middle = letters.Height / 2f;
        Behind("pines", 0.42f, 0.9f);
        Behind("home-3", 0.51f, 1.1f);
        Behind("apple-tree", 0.60f, 0.85f);
        Behind("mill", 0.67f, 0.9f);
        Behind("birch", 0.75f, 0.85f);
        Behind("home-2", 0.82f, 1);
        Behind("pines", 0.91f, 0.8f);
        Halo(40, 16, new(0xFF3F2436));
        Halo(26, 3, new(0xFFFFC65A));
        Halo(13, 3, new(0xFF8A3F2A));
        Window(letters.Width * 0.381f, middle + letters.Height * 0.046f, letters.Width * 0.054f);
        canvas.DrawImage(letters, 0, 0, Sheet.Resized);

        void Behind(string name, float across, float size)
        {
            var image = gallery[name].Whole().Image;
            // The sprite is centred on its share of the letters' width, and its lower edge stays
            // 20 pixels above their middle whatever its size, so scaling makes it grow upwards.
            canvas.DrawImage(image,
                SKRect.Create(letters.Width * across - image.Width * size / 2, middle - 20 - image.Height * size, image.Width * size,
                    image.Height * size),
                new SKSamplingOptions(SKCubicResampler.Mitchell));
        }

        // The o is a round window, and somebody is at home.
        void Window(float x, float y, float radius)
        {
            using var light = new SKPaint
            {
                IsAntialias = true,
                Shader = SKShader.CreateRadialGradient(new(x, y - 10), radius, [new(0xFFFFF8D0), new(0xFFFFC14A)], SKShaderTileMode.Clamp)
            };
            canvas.DrawCircle(x, y, radius, light);
            using var bar = new SKPaint { IsAntialias = true, Color = new(0xFF8A3F2A), StrokeWidth = 13 };
            canvas.DrawLine(x, y - radius, x, y + radius, bar);
            canvas.DrawLine(x - radius, y, x + radius, y, bar);
        }

        void Halo(float reach, float lower, SKColor color)
        {
            // SrcIn keeps the alpha of the letters but replaces their colours, so each stamp is a
            // flat silhouette.
            using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(color, SKBlendMode.SrcIn) };
            for (int i = 0; i < 40; i++)
            {
                // The 40 stamps lie 9 degrees apart. At a reach of 40, neighbours are about 6
                // pixels from each other, close enough to merge into one rim.
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 40);
                canvas.DrawImage(letters, cos * reach, sin * reach + lower, new SKSamplingOptions(SKFilterMode.Linear), paint);
            }
        }
    }
}
