/*
 * Runs the tree-felling window: the tool rack, the tree's remaining points and the reaction to
 * changes from outside. Show passes the building to SetData, which stores the total before
 * UpdateHP divides by it and then chooses the first tool. Each choice goes through SetSelectItem
 * to OnSelectItem, which loads the template and refreshes rack, segments and button. EventUpdate
 * reads the tree again when player, bag or map change, and closes the window once it is gone or
 * used up.
 */
namespace Town;

/// <summary>The felling game: a tool swings along a quarter circle until a tap stops it.
/// The number below it is the damage to the tree.</summary>
public sealed partial class LumberView : PowerCountingView
{
    const float DARK = 0.5f;

    public Node mask, btn_close, btn_start, btn_power, obj_stamina_cost, obj_cursor, obj_tool, trans_cog, img_up, img_down;
    public Text txt_name, txt_start, txt_tool_name, txt_tool_desc, txt_tool_count, txt_stamina_cost, txt_hp, txt_power;
    public Picture tex_tool;
    public GridView gv_tools;
    public Slider sld_hp, sld_power;
    public Color[] col_segments = [];
    public Image[] img_segments = [];
    public Node[] obj_segment_dmgs = [], obj_segment_borders = [];
    public Text[] txt_segment_dmgs = [];

    /// <summary>Seconds and degrees of a full sweep.</summary>
    public float anim_time = 3, full_angle = 90;

    BaseGameObjectData? _data;
    /// <summary>
    /// _cur_hp is the number on display, which lags behind the tree's LeftCost while a count is
    /// running.
    /// </summary>
    int _map_id, _total_cost, _cur_hp, _cur_tool_idx;
    string[] _tool_ids = [];
    TplLumberTool? _tpl;

    public override bool HideMainMenu => true;

    protected override (Text Label, Slider Bar) PowerBar => (txt_power, sld_power);

    public static void Show(BaseGameObjectData data) => Open<LumberView>(view => view.SetData(data));

    protected override void OnCreated()
    {
        btn_start.OnTap(() =>
        {
            // Stopping is asked first and does not look at IsInputBlocked, so a running sweep can
            // be stopped whatever that says.
            if (IsSweeping) StopProgress(false);
            else if (!IsInputBlocked) StartProgress();
        });
        btn_power.OnTap(() =>
        {
            if (!IsInputBlocked) GemChargeView.Show(GemChargeView.GemCostType.power);
        });
        gv_tools.onClickContent = CloseByHand;
        // A drag that ends while input is blocked scrolls back: with tool 1 chosen and the rack
        // left at 3, it returns to 1.
        gv_tools.onEndDragCenter = index => SetSelectItem(IsInputBlocked ? _cur_tool_idx : index, tween: true);
    }

    public override void OnShow()
    {
        StoryMask.FadeIn(0.4f, 0.5f, 0.5f, DARK, over_ui: false);
        foreach (string change in (string[])[EventConfig.PLAYER_INFO_UPDATE, EventConfig.BAG_INFO_UPDATE, EventConfig.MAP_INFO_UPDATE])
            Listen(change, EventUpdate);
        Listen(EventConfig.PLAYER_POWER_CHANGE, OnPowerChange);
        ShowPower();
    }

    public override void OnHide()
    {
        StopAllRoutines();
        StoryMask.FadeOut(DARK);
        MapCameraController.instance.MoveZPosRevert();
        Rest();
    }

    protected override void CloseByHand()
    {
        if (!IsInputBlocked) Hide();
    }

    public void SetData(BaseGameObjectData data)
    {
        _map_id = MapManager.CurMapId;
        _data = data;
        var row = moduleTpl.GetMapBuildingTpl(data.resource_id);
        var opens = moduleTpl.GetMapBuildingParamTpl(data.resource_id);
        _tool_ids = opens?.lumberToolIds ?? [];
        // An empty tool list must not get past here: SetSelectItem would clamp to 0 and -1, and
        // Math.Clamp throws when the minimum exceeds the maximum.
        if (row is null || _tool_ids is [] || opens?.lumberHPSegments is not { Length: > 0 })
        {
            Hide();
            return;
        }
        txt_name.Value = UtilsFunc.I18n(row.nameId);
        // At least 1, because UpdateHP divides by it.
        _total_cost = Math.Max(row.totalCost, 1);
        ResetCursor(is_init: true);
        UpdateHP(is_init: true);
        SetSelectItem(0, tween: false);
        MapManager.Instance.CurPlayerGameobject.OrNull()?.MoveForLumber(data);
    }

    // ---- tools

    static int Owned(TplLumberTool tool) => BagDataManager.Instance.GetItemCountById(tool.costId.ToInt());

    /// <summary>
    /// A cost below 1 means the tool is free and cannot be lacking; with a cost of 3 and 2 owned it
    /// is.
    /// </summary>
    public static bool Lacks(TplLumberTool tool) => tool.costNum > 0 && Owned(tool) < tool.costNum;

    public static string CountOf(TplLumberTool tool) => tool.costNum < 1 ? "∞" : $"{Owned(tool)}/{tool.costNum}";

