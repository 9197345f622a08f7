namespace Town;

/// <summary>A piece of a window that counts goods: while it is seen it is filled anew when some come in, or run out.</summary>
public abstract class CountingPanel : ListeningComponent
{
    Action? _fill;

    /// <param name="fill">What has filled it, and will do so again.</param>
    protected void Follow(Action fill) => _fill = fill;

    protected override void OnEnabled() => Listen(EventConfig.BAG_INFO_UPDATE, () => _fill?.Invoke());

    protected override void OnDisabled() => StopListening();
}
