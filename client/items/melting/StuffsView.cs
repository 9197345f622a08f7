/*
 * Fills a row of items from the building's melt_from list and connects their touches. A derived
 * window sets m_building_data and then calls UpdateStuffs, which bag events repeat through
 * EventUpdate. Taps and drops are handled by the MeltDragDropItem on each picture, while a long
 * press goes to OnHold, which the derived window implements.
 */
namespace Town;

/// <summary>A window for giving items to something on the map. It has a row of them, which are dragged onto it.</summary>
public abstract class StuffsView : LayoutBase
{
    const float FADE = 0.5f;

    // The size of the mark on an item that is worth 1, 2, 3, 5 or anything else.
    public float scale_1 = 0.5f, scale_2 = 0.6f, scale_3 = 0.7f, scale_5 = 0.85f, scale_max = 1;

    public Node mask;
    public Text lbl_title;
    public StuffUIItem[] items_obj;

    /// <summary>Where items have to be dropped.</summary>
    public Node drag_root;
    public StuffTipsItem tips_obj;

    protected BaseGameObjectData? m_building_data;

    public override bool HideMainMenu => true;

    protected MapBuildingConfig? Building => m_building_data is null ? null : MapBuildingConfig.GetRow(m_building_data.resource_id);

    public override void OnShow()
    {
        Listen(EventConfig.BAG_INFO_UPDATE, EventUpdate);
        StoryMask.FadeIn(0.4f, 0.5f, 0.5f, FADE, over_ui: false);
        tips_obj.Node.SetActive(false);
    }

    public override void OnHide()
    {
        StoryMask.FadeOut(FADE);
        MapCameraController.instance.MoveZPosRevert();
    }

    protected void EventUpdate(object?[] all_params)
    {
        // Events can arrive before a building is set or while the window is inactive.
        if (Node.Active && m_building_data is not null) UpdateStuffs();
    }

    public virtual void UpdateStuffs()
    {
        // Without a building the row is empty, so Fill can rely on m_building_data.
        int[] stuffs = Building?.melt_from ?? [];
        items_obj.Show(stuffs.Length, (cell, i) => Fill(cell, stuffs[i]));
    }

    void Fill(StuffUIItem cell, int id)
    {
        var item = ItemConfig.GetRow(id);
        int owned = BagDataManager.Instance.GetItemCountById(id);
        cell.tex_scale?.Node.SetActive(false);
        cell.tex_icon.SetTexture(item?.icon);
        cell.tex_icon.Color = cell.tex_icon.Color with { A = owned < 1 ? 0.6f : 1 };
        cell.lbl_nums.Value = $"{owned}";
        cell.lbl_nums.Color = SettingConfig.ColorOf(owned, 1);
        // A missing row counts as worth 0, which gets scale_max just as a worth of 4 does.
        cell.tex_point?.Node.LocalScale = new(ScaleOf(item?.energy_value ?? 0), ScaleOf(item?.energy_value ?? 0), 1);
        if (cell.tips is not null) moduleView.BindStaticTipsForItem(cell.tips, $"{id}");
        // Fill runs again with every update, so the component is reused and given the new id.
        var drag = cell.tex_icon.Node.GetOrAdd<MeltDragDropItem>();
        drag.SetData(id, m_building_data!, drag_root);
        // The handlers are assigned, not added, so a refill replaces those that hold the old id
        // and count.
        var touches = EventListener.Get(drag.Node);
        touches.onDrag = (_, _) => tips_obj.Node.SetActive(false);
        touches.onPress = (_, isDown) => cell.tex_scale?.Node.SetActive(isDown);
        touches.onClick = _ =>
        {
            // This is the count from the last fill; a bag event refills the row and renews it.
            if (owned < 1) ItemTipsWithGoView.Show($"{id}", cell.Node.Position); // says where to get more
            else drag.Throw();
        };
        touches.onLongPress = (_, isHeld) => OnHold(drag, isHeld);
    }

    protected abstract void OnHold(MeltDragDropItem drag, bool isHeld);

    float ScaleOf(int worth) => worth switch { 1 => scale_1, 2 => scale_2, 3 => scale_3, 5 => scale_5, _ => scale_max };
}
