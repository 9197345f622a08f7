namespace Town.Engine;

/// <summary>The size of the window's inside, in pixels. It may change at any time.</summary>
public static class Screen
{
    public static int Width { get; private set; } = 1920;
    public static int Height { get; private set; } = 1080;

    /// <summary>Distances in the code are in pixels of a screen 1080 high: times this, they are pixels of this one.</summary>
    public static float Scale => Height / 1080f;

    /// <summary>What no camera notch or round corner covers: x, y, width, height in pixels.</summary>
    public static (float X, float Y, float Width, float Height) SafeArea { get; private set; } = (0, 0, 1920, 1080);

    public static event Action? Changed;

    public static void Set(int width, int height, (float, float, float, float)? safe = null)
    {
        var area = safe ?? (0, 0, width, height);
        if (Width == width && Height == height && SafeArea == area) return;
        Width = width;
        Height = height;
        SafeArea = area;
        Changed?.Invoke();
    }
}
