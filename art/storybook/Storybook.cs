/*
 * Turns a sketch into a painted picture. Draw paints straight onto the canvas, except for strips,
 * which go to a wider surface first so that their end can be blended into their beginning. DrawAll
 * fixes the order: sky, land, things from back to front, and for dark lights the glow of lamps on
 * top. Things are cut from the gallery's sheets or photographed anew by Studio. Stand and Shine
 * both place them through Put and Foot, so a glow lies exactly on its lamp.
 */
using System.Numerics;
using SkiaSharp;

namespace Town.Art;

/// <summary>A picture for a page, a door or a lantern slide, drawn from a <see cref="Sketch"/>.</summary>
public sealed class Storybook(Gallery gallery, string sketch)
{
    /// <summary>
    /// The recipe whose image Shine lays on the ground as a pool of light. Sketches don't name it,
    /// so RecipesIn adds it.
    /// </summary>
    const string Glow = "glow";

    /// <summary>How far a strip is drawn beyond its end, where it fades into its beginning.</summary>
    const int Seam = 160;

    /// <summary>
    /// The text is parsed when the book is created, so a malformed sketch or an unknown light
    /// throws there and not while drawing.
    /// </summary>
    readonly Sketch _sketch = new(gallery.Recipes, sketch);

    public int Width => _sketch.Width;
    public int Height => _sketch.Height;

    /// <summary>Strips are see-through above the land.</summary>
    public SKAlphaType Alpha => _sketch.Light.IsStrip ? SKAlphaType.Premul : SKAlphaType.Opaque;

    /// <summary>The width that is drawn, including the seam of a strip.</summary>
    int Drawn => Width + (_sketch.Light.IsStrip ? Seam : 0);

    /// <summary>The recipes that a sketch uses.</summary>
    public static IEnumerable<Recipe> RecipesIn(Recipes recipes, string sketch) => Sketch.RecipesIn(recipes, sketch).Append(recipes[Glow]);

