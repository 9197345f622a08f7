namespace Town;

/// <summary>Lets bars run up to their new value: sliders, and pictures and materials that fill up.
/// While it is hidden, new values are ignored.</summary>
public sealed class MeshRendererSlider : Component
{
    const string MOVE = "_move", TEXTURE = "_texture";

    /// <summary>Seconds, however far a bar has to go.</summary>
    public float duration = 0.6f;

    /// <summary>Bars that are filled by their materials. The arrays below say for each which value of
    /// the material means full, and whether and along which axis a wave moves instead.</summary>
    public MeshRenderer[] meshRenderers = [];
    public float[] maxValue = [];
    public bool[] isWave = [], xOffset = [];

    float _progress;

    public void InitProgress()
    {
        Tweens.Kill(this);
        Show(0);
    }

    /// <summary>Sets the bars to a value from 0 to 1. With <paramref name="isTween"/> they only run up:
    /// a lower value stops them where they are.</summary>
    public void ChangeProgress(float schedule, bool isTween = true)
    {
        if (!Node.Active) return;
        Tweens.Kill(this);
        if (!isTween) Show(schedule);
        else if (schedule > Progress) Tweens.Value(this, duration, () => Progress, Show, schedule).SetEase(Ease.Linear);
    }

    /// <summary>Brings its renderers above or below others.</summary>
    [ForScripts] public void SetRendererSortingOrder(int order)
    {
        foreach (var renderer in Node.All<Renderer>(inactiveToo: true)) renderer.Order = order;
    }

    float Progress => Sliders.FirstOrDefault()?.Value ?? Fills.FirstOrDefault()?.FillAmount ?? _progress;

    List<Slider> Sliders => Node.All<Slider>(inactiveToo: true);

    IEnumerable<Image> Fills => Node.All<Image>(inactiveToo: true).Where(static image => image.FillKind > ImageFill.Sliced);

    void Show(float progress)
    {
        _progress = progress;
        foreach (var slider in Sliders) slider.Value = progress;
        foreach (var fill in Fills) fill.FillAmount = progress;
        for (int i = 0; i < meshRenderers.Length; i++)
        {
            if (meshRenderers[i].Material is not { } material) continue;
            float value = progress * maxValue.ElementAtOrDefault(i);
            if (!isWave.ElementAtOrDefault(i)) material.SetFloat(MOVE, value);
            else if (xOffset.ElementAtOrDefault(i))
                material.SetTextureOffset(TEXTURE, material.GetTextureOffset(TEXTURE) with { X = value });
            else material.SetTextureOffset(TEXTURE, material.GetTextureOffset(TEXTURE) with { Y = value });
        }
    }
}

/// <summary>A bar that can be filled in several colours: its template lists them, <c>fills="bar-blue bar-green"</c>.</summary>
public sealed class MultiFillSlider : Component
{
    public Slider sld => field ??= Node.GetOrAdd<Slider>();

    /// <summary>0 to 1.</summary>
    public float value { get => sld.Value; set => sld.Value = value; }

    public void SetActiveFill(int index)
    {
        if (index < sld.Fills.Length && sld.Fill?.Get<Image>() is { } image) image.Sprite = sld.Fills[index];
    }
}
