namespace Town;

/// <summary>The badge over a decorated building while there is something new for one.</summary>
public sealed class HudDecorate : hud_base
{
    const string BUNDLE = "layout", ASSET = "hud_decorate";

    public Image rawIcon;

    public static void Load(BaseGameObjectData data, Action<HudDecorate> callback) =>
        ObjectPoolManager.Instance.GetObject(BUNDLE, ASSET, piece =>
        {
            if (piece is null) return;
            if (GUIManager.Instance.HUDController is not { } hud || data.mBaseGameObject is not { } live
                || piece.Get<HudDecorate>() is not { } badge)
            {
                ObjectPoolManager.Instance.ReturnObject(BUNDLE, ASSET, piece, is_ui: true);
                return;
            }
            piece.SetParent(hud.Node, keepPlace: false);
            piece.ResetPlace();
            badge.SetData(data);
            callback(badge);
            hud.SetHudTarget(piece, live);
        }, is_ui: true);

    public void SetData(BaseGameObjectData data)
    {
        Node.OnTap(() => data.mBaseGameObject?.OnClick());
        UpdatePosition(data);
        Node.SetActive(true);
        if (ZOZire.moduleTpl.GetMapBuildingParamTpl(data.resource_id)?.GetParam("hudIcon")?.Split('|') is [var bundle, var picture])
            rawIcon.SetTexture(bundle, picture);
    }

    public void Hide() => ObjectPoolManager.Instance.ReturnObject(BUNDLE, ASSET, Node, is_ui: true);
}
