/*
 * Paints light effects from radial gradients and blurred shapes. Veil and Glow take a colour and
 * replace its alpha at each stop, while Rays and Spark have fixed colours. The methods share no
 * state and can be called in any order.
 */
using SkiaSharp;
using static Town.Art.Strokes;

namespace Town.Art;

/// <summary>Light for great moments: rays, glows and sparks, and the veil that darkens the town behind a window.</summary>
public static class Shine
{
    /// <summary>Darkens the whole screen, most at its edges; stretched to any size.</summary>
    public static SkinPiece Veil(SKColor color) => Paint(320, 180, 0, canvas =>
    {
        // The corners lie 184 from the centre, 0.92 of the radius, so alpha grows from 120 in the
        // middle to about 204 there.
        using var paint = new SKPaint
        {
            IsDither = true,
            Shader = SKShader.CreateRadialGradient(new(160, 90), 200, [color.WithAlpha(120), color.WithAlpha(150), color.WithAlpha(214)],
                [0, 0.45f, 1], SKShaderTileMode.Clamp)
        };
        canvas.DrawRect(0, 0, 320, 180, paint);
    });

    /// <summary>A burst of sunbeams; turn it slowly.</summary>
    public static SkinPiece Rays() => Paint(800, 800, 0, canvas =>
    {
        // Keep this even: long wide beams alternate with short narrow ones, and an odd count would
        // put two wide ones side by side.
        const int beams = 14;
        for (int i = 0; i < beams; i++)
        {
            float angle = i * MathF.Tau / beams, half = i % 2 == 0 ? 0.125f : 0.075f, reach = i % 2 == 0 ? 396 : 320;
            // The gradient ends at 0.96 of the reach, 380 for a long beam. The straight far side
            // of its triangle starts at 396 * cos(0.125) = 393, so it can't be seen as a cut.
            using var paint = new SKPaint
            {
                IsAntialias = true,
                Shader = SKShader.CreateRadialGradient(new(400, 400), reach * 0.96f,
                    [new(0xFFFFF3B8), new(0xB4FFDE7A), new(0x30FFD060), new(0x00FFC850)], [0, 0.35f, 0.75f, 1], SKShaderTileMode.Clamp),
                MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 3)
            };
            using var beam = Shape(400, 400, 400 + reach * MathF.Cos(angle - half), 400 + reach * MathF.Sin(angle - half),
                400 + reach * MathF.Cos(angle + half), 400 + reach * MathF.Sin(angle + half));
            canvas.DrawPath(beam, paint);
        }
    });

    public static SkinPiece Glow(SKColor color) => Paint(256, 256, 0, canvas =>
    {
        var warm = Light(color, 0.3f);
        // The radius is half the side, so alpha is already 0 at the edges and, by clamping, in the
        // corners.
        using var paint = new SKPaint
        {
            IsDither = true,
            Shader = SKShader.CreateRadialGradient(new(128, 128), 128,
                [warm.WithAlpha(240), warm.WithAlpha(150), warm.WithAlpha(48), warm.WithAlpha(0)], [0, 0.30f, 0.62f, 1],
                SKShaderTileMode.Clamp)
        };
        canvas.DrawRect(0, 0, 256, 256, paint);
    });

    public static SkinPiece Spark() => Paint(64, 64, 0, canvas =>
    {
        using var builder = new SKPathBuilder();
        for (int i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            if (i == 0) builder.MoveTo(32 + 28 * cos, 32 + 28 * sin);
            var (nextSin, nextCos) = MathF.SinCos((i + 1) * MathF.PI / 2);
            // The control point lies near the centre, at (36, 36) for the side from (60, 32) to
            // (32, 60), which bends the sides inward.
            builder.QuadTo(32 + 4 * (cos + nextCos), 32 + 4 * (sin + nextSin), 32 + 28 * nextCos, 32 + 28 * nextSin);
        }
        builder.Close();
        using var star = builder.Detach();
        using var halo = new SKPaint
        {
            IsAntialias = true, Color = new(0xB0FFE9A0), MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4)
        };
        canvas.DrawPath(star, halo);
        Fill(canvas, star, SKColors.White, new(0xFFFFF6D0));
    });
}
