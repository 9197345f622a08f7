namespace Town;

/// <summary>Lets bars run up to their new value: sliders, pictures that fill up, and whatever has a material that fills. While it is hidden
/// nothing reaches them.</summary>
public sealed class MeshRendererSlider : Component
{
    const string MOVE = "_move", TEXTURE = "_texture";

    /// <summary>Seconds, however far a bar has to go.</summary>
    public float duration = 0.6f;

    /// <summary>Bars whose materials fill them. The arrays beside say for each what its material calls full,
    /// and whether a wave moves along one axis instead.</summary>
    public MeshRenderer[] meshRenderers = [];
    public float[] maxValue = [];
    public bool[] isWave = [], xOffset = [];

    float _progress;

    public void InitProgress()
    {
        Tweens.Kill(this);
        Show(0);
    }

    /// <summary>A bar only ever runs up; a lower value stops it where it is. Down it goes at once.</summary>
    public void ChangeProgress(float schedule, bool isTween = true)
    {
        if (!Node.Active) return;
        Tweens.Kill(this);
        if (!isTween) Show(schedule);
        else if (schedule > Progress) Tweens.Value(this, duration, () => Progress, Show, schedule);
    }

    /// <summary>Brings its renderers above or below others.</summary>
    public void SetRendererSortingOrder(int order)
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
