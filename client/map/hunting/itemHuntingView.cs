/*
 * Shows how much is left of a target that items are dropped on, and plays the effect of each hit.
 * Show opens the view, and SetData keeps the target, its hunt node and the place for effects.
 * After that each hunting event moves the bar, changes the number and plays an effect. The view
 * hides when an event reports the target dead or when the map no longer has its data.
 */
namespace Town;

/// <summary>Items are thrown at what stands in the middle until it goes.</summary>
public sealed class itemHuntingView : StuffsView
{
    const float DRAIN = 0.25f;

    public Node init_HP_pos, rt_HP;
    public ItemCostDragDropSurface surface;
    public Slider cur_HP;
    public Text lbl_Hp, lbl_desc;

    /// <summary>
    /// Taken once in SetData, so the effects still have their place when the target's object has
    /// gone.
    /// </summary>
    Vector3 hitPos;
    ObjHuntNode? objHunt;

    public static void Show(BaseGameObjectData data) => Open<itemHuntingView>(view => view.SetData(data));

    public override void OnShow()
    {
        base.OnShow();
        Listen(EventConfig.PLAYER_ITEMHUNTING_CHANGE, UpdateCurHP);
        Listen(EventConfig.MAP_INFO_UPDATE, _ =>
        {
            if (m_building_data is { } target && MapManager.Instance.GetGameObjectData(target.id) is null) Hide(); // it has gone by itself
        });
    }

    public void SetData(BaseGameObjectData data)
    {
        m_building_data = data;
        var live = data.mBaseGameObject;
        objHunt = live?.Node.GetBelow<ObjHuntNode>();
        hitPos = objHunt?.Node.Position ?? live?.GetBaseWorldPos() ?? default;
        lbl_title.Value = UtilsFunc.I18n(Building?.name ?? "");
        lbl_desc.Value = UtilsFunc.I18n(Building?.desc ?? "");
        UpdateStuffs();
        initCurHP();
    }

    void initCurHP() => ShowHP(m_building_data?.LeftCost ?? 0, 0);

    void ShowHP(int left, float time)
    {
        // A slide left over from an earlier hit would go on pulling the bar to an older value.
        Tweens.Kill(cur_HP);
        // With 50 left of a total_cost of 200 the bar goes to 0.25; the cast keeps the division
        // from being cut to 0. No building, or a cost of 0, gives an empty bar.
        cur_HP.MoveValue(Building is { total_cost: > 0 } building ? (float)left / building.total_cost : 0, time);
        lbl_Hp.Value = $"{left}";
    }

    protected override void OnHold(MeltDragDropItem drag, bool isHeld)
    {
        tips_obj.Node.SetActive(isHeld);
        if (!isHeld) return;
        tips_obj.Node.Position = drag.Node.Position;
        tips_obj.SetData(drag.ItemId);
    }

    void UpdateCurHP(object?[] param)
    {
        // Replies about other targets are dropped. The reply holds its id as text, so the target's
        // number is compared as text too.
        if (param is not [int isDead, RespHunting reply, ..] || m_building_data is not { mBaseGameObject: not null } target
                || $"{target.id}" != reply.itemId)
            return;
        PlayEffect(isDead == 1 ? HuntingWheelView.GONE : HuntingWheelView.HIT);
        ShowHP(isDead == 1 ? 0 : target.LeftCost, DRAIN);
        if (isDead == 1) Hide();
    }

    void PlayEffect(string effect)
    {
        // Without a hunt node the scale is 1. With one, a hitEffectScale of 1.5 gives 3, and a
        // deadEffectScale of 1.5 gives 4.5.
        float scale = objHunt is null ? 1 : effect == HuntingWheelView.HIT ? objHunt.hitEffectScale * 2 : objHunt.deadEffectScale * 3;
        moduleView.PlayParticleEffect(effect, MapManager.Instance.MapRoot, hitPos.xy(), DrawingOrder.EFFECTS, scale);
    }

    /// <summary>Keeps the bar with its target, if that says where.</summary>
    protected override void LateUpdate()
    {
        // An offset of zero counts as not set, and the bar then rests at init_HP_pos.
        if (m_building_data?.mBaseGameObject is { } live && objHunt.Exists() && objHunt.itemHuntHPOffset != default)
            rt_HP.Position = GUIManager.Instance.MapWorldPos2UIWorldPos(live.GetHUDWorldPosition(false)) + objHunt.itemHuntHPOffset;
        else rt_HP.Position = init_HP_pos.Position;
    }
}
