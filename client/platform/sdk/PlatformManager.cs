namespace Town;

/// <summary>Knows the platform that the game runs on.</summary>
public sealed class PlatformManager
{
    public static PlatformManager Instance => field ??= new();

    /// <summary>The world outside the game. To use a real service, name it here.</summary>
    public static IPlatform Outside { get; set; } = new Sandbox();

    public PlatformSDK PlatformSDK { get; set; } = new AndroidVexaPlatformSDK();
}
