namespace Town;

/// <summary>Lets bars run up to their new value: sliders, and pictures that fill up. While it is hidden nothing reaches them.</summary>
public sealed class MeshRendererSlider : Component
{
    /// <summary>Seconds, however far a bar has to go.</summary>
    public float duration = 0.6f;

    public void InitProgress() => Show(0);

    /// <summary>A bar only ever runs up; down it goes at once.</summary>
    public void ChangeProgress(float schedule, bool isTween = true)
    {
        if (!Node.Active) return;
        if (isTween && schedule <= Progress) return;
        Tweens.Kill(this);
        if (isTween) Tweens.Value(this, duration, () => Progress, Show, schedule);
        else Show(schedule);
    }

    /// <summary>Brings its renderers above or below others.</summary>
    public void SetRendererSortingOrder(int order)
    {
        foreach (var renderer in Node.All<Renderer>(inactiveToo: true)) renderer.Order = order;
    }

    float Progress => Sliders.FirstOrDefault()?.Value ?? Fills.FirstOrDefault()?.FillAmount ?? 0;

    List<Slider> Sliders => Node.All<Slider>(inactiveToo: true);

    IEnumerable<Image> Fills => Node.All<Image>(inactiveToo: true).Where(static image => image.FillKind > ImageFill.Sliced);

    void Show(float progress)
    {
        foreach (var slider in Sliders) slider.Value = progress;
        foreach (var fill in Fills) fill.FillAmount = progress;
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
