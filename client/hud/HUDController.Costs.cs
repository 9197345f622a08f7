namespace Town;

// What things on the map cost.
public sealed partial class HUDController
{
    const int MOST_NEIGHBOURS = 2;

    /// <summary>The prices by their record, in the order in which they appeared: the selection moves on in this order.</summary>
    readonly OrderedDictionary<BaseGameObjectData, hud_res_cost_info> _dict_cost_hud = [];

    /// <summary>Records whose price is on its way from the pool. One that is removed from here meanwhile gets none.</summary>
    readonly HashSet<BaseGameObjectData> _awaited = [];

    hud_res_cost_info? hud_research_res_info;
    hud_bomb_cost_info? hud_bomb_cost_info;
    BaseGameObjectData? _research, _bomb;

    /// <summary>The record whose price is selected.</summary>
    BaseGameObjectData? cur_gameobject_data;

    /// <summary>Selects the price of a resource. One that isn't there yet appears, with those of two neighbours.</summary>
    public void SetResCostInfo(BaseGameObjectData res_data, bool show_nearby)
    {
        HideResCDInfo();
        if (!_dict_cost_hud.ContainsKey(res_data)) HideResCostInfo(false);
        cur_gameobject_data = res_data;
        if (_dict_cost_hud.ContainsKey(res_data)) RefreshSelection();
        else
        {
            BaseGameObjectData[] all =
                [res_data, .. (show_nearby && !StoryDataManager.Instance.IsCurrentStoryPlaying() ? Neighbours(res_data) : [])];
            foreach (var data in all)
                if (!MapManager.Instance.IsTargetMining(data)) AddPrice(data);
        }
    }

    /// <summary>Shows the price of what the guide leads to. The player's selection stays.</summary>
    public void AddGuidedCostInfo(BaseGameObjectData data)
    {
        if (!_dict_cost_hud.ContainsKey(data) && !MapManager.Instance.IsTargetMining(data)) AddPrice(data);
    }

    /// <summary>Whether the player has tapped something and sees what it costs.</summary>
    public bool HasSelection => cur_gameobject_data is not null;

    void AddPrice(BaseGameObjectData data)
    {
        if (!_awaited.Add(data)) return;
        Bring<hud_res_cost_info>(LAYOUT, "hud_cost_info", CostPanel, () => _awaited.Remove(data), piece =>
        {
            RemoveCostHud(data);
            _dict_cost_hud[data] = piece;
            piece.SetData(data, cur_gameobject_data ?? data);
        });
    }

    /// <summary>What else can be cleared in the same block of fog.</summary>
    IEnumerable<BaseGameObjectData> Neighbours(BaseGameObjectData middle)
    {
        var corner = new Vector2i(middle.logic_pos.x / Fog.BLOCK * Fog.BLOCK, middle.logic_pos.y / Fog.BLOCK * Fog.BLOCK);
        var cells = from x in Enumerable.Range(corner.x, Fog.BLOCK)
                    from y in Enumerable.Range(corner.y, Fog.BLOCK)
                    select MapManager.Instance.GetGameObjectByPos(x, y);
        return cells.OfType<BaseGameObjectData>().Distinct()
            .Where(data => data != middle && CanBeCleared(data) && !_dict_cost_hud.ContainsKey(data)).Take(MOST_NEIGHBOURS);

        static bool CanBeCleared(BaseGameObjectData data) =>
            data.type == OBJECT_TYPE.RESOURCE && moduleNet.sysTime > data.cd_time && data.IsActive() && data.LeftCost != 0
            && !data.IsInFog();
    }

    void RefreshSelection()
    {
        foreach (var piece in _dict_cost_hud.Values) piece.RefreshSelect(cur_gameobject_data);
    }

    /// <param name="hideAll">Whether to hide even the price of what the guide points at.</param>
    public void HideResCostInfo(bool hideAll)
    {
        _awaited.RemoveWhere(IsMeant);
        foreach (var data in _dict_cost_hud.Keys.Where(IsMeant).ToArray()) RemoveCostHud(data);
        if (cur_gameobject_data is { } current && IsMeant(current)) cur_gameobject_data = null;

        bool IsMeant(BaseGameObjectData data) => hideAll || data.map_guide_index < 1;
    }

    public void RemoveCostHud(BaseGameObjectData data)
    {
        _awaited.Remove(data);
        if (_dict_cost_hud.Remove(data, out var piece)) piece.Hide();
    }

    /// <summary>Selects the next price in place of the current one; null when there is none.</summary>
    public BaseGameObjectData? ShowNextCostInfo()
    {
        if (cur_gameobject_data is { } done) RemoveCostHud(done);
        cur_gameobject_data = _dict_cost_hud.Count == 0 ? null : _dict_cost_hud.GetAt(0).Key;
        RefreshSelection();
        return cur_gameobject_data;
    }

    // ---- research and bombs

    public void SetResearchCostInfo(BaseGameObjectData? res_data)
    {
        hud_research_res_info.OrNull()?.Hide();
        hud_research_res_info = null;
        _research = res_data;
        if (res_data is null) return;
        Bring<hud_res_cost_info>(LAYOUT, "hud_cost_info", Node, () => _research == res_data && hud_research_res_info is null, piece =>
        {
            hud_research_res_info = piece;
            piece.SetData(res_data, res_data);
        });
    }

    public void SetBombCostInfo(BaseGameObjectData? res_data)
    {
        hud_bomb_cost_info.OrNull()?.Hide();
        hud_bomb_cost_info = null;
        _bomb = res_data;
        if (res_data is null) return;
        Bring<hud_bomb_cost_info>(LAYOUT, "hud_bomb_info", Node, () => _bomb == res_data && hud_bomb_cost_info is null, piece =>
        {
            hud_bomb_cost_info = piece;
            piece.SetData(res_data, null);
            SetHudTarget(piece.Node, res_data.mBaseGameObject);
        });
    }
}
