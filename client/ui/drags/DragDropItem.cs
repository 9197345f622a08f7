namespace Town;

/// <summary>An icon that the player drags out of its window. Let go, it returns to its place at once;
/// what it does on the way is up to its subclass.</summary>
public class DragDropItem : Component, IBeginDrag, IDrag, IEndDrag
{
    /// <summary>Closing one of these takes the icon out of the player's hand, as does leaving the main menu.</summary>
    static readonly LayoutType[] Owners = [LayoutType.CropsPlantView, LayoutType.CropsHarvestView, LayoutType.StarStoneView,
        LayoutType.ResearchCenterView, LayoutType.UnionBuildView, LayoutType.WhirlPoolView, LayoutType.GuildMineBossHuntingView,
        LayoutType.ChestCertainView];

    /// <summary>Whether the last drag is over.</summary>
    [NonSerialized] public bool is_end;

    /// <summary>Where it jumps back to.</summary>
    [NonSerialized] public Vector3 position_cache;

    /// <summary>Whether a story keeps it from being dragged because it points elsewhere.</summary>
    protected virtual bool IsHeldBack => EventListener.IsHeldBack(Node);

    public virtual void OnBeginDrag(PointerEvent it)
    {
        is_end = false;
        // While it is dragged it lies above its window, and no list clips it.
        Node.GetOrAdd<Canvas>().Order = GUIManager.Instance.GetCurMaxDepth() + 1;
    }

    public virtual void OnDrag(PointerEvent it)
    {
        if (!is_end) Node.LocalPosition += new Vector3(it.Movement * CanvasScalerEx.scalingRatio, 0);
    }

    /// <param name="it">Null when its window closes in the middle of a drag.</param>
    public virtual void OnEndDrag(PointerEvent? it)
    {
        is_end = true;
        Node.Get<Canvas>().DestroyNow();
        Node.LocalPosition = position_cache;
    }

    /// <summary>Whether the finger is over this place or something in it, other than the dragged icon itself.</summary>
    protected bool IsOver(PointerEvent? it, Node? place) =>
        it is not null && place is not null
        && PointerEvents.HitAll(it.Position).Exists(hit => hit == place || (hit != Node && hit.IsBelow(place)));

    protected override void OnStarted() => position_cache = Node.LocalPosition;

    protected override void OnEnabled() => EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_HIDE, OnUIHide);

    protected override void OnDisabled() => EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_HIDE, OnUIHide);

    void OnUIHide(object?[] param)
    {
        if (!is_end && IsOf(param, Node, Owners)) OnEndDrag(null);
    }

    /// <summary>Whether the window that has just closed holds this node and is one of these or the main menu.</summary>
    internal static bool IsOf(object?[] param, Node node, LayoutType[] types) =>
        param is [LayoutData { LayoutIntance: { } window } closed, ..] && node.IsBelow(window.Node)
        && (types.Contains(closed.layout_type) || closed.layout_type == GUIManager.Instance.MainMenuType);
}

/// <summary>The parent of icons while they are dragged out of their window.</summary>
public sealed class DragDropRoot : Component
{
    public static Node? root;

    protected override void OnEnabled() => root = Node;

    protected override void OnDisabled()
    {
        if (root == Node) root = null;
    }
}
