namespace Town;

/// <summary>Fades everything below a node together.</summary>
public sealed class AlphaControl : Component
{
    const float TIME = 0.5f;

    AlphaGroup Group => Node.GetOrAdd<AlphaGroup>();

    public static AlphaControl Get(Node node) => node.GetOrAdd<AlphaControl>();

    public static AlphaControl Get(Component component) => Get(component.Node);

    /// <summary>Sets the opacity at once. A fade under way stops without calling back.</summary>
    public AlphaControl SetAlpha(float alpha)
    {
        Tweens.Kill(this);
        Apply(alpha);
        return this;
    }

    public void FadeIn(float time = TIME, Action? callback = null, float delay = 0) =>
        Fade(0, 1, time, delay).OnComplete(() => callback?.Invoke());

    public void FadeOut(float time = TIME, Action? callback = null, float delay = 0) =>
        Fade(1, 0, time, delay).OnComplete(() => callback?.Invoke());

    /// <summary>Fades in. The task also ends if something stops the fade.</summary>
    [ForScripts] public Task FadeInAsync(float time = TIME) => Fade(0, 1, time, 0).Task;

    [ForScripts] public Task FadeOutAsync(float time = TIME) => Fade(1, 0, time, 0).Task;

    Tween Fade(float from, float to, float time, float delay)
    {
        SetAlpha(from);
        return Tweens.Value(this, time, () => from, Apply, to).SetDelay(delay);
    }

    void Apply(float alpha)
    {
        Group.Alpha = alpha;
        foreach (var sprite in Node.All<SpriteRenderer>(inactiveToo: true)) sprite.Color = sprite.Color with { A = alpha };
    }
}
