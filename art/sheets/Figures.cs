namespace Town.Art;

/// <summary>A clip of pictures: a pose seen from one side.</summary>
/// <param name="Turn">Degrees: 0 looks to the lower right of the screen, 90 to the lower left.</param>
/// <param name="Call">What the clip calls when it ends.</param>
public sealed record Strip(string Name, string Pose, float Turn, int Frames, float Seconds, bool Loops = true, string Call = "")
{
    public IEnumerable<string> Pictures => Enumerable.Range(0, Frames).Select(i => $"{Name}_{i}");
}

/// <summary>The clips of each kind of figure, with the names by which the game's state machines ask for them.</summary>
public static class Figures
{
    // Those who walk look along the cells; those who stand turn a little towards the viewer.
    static readonly (string Name, float Walking, float Standing)[] Sides = [("f", 0, 16), ("r", 90, 74), ("l", -90, -80), ("b", 180, 170)];

    static readonly Dictionary<string, Strip[]> All = new()
    {
        ["person"] = People(),
        ["worker"] = [.. People(), .. Work()],
        ["flier"] = [.. Seen("await", 6, 0.6f, Sides), .. Seen("walk", 6, 0.5f, Sides)],
        ["animal"] =
        [
            new("idle_right", "idle", -14, 4, 1.6f), new("idle_left", "idle", 104, 4, 1.6f), new("eat_right", "eat", -14, 6, 1.5f),
            new("eat_left", "eat", 104, 6, 1.5f), new("walk_right_front", "walk", 0, 6, 0.7f), new("walk_left_front", "walk", 90, 6, 0.7f),
            new("walk_right_back", "walk", -90, 6, 0.7f), new("walk_left_back", "walk", 180, 6, 0.7f),
        ],
    };

    public static IReadOnlyList<Strip> Of(string kind) =>
        All.TryGetValue(kind, out var strips)
            ? strips
            : throw new RecipeException($"there is no figure \"{kind}\"; choose one of {string.Join(", ", All.Keys)}");

    /// <summary>Where a figure stands in its cells: people fill one, animals two by two.</summary>
    public static float Middle(string kind) => kind == "animal" ? 0.5f : 0.25f;

    static Strip[] People() =>
    [
        .. Seen("none", 1, 0.5f, Sides), .. Seen("await", 4, 2.2f, Sides, "OnAwaitEnd"), .. Seen("idle", 8, 2.4f, Sides[..2], "OnIdleEnd"),
        .. Seen("talk", 4, 0.9f, Sides), .. Seen("walk", 8, 0.6f, Sides),
    ];

    /// <summary>Clips of work. Workers face what they work on, so two sides are enough.</summary>
    static Strip[] Work()
    {
        var front = Sides[..2];
        return
        [
            .. Seen("mine1", 6, 0.9f, front), .. Seen("mine2", 6, 0.9f, front), .. Seen("mine3", 6, 0.9f, front),
            .. Seen("mine4_start", 3, 0.8f, front), .. Seen("mine4_loop", 4, 0.6f, front), .. Seen("mine4_end", 3, 0.6f, front),
            .. Seen("mine5", 5, 0.9f, front),
        ];
    }

    static IEnumerable<Strip> Seen(string pose, int frames, float seconds, (string Name, float Walking, float Standing)[] sides,
            string call = "") =>
        sides.Select(side =>
            new Strip($"actor_base_{pose}_{side.Name}", pose, pose == "walk" ? side.Walking : side.Standing, frames, seconds, Call: call));
}