    public void Draw(SKCanvas canvas)
    {
        if (!_sketch.Light.IsStrip)
        {
            DrawAll(canvas);
            return;
        }
        using var surface = SKSurface.Create(new SKImageInfo(Drawn, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        DrawAll(surface.Canvas);
        using var all = surface.Snapshot();
        // The first pass moves the overhang beyond the end onto the first 160 pixels and fades it
        // out; the second fades the real beginning in over the same pixels. Column 40 is thus
        // three quarters overhang and one quarter beginning, and column 0 continues the last
        // column of the strip.
        Fade(-Width, SKColors.Black, SKColors.Transparent);
        Fade(0, SKColors.Transparent, SKColors.Black);

        void Fade(float at, SKColor from, SKColor to)
        {
            using var mask = new SKPaint
            {
                Shader = SKShader.CreateLinearGradient(new(0, 0), new(Seam, 0), [from, to], SKShaderTileMode.Clamp),
                BlendMode = SKBlendMode.DstIn
            };
            using var add = new SKPaint { BlendMode = SKBlendMode.Plus };
            // The mask must fade only this image, so it works in a layer of its own. Plus lets the
            // two shares add up to full opacity; painted over each other normally, two halves
            // would give only 75 percent.
            canvas.SaveLayer(add);
            canvas.DrawImage(all, at, 0, SKSamplingOptions.Default);
            canvas.DrawPaint(mask);
            canvas.Restore();
        }
    }

    void DrawAll(SKCanvas canvas)
    {
        // The sky is painted before any Tint, as its colours come from the light already. A
        // strip's sky colours are fully transparent, so nothing shows here.
        DrawSky(canvas);
        Tint(canvas, _sketch.Light.Land);
        DrawLand(canvas);
        canvas.Restore();
        Tint(canvas, _sketch.Light.Things);
        foreach (var thing in _sketch.Things) Stand(canvas, thing);
        canvas.Restore();
        // Runs after both tinted layers are closed, so that lamps keep their own colours.
        if (_sketch.Light.IsDark) Shine(canvas);
    }

    /// <summary>Colours everything that is drawn until the canvas is restored.</summary>
    static void Tint(SKCanvas canvas, float[]? colors)
    {
        // Without colours the layer is still opened, because DrawAll restores once for each call.
        using var filter = colors is null ? null : SKColorFilter.CreateColorMatrix(colors);
        using var paint = new SKPaint { ColorFilter = filter };
        canvas.SaveLayer(paint);
    }

    void DrawSky(SKCanvas canvas)
    {
        using var paint = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, Height * 0.7f), [new(_sketch.Light.High), new(_sketch.Light.Low)],
                SKShaderTileMode.Clamp)
        };
        canvas.DrawPaint(paint);
        if (!_sketch.Light.IsDark) return;
        using var star = new SKPaint { IsAntialias = true };
        // The second argument of Hash gives each star separate numbers for place, size and
        // brightness. The fourth power keeps large stars rare: 0.5 adds only about 0.19 to the
        // radius, where 1 would add 3. Radii are in proportion to the picture's shorter side.
        for (int i = 0; i < 110; i++)
        {
            star.Color = new SKColor(0xFFFFF4CC).WithAlpha((byte)(80 + 170 * Noise.Hash(i, 4)));
            canvas.DrawCircle(Noise.Hash(i, 1) * Width, Noise.Hash(i, 2) * Height * 0.7f,
                (1.2f + 3 * MathF.Pow(Noise.Hash(i, 3), 4)) * Math.Min(Width, Height) / 680, star);
        }
    }

    /// <summary>The land, cut off where the drawing has sky, with a rim that catches the light.</summary>
    void DrawLand(SKCanvas canvas)
    {
        // The cell shown at the centre of the picture. It lies far enough from the map's corner
        // for the map to cover the whole picture, with 4 cells to spare.
        var middle = new Vector2((Drawn / _sketch.Unit / Studio.CellX + Height / _sketch.Unit / Studio.CellY) / 2 + 4);
        // Letters are half a cell apart and the middle must lie at the centre of the map, hence
        // four times: a middle of 20 gives 80 letters a side, which span cells 0 to 40.
        int cells = (int)(middle.X * 4);
        var land = new Landscape(
            [.. Enumerable.Range(0, cells).Select(y => string.Concat(Enumerable.Range(0, cells).Select(x => LetterAt(x, y))))], gallery);
        // The view starts half a picture up and left of the middle. It uses Width and not Drawn,
        // as LetterAt does, so a strip's seam is added on the right without shifting the land.
        using var ground = land.Paint(Studio.Project(new(middle, 0)) - new Vector2(Width, Height) / _sketch.Unit / 2, Drawn,
            Height, _sketch.Unit);
        using var mask = Mask();
        // Land and rim share a layer, so that the last cut with the mask leaves the sky on the
        // canvas alone.
        canvas.SaveLayer();
        canvas.DrawImage(ground, 0, 0, SKSamplingOptions.Default);
        using (var rim = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(new(_sketch.Light.Rim), SKBlendMode.SrcIn) })
        {
            float reach = 0.035f * Height;
            using var inside = new SKPaint
            {
                BlendMode = SKBlendMode.DstOut, ImageFilter = SKImageFilter.CreateBlur(reach, reach, SKShaderTileMode.Clamp)
            };
            // The layer is filled completely, then the blurred land, moved down a little, is taken
            // out of it. What remains is strongest along the upper edges of the land. Black serves
            // only as coverage; the filter of the layer replaces it with the rim colour.
            canvas.SaveLayer(rim);
            canvas.DrawColor(SKColors.Black);
            canvas.DrawImage(mask, 0, reach * 0.8f, SKSamplingOptions.Default, inside);
            canvas.Restore();
        }
        // The cut follows the rim, because the rim layer also covers the sky.
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn };
        canvas.DrawImage(mask, 0, 0, SKSamplingOptions.Default, cut);
        canvas.Restore();

        char LetterAt(int x, int y)
        {
            // Goes from the map back to the sketch: the distance from the middle is projected to
            // pixels, counted from the picture's centre and divided by the size of a character.
            var at = (Studio.Project(new(new Vector2(x, y) / 2 - middle, 0)) * _sketch.Unit + new Vector2(Width, Height) / 2)
                / _sketch.Sign;
            // Nature has no corners: let the borders wander.
            at += 0.8f * new Vector2(Noise.Cloudy(x * 0.3f, y * 0.3f) - 0.5f, Noise.Cloudy(x * 0.3f + 30, y * 0.3f) - 0.5f);
            char letter = _sketch[(int)MathF.Floor(at.X), (int)MathF.Floor(at.Y)];
            // The mask's smooth outline differs from these wandering borders, so land has to
            // continue under the sky for the mask to cut through.
            return letter == Sketch.Sky ? 'g' : letter;
        }
    }

    /// <summary>An image that is opaque where there is land, with a smooth outline instead of the corners of characters.</summary>
    SKImage Mask()
    {
        // Extra characters around the drawing, filled by the sketch's clamped edges, so that the
        // land's outline runs on past the picture's border instead of ending there.
        const int edge = 3;
        const float sharp = 24;
        var (wide, high) = _sketch.Signs;
        var sign = _sketch.Sign;
        using var rough = new SKBitmap(new SKImageInfo(wide + 2 * edge, high + 2 * edge, SKColorType.Rgba8888, SKAlphaType.Premul));
        for (int y = 0; y < rough.Height; y++)
            for (int x = 0; x < rough.Width; x++)
                rough.SetPixel(x, y, _sketch[x - edge, y - edge] == Sketch.Sky ? SKColors.Transparent : SKColors.Black);
        using var small = SKImage.FromBitmap(rough);
        using var surface = SKSurface.Create(new SKImageInfo(Drawn, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        // Makes the soft edge steep while keeping it smooth: alpha becomes 24 times itself minus
        // 11.5. So 0.5 stays 0.5, below about 0.48 all is clear and above about 0.52 all is
        // opaque.
        using var paint = new SKPaint
        {
            ColorFilter = SKColorFilter.CreateColorMatrix([0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, sharp, 0.5f - sharp / 2])
        };
        // Each character is one pixel of the small image, enlarged here to its size in the
        // picture. This cubic is the smoothing B-spline, which rounds the steps between
        // characters.
        surface.Canvas.DrawImage(small, SKRect.Create(-edge * sign.X, -edge * sign.Y, rough.Width * sign.X, rough.Height * sign.Y),
            new SKSamplingOptions(new SKCubicResampler(1, 0)), paint);
        return surface.Snapshot();
    }

    /// <summary>Draws a thing. If it is in the air, its shadow stays on the ground.</summary>
    void Stand(SKCanvas canvas, Shown thing)
    {
        var sheet = gallery[thing.Name];
        bool isFigure = thing.Picture != "";
        // A thing with a single picture that stands on the ground needs no separate shadow, so its
        // finished picture is used.
        if (!isFigure && thing.Up == 0)
        {
            Once(thing, sheet.Whole());
            return;
        }
        var shot = ShotOf(thing);
        // The shadow is drawn first and with Up at 0, so the body covers it and may float above
        // it. It has its own resolution, which is passed on to Put so that it still comes out at
        // the right size.
        if (shot.Shade != Shade.None)
            Once(thing with { Up = 0 },
                isFigure
                    ? Cut(sheet, "shadow")
                    : Studio.Shoot(ModelOf(thing), shot with { Shade = Shade.Alone, Detail = shot.Detail * Gallery.ShadowDetail }),
                Gallery.ShadowDetail);
        Once(thing, isFigure ? Cut(sheet, thing.Picture) : Studio.Shoot(ModelOf(thing), shot with { Shade = Shade.None }));

        void Once(Shown thing, Photo photo, float detail = 1)
        {
            using (photo.Image) Put(canvas, thing, photo, detail); // the garbage collector doesn't know how large images are
        }
    }

    /// <summary>Adds the light that falls on the ground, then everything that glows, in its own colour and with a halo.</summary>
    void Shine(SKCanvas canvas)
    {
        using var pool = new SKPaint
        {
            BlendMode = SKBlendMode.Plus, ColorFilter = SKColorFilter.CreateBlendMode(new(0xFF6E4216), SKBlendMode.Modulate)
        };
        // Only a light setting with at least four numbers counts: a position and a radius.
        foreach (var thing in _sketch.Things)
            if (SettingsOf(thing).Numbers("light") is [var x, var y, var z, var radius, ..])
            {
                // This is the side of the square image, not a radius, so half of it is taken off
                // below to centre the pool. A radius of 4 at 50 pixels a unit gives 130 pixels.
                float reach = 0.65f * radius * _sketch.Unit * thing.Size;
                var at = Foot(thing) + Studio.Project(new(x, y, z)) * _sketch.Unit * thing.Size - new Vector2(reach / 2);
                canvas.DrawImage(gallery[Glow].Image, SKRect.Create(at.X, at.Y, reach, reach), Sheet.Resized, pool);
            }

        // Black is neutral for both Lighten and Screen, so only the lamps change the canvas. No
        // light is both dark and a strip, so Width is enough without the seam.
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Black);
        // One photo serves all places where the same thing stands in the same picture; Put applies
        // place and size. The keys must be distinct, or building the dictionary would throw.
        var photos = _sketch.Things.DistinctBy(static thing => (thing.Name, thing.Picture))
            .ToDictionary(static thing => (thing.Name, thing.Picture), Glowing);
        // Keeps the order in which Stand drew the things, so that black fronts cover the same
        // lamps here.
        foreach (var thing in _sketch.Things) Put(surface.Canvas, thing, photos[(thing.Name, thing.Picture)]);
        foreach (var photo in photos.Values) photo.Image.Dispose();
        using var lamps = surface.Snapshot();
        using var light = new SKPaint { BlendMode = SKBlendMode.Lighten };
        canvas.DrawImage(lamps, 0, 0, SKSamplingOptions.Default, light);
        light.BlendMode = SKBlendMode.Screen;
        light.ColorFilter = SKColorFilter.CreateBlendMode(new(0xFFA0A0A0), SKBlendMode.Modulate);
        // Three ever wider blurs form the halo, each dimmed to about 63 percent. Screen brightens
        // without going beyond white. The reach is in units: at 50 pixels a unit the blurs are
        // 2.5, 5 and 15 pixels.
        foreach (float reach in (ReadOnlySpan<float>)[0.05f, 0.10f, 0.30f])
        {
            light.ImageFilter = SKImageFilter.CreateBlur(reach * _sketch.Unit, reach * _sketch.Unit);
            canvas.DrawImage(lamps, 0, 0, SKSamplingOptions.Default, light);
        }
    }

    /// <summary>Photographs only the lamps and lit windows of a thing; the rest is black and hides what glows behind it.</summary>
    Photo Glowing(Shown thing)
    {
        var model = ModelOf(thing);
        for (int i = 0; i < model.Surfaces.Count; i++)
            if (model.Surfaces[i].Glow < 0.5f) model.Surfaces[i] = new(Vector3.Zero, Glow: 1);
        return Studio.Shoot(model, ShotOf(thing) with { Shade = Shade.None });
    }

    /// <summary>
    /// A picture's name is that of a strip plus a frame number, such as "eat_left_0". The moment is
    /// the frame's share of the cycle, so frame 3 of 4 gives 0.75 and 1 is never reached. A name
    /// that fits no strip throws.
    /// </summary>
    Model ModelOf(Shown thing) => gallery.Recipes.Build(gallery.Recipes.LookOf(thing.Name), thing.Picture == "" ? default :
        (from strip in Figures.Of(SettingsOf(thing).Text("figure"))
         from i in Enumerable.Range(0, strip.Frames)
         where $"{strip.Name}_{i}" == thing.Picture
         select new Moment(i / (float)strip.Frames, strip.Pose, strip.Turn)).First());

    Shot ShotOf(Shown thing)
    {
        var settings = SettingsOf(thing);
        return new(Shade: settings.Text("shadow") == "none" ? Shade.None : Shade.Together, Detail: settings.Number("detail", 1),
            Soften: settings.Number("soften", 0));
    }

    Part SettingsOf(Shown thing) => gallery.Recipes.LookOf(thing.Name).Recipe.Settings;

    void Put(SKCanvas canvas, Shown thing, Photo photo, float detail = 1)
    {
        // Photos with more detail have more pixels for one unit, so they are scaled down by as
        // much. The parameter holds the additional detail of a separate shadow.
        float scale = _sketch.Unit / Studio.Unit * thing.Size / SettingsOf(thing).Number("detail", 1) / detail;
        var corner = Foot(thing) - new Vector2(photo.Anchor.X, photo.Anchor.Y) * scale;
        canvas.DrawImage(photo.Image,
            SKRect.Create(corner.X, corner.Y, photo.Image.Width * scale, photo.Image.Height * scale), Sheet.Resized);
    }

    /// <summary>Where the left corner of a thing's cells lies, so that its middle is at its place.</summary>
    Vector2 Foot(Shown thing)
    {
        // The place is turned into pixels, then half of the thing's cells, projected and scaled by
        // its size, is taken off. Up is subtracted because y grows downwards, and it doesn't scale
        // with the size.
        var (wide, deep) = gallery.Recipes.LookOf(thing.Name).Recipe.Cells;
        float figure = thing.Picture == "" ? 0 : Figures.Middle(SettingsOf(thing).Text("figure"));
        return thing.At * _sketch.Sign
            - (Studio.Project(new(wide / 2f + figure, deep / 2f + figure, 0)) * thing.Size + new Vector2(0, thing.Up * Studio.Rise))
                * _sketch.Unit;
    }

    static Photo Cut(Sheet sheet, string picture)
    {
        var piece = sheet[picture];
        return new(sheet.Image.Subset(piece.Area), new(piece.Anchor.X, piece.Anchor.Y));
    }
}
