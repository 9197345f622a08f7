namespace Town.Art;

/// <summary>Colour grading, such as "evening": how the light of a picture colours the land and what stands on it.</summary>
/// <param name="Land">A colour matrix for the land, or null for its own colours; Things is the same for what stands on it.</param>
/// <param name="High">The sky above; Low is the sky at the horizon.</param>
/// <param name="Rim">The shine on the edge of the hills.</param>
/// <param name="IsStrip">Land that scrolls by without end: transparent where the sky is, and the right end goes on at the left one.</param>
sealed record Light(float[]? Land, float[]? Things, uint High, uint Low, uint Rim, bool IsDark = true, bool IsStrip = false)
{
    static readonly Dictionary<string, Light> All = new()
    {
        ["day"] = new(null, null, 0xFF6DB6EE, 0xFFE2F4FF, 0x70FFF6C8, IsDark: false),
        ["strip"] = new(null, null, 0, 0, 0x70FFF6C8, IsDark: false, IsStrip: true),
        ["evening"] = new(
            [0.80f, 0.14f, 0.02f, 0, 0.02f, 0.08f, 0.70f, 0.06f, 0, 0, 0.10f, 0.12f, 0.58f, 0, 0.07f, 0, 0, 0, 1, 0],
            [0.88f, 0.08f, 0.02f, 0, 0.03f, 0.06f, 0.74f, 0.04f, 0, 0, 0.08f, 0.08f, 0.70f, 0, 0.06f, 0, 0, 0, 1, 0],
            0xFF4A4AA4, 0xFFFFA878, 0x90FFC890),
        ["night"] = new(
            [0.28f, 0.08f, 0.04f, 0, 0.02f, 0.08f, 0.46f, 0.08f, 0, 0.03f, 0.08f, 0.24f, 0.52f, 0, 0.13f, 0, 0, 0, 1, 0],
            [0.52f, 0.02f, 0.02f, 0, 0.03f, 0.07f, 0.50f, 0.06f, 0, 0.03f, 0.06f, 0.20f, 0.58f, 0, 0.13f, 0, 0, 0, 1, 0],
            0xFF141A4E, 0xFF5B62BC, 0x808FB4F0),
        ["old"] = new( // brown, like an old photograph
            [0.40f, 0.44f, 0.10f, 0, 0.08f, 0.32f, 0.38f, 0.08f, 0, 0.05f, 0.22f, 0.27f, 0.06f, 0, 0.02f, 0, 0, 0, 1, 0],
            [0.40f, 0.44f, 0.10f, 0, 0.08f, 0.32f, 0.38f, 0.08f, 0, 0.05f, 0.22f, 0.27f, 0.06f, 0, 0.02f, 0, 0, 0, 1, 0],
            0xFFC9A878, 0xFFF2E2C0, 0x70FFF6D8, IsDark: false),
        ["indoors"] = new(
            [0.60f, 0.08f, 0.02f, 0, 0.03f, 0.08f, 0.46f, 0.04f, 0, 0.02f, 0.08f, 0.12f, 0.42f, 0, 0.06f, 0, 0, 0, 1, 0],
            [0.74f, 0.06f, 0.02f, 0, 0.03f, 0.06f, 0.62f, 0.04f, 0, 0.02f, 0.06f, 0.10f, 0.58f, 0, 0.05f, 0, 0, 0, 1, 0],
            0xFF2A1E38, 0xFF4A3450, 0),
    };

    public static Light Of(string name) =>
        All.TryGetValue(name, out var light)
            ? light
            : throw new FormatException($"there is no light \"{name}\"; there are {string.Join(", ", All.Keys)}");
}
