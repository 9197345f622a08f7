/*
 * Turns a drawn model into finished pixels. The constructor draws the model for the camera and for
 * the sun, builds the sky's maps and stores the normals; Develop reads all of these, so it works
 * only until Dispose gives the arrays back. For each finer sample Develop calls Paint, which gets
 * the surface from Mix, its light from Light and its outline from Edge. Whatever part of a pixel
 * stays open gets GroundShadow instead. Dispose leaves the camera alone, as it comes from the
 * caller.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>The light found at a place; close neighbours share it.</summary>
readonly record struct Lit(Vector3 Place, Vector3 Normal, float Sky, float Sun);

/// <summary>Lights one photograph with shadow maps and ambient occlusion: which places the sun reaches, how much sky they
/// see, and what colours that makes.</summary>
sealed class Exposure : IDisposable
{
    const int Fine = Studio.Fine;

    public static readonly Vector3 Sun = Vector3.Normalize(new(-0.64f, 0.07f, 0.80f));
    static readonly Vector3 SunColor = new(0.68f, 0.61f, 0.45f), SkyColor = new(0.58f, 0.60f, 0.70f),
        BounceColor = new(0.88f, 0.77f, 0.64f);
    static readonly Vector3 GroundShade = new(0.10f, 0.17f, 0.25f);
    /// <summary>
    /// The square root gives every point an equal share of the disc's area; without it they would
    /// crowd in the middle. The radii run from sqrt(0.5 / 16) = 0.18 to sqrt(15.5 / 16) = 0.98.
    /// </summary>
    static readonly Vector2[] SunDisc = [.. Enumerable.Range(0, 16)
        .Select(i => new Vector2(MathF.Cos(i * Noise.GoldenTurn), MathF.Sin(i * Noise.GoldenTurn)) * MathF.Sqrt((i + 0.5f) / 16))];

    readonly Model _model;
    readonly View _camera, _sun;
    readonly Sky _sky;
    readonly Vector3[] _points, _normals;
    readonly float _scale, _reach;
    readonly Shade _shade;
    readonly int _firstFace;

    public Exposure(Model model, View camera, float scale, Shot shot)
    {
        _model = model;
        _camera = camera;
        _scale = scale;
        _shade = shot.Shade;
        // Shows compares face numbers with this. Alone puts it above every face, so that only the
        // ground shadow is left; in a moving shot the still faces drop out of the picture but stay
        // in the depth and shadow maps.
        _firstFace = shot.Shade == Shade.Alone ? int.MaxValue : shot.Moving ? model.StillFaces : 0;
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (var corner in model.Corners)
        {
            low = Vector3.Min(low, corner.Position);
            high = Vector3.Max(high, corner.Position);
        }
        var center = (low + high) / 2;
        // Half the diagonal of the bounding box plus a margin: a ball of this radius around the
        // center holds the model from whichever side a lamp looks.
        _reach = Vector3.Distance(low, high) / 2 + 0.02f;
        _points = Scratch<Vector3>.Take(model.Corners.Count);
        camera.Draw(model, _points.AsSpan(0, model.Corners.Count));
        // A reach of 1.5 at a scale of 100 gives 300 pixels. The sky's maps take a fifth of the
        // size but at least 96, so here they get 96.
        int size = (int)Math.Clamp(2 * _reach * scale, 128, 1024);
        _sun = new(Eye.OfLamp(Sun, center, _reach, size), size, size);
        // Only the depths of the sun's drawing are needed later, not its corners, so this array
        // goes straight back.
        var points = Scratch<Vector3>.Take(model.Corners.Count);
        _sun.Draw(model, points.AsSpan(0, model.Corners.Count));
        Scratch<Vector3>.Return(points);
        _sky = new(model, center, _reach, Math.Max(96, size / 5));

        // Edge compares the normals of neighbours, so they must all be ready before the first
        // Develop, and Mix needs the corners that camera.Draw has placed. Uncovered points get no
        // normal; Edge returns before it would read one.
        _normals = Scratch<Vector3>.Take(camera.Width * camera.Height);
        Crew.For(camera.Height, y =>
        {
            for (int i = y * camera.Width; i < (y + 1) * camera.Width; i++)
                if (camera.Faces[i] >= 0) _normals[i] = Mix(i, y).Normal;
        });
    }

    public void Dispose()
    {
        _sun.Dispose();
        _sky.Dispose();
        Scratch<Vector3>.Return(_points);
        Scratch<Vector3>.Return(_normals);
    }

    /// <summary>One pixel (premultiplied RGBA): the average of its finer samples, over the shadow on the ground.</summary>
    public uint Develop(int x, int y)
    {
        var color = Vector3.Zero;
        // The zero normal fails the test in Paint (0 < 0.98), so the first visible sample works
        // out its own light, and later samples of this pixel may take it over.
        var light = new Lit(default, default, 0, 0);
        int covered = 0;
        for (int sub = 0; sub < Fine * Fine; sub++)
        {
            int fineX = x * Fine + sub % Fine, fineY = y * Fine + sub / Fine;
            if (!Shows(fineY * _camera.Width + fineX)) continue;
            color += Vector3.Clamp(Paint(fineX, fineY, ref light), Vector3.Zero, Vector3.One);
            covered++;
        }
        float solid = covered / (float)(Fine * Fine), alpha = solid;
        // Dividing by all samples, not just the covered ones, is what premultiplies the colour. If
        // half are covered and the ground shadow is 0.4, alpha becomes 0.5 + 0.4 * 0.5 = 0.7.
        color /= Fine * Fine;
        if (solid < 1 && _shade != Shade.None)
        {
            float shade = GroundShadow(x * Fine + 0.5f * Fine, y * Fine + 0.5f * Fine) * (1 - solid);
            color += GroundShade * shade;
            alpha += shade;
        }
        return Byte(color.X) | Byte(color.Y) << 8 | Byte(color.Z) << 16 | Byte(alpha) << 24;

        static uint Byte(float share) => (uint)(share * 255 + 0.5f);
    }

    /// <summary>Whether the face at this point belongs to the picture; those that don't may still hide others and throw shadows.</summary>
    bool Shows(int point) => _camera.Faces[point] >= _firstFace;

    Vector3 Paint(int x, int y, ref Lit light)
    {
        int i = y * _camera.Width + x;
        var (place, normal, paint, surface) = Mix(i, y);
        var material = _model.Surfaces[surface];
        var albedo = material.Color * material.Paint(paint.X, paint.Y, surface * 0.37f % 11);
        float drift = Noise.Value(place.X * 2.3f + 40, place.Y * 2.3f + 40, place.Z * 2.3f) - 0.5f; // uneven, like paint mixed by hand
        albedo *= new Vector3(1 + 0.10f * drift, 1 + 0.04f * drift, 1 - 0.06f * drift);

        // Light looks into many shadow maps, so it is asked again only beyond 0.02 units (0.0004
        // is the square) or about 11 degrees between the normals.
        if (Vector3.DistanceSquared(light.Place, place) > 0.0004f || Vector3.Dot(light.Normal, normal) < 0.98f)
            light = Light(place, normal, x, y, material.Soft);
        var (_, _, sky, sun) = light;
        // Light thrown back from the ground: none for a face looking up, half for a wall, all for
        // one looking down. Its strength grows from 0.35 at z = 0 to 1 at about z = 0.41.
        float floor = Math.Clamp(0.35f + place.Z * 1.6f, 0, 1) * (0.5f - 0.5f * normal.Z);
        var ambient = SkyColor * sky + BounceColor * floor;
        ambient += albedo * (0.22f * (1 - sky)); // corners stay colourful instead of turning grey
        var color = albedo * (ambient + SunColor * sun);

        if (material.Shine > 0)
        {
            // Negative values must be cut to 0 before the powers: both exponents are even, so
            // faces turned away would shine too.
            float mirror = Vector3.Dot(normal, Vector3.Normalize(Sun + Studio.Toward));
            color += new Vector3(1, 0.97f, 0.88f)
                * (material.Shine * (MathF.Pow(Math.Max(0, mirror), 38) + 0.25f * MathF.Pow(Math.Max(0, mirror), 6)));
        }
        color = Vector3.Lerp(color, material.Color, material.Glow);
        return color * Edge(i, x, y, material.Soft);
    }

    /// <summary>How much sky and sun reach a place.</summary>
    Lit Light(Vector3 place, Vector3 normal, int x, int y, float soft)
    {
        float facingSun = Vector3.Dot(normal, Sun);
        // Softness lets sunlight wrap around: with soft at 1, a dot product of -0.2 becomes -0.2 *
        // 0.65 + 0.35 = 0.22.
        facingSun = Math.Max(0, facingSun * (1 - 0.35f * soft) + 0.35f * soft);
        // Both places are lifted off the surface along its normal, or the surface would shade
        // itself in the coarse maps.
        return new(place, normal, _sky.Reaches(place + normal * 0.022f, normal, soft, x, y),
            facingSun > 0 ? facingSun * SunShare(place + normal * 0.012f, 0.022f + 0.05f * soft) : 0);
    }

    /// <summary>The share of the sun's disc seen from a place; blur widens the shadow's edge.</summary>
    float SunShare(Vector3 place, float blur) =>
        _sun.Sees(place, 0.008f + blur * 0.4f, SunDisc, blur * _sun.Width / (2 * _reach)) / (float)SunDisc.Length;

    float GroundShadow(float x, float y)
    {
        // Undoes the camera's projection for the ground: sum is X + Y and difference is Y - X, so
        // 3 and 1 lead back to (1, 2).
        float sum = (x - _camera.Origin.X) / _scale / Studio.CellX, difference = (y - _camera.Origin.Y) / _scale / Studio.CellY;
        var place = new Vector3((sum - difference) / 2, (sum + difference) / 2, 0.004f);
        // Fades the shadow out towards the border of the picture, which would otherwise cut it off
        // in a hard line.
        float rim = MathF.Min(MathF.Min(x, _camera.Width - x), MathF.Min(y, _camera.Height - y)) / (0.10f * _scale);
        return (0.38f * (1 - SunShare(place, 0.05f)) + 0.52f * Math.Max(0, 0.88f - _sky.Reaches(place, (int)x, (int)y))) * Math.Min(1, rim);
    }

    /// <summary>Painted edges: light on outer edges, dark in creases, a coloured line around the silhouette.</summary>
    float Edge(int i, int x, int y, float soft)
    {
        const int reach = 2;
        // Must come first: so close to the border, the neighbours would lie outside the arrays or
        // in another row.
        if (x < reach || y < reach || x >= _camera.Width - reach || y >= _camera.Height - reach) return 0.7f;
        int left = i - reach, right = i + reach, up = i - reach * _camera.Width, down = i + reach * _camera.Width;
        int[] faces = _camera.Faces;
        if (faces[left] < 0 || faces[right] < 0 || faces[up] < 0 || faces[down] < 0) return 0.60f + 0.40f * soft * soft;

        float here = _camera.DepthAt(i), step = 0.10f;
        float nearest = MathF.Max(MathF.Max(_camera.DepthAt(left), _camera.DepthAt(right)),
            MathF.Max(_camera.DepthAt(up), _camera.DepthAt(down)));
        // A greater depth is nearer, so only the farther side of a step darkens.
        if (nearest - here > step) return 0.78f + 0.22f * soft * soft;

        var across = _normals[right] - _normals[left];
        var along = _normals[down] - _normals[up];
        // Positive on outer edges, negative in creases. With a wall facing -x on the left and one
        // facing +y on the right, bend is 2; 0.32 is clamped to 0.26, and a hard material gets
        // 1.26 times as bright.
        float bend = across.X + across.Y + (along.Y - along.X) * 0.6f - along.Z * 0.9f;
        return 1 + Math.Clamp(bend * 0.16f, -0.20f, 0.26f) * (1 - soft);
    }

    (Vector3 Place, Vector3 Normal, Vector2 Paint, int Surface) Mix(int i, int y)
    {
        // The point must have a face, as -1 would fail here; the constructor and Develop both test
        // that first.
        var face = _model.Faces[_camera.Faces[i]];
        Vector3 a = _points[face.A], b = _points[face.B], c = _points[face.C];
        float px = i - y * _camera.Width + 0.5f - a.X, py = y + 0.5f - a.Y;
        float area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
        // Each share is the part of the triangle's area on the screen that lies opposite its
        // corner: at corner b they are 0, 1 and 0.
        float shareB = (px * (c.Y - a.Y) - py * (c.X - a.X)) / area, shareC = (py * (b.X - a.X) - px * (b.Y - a.Y)) / area,
            shareA = 1 - shareB - shareC;
        Corner first = _model.Corners[face.A], second = _model.Corners[face.B], third = _model.Corners[face.C];
        return (first.Position * shareA + second.Position * shareB + third.Position * shareC,
            Vector3.Normalize(first.Normal * shareA + second.Normal * shareB + third.Normal * shareC),
            first.Paint * shareA + second.Paint * shareB + third.Paint * shareC, face.Surface);
    }
}
