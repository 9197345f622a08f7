namespace Town;

/// <summary>Counts down until a map object can be used. A tap takes it away.</summary>
public sealed class HudActiveTimeInfo : hud_base
{
    const string BUNDLE = "layout", ASSET = "hud_active_time_info";

    public Text lbl_desc;

    BaseGameObjectData? _target_obj;
    string _tipsDesc = "";

    /// <summary>Gets a countdown from the pool, or null while there is no interface.</summary>
    public static void Load(BaseGameObjectData data, Action<HudActiveTimeInfo?> callback)
    {
        Log.Info($"Load hud_active_time_info!!! for {data.resource_id}");
        ObjectPoolManager.Instance.GetObject(BUNDLE, ASSET, piece =>
        {
            if (piece is null || GUIManager.Instance.HUDController is not { } hud || piece.Get<HudActiveTimeInfo>() is not { } info)
            {
                if (piece is not null) ObjectPoolManager.Instance.ReturnObject(BUNDLE, ASSET, piece, is_ui: true);
                callback(null);
                return;
            }
            piece.SetParent(hud.Node, keepPlace: false);
            piece.ResetPlace();
            piece.SetActive(false);
            callback(info);
            if (piece.Parent == hud.Node) info.SetData(data); // else the object has gone meanwhile, and has given the countdown back
        }, is_ui: true);
    }

    public void SetData(BaseGameObjectData? target_obj)
    {
        if (target_obj is null || target_obj.IsActive())
        {
            End(target_obj);
            return;
        }
        _target_obj = target_obj;
        _tipsDesc = moduleTpl.GetMapItemActiveTpl((int)target_obj.type, $"{target_obj.resource_id}")?.tipsDesc ?? "";
        Node.SetActive(true);
        Node.OnTap(() => target_obj.mBaseGameObject?.RefreshActiveTimeHud());
        UpdatePosition(target_obj);
        Refresh();
    }

    protected override void Update() => Refresh();

    void Refresh()
    {
        if (_target_obj is not { } data) return;
        int remain = data.GetActiveTime() - Now;
        if (remain < 1) End(data);
        else lbl_desc.Value = UtilsFunc.I18n(_tipsDesc, UtilsFunc.FormatCooldownTime(remain, onlyDays: false));
    }

    /// <summary>Makes the object forget the countdown before another one gets it from the pool.</summary>
    void End(BaseGameObjectData? owner)
    {
        if (owner?.mBaseGameObject is { } live) live.ForgetActiveTimeHud(this);
        Hide();
    }

    public void Hide()
    {
        _target_obj = null;
        if (this.Exists() && Node.Parent == GUIManager.Instance.HUDController?.Node)
            ObjectPoolManager.Instance.ReturnObject(BUNDLE, ASSET, Node, is_ui: true);
    }
}
