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

    /// <summary>How far its rim reaches, and how bright it is: 0 to 1.</summary>
    float _reach, _glow;

    /// <summary>Lets the glow swell, stay and fade. One that is under way goes on.</summary>
    public void PlayGlowAnimation()
    {
        if (seq is { IsAlive: true }) return;
        ResetGlow();
        seq = Tweens.Sequence(this).Append(Reach(1, inTime)).Insert(0, Glow(1, inTime)).AppendPause(stayTime).Append(Reach(0, outTime))
            .Insert(inTime + stayTime, Glow(0, outTime));
    }

    [ForScripts] public void PlayGlowIn()
    {
        seq?.Kill();
        seq = Tweens.Sequence(this).Append(Reach(1, inTime)).Insert(0, Glow(1, inTime));
    }

    /// <summary>Fades the light, while the rim stays for a while.</summary>
    [ForScripts] public void PlayGlowOut()
    {
        seq?.Kill();
        seq = Tweens.Sequence(this).AppendPause(stayTime).Append(Reach(0, outTime)).Insert(0, Glow(0, outTime));
    }

    public void ResetGlow()
    {
        seq?.Kill();
        _reach = _glow = 0;
        Show();
    }

    /// <summary>Lets a band of light sweep over the picture. One that is under way goes on.</summary>
    public void PlayFlowAnimation(float flowTime)
    {
        if (seq_flow is { IsAlive: true }) return;
        Material?.SetFloat("_FlowLight", 1);
        seq_flow = Tweens.Value(this, flowTime, static () => BAND_START, x => Material?.SetFloat("_FlowLightXPos", x), BAND_END)
            .OnEnd(ResetFlow);
    }

    public void ResetFlow() => Material?.SetFloat("_FlowLight", 0);

    Tween Reach(float to, float time) => Tweens.Value(this, time, () => _reach, reach =>
    {
        _reach = reach;
        Show();
    }, to);

    Tween Glow(float to, float time) => Tweens.Value(this, time, () => _glow, glow =>
    {
        _glow = glow;
        Show();
    }, to);

    void Show()
    {
        if (Material is not { } material) return;
        material.SetFloat("_OutLine", _reach > 0 ? 1 : 0);
        material.SetFloat("_Radius", _reach * targetRadius);
        material.SetColor("_GlowColor", targetCol with { A = targetCol.A * _glow });
        material.SetVector("_Multiplier", new(float.Lerp(1, multiplyPower, _glow)));
    }
}
