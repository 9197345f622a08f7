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
        var (name, ids) = target_obj.mBaseGameObject?.GetYield() ?? (null, []);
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
}
