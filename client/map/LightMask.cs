namespace Town;

/// <summary>Darkens the map and lets lights through.</summary>
public sealed class LightMask : Component
{
    public float bgBrightness = 0.5f, maxBrightness = 1;

    /// <summary>Null where the scene has none.</summary>
    public static LightMask? instance { get; private set; }

    public void SetBgBrightness(float brightness) => bgBrightness = brightness;

    public void SetMaxBrightness(float brightness) => maxBrightness = brightness;

    public void CheckActive() { }

    protected override void OnCreated() => instance = this;

    protected override void OnDestroyed() => instance = null;
}
