namespace Town;

// How one block of fog looks: its clouds, and the objects beneath.
public partial class FogGridData
{
    const int LOOKS = 9;

    readonly string res_name = $"m_f_pfb{Luck.Dice().Next(LOOKS) + 1}", res_name_8 = $"m_f_pfb{Luck.Dice().Next(LOOKS) + 1}_8";
    int fog_type, sorting_order;
    FogGridComponent? fog_component;

    public bool IsOpening => fog_component.Exists() && fog_component.IsHiding;

    public int GetFogType() => fog_type;

    public void Init()
    {
        var node = new Node("FogObject", FogManager.Instance.GetFogRootObj())
        {
            LocalPosition = new(MapManager.Logic2WorldPos(x_ * Fog.BLOCK, y_ * Fog.BLOCK), 0)
        };
        fog_component = node.Add<FogGridComponent>();
        fog_component.fog_data = this;
    }

    public void Clear()
    {
        if (!fog_component.Exists()) return;
        fog_component.ReturnCloud(res_name);
        fog_component.Node.Destroy();
    }

    public void SetSortingOrder(int order) => sorting_order = order;

    /// <summary>Updates the clouds and objects of this block. It costs next to nothing if neither they nor the fog have changed.</summary>
    public void UpdateData(int type, bool needFadeItem)
    {
        bool isNew = type != fog_type;
        fog_type = type;
        fog_component.OrNull()?.UpdateRender(res_name, res_name_8, sorting_order, needFade: true);
        foreach (var data in registed_objs.ToArray())
            if (data.mBaseGameObject is { IsInHand: false } live) Show(live, needFadeItem, isNew || live.IsHideModel());
    }

    /// <param name="mustCome">Whether it was hidden until now. Otherwise its model isn't asked for a second time.</param>
    void Show(BaseGameObject live, bool needFade, bool mustCome)
    {
        // Thousands of objects come here. The setting is only read for bombs, as a script may have replaced the look-up.
        bool isBomb = live.IsBomb() && live.GetConfigID() == BagDataManager.BOMB_BUILD_ID;
        switch ((FogGridType)fog_type)
        {
            case FogGridType.Full:
                if (!isBomb) Hide(live);
                break;
            case FogGridType.Half when live.m_data.hide_transparent:
                Hide(live);
                break;
            case FogGridType.Half:
                if (!mustCome && (isBomb || live.RenderStyle == OBJ_RENDER_STYLE.TRANSPARENT || live.m_data.no_transparent)) break;
                live.SetModelName(live.m_data.GetResName(), shown =>
                {
                    shown.SetHideModel(false);
                    if (!isBomb) shown.SetRenderStyle(OBJ_RENDER_STYLE.TRANSPARENT, forceUpdate: needFade, needFade: needFade);
                });
                break;
            case FogGridType.None:
                if (!needFade && !mustCome && live.RenderStyle != OBJ_RENDER_STYLE.TRANSPARENT) break;
                live.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL);
                live.SetModelName(live.m_data.GetResName(), shown =>
                {
                    shown.SetHideModel(false);
                    if (needFade) shown.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL, forceUpdate: true);
                });
                break;
        }
    }

    static void Hide(BaseGameObject live)
    {
        if (!live.IsHideModel()) live.SetHideModel(true);
    }
}
