namespace Town;

/// <summary>Draws the eye to a picture: a glow swells around it and fades, or a band of light sweeps over it once.</summary>
public sealed class SetGlowMaterial() : MaterialEffect("UI/UIOutline")
{
    /// <summary>The band starts and ends beside the picture.</summary>
    const float BAND_START = -0.2f, BAND_END = 1.2f;

    public Color targetCol = Color.Parse("#FFE27A");
    public float targetRadius = 14;

    /// <summary>Seconds to swell, to stay and to fade.</summary>
    public float inTime = 0.6f, stayTime = 2, outTime = 0.6f;

    /// <summary>How much brighter the picture itself gets.</summary>
    public float multiplyPower = 1.15f;

    Tween? seq, seq_flow;
    float _glow;

    /// <summary>Swells, stays and fades. One that is under way goes on.</summary>
    public void PlayGlowAnimation()
    {
        if (seq is { IsAlive: true }) return;
        ResetGlow();
        seq = Tweens.Sequence(this).Append(Glow(1, inTime)).AppendPause(stayTime).Append(Glow(0, outTime));
    }

    public void PlayGlowIn() => Begin(Glow(1, inTime));

    public void PlayGlowOut() => Begin(Glow(0, outTime));

    public void ResetGlow()
    {
        seq?.Kill();
        Show(0);
    }

    /// <summary>A sweep that is under way goes on.</summary>
    public void PlayFlowAnimation(float flowTime)
    {
        if (seq_flow is { IsAlive: true }) return;
        Material?.SetFloat("_FlowLight", 1);
        seq_flow = Tweens.Value(this, flowTime, static () => BAND_START, place => Material?.SetFloat("_FlowLightXPos", place), BAND_END).OnEnd(ResetFlow);
    }

    public void ResetFlow() => Material?.SetFloat("_FlowLight", 0);

    void Begin(Tween glow)
    {
        seq?.Kill();
        seq = glow;
    }

    Tween Glow(float to, float time) => Tweens.Value(this, time, () => _glow, Show, to);

    void Show(float glow)
    {
        _glow = glow;
        if (Material is not { } material) return;
        material.SetFloat("_OutLine", glow > 0 ? 1 : 0);
        material.SetFloat("_Radius", glow * targetRadius);
        material.SetColor("_GlowColor", targetCol with { A = targetCol.A * glow });
        material.SetVector("_Multiplier", new(float.Lerp(1, multiplyPower, glow)));
    }
}
