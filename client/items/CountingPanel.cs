namespace Town;

/// <summary>A part of a window that counts the player's goods. While visible, it is filled again whenever the bag changes.</summary>
public abstract class CountingPanel : ListeningComponent
{
    Action? _fill;

    /// <param name="fill">Fills the panel. Called again after each change.</param>
    protected void Follow(Action fill) => _fill = fill;

    protected override void OnEnabled() => Listen(EventConfig.BAG_INFO_UPDATE, () => _fill?.Invoke());

    protected override void OnDisabled() => StopListening();
}
