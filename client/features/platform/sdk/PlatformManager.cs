namespace Town;

/// <summary>Knows the platform that the game runs on.</summary>
public sealed class PlatformManager
{
    public static PlatformManager Instance => field ??= new();

    /// <summary>What plays the world outside. A real service takes its place in this line.</summary>
    public static IPlatform Outside { get; set; } = new Sandbox();

    public PlatformSDK PlatformSDK { get; set; } = new AndroidVexaPlatformSDK();
}
