namespace Town;

/// <summary>Handles an effect of several particle systems as one.</summary>
public sealed class ParticleParentHelper : Component
{
    /// <summary>All particle systems of this node and those below it, unless the template names some.</summary>
    public Particles[]? particles;

    Particles[] All => particles is { Length: > 0 } known ? known : particles = [.. Node.All<Particles>(inactiveToo: true)];

    /// <summary>Makes the effect visible, and takes it back to its beginning without playing it.</summary>
    public void Init()
    {
        Node.SetActive(true);
        foreach (var one in All) one.Rewind();
    }

    public void Play()
    {
        foreach (var one in All) one.Play();
    }

    /// <summary>Ends the effect. Particles that are already there run out.</summary>
    [ForScripts] public void Stop()
    {
        foreach (var one in All) one.Stop();
    }

    public void Restart()
    {
        Init();
        Play();
    }

    /// <summary>Sets the drawing order. Each system keeps its own offset, and its trail follows it.</summary>
    public void MatchSorting(int order)
    {
        foreach (var one in All.Where(static one => one.Exists()))
        {
            one.Order = order + (one.Get<RenderOrderOffset>()?.Offset ?? 0);
            one.Get<TrailRenderer>()?.Order = one.Order;
        }
    }

    public void SetRateOverTimeMultiplier(float multiplier)
    {
        foreach (var one in All) one.RateFactor = multiplier;
    }

    public void SetMaxParticles(int count)
    {
        foreach (var one in All) one.Most = count;
    }

    /// <summary>Fades the effect. The callback comes once, even if there is nothing to fade.</summary>
    public void DOFade(float start, float end, float time, Action? callback)
    {
        var fading = Tweens.Sequence();
        foreach (var one in All)
            switch (one.OrNull()?.Material)
            {
                case { Shader: Particles.AdditiveShader } light:
                    var tint = light.GetColor("_TintColor");
                    SetAlpha(start);
                    fading.Insert(0, Tweens.Value(light, time, () => start, SetAlpha, end));
                    void SetAlpha(float alpha) => light.SetColor("_TintColor", tint with { A = alpha });
                    break;
                case { Shader: Particles.SmokeShader } smoke:
                    smoke.SetFloat("_Opaciy", start);
                    fading.Insert(0, smoke.Float("_Opaciy", end, time));
                    break;
            }
        if (callback is not null) fading.OnEnd(callback);
    }

    protected override void OnCreated() => Init();
}

/// <summary>Returns an effect to its pool when none of its particles are left, each time that it is taken out.</summary>
public sealed class ParticleAutoRecycle : Component
{
    /// <summary>The pool from which it was taken. If one of them is missing, the effect stays where it is.</summary>
    public string bundle_name = "", asset_name = "";

    List<Particles>? _particles;

    public bool isFinished => _particles is null;

    // What is below becomes active only after this.
    protected override void OnEnabled() => _particles = Node.All<Particles>(inactiveToo: true);

    protected override void Update()
    {
        if (_particles is null || !_particles.TrueForAll(static one => one.IsStopped)) return;
        _particles = null;
        if (bundle_name != "" && asset_name != "") ObjectPoolManager.Instance.ReturnObject(bundle_name, asset_name, Node);
    }
}