    public void SetSelectItem(int selectIndex, bool tween)
    {
        // The index is stored before OnSelectItem runs, since the rack's highlight and the arrows
        // read it from the field. With 4 tools, 6 becomes 3.
        _cur_tool_idx = Math.Clamp(selectIndex, 0, _tool_ids.Length - 1);
        OnSelectItem(_tool_ids[_cur_tool_idx]);
        gv_tools.MoveToItemPos(_cur_tool_idx, tween);
    }

    public void OnSelectItem(string tool_id)
    {
        const int IN_SIGHT = 3;
        _tpl = moduleTpl.GetLumberToolTpl(tool_id);
        RefreshCurToolInfo();
        // Counts from the chosen tool to the end, itself included. With 7 tools, index 0 leaves 7
        // and shows only the down arrow, index 3 leaves 4 and shows both, index 5 leaves 2 and
        // shows only the up arrow.
        int left = _tool_ids.Length - _cur_tool_idx;
        img_down.SetActive(left > IN_SIGHT);
        img_up.SetActive(_cur_tool_idx >= IN_SIGHT && left != IN_SIGHT);
    }

    /// <summary>Keeps the description beside the chosen tool, even while the rack is scrolling.</summary>
    void ShowBeside()
    {
        const float TAIL = 14;
        // Without a cell for the chosen tool the description stays where it was.
        if (gv_tools.GetItemByIndex(_cur_tool_idx) is not { } tool) return;
        var (min, max) = tool.Rect.Area;
        // The cell's middle goes through world space into that of the description's parent,
        // because a local height only means something there.
        obj_tool.SetLocalY(obj_tool.Parent!.ToLocal(tool.ToWorld(new((min + max) / 2, 0))).Y - TAIL);
    }

    /// <summary>
    /// The highlight is decided as a cell is filled, so the rack has to be shown again after each
    /// choice.
    /// </summary>
    void ShowTools() => gv_tools.Show<LumberToolItem>(_tool_ids.Length, (item, i) =>
    {
        if (moduleTpl.GetLumberToolTpl(_tool_ids[i]) is not { } tool) return;
        item.SetData(tool, i == _cur_tool_idx);
        item.Node.OnTap(() => TapTool(i, tool));
    });

    /// <summary>Chooses a tool. If the player lacks it, another tap leads to where there are more.</summary>
    void TapTool(int index, TplLumberTool tool)
    {
        if (IsInputBlocked) return;
        if (index != _cur_tool_idx) SetSelectItem(index, tween: true);
        else if (Lacks(tool)) FindMore(tool.costId);
    }

    /// <summary>
    /// Tries the item's own way first, then a source on the map. Only if both fail does the window
    /// stay open, with a tip.
    /// </summary>
    void FindMore(string itemId)
    {
        if (moduleTpl.GetItemTpl(itemId) is { goLogicId: { Length: > 0 } way })
        {
            Hide();
            moduleItem.ItemGoLogic(itemId, way);
        }
        else if (TaskDataManager.Instance.GotoResourceByOutput(itemId.ToInt(), goto_in_fog: true, go_fog_first: false,
                goMultiTargets: true))
            Hide();
        else GUIManager.Instance.HUDController?.AddStaticTipsStay(UtilsFunc.I18n("ui.continueexplore"), "ui.continueexplore", "FFFFFF");
    }

    public void RefreshCurToolInfo()
    {
        if (_tpl is not { } tool) return;
        // Without an item row the old name and picture stay, but rack, segments and button are
        // still refreshed.
        if (moduleTpl.GetItemTpl(tool.costId) is { } item)
        {
            txt_tool_name.Value = UtilsFunc.I18n(item.nameId);
            txt_tool_desc.Value = UtilsFunc.I18n(item.desc);
            tex_tool.SetTexture(item.icon);
        }
        ShowTools();
        UpdateSegment();
        UpdateButton();
    }

    // ---- what changes

    public void EventUpdate(object?[] all_params)
    {
        if (!Node.Active || _data is not { } tree) return;
        if (MapManager.Instance.GetGameObjectData(tree.id) is { mBaseGameObject: BuildLumberGameObject, LeftCost: > 0 } now)
        {
            // Stored first, because UpdateHP takes the remaining points from _data.
            _data = now;
            RefreshCurToolInfo();
            if (now.LeftCost != _cur_hp) UpdateHP(is_init: false);
        }
        else Hide();
    }

    public override void OnPowerChange(object?[] param)
    {
        UpdateButton();
        base.OnPowerChange(param);
    }

    public void UpdateHP(bool is_init)
    {
        const float COUNT = 0.3f;
        int now = _data?.LeftCost ?? 0;
        // A count still running would go on writing its old numbers into _cur_hp.
        Tweens.Kill(txt_hp);
        if (is_init)
        {
            sld_hp.Value = (float)now / _total_cost;
            ShowHP(now);
            return;
        }
        sld_hp.MoveValue((float)now / _total_cost, COUNT);
        // Counts from the number on display, and ShowHP writes each step back. Going from 40 to 25
        // and interrupted at 33, the next count starts at 33.
        Tweens.Value(txt_hp, COUNT, () => _cur_hp, value => ShowHP((int)MathF.Round(value)), now);
    }

    void ShowHP(int hp)
    {
        _cur_hp = hp;
        txt_hp.Value = $"{hp}/{_total_cost}";
    }
}
