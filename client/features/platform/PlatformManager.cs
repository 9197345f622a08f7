namespace Town;

/// <summary>Knows the platform that the game runs on.</summary>
public sealed class PlatformManager
{
    public static PlatformManager Instance { get; } = new();

    public PlatformSDK PlatformSDK { get; set; } = new();
}
