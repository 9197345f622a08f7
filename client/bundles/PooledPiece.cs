namespace Town;

/// <summary>A model or an effect that hangs in something on the map for as long as it is wanted.</summary>
public sealed class PooledPiece
{
    Node? _piece;

    /// <summary>Whose piece hangs there now: the last one stays until the next has come.</summary>
    string _standing = "";

    /// <summary>What was asked for last; empty for nothing.</summary>
    public string Name { get; private set; } = "";

    /// <summary>Null while it is on its way.</summary>
    public Node? Piece => _standing == Name ? _piece.OrNull() : null;

    /// <param name="name">Empty for none. Nothing happens when it is there or on its way.</param>
    /// <param name="parent">Asked on its arrival; none sends it back.</param>
    /// <param name="ready">Gives it its order once it hangs in its place.</param>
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
                if (name == Name && Piece is null) Name = _standing; // whoever asks again may have a place by then
                return;
            }
            Return();
            (_piece, _standing) = (piece, name);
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
        (_piece, _standing) = (null, "");
    }
}
