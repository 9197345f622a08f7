namespace Town;

/// <summary>An icon that the player drags out of its window. Let go, it is back at its place at once; what it did on the way is up to its kind.</summary>
public class DragDropItem : Component, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>The last drag is over.</summary>
    [NonSerialized] public bool is_end;

    /// <summary>Where it jumps back to.</summary>
    [NonSerialized] public Vector3 position_cache;

    public virtual void OnBeginDrag(PointerEvent it) => is_end = false;

    public virtual void OnDrag(PointerEvent it)
    {
        if (!is_end) Node.LocalPosition += new Vector3(it.Movement * (GUIManager.CanvasHeight / Screen.Height), 0);
    }

    /// <param name="it">Null when its window closes in the middle of a drag.</param>
    public virtual void OnEndDrag(PointerEvent? it)
    {
        is_end = true;
        Node.LocalPosition = position_cache;
    }

    protected override void OnStarted() => position_cache = Node.LocalPosition;
}

/// <summary>Where icons hang while they are dragged out of their window.</summary>
public sealed class DragDropRoot : Component
{
    public static Node? root;

    protected override void OnEnabled() => root = Node;

    protected override void OnDisabled()
    {
        if (root == Node) root = null;
    }
}
