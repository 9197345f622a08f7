namespace Town;

/// <summary>
/// A piece of the interface that hangs over a map object. It comes from the pool when it is first wanted and goes back when it is no
/// longer, also while it is still on its way.
/// </summary>
public sealed class PooledHud(string asset)
{
    const string BUNDLE = "layout";

    Node? _piece;
    bool _wanted, _loading;

    /// <summary>Null while it isn't there.</summary>
    public Node? Piece => _piece.OrNull();

    /// <summary>Nothing happens when it is there or on its way.</summary>
    /// <param name="ready">Fills it once it hangs in its place.</param>
    public void Show(BaseGameObject owner, Action<Node>? ready = null)
    {
        _wanted = true;
        if (_loading || _piece.Exists()) return;
        _loading = true;
        ObjectPoolManager.Instance.GetObject(BUNDLE, asset, piece => Arrive(piece, owner, ready), is_ui: true);
    }

    public void Hide()
    {
        _wanted = false;
        if (_piece.Exists()) ObjectPoolManager.Instance.ReturnObject(BUNDLE, asset, _piece, is_ui: true);
        _piece = null;
    }

    void Arrive(Node? piece, BaseGameObject owner, Action<Node>? ready)
    {
        _loading = false;
        if (piece is null) return;
        if (!_wanted || !owner.Exists() || GUIManager.Instance.HUDController.OrNull() is not { } hud)
        {
            ObjectPoolManager.Instance.ReturnObject(BUNDLE, asset, piece, is_ui: true);
            return;
        }
        _piece = piece;
        piece.SetParent(hud.Node, keepPlace: false);
        hud.SetHudTarget(piece, owner);
        ready?.Invoke(piece);
    }
}
