/*
 * Paints the living particles and tells the renderer which areas they cover. Draw walks them in
 * their stored order and hands neighbours that share a texture to DrawRun, which fills a QuadBatch
 * and paints it at once. Positions are in the node's space, or in the world's if Loose is set, so
 * Bounds, Areas and Draw apply the node's transform only to the former. Current size, colour, sway
 * and flutter are not stored but worked out from age and phase whenever they are needed.
 */
using System.Numerics;
using SkiaSharp;

namespace Town.Engine;

public sealed partial class Particles
{
    static readonly Lazy<Sprite> Dot = new(DrawDot);

    protected internal override SKRect? Bounds
    {
        get
        {
            if (_count == 0) return SKRect.Create(float.MaxValue, float.MaxValue, 0, 0); // nowhere
            if (Loose) return new(_min.X, _min.Y, _max.X, _max.Y);
            var transform = Node.World.ToFlat();
            return transform.MapRect(new(_min.X, _min.Y, _max.X, _max.Y));
        }
    }

    /// <summary>Where each particle is: a few of them spread over the land leave most of it unchanged.</summary>
    internal override IEnumerable<SKRect> Areas
    {
        get
        {
            var transform = Loose ? SKMatrix.Identity : Node.World.ToFlat();
            for (int i = 0; i < _count; i++)
            {
                var area = Picture(i).Area;
                // Half the diagonal of the picture, scaled so that its height is the particle's
                // size; this covers it at any angle. A picture of 30 by 40 pixels at size 1
                // reaches 50 / 40 / 2 = 0.625.
                float reach = _particles[i].Size * Along(Sizes, _particles[i].Age / _particles[i].Lifetime)
                        * new Vector2(area.Width, area.Height).Length()
                    / area.Height / 2;
                var middle = Middle(i);
                yield return transform.MapRect(new(middle.X - reach, middle.Y - reach, middle.X + reach, middle.Y + reach));
            }
        }
    }

    protected internal override void Draw(SKCanvas canvas, Camera camera)
    {
        if (_count == 0) return;
        if (!Loose) GoTo(canvas, Node);
        var tint = Tint();
        if (tint.A <= 0) return;
        // Pictures on the same page are drawn in one call.
        Texture? texture = null;
        int from = 0;
        // The loop goes one step past the last particle, where next is null, so that the final run
        // is drawn too.
        for (int i = 0; i <= _count; i++)
        {
            var next = i < _count ? Picture(i).Texture : null;
            if (next == texture && i < _count) continue;
            if (texture.Exists()) DrawRun(canvas, texture, from, i, tint);
            texture = next;
            from = i;
        }
    }

    /// <summary>The colour of the whole effect, which code can change in its material.</summary>
    Color Tint() => Material?.Shader switch
    {
        AdditiveShader => Material.GetColor("_TintColor") * 2,
        SmokeShader => Color.White with { A = Material.GetFloat("_Opaciy") },
        _ => Color.White,
    };

    Sprite Picture(int index)
    {
        ref var one = ref _particles[index];
        // Phase shifts the first frame, so that particles born together differ. With 4 sprites,
        // phase 0.5, 8 frames a second and age 0.25, the index is (2 + 2) % 4 = 0. A missing
        // sprite falls back to the dot.
        return (FrameRate > 0 && Sprites.Length > 0
            ? Sprites[(int)(one.Phase * Sprites.Length + one.Age * FrameRate) % Sprites.Length]
            : one.Sprite).OrNull() ?? Dot.Value;
    }

    void DrawRun(SKCanvas canvas, Texture texture, int from, int to, Color tint)
    {
        // The batch is shared by all runs of its size class, so it must be filled and drawn before
        // the next one is asked for. It takes at most 16384 pieces and ignores further ones.
        var quads = QuadBatch.For(to - from);
        for (int i = from; i < to; i++)
        {
            ref var one = ref _particles[i];
            var sprite = Picture(i);
            float life = one.Age / one.Lifetime, height = one.Size * Along(Sizes, life);
            // The cosine narrows the picture to nothing and opens it again mirrored, which looks
            // like turning over; below 0 the back is showing.
            float turn = Flutter == 0 ? 1 : MathF.Cos((one.Phase + one.Age * Flutter) * MathF.Tau);
            var (sine, cosine) = MathF.SinCos(one.Angle * MathF.PI / 180);
            var right = new Vector2(cosine, sine) * (height * turn * sprite.Area.Width / sprite.Area.Height / 2);
            var up = new Vector2(-sine, cosine) * (height / 2);
            var color = one.Color * tint;
            if (Colors.Length > 0) color *= Along(Colors, life);
            // Its back lies in the shade.
            if (turn < 0) color = color with { R = color.R * 0.85f, G = color.G * 0.85f, B = color.B * 0.85f };
            quads.Add(Middle(i), right, up, sprite.Area, color.ToSkiaBytes());
        }
        quads.Draw(canvas, texture.Image, Additive ? SKBlendMode.Plus : SKBlendMode.SrcOver);
    }

    Vector2 Middle(int index)
    {
        ref var one = ref _particles[index];
        // Sway moves only the drawn middle, not the stored position, so it never adds up from
        // frame to frame.
        return one.Position + new Vector2(Sway == 0 ? 0 : Sway * MathF.Sin((one.Phase + one.Age * SwayRate) * MathF.Tau), 0);
    }

    static float Along(float[] values, float life)
    {
        if (values.Length < 2) return values.Length == 0 ? 1 : values[0];
        float at = life * (values.Length - 1);
        // The key stops at the last but one, so that a life of 1 still has a value after it.
        // Values 0.5, 1 and 2 at life 0.75 give at = 1.5, key 1 and the result 1.5.
        int key = Math.Min((int)at, values.Length - 2);
        return float.Lerp(values[key], values[key + 1], at - key);
    }

    static Color Along(Color[] values, float life)
    {
        // Unlike the version for numbers, this needs at least one value; DrawRun checks that
        // first.
        if (values.Length == 1) return values[0];
        float at = life * (values.Length - 1);
        int key = Math.Min((int)at, values.Length - 2);
        return Color.Lerp(values[key], values[key + 1], at - key);
    }

    static Sprite DrawDot()
    {
        const int size = 64;
        using var surface = SKSurface.Create(new SKImageInfo(size, size, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(size / 2, size / 2), size / 2,
                [SKColors.White, new(0xB0FFFFFF), new(0x40FFFFFF), new(0x00FFFFFF)], [0, 0.35f, 0.7f, 1], SKShaderTileMode.Clamp)
        };
        surface.Canvas.DrawPaint(paint);
        return new(new Texture(surface.Snapshot()) { Name = "dot" }) { Name = "dot" };
    }
}
