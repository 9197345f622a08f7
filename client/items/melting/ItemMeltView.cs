/*
 * Shows a building's product, its slots and its ingredients, and feeds the building. SetData
 * stores the building and fills in what stays the same; UpdateStuffs fills in the rest and runs
 * again on bag, player and melt events. Holding an ingredient starts a routine that feeds it
 * through MeltDragDropItem, which makes its own checks for each piece.
 */
using System.Collections;

namespace Town;

/// <summary>Gives a melting building its ingredients, one after the other while the player holds one.</summary>
public sealed partial class ItemMeltView : StuffsView
{
    const float FEED_EVERY = 0.2f;

    /// <summary>Takes all touches while a box opens.</summary>
    public Node reward_mask;
    public ItemCostDragDropSurface surface;
    public Picture target_icon;
    public Node center;
    public Text target_name, target_num;
    public MeltPassItem[] pass;
    public Picture effect_icon;
    public Node effect_obj, effect_icon_light;

    bool target_is_autouse_box;
    Routine? _feeding;

    public static void Show(BaseGameObjectData data) => Open<ItemMeltView>(view => view.SetData(data));

    public override void OnShow()
    {
        base.OnShow();
        Listen(EventConfig.PLAYER_INFO_UPDATE, EventUpdate);
        Listen(EventConfig.MELT_INFO_UPDATE, EventUpdate);
        foreach (var part in new[] { effect_obj, reward_mask, effect_icon_light }) part.SetActive(false);
    }

    public void SetData(BaseGameObjectData data)
    {
        m_building_data = data;
        // A building without a product stops here, and UpdateStuffs makes the same test because
        // events can still reach it.
        if (Building is not { compose_item_id: [var id, ..] } building) return;
        var product = ItemConfig.GetRow(id);
        target_is_autouse_box = product is { is_autouse_box: true };
        lbl_title.Value = UtilsFunc.I18n(building.name);
        target_name.Value = $"{UtilsFunc.I18n(product?.name ?? "")} x{building.compose_item_num.FirstOrDefault()}";
        foreach (var picture in (Picture?[])[.. pass.Select(static slot => slot.tex_thumb),
                .. items_obj.Select(static cell => cell.tex_point), target_icon, effect_icon])
            picture?.SetTexture(product?.icon);
        // Has to precede UpdateStuffs: with the slider at 0, a slot that is already cooling jumps
        // to full without the effect, and the others take their value without a glide.
        foreach (var slot in pass) slot.ResetSliderValue();
        UpdateStuffs();
    }

    public override void UpdateStuffs()
    {
        base.UpdateStuffs();
        if (m_building_data is not { } data || Building is not { compose_item_id: [var id, ..] } building) return;
        target_num.Node.SetActive(!target_is_autouse_box);
        target_num.Value = UtilsFunc.I18n("ui.youhave.title", OwnedOf(id));
        // May be null; FillOf then gives 0 and EndTimes three zeros.
        var melting = MeltDataManager.Instance.GetMeltInfoById(data.id);
        // Only the slot of CurrentQueue has a fill: with queue 2, 30 points and a melt_point of
        // 40, index 1 gets 0.75 and the others 0. EndTimes has three entries, so pass must not be
        // longer.
        for (int i = 0; i < pass.Length; i++) pass[i].SetData(i, melting.FillOf(i, building.melt_point), data, melting.EndTimes[i]);
    }

    /// <summary>Returns how much of a product the player has. The points of a running contest are counted there, not in the bag.</summary>
    static int OwnedOf(int id)
    {
        if (id == 3) return PlayerDataManager.Instance.GetCurPower();
        if (moduleTpl.GetItemTpl(id) is { logic: QMConfig.ITEM_LOGIC_SCORE_RANK }
                && moduleActivity.GetActivityScoreRankScheduleData() is { } contest)
            return moduleActivity.GetScoreInfo(contest.scheduleId).score;
        return BagDataManager.Instance.GetItemCountById(id);
    }

    protected override void OnHold(MeltDragDropItem drag, bool isHeld)
    {
        // Without this, two routines would feed at once if another item is held before the first
        // is let go.
        _feeding?.Stop();
        _feeding = isHeld ? StartRoutine(OnPressMelt(drag)) : null;
    }

    static IEnumerator OnPressMelt(MeltDragDropItem drag)
    {
        // The first piece goes at once, the next after FEED_EVERY, and so on until OnHold stops
        // the routine.
        while (true)
        {
            drag.OnMeltAddStuffs();
            yield return Wait.Seconds(FEED_EVERY);
        }
    }
}
