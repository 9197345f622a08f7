namespace Town;

/// <summary>Gives a node's taps to whoever sets its callbacks.</summary>
public sealed class EventListener : Component, IClick
{
    public delegate void VoidDelegate(Node go);

    public VoidDelegate? onClick;

    public static EventListener Get(Node go) => go.GetOrAdd<EventListener>();

    /// <summary>Whether a running story lets a tap on this node pass it by.</summary>
    public static bool CheckStoryDeter(Node obj) => true;

    public void OnClick(PointerEvent it) => onClick?.Invoke(Node);
}
