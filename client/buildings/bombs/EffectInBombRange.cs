namespace Town;

/// <summary>The marker on an object that a bomb would hit: the larger the object, the larger the marker.</summary>
public sealed class EffectInBombRange : Component
{
    static readonly string[] MARKERS = ["20011", "20012", "20013"];

    bool _enabled, _loading;
    TplEffect? _tpl;
    Node? _go;

    /// <inheritdoc cref="Show"/>
    public static void ShowOn(Node go, string miniBombId = "") => go.GetOrAdd<EffectInBombRange>().Show(miniBombId);

    /// <param name="miniBombId">For the small bomb of a map, the id of that map; empty for all other bombs.</param>
    public void Show(string miniBombId)
    {
        _enabled = true;
        if (_loading || _go.Exists() || Get<BaseGameObject>() is not { m_data.type: OBJECT_TYPE.RESOURCE } owner) return;
        if (moduleTpl.GetMapResourceTpl(owner.GetConfigID()) is not { } row
                || owner.current_child_obj.OrNull()?.GetBelow<SpriteRenderer>() is not { } picture)
            return;
        if (moduleTpl.GetEffectTpl(MarkerFor(row.sizeX * row.sizeY, miniBombId)) is not { } effect) return;
        _tpl = effect;
        _loading = true;
        ObjectPoolManager.Instance.GetObject(effect.resName, effect.resName, marker => Arrive(marker, effect, row, picture));
    }

    static string MarkerFor(int cells, string miniBombId)
    {
        int size = cells < 5 ? 0 : cells < 17 ? 1 : 2;
        return miniBombId != "" && moduleTpl.GetMiniBombTpl(miniBombId) is { effectIds.Length: 3 } mini
            ? mini.effectIds[size]
            : MARKERS[size];
    }

    void Arrive(Node? marker, TplEffect effect, TplMapResource row, SpriteRenderer picture)
    {
        _loading = false;
        if (marker is null) return;
        if (!_enabled || !this.Exists())
        {
            ObjectPoolManager.Instance.ReturnObject(effect.resName, effect.resName, marker);
            return;
        }
        _go = marker;
        foreach (var renderer in marker.All<Renderer>(inactiveToo: true)) renderer.Order = picture.Order + 1;
        marker.SetParent(Node, keepPlace: false);
        marker.LocalPosition = new(MapManager.Logic2WorldPos(row.sizeX * 0.5f, row.sizeY * 0.5f), 0);
        marker.SetActive(false);
        marker.SetActive(true); // restarts its animation
    }

    /// <summary>Removes the marker in the next frame, unless it is shown again: a bomb that is moved often hits the same objects.</summary>
    public void Hide() => _enabled = false;

    protected override void Update()
    {
        if (!_enabled) Return();
    }

    protected override void OnDestroyed()
    {
        _enabled = false;
        Return();
    }

    void Return()
    {
        if (_go.Exists() && _tpl is { } effect) ObjectPoolManager.Instance.ReturnObject(effect.resName, effect.resName, _go);
        _go = null;
    }
}
