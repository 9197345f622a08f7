namespace Town;

/// <summary>Knows the platform that the game runs on.</summary>
public sealed class PlatformManager
{
    public static PlatformManager Instance { get; } = new();

    public PlatformSDK PlatformSDK { get; } = new();
}

/// <summary>Everything the game asks of its platform.</summary>
public class PlatformSDK
{
    public virtual void Init() { }

    /// <param name="language">As the platform calls it, see <see cref="SettingManager.VexaLangType"/>.</param>
    public virtual void SDKChangeLanguage(string language) { }
}
