/*
 * Gives a picture a material made from a shader, and feeds that shader its values. The base class
 * makes the material once, at creation, puts it on when enabled and takes it off when disabled.
 * Subclasses pass the shader's name and write to the shared Material property: DissolveEffect
 * moves one value over time, the other two set theirs at the start.
 */
namespace Town;

/// <summary>Gives a picture an effect while this component is enabled. Texts keep the material that they have.</summary>
public abstract class MaterialEffect(string shader) : Component
{
    protected Material? Material { get; private set; }

    /// <summary>
    /// Without a picture this is the graphic's own material, so subclasses write into that; with
    /// neither it is null.
    /// </summary>
    protected override void OnCreated() => Material = Get<Picture>() is null ? Get<Graphic>()?.Material : new(shader);

    protected override void OnEnabled() => Get<Picture>()?.Material = Material;

    /// <summary>
    /// Only the picture lets go; Material keeps its values for the next time it is enabled.
    /// </summary>
    protected override void OnDisabled() => Get<Picture>()?.Material = null;
}

/// <summary>Lets a picture burn away in flakes, and brings it back.</summary>
public sealed class DissolveEffect() : MaterialEffect("UI/Dissolve")
{
    public Texture? noiseTexture;
    public float edgeWidth = 0.2f, edgeColorOffset = 0.2f;
    public float dissolveTime = 1;

    /// <summary>0 if the picture is whole, 1 if it is gone.</summary>
    float dissolveProgress;
    /// <summary>
    /// End value of the animation under way, 0 or 1; its OnEnd clears it.
    /// </summary>
    float? _goal;

    public void Dissolve(bool showAnim, bool forceRestart = false) => Go(1, showAnim, forceRestart);

    public void Recover(bool showAnim, bool forceRestart = false) => Go(0, showAnim, forceRestart);

    protected override void OnCreated()
    {
        base.OnCreated();
        if (noiseTexture.Exists()) Material?.SetTexture("_NoiseTex", noiseTexture);
        Material?.SetFloat("_Edges", edgeWidth);
        Material?.SetFloat("_EdgeColorOffset", edgeColorOffset);
    }

    void Go(float to, bool showAnim, bool forceRestart)
    {
        // A repeated call towards the same end lets the animation run on, even with forceRestart.
        if (showAnim && _goal == to) return;
        Tweens.Kill(this);
        if (!showAnim)
        {
            Show(to);
            return;
        }
        // Dissolve restarts from 0, Recover from 1. Otherwise the present level is the start: a
        // Recover at 0.3 spends the full dissolveTime on that 0.3.
        if (forceRestart) Show(1 - to);
        _goal = to;
        Tweens.Value(this, dissolveTime, () => dissolveProgress, Show, to).OnEnd(() => _goal = null);
    }

    void Show(float progress)
    {
        dissolveProgress = progress;
        Material?.SetFloat("_Level", progress);
    }
}

/// <summary>Lets light run over a picture, again and again.</summary>
public sealed class SetFlowLightMaterial() : MaterialEffect("Custom/Flowlight")
{
    public float widthRate = 1, heightRate = 1, xOffsetRate, yOffsetRate;
    public Color flowLightCol = new(250 / 255f, 240 / 255f, 225 / 255f, 0);
    public float speed = 4, power = 0.35f, length = 0.01f, little = 0.0003f, large = 0.003f, maxUvX = 5, minUvX = -5;

    /// <summary>
    /// Copies the fields once, so later changes to them don't reach the material.
    /// </summary>
    protected override void OnStarted()
    {
        if (Material is not { } material) return;
        material.SetColor("_FlowlightColor", flowLightCol);
        foreach (var (name, value) in ((string, float)[])
                 [
                     ("_Lengthlitandlar", length), ("_LargeWidth", large), ("_LittleWidth", little), ("_Power", power),
                     ("_MoveSpeed", speed), ("_MaxUVx", maxUvX), ("_MinUVx", minUvX), ("_WidthRate", widthRate),
                     ("_HeightRate", heightRate), ("_XOffset", xOffsetRate), ("_YOffset", yOffsetRate)
                 ])
            material.SetFloat(name, value);
    }
}

/// <summary>Makes a picture shine like polished metal.</summary>
public sealed class SetMetallicMaterial() : MaterialEffect("Custom/UIMetallicMask")
{
    public float power = 1;

    protected override void OnStarted() => Material?.SetFloat("_Power", power);
}
