namespace Town;

// Short messages, things that float over the map, and arrows to what lies outside the screen.
public sealed partial class HUDController
{
    /// <summary>Messages by key, so that nothing is said twice at once: over the map,
    /// on the screen, and on the screen even after the menu has opened.</summary>
    readonly Dictionary<string, hud_tips_info?> tips_Infos = [], tips_Infos_static = [], tips_Infos_static_stay = [];

    readonly List<hud_float_object> hud_float_objects = [];
    readonly Dictionary<BaseGameObject, hud_offscreen_indicator?> _dict_offscreen_indicator = [];

    /// <summary>Shows a text that rises from a point of the world.</summary>
    public void AddTips(Vector3 world_pos, string text, string key) =>
        Say(tips_Infos, key, tip => tip.SetData(world_pos, text, key, isLogicFollow: true, "FFFFFF"));

    /// <summary>The key of good news. All other tips say why something isn't possible, and sound like it.</summary>
    public const string NEWS = "news";

    public void AddStaticTips(string text, string key, string color)
    {
        SoundManager.Instance.PlayEffect(key == NEWS ? "news" : "cant_use");
        if (key == NEWS) key += text; // only the same news is dropped, never other news
        Say(tips_Infos_static, key, tip => tip.SetData(text, key, color));
    }

    static bool IsNews(string key) => key.StartsWith(NEWS, StringComparison.Ordinal);

    /// <summary>Shows a message that stays when the main menu opens.</summary>
    /// <param name="thing">The message appears above this node instead of at the top.</param>
    public void AddStaticTipsStay(string text, string key, string color, Node? thing = null)
    {
        const float ABOVE = 50;
        var place = thing?.ToWorld(new(0, thing.Rect.Area.Max.Y + ABOVE, 0)) ?? Vector3.Zero;
        Say(tips_Infos_static_stay, key, tip => tip.SetData(place, text, key, isLogicFollow: false, color));
    }

    /// <summary>Shows a message, unless another one with the same key has only just come. Nothing covers a message: no bubble, no panel,
    /// no window.</summary>
    void Say(Dictionary<string, hud_tips_info?> table, string key, Action<hud_tips_info> fill)
    {
        if (table.GetValueOrDefault(key).OrNull() is { GivesWay: true } last) last.HideTipsInfoNow();
        if (!table.TryAdd(key, null)) return;
        Bring<hud_tips_info>(LAYOUT, "hud_tips_info", FrontPanel, () => table.TryGetValue(key, out var other) && other is null, tip =>
        {
            table[key] = tip;
            fill(tip);
        });
    }

    public void DeleteTips(string key) => tips_Infos.Remove(key);

    public void DeleteStaticTips(string key) => tips_Infos_static.Remove(key);

    public void DeleteStayTips(string key) => tips_Infos_static_stay.Remove(key);

    public void Hide3DTips() => HideTips(tips_Infos);

    public void HideUITips() => HideTips(tips_Infos_static);

    /// <summary>Hides what a closed window has refused, but not what has only just been said: it may say why the window closed.</summary>
    public void HideOldRefusals()
    {
        foreach (var (key, tip) in tips_Infos_static.ToArray())
            if (!IsNews(key) && tip.OrNull() is { IsNew: false } said) said.HideTipsInfoNow();
    }

    /// <summary>Moves messages away from the title of a window that opens.</summary>
    public void ClearTitle()
    {
        const float OPEN = 0.15f;
        TimerManager.Instance.DelayCallFunc(_ =>
        {
            foreach (var said in FrontPanel.All<hud_tips_info>())
                if (said.Node.Active && !said.IsFading) said.StandClear();
        }, OPEN);
    }

    /// <summary>Whether good news is being read, on the screen or over the map.</summary>
    public bool IsTelling =>
        tips_Infos_static.Concat(tips_Infos).Any(static tip => IsNews(tip.Key) && tip.Value.OrNull() is { Node.Active: true });

    public void HideUITipsStay() => HideTips(tips_Infos_static_stay);

    static void HideTips(Dictionary<string, hud_tips_info?> table)
    {
        var shown = table.Values.ToArray();
        table.Clear();
        foreach (var tip in shown) tip.OrNull()?.HideTipsInfoNow();
    }

    // ---- floating objects

    /// <param name="logicPos">In cells.</param>
    public void AddFloatObj(string tplId, Vector2 logicPos, List<object> param)
    {
        if (moduleTpl.GetFloatObjectTpl(tplId) is not { } row)
        {
            Log.Error($"找不到漂浮对象模板: {tplId}");
            return;
        }
        Bring<hud_float_object>(LAYOUT, row.prefab, Node, static () => true, piece =>
        {
            piece.Node.SetActive(true);
            piece.UpdatePosition(logicPos);
            piece.SetData(row, param);
            hud_float_objects.Add(piece);
            _UpdateHudOrder(force: true);
        });
    }

    public void RemoveFloatObj(hud_float_object hud)
    {
        if (hud_float_objects.Remove(hud) && hud.Exists())
            ObjectPoolManager.Instance.ReturnObject(LAYOUT, hud.tpl.prefab, hud.Node, is_ui: true);
    }

    // ---- arrows at the edge of the screen

    /// <param name="type">1 for a chest, 2 for a shared one.</param>
    public void SetOffScreenIndicator(BaseGameObject target, float duration, int type)
    {
        if (_dict_offscreen_indicator.TryGetValue(target, out var known))
        {
            known?.SetData(target, duration, type);
            return;
        }
        _dict_offscreen_indicator[target] = null;
        Bring<hud_offscreen_indicator>(LAYOUT, "hud_offscreen_indicator", CostPanel,
            () => target.Exists() && _dict_offscreen_indicator.TryGetValue(target, out var other) && other is null, arrow =>
            {
                _dict_offscreen_indicator[target] = arrow;
                arrow.Node.SetActive(true);
                arrow.SetData(target, duration, type);
            });
    }

    /// <summary>Removes the arrow to a target, even if the target is gone.</summary>
    public void RemoveOffScreenIndicator(BaseGameObject target)
    {
        if (_dict_offscreen_indicator.Remove(target, out var arrow) && arrow.Exists())
            ObjectPoolManager.Instance.ReturnObject(LAYOUT, "hud_offscreen_indicator", arrow.Node, is_ui: true);
    }
}
