/*
 * Cuts every triangle of an icosahedron into four from level to level: 12 points and 20 triangles
 * at level 0, 642 and 1280 at level 3. Build runs once and Of hands out the stored arrays
 * themselves, so callers must copy the points before reshaping them, as Blob and Stone do. A
 * detail outside 0 to 3 throws.
 */
using System.Numerics;

namespace Town.Art;

/// <summary>Icospheres: balls with a radius of 1, made of evenly spread triangles.</summary>
static class Ball
{
    static readonly (Vector3[] Points, (int, int, int)[] Triangles)[] Levels = Build();

    public static (Vector3[] Points, (int A, int B, int C)[] Triangles) Of(int detail) => Levels[detail];

    static (Vector3[], (int, int, int)[])[] Build()
    {
        float g = (1 + MathF.Sqrt(5)) / 2;
        List<Vector3> points =
        [
            new(-1, g, 0), new(1, g, 0), new(-1, -g, 0), new(1, -g, 0), new(0, -1, g), new(0, 1, g),
            new(0, -1, -g), new(0, 1, -g), new(g, 0, -1), new(g, 0, 1), new(-g, 0, -1), new(-g, 0, 1),
        ];
        (int, int, int)[] triangles =
        [
            (0, 11, 5), (0, 5, 1), (0, 1, 7), (0, 7, 10), (0, 10, 11), (1, 5, 9), (5, 11, 4), (11, 10, 2), (10, 7, 6), (7, 1, 8),
            (3, 9, 4), (3, 4, 2), (3, 2, 6), (3, 6, 8), (3, 8, 9), (4, 9, 5), (2, 4, 11), (6, 2, 10), (8, 6, 7), (9, 8, 1),
        ];
        var levels = new (Vector3[], (int, int, int)[])[4];
        for (int level = 0; level < levels.Length; level++)
        {
            // Points in the list lie off the sphere, so each level stores a normalized copy;
            // points are only added, which keeps older indices valid.
            levels[level] = ([.. points.Select(Vector3.Normalize)], triangles);
            var middles = new Dictionary<(int, int), int>();
            triangles = [.. triangles.SelectMany(t =>
            {
                int ab = Middle(t.Item1, t.Item2), bc = Middle(t.Item2, t.Item3), ca = Middle(t.Item3, t.Item1);
                return new[] { (t.Item1, ab, ca), (ab, t.Item2, bc), (ca, bc, t.Item3), (ab, bc, ca) };
            })];

            int Middle(int a, int b)
            {
                // Two triangles may name their common edge as (0, 11) and (11, 0); the sorted key
                // gives both the same middle.
                var key = (Math.Min(a, b), Math.Max(a, b));
                if (middles.TryGetValue(key, out int known)) return known;
                points.Add((Vector3.Normalize(points[a]) + Vector3.Normalize(points[b])) / 2);
                return middles[key] = points.Count - 1;
            }
        }
        return levels;
    }
}
