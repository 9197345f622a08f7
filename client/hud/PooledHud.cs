namespace Town;

/// <summary>
/// A piece of the interface that is shown from time to time. It comes from the pool when it is wanted, and goes back when it no longer is,
/// even while it is still on its way.
/// </summary>
public sealed class PooledHud(string asset, string bundle = "layout")
{
    Node? _piece;
    bool _wanted, _loading;

    /// <summary>Null while it isn't there.</summary>
    public Node? Piece => _piece.OrNull();

    /// <summary>Shows it over a map object until that is cleared, but over a building not before its fog has gone.
    /// Does nothing if it is there or on its way already.</summary>
    /// <param name="ready">Fills it once it hangs in its place.</param>
    /// <param name="keepsInSight">Whether it never leaves the screen at the top.</param>
    /// <param name="whileEditing">Whether it can be seen even while the labels of the map are hidden.</param>
    public void Show(BaseGameObject owner, Action<Node>? ready = null, bool keepsInSight = false, bool whileEditing = false)
    {
        owner.AddBubble(this);
        Show(hud => !owner.Exists() ? null : whileEditing ? hud.GuildPanel : hud.Node, piece =>
        {
            piece.GetOrAdd<StandsOver>().Follow(owner, keepsInSight);
            GUIManager.Instance.HUDController!.SetHudTarget(piece, owner);
            ready?.Invoke(piece);
            piece.Grow();
        });
    }

    /// <param name="parent">Called when it arrives; null sends it back.</param>
    public void Show(Func<HUDController, Node?> parent, Action<Node> ready)
    {
        _wanted = true;
        if (_loading || _piece.Exists()) return;
        _loading = true;
        ObjectPoolManager.Instance.GetObject(bundle, asset, piece =>
        {
            _loading = false;
            if (piece is null) return;
            if (!_wanted || GUIManager.Instance.HUDController is not { } hud || parent(hud).OrNull() is not { } place) Return(piece);
            else
            {
                _piece = piece;
                piece.SetParent(place, keepPlace: false);
                ready(piece);
            }
        }, is_ui: true);
    }

    public void Hide()
    {
        _wanted = false;
        if (_piece.Exists()) Return(_piece);
        _piece = null;
    }

    void Return(Node piece) => ObjectPoolManager.Instance.ReturnObject(bundle, asset, piece, is_ui: true);
}

/// <summary>Keeps a bubble over its object. It is placed in the late step of a frame, as it would tremble otherwise.</summary>
sealed class StandsOver : Component
{
    static readonly Vector3 FarOff = new(0, 100_000, 0);

    BaseGameObject? _owner;
    bool _keepsInSight, _isHeldBack;

    static StoryDataManager Stories => StoryDataManager.Instance;

    public void Follow(BaseGameObject owner, bool keepsInSight)
    {
        _owner = owner;
        _keepsInSight = keepsInSight;
        _isHeldBack = false;
        LateUpdate();
    }

    /// <summary>Makes it opaque again for its next use.</summary>
    protected override void OnDisabled() => Node.Get<AlphaGroup>()?.Alpha = 1;

    /// <summary>Whether the guide's finger points at something else behind it, which the tap should reach.</summary>
    bool IsPointedAtBehind(Vector3 foot)
    {
        const float SIDE = 90, FOOT = 30, HEAD = 140;
        if (GuideArrow.Target is not { } target || target == _owner) return false;
        var tip = GuideArrow.Instance!.Node.LocalPosition;
        return MathF.Abs(tip.X - foot.X) < SIDE && tip.Y > foot.Y - FOOT && tip.Y < foot.Y + HEAD;
    }

    /// <summary>Keeps a bubble that can be tapped out of sight when a story waits for a button, as only that answers.
    /// It stays away until the lesson is over: between two buttons it would only blink.</summary>
    void HoldBack() =>
        _isHeldBack = Stories.IsViewHeld && (_isHeldBack || Stories.IsButtonAwaited) && Node.Get<EventListener>() is not null;

    protected override void LateUpdate()
    {
        if (!_owner.Exists()) return;
        HoldBack();
        var place = _owner.m_data.IsUnderClouds() || (_owner is BuildGameObject && _owner.m_data.IsInFog())
            ? FarOff
            : _owner.GetUIPosition(adjust: _keepsInSight, is_base: false, adjust_pixel: 300, is_arrow: false);
        Node.LocalPosition = IsPointedAtBehind(place) || _isHeldBack ? FarOff : place;
        HUDController.FadeUnderCounters(Node);
    }
}
