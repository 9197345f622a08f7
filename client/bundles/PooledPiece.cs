namespace Town;

/// <summary>A model or an effect from a pool that is attached to something on the map for as long as it is wanted.</summary>
public sealed class PooledPiece
{
    Node? _piece;

    /// <summary>The name of the piece that is attached now. It stays until the next one has been loaded.</summary>
    string _standing = "";

    /// <summary>The name of the piece that was asked for last; empty for none.</summary>
    public string Name { get; private set; } = "";

    /// <summary>The piece that was asked for last; null while it is being loaded.</summary>
    public Node? Piece => _standing == Name ? _piece.OrNull() : null;

    /// <param name="name">Empty for none. Nothing happens if this piece is already there or being loaded.</param>
    /// <param name="parent">Called when the piece has been loaded. Without a parent it goes back to its pool.</param>
    /// <param name="ready">Called once the piece is in its place, to set its drawing order.</param>
    public void Show(string name, Func<Node?> parent, Action<Node>? ready = null)
    {
        if (name == Name) return;
        if (name == "")
        {
            Hide();
            return;
        }
        Name = name;
        ObjectPoolManager.Instance.GetObject(name, name, piece =>
        {
            if (piece is null) return;
            if (name != Name || Piece is not null || parent().OrNull() is not { } place)
            {
                ObjectPoolManager.Instance.ReturnObject(name, name, piece);
                if (name == Name && Piece is null) Name = _standing; // the next call may find a parent
                return;
            }
            Return();
            _piece = piece;
            _standing = name;
            piece.SetParent(place, keepPlace: false);
            piece.ResetPlace();
            Layers.SetDeep(piece, Layers.MapUnit);
            ready?.Invoke(piece);
        });
    }

    public void Hide()
    {
        Return();
        Name = "";
    }

    void Return()
    {
        if (_piece.Exists()) ObjectPoolManager.Instance.ReturnObject(_standing, _standing, _piece);
        _piece = null;
        _standing = "";
    }
}
