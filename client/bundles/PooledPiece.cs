namespace Town;

/// <summary>A model or an effect that hangs in something on the map for as long as it is wanted.</summary>
public sealed class PooledPiece
{
    Node? _piece;

    /// <summary>What was asked for last; empty for nothing.</summary>
    public string Name { get; private set; } = "";

    /// <summary>Null while it is on its way.</summary>
    public Node? Piece => _piece.OrNull();

    /// <param name="name">Empty for none. Nothing happens when it is there or on its way.</param>
    /// <param name="parent">Asked on its arrival; none sends it back.</param>
    /// <param name="ready">Gives it its order once it hangs in its place.</param>
    public void Show(string name, Func<Node?> parent, Action<Node>? ready = null)
    {
        if (name == Name) return;
        Hide();
        Name = name;
        if (name != "") ObjectPoolManager.Instance.GetObject(name, name, piece =>
        {
            if (piece is null) return;
            if (name != Name || _piece.Exists() || parent().OrNull() is not { } place)
            {
                ObjectPoolManager.Instance.ReturnObject(name, name, piece);
                if (name == Name && !_piece.Exists()) Name = ""; // whoever asks again may have a place by then
                return;
            }
            _piece = piece;
            piece.SetParent(place, keepPlace: false);
            piece.ResetPlace();
            Layers.SetDeep(piece, Layers.MapUnit);
            ready?.Invoke(piece);
        });
    }

    public void Hide()
    {
        if (_piece.Exists()) ObjectPoolManager.Instance.ReturnObject(Name, Name, _piece);
        (_piece, Name) = (null, "");
    }
}
