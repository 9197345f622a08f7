namespace Town;

// The bubbles with what waits to be collected, one for each piece. Those at the front fly away first.
public partial class BuildGameObject
{
    const string LAYOUT = "layout", BUBBLE = "hud_tex_icon";
    const float BETWEEN_FLIGHTS = 0.3f;
    static readonly Vector3 FLIGHT_START = new(0, 50, 0);

    readonly List<BuildingItemHud> output_ui_item_objs = [];

    protected IReadOnlyList<BuildingItemHud> OutputHuds => output_ui_item_objs;

    public bool HasGoods => output_ui_item_objs.Count > 0;

    /// <summary>How many bubbles are still being loaded.</summary>
    int loading_huds;

    /// <summary>The items that the bubbles show. A bubble that is loaded later finds its own here.</summary>
    List<int> _outputs = [];

    /// <summary>Shows the items that wait now. Those that no longer do fly to the bag. Removes zeros from the given list.</summary>
    public void UpdateCurrentOutputHuds(List<int> item_ids)
    {
        if (loading_huds > 0 || !GUIManager.Instance.IsUpdateBuildingItemHud()) return;
        item_ids.RemoveAll(static id => id == 0);
        _outputs = item_ids;
        hasOutput = item_ids.Count > 0;
        RefreshTips(false);

        if (item_ids.Count == 0)
            foreach (var bubble in output_ui_item_objs) QuickTaps.IgnoreTapsBehind(bubble.Node);
        int collected = output_ui_item_objs.Count - item_ids.Count;
        for (int i = 0; i < collected; i++) Collect(i * BETWEEN_FLIGHTS);
        for (int i = 0; i < output_ui_item_objs.Count; i++) output_ui_item_objs[i].UpdateHudData(item_ids[i], this, i);

        int missing = item_ids.Count - output_ui_item_objs.Count;
        loading_huds = Math.Max(0, missing);
        for (int i = 0; i < missing; i++) ObjectPoolManager.Instance.GetObject(LAYOUT, BUBBLE, TakeBubble, is_ui: true);
        OnUpdateCurrentOutputHudsEnd();
    }

    void TakeBubble(Node? piece)
    {
        loading_huds--;
        if (piece is null) return;
        int index = output_ui_item_objs.Count;
        if (!this.Exists() || index >= _outputs.Count || GUIManager.Instance.HUDController is not { } hud
            || piece.Get<BuildingItemHud>() is not { } bubble)
        {
            ObjectPoolManager.Instance.ReturnObject(LAYOUT, BUBBLE, piece, is_ui: true);
            return;
        }
        var root = hud.GetBuildingHudRootByName($"{GetID()}");
        piece.SetParent(root, keepPlace: false);
        piece.SetAsFirst();
        output_ui_item_objs.Add(bubble);
        bubble.UpdateHudData(_outputs[index], this, index);
        hud.SetHudTarget(root, this);
    }

    /// <summary>Removes the first bubble and lets its item fly to the bag.</summary>
    void Collect(float delay)
    {
        var bubble = output_ui_item_objs[0];
        output_ui_item_objs.RemoveAt(0);
        var item = new BagItemData(bubble.item_id);
        if (!item.IsAutoUseBox)
        {
            var from = bubble.Node.LocalPosition;
            int extra = ExtraPieces();
            TimerManager.Instance.DelayCallFunc(_ =>
            {
                for (int i = 0; i <= extra; i++)
                    UIItemAnimationManager.Instance.PlayClaimItemAnim(item, from + FLIGHT_START + new Vector3(100 * i, 0, 0), null);
            }, delay);
        }
        SoundManager.Instance.PlayEffect("claim_item");
        bubble.ef_go.SetActive(false);
        Return(bubble);
    }

    /// <summary>How many pieces more an animal gives while the research centre helps it.</summary>
    int ExtraPieces() =>
        IsLiveStock() && AnimalDataManager.Instance.GetAnimalData(GetID()) is { } animal && !animal.IsSkipResearchCenterBuff()
            ? moduleResearchCenter.GetResearchCenterBuffVal(QMConfig.RESEARCH_CENTER_LOGIC_LIVESTOCK) / 100
            : 0;

    static void Return(BuildingItemHud bubble)
    {
        if (!bubble.Exists()) return;
        bubble.building_obj = null;
        ObjectPoolManager.Instance.ReturnObject(LAYOUT, BUBBLE, bubble.Node, is_ui: true);
    }

    public void ClearOutputHud()
    {
        foreach (var bubble in output_ui_item_objs) Return(bubble);
        output_ui_item_objs.Clear();
        _outputs = [];
    }

    public void SetOutputHudVisibility(bool is_visible)
    {
        foreach (var bubble in output_ui_item_objs) bubble.Node.SetActive(is_visible);
    }
}
