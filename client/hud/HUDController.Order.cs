namespace Town;

// Which label lies in front of which: the same order as that of their objects.
public sealed partial class HUDController
{
    const float ORDER_INTERVAL = 0.3f;

    readonly Dictionary<Node, TargetInfo> _dictTarget = [];
    float _lastUpdateTime;
    bool _refreshOrderNow;

    sealed class TargetInfo(BaseGameObject gameObj)
    {
        public readonly BaseGameObject gameObj = gameObj;

        /// <summary>The object's drawing order at the last look; -1 before the first.</summary>
        public int order = -1;
    }

    /// <summary>Keeps a piece in the drawing order of its object from now on. Only for those that hang directly below this node.</summary>
    public void SetHudTarget(Node? hud, BaseGameObject? target)
    {
        if (!hud.Exists() || !target.Exists() || hud.Parent != Node) return;
        _dictTarget[hud] = new(target);
        _refreshOrderNow = true;
    }

    /// <summary>The object over which a piece hangs.</summary>
    public BaseGameObject? OwnerOf(Node hud) => _dictTarget.GetValueOrDefault(hud)?.gameObj.OrNull();

    protected override void LateUpdate() => _UpdateHudOrder(force: false);

    void _UpdateHudOrder(bool force)
    {
        if (!force && !_refreshOrderNow && TimeManager.time - _lastUpdateTime < ORDER_INTERVAL) return;
        _lastUpdateTime = TimeManager.time;
        _refreshOrderNow = false;
        foreach (var (hud, _) in _dictTarget.Where(pair => !pair.Key.Exists() || pair.Key.Parent != Node
                || !pair.Value.gameObj.Exists()).ToArray())
            _dictTarget.Remove(hud);
        bool hasChanged = force;
        foreach (var target in _dictTarget.Values)
        {
            hasChanged |= target.order != target.gameObj.render_order;
            target.order = target.gameObj.render_order;
        }
        if (!hasChanged) return;
        Node[] sorted = [.. Node.Children.OrderBy(KeyOf)];
        for (int i = 0; i < sorted.Length; i++)
            if (Node.Children[i] != sorted[i]) sorted[i].SiblingIndex = i;
    }

    /// <summary>The order from back to front: things that float, the highest first;
    /// pieces without an object; labels of objects; prices.</summary>
    (int, int) KeyOf(Node child)
    {
        if (_dictTarget.TryGetValue(child, out var target)) return (2, target.order);
        if (child == CostPanel || child == FrontPanel) return (3, 0);
        return child.Get<hud_base>() is { followType: hud_base.HudFollowType.ByWorldPos } floating
            ? (0, -(int)(floating.worldPos.Y * 10 + 1000))
            : (1, 0);
    }
}
