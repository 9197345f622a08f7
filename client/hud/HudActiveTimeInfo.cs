namespace Town;

/// <summary>Counts down until an object can be used.</summary>
public sealed class HudActiveTimeInfo : Component
{
    public static void Load(BaseGameObjectData data, Action<HudActiveTimeInfo?> callback) => callback(null);

    public void Hide() { }
}
