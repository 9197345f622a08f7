namespace Town;

/// <summary>An effect that goes with something for as long as it is wanted.</summary>
public sealed class PooledEffect
{
    string _name = "";
    Node? _piece;

    /// <param name="name">Empty for none. Nothing happens when it is there or on its way.</param>
    /// <param name="parent">Asked on its arrival; none sends it back.</param>
    /// <param name="ready">Gives it its order once it hangs in its place.</param>
    public void Show(string name, Func<Node?> parent, Action<Node>? ready = null)
    {
        if (name == _name) return;
        Hide();
        _name = name;
        if (name != "") ObjectPoolManager.Instance.GetObject(name, name, piece =>
        {
            if (piece is null) return;
            if (name != _name || _piece.Exists() || parent().OrNull() is not { } place)
            {
                ObjectPoolManager.Instance.ReturnObject(name, name, piece);
                if (name == _name && !_piece.Exists()) _name = ""; // whoever asks again may have a place by then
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
        if (_piece.Exists()) ObjectPoolManager.Instance.ReturnObject(_name, _name, _piece);
        (_piece, _name) = (null, "");
    }
}
