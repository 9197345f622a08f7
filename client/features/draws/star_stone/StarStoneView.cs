/*
 * Fills two rows beside a well: stones to drag, from the building's own list, and stones that lie
 * in it. SetData paints both, and runs again whenever the bag or the star stones change. A drag
 * passes its state through the map camera: Begin stores the stone and the well's id there, Work
 * lets the camera try the drop, and End reads the flag and clears all three. A tap skips the
 * camera's state and calls DropStone directly.
 */
namespace Town;

/// <summary>The tools beside a deep well: the star stones that it takes, and those that are in it already.</summary>
public sealed class StarStoneView : FieldToolView
{
    public StarStoneDragDropItem[] drag_items;
    public StarStoneRewardItem[] reward_items;

    /// <summary>
    /// The well may have gone by the time the window is ready.
    /// </summary>
    public static void Show(BuildGameObject well) => Open<StarStoneView>(view => { if (well.Exists()) view.SetData(well); });

    public override void OnShow()
    {
        base.OnShow();
        Listen(moduleStarStone, ModuleStarStone.EVENT_STARSTONE_UPDATE,
            () => { if (current_build_obj.OrNull() is { } well) SetData(well); });
        Listen(EventConfig.BAG_INFO_UPDATE, () => { if (current_build_obj.OrNull() is { } well) SetData(well); });
    }

    void SetData(BuildGameObject well)
    {
        // A refresh for the same well only repaints the rows.
        if (current_build_obj != well) SetField(well);
        string[] stones = moduleTpl.GetMapBuildingParamTpl(well.m_data.resource_id)?.starStoneList ?? [];
        // With 3 stones and 5 places the last two places are hidden; stones beyond the last place
        // are not shown.
        for (int i = 0; i < drag_items.Length; i++)
        {
            drag_items[i].Home.SetActive(i < stones.Length);
            if (i < stones.Length) drag_items[i].Init(stones[i], well);
        }
        for (int i = 0; i < reward_items.Length; i++) reward_items[i].SetData(i);
    }
}

/// <summary>A star stone to be dragged over the deep well. A tap drops it in, too.</summary>
public sealed class StarStoneDragDropItem : FieldToolItem
{
    const float BOUNCE = 0.1f;

    public Picture tex_icon;
    public Text lbl_nums;

    string _item_id = "";
    bool is_drop;

    /// <summary>
    /// Counted at each reading, so the touch handlers see the bag as it is now.
    /// </summary>
    int Owned => BagDataManager.Instance.GetItemCountById(_item_id.ToInt());

    protected override bool IsLocked => Owned < 1;

    public void Init(string item_id, BuildGameObject well)
    {
        _item_id = item_id;
        current_build_obj = well;
        tex_icon.SetTexture(moduleTpl.GetItemTpl(item_id)?.icon);
        tex_icon.Color = tex_icon.Color with { A = IsLocked ? 0.6f : 1 };
        lbl_nums.Value = $"{Owned}";
        spr_helper_arrow.SetActive(false);
        var touches = EventListener.Get(Node);
        touches.onPress = (_, isPressed) =>
        {
            spr_helper_arrow.SetActive(isPressed && !IsLocked);
            // Press and release both come here; the earlier bounce is ended so that two do not
            // pull at one scale.
            Tweens.Kill(tex_icon.Node);
            tex_icon.Node.Scale(1.2f, BOUNCE).OnComplete(() => tex_icon.Node.Scale(1, BOUNCE));
        };
        touches.onClick = _ =>
        {
            if (IsLocked) ItemTipsWithGoView.Show(_item_id, Node.Position);
            else MapCameraController.DropStone(well, _item_id).Forget();
        };
    }

    protected override void Begin()
    {
        is_drop = false;
        MapCamera.current_stone_id = _item_id;
        // Needs Init to have run, which sets the well.
        MapCamera.current_stone_map_obj_id = current_build_obj!.GetID();
    }

    /// <summary>
    /// Once a drop has begun the camera is not asked again, so one drag drops at most one stone.
    /// </summary>
    protected override void Work(Vector3 screen) => is_drop = is_drop || MapCamera.OnStarStoneMove(screen);

    protected override bool End()
    {
        // Read before the flag is cleared below.
        bool hasReached = MapCamera.is_stone;
        MapCamera.current_stone_id = "";
        MapCamera.current_stone_map_obj_id = 0;
        MapCamera.is_stone = false;
        return hasReached;
    }
}

/// <summary>A stone that is in the well, ticked once the player has fetched what came out for it.</summary>
public sealed class StarStoneRewardItem : Component
{
    public Picture icon;
    public Node done;

    public void SetData(int index)
    {
        var record = moduleStarStone.GetStarStoneData();
        // Null without a record or past its end; the tick is then off, and statusList is not
        // touched.
        string? stone = record?.starstoneList.ElementAtOrDefault(index);
        icon.SetTexture(moduleTpl.GetItemTpl(stone)?.icon);
        done.SetActive(stone is not null && record!.statusList[index] != 0);
    }
}
