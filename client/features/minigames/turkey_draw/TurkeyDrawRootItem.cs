namespace Town;

/// <summary>Where a kite hangs, to be painted or to be looked at: in a window, or over the town.</summary>
public sealed class TurkeyDrawRootItem : Component
{
    /// <summary>Whether it shows kites as they were handed in, rather than unfinished ones.</summary>
    public bool initFromFinal = true;
    public bool canEdit;
    public float scaleMultiplier = 1;

    Color _curColor;
    PaintingItem? _obj;
    string _content = "", _last_id = "";

    /// <summary>Shows a painting. Even the same one is set again, as the player may have painted over it.</summary>
    public void SetData(string? tplId, string content)
    {
        if (moduleTpl.GetTurkeyDrawTpl(tplId) is not { } row) return;
        _content = content;
        if (row.resName == _last_id) InitPainting();
        else RefreshModel(row.resName);
    }

    void RefreshModel(string resName)
    {
        if (_obj.Exists())
        {
            _obj.Node.SetActive(false);
            ObjectPoolManager.Instance.ReturnObject(_last_id, _last_id, _obj.Node, is_ui: true);
        }
        _last_id = resName;
        _obj = null;
        ObjectPoolManager.Instance.GetObject(resName, resName, model =>
        {
            if (model is null) return;
            bool isWanted = this.Exists() && Node.Active && resName == _last_id && _obj is null;
            if (!isWanted || model.Get<PaintingItem>() is not { } painting)
            {
                ObjectPoolManager.Instance.ReturnObject(resName, resName, model, is_ui: true);
                if (_obj is null && resName == _last_id) _last_id = ""; // the next opening loads it again
                return;
            }
            _obj = painting;
            model.SetParent(Node, keepPlace: false);
            model.SetActive(true);
            model.SetLayerRec(Node.Layer);
            InitPainting();
        }, is_ui: true);
    }

    void InitPainting()
    {
        if (_obj is not { } painting) return;
        painting.Node.LocalScale = new(painting.modelScale * scaleMultiplier);
        painting.Node.LocalPosition = default;
        painting.curPaintColor = _curColor;
        painting.SetEditable(canEdit);
        if (_content == "") painting.Clear();
        else painting.Init(_content, initFromFinal);
    }

    public void UpdateCurColor(Color color)
    {
        _curColor = color;
        _obj?.curPaintColor = color;
    }

    public void UpdateSpriteColor(Image part) => _obj?.UpdateSpriteColor(part, _curColor);

    /// <returns>Whether there was anything to undo.</returns>
    public bool Undo() => _obj?.Undo() == true;

    public void ResetColor() => _obj?.Clear();

    public string GetData(bool isFinal) => _obj?.GetData(isFinal) ?? "";

    /// <summary>The unfinished painting, to be kept for next time; "" for a blank kite.</summary>
    public string Work => _obj is { IsBlank: false } ? GetData(false) : "";

    /// <summary>Whether the kite has loaded and can be painted.</summary>
    public bool IsThere => _obj.Exists();
}
