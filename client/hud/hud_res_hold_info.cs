namespace Town;

/// <summary>Shows what something can still yield while a finger rests on it.</summary>
public sealed class hud_res_hold_info : hud_base
{
    public Text lbl_name;
    public List<Image> tex_icons;

    public void SetData(BaseGameObjectData? target_obj)
    {
        Node.SetActive(target_obj is not null);
        if (target_obj is null) return;
        var (name, ids) = target_obj.mBaseGameObject switch
        {
            ResourceGameObject => OfResource(target_obj),
            BuildLumberGameObject => OfLumber(target_obj),
            _ => (null, [])
        };
        if (name is not null) lbl_name.Value = UtilsFunc.I18n(name);
        ItemConfig?[] rows = [.. ids.Distinct().Take(tex_icons.Count).Select(ItemConfig.GetRow)];
        for (int i = 0; i < tex_icons.Count; i++)
        {
            var row = rows.ElementAtOrDefault(i);
            tex_icons[i].Node.SetActive(row is not null);
            if (row is not null) tex_icons[i].SetTexture(row.icon);
        }
        UpdatePosition(target_obj);
    }

    /// <summary>Hides it with the finger, even one that is lifted over a window that has opened meanwhile.</summary>
    protected override void Update()
    {
        if (Input.Touches.Count == 0) SetData(null);
    }

    static (string?, IEnumerable<int>) OfResource(BaseGameObjectData data)
    {
        var row = ZOZire.moduleTpl.GetMapResourceTpl(data.resource_id);
        IEnumerable<string> ids = [.. row?.endOutputIds ?? [], .. row?.outputIds ?? []];
        if (ZOZire.moduleMap.GetMapItem($"{data.id}") is { } item && (item.totalOutput?.Count > 0 || item.endOutput?.Count > 0))
        {
            var unfinished = (item.totalOutput ?? []).Where(total => (item.output?.GetValueOrDefault(total.Key, -1) ?? -1) < total.Value);
            ids = [.. (item.endOutput ?? []).Keys, .. unfinished.Select(static total => total.Key)];
        }
        return (row?.nameId, ids.Select(static id => id.ToInt()));
    }

    /// <summary>Lumber gives something each time its strength falls below a mark.</summary>
    static (string?, IEnumerable<int>) OfLumber(BaseGameObjectData data)
    {
        var param = ZOZire.moduleTpl.GetMapBuildingParamTpl(data.resource_id);
        string[] marks = param?.GetParam("lumberHPSegments")?.Split('|') ?? [],
            libraries = param?.GetParam("lumberRewardLibTpls")?.Split('|') ?? [];
        int passed = 1 + Array.FindLastIndex(marks, mark => mark.ToInt() is not 0 and var strength && strength >= data.LeftCost);
        var ids = from library in libraries.Skip(passed)
                  let row = ZOZire.moduleTpl.GetRewardLib(library)
                  where row is not null
                  from reward in row.rewardTypes.Zip(row.rewardIds, QMConvert.ConvertRewardStrToConfigItemId)
                  select reward;
        return (ZOZire.moduleTpl.GetMapBuildingTpl(data.resource_id)?.nameId, ids);
    }
}
