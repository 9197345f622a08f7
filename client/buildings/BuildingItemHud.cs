namespace Town;

/// <summary>A bubble over a building with something that waits to be collected.</summary>
public sealed class BuildingItemHud : Component
{
    static readonly Vector2[] offset = [new(0, 0), new(-30, 20), new(30, 20), new(-60, 40), new(0, 40), new(60, 40)];

    public RawImage tex_icon;
    Canvas canvas => Node.Get<Canvas>()!;

    /// <summary>A glow; only the first bubble of a building has it.</summary>
    public Node ef_go;

    /// <summary>Everything that is visible.</summary>
    public Node root;

    [NonSerialized] public int item_id;
    [NonSerialized] public BuildGameObject? building_obj;
    [NonSerialized] public Vector2 pos_offset;

    /// <summary>How much further apart bubbles are drawn, as a share of pos_offset, so that none hides what is in another.</summary>
    const float SPREAD = 0.7f;

    Vector3? _home;

    public void UpdateHudData(int id, BuildGameObject building_go, int position)
    {
        item_id = id;
        building_obj = building_go;
        pos_offset = position >= 0 && position < offset.Length ? offset[position] : Vector2.Zero;
        _home ??= root.LocalPosition;
        root.LocalPosition = _home.Value + new Vector3(pos_offset * SPREAD, 0);
        tex_icon.SetTexture(new BagItemData(id).icon);
        WorkerDataManager.Instance.UpdateUsingList();
        Node.OnTap(() => building_obj.OrNull()?.OnClick());
        ef_go.SetActive(position == 0);
        UpdateRenderOrder(0);
        Place();
    }

    public void UpdateRenderOrder(int order) => canvas.Order = order;

    /// <summary>Makes the bubble opaque again for its next use.</summary>
    protected override void OnDisabled() => Node.Get<AlphaGroup>()?.Alpha = 1;

    protected override void LateUpdate() => Place();

    void Place()
    {
        if (!building_obj.Exists()) return;
        // Keeps out of the way while people talk in bubbles of their own.
        bool isTold = StoryDataManager.Instance.GetCurrentStory()?.GetCurrentTrigger() is BubbleTrigger;
        root.SetActive(!building_obj.m_data.IsInFog() && !isTold);
        Node.LocalPosition = building_obj.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false)
            + new Vector3(pos_offset, 0);
        HUDController.FadeUnderCounters(Node);
    }
}
