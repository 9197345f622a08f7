namespace Town;

/// <summary>What it costs to clear something, or to go on with a piece of research. A tap on it is a tap on the thing.</summary>
public sealed class hud_res_cost_info : hud_base
{
    const float GROW = 0.1f, PALE = 0.6f, GLASSY = 0.4f;

    /// <summary>What it covers, from the middle of its foot: half its width,
    /// its lower and its upper end, with room for a worker's shoulders.</summary>
    const float SIDE = 80, BOTTOM = 12, TOP = 80;
    static readonly Color NotEnough = new(1, 0.21176471f, 0.21176471f);

    public Node bg_power, bg_spiritual, bg_item, obj_up, obj_down, obj_old_cost;
    public Node[] minetype_sign;
    public Image icon_item;
    public Text lbl_cost, lbl_old_cost;
    public AlphaGroup ui_widget;

    BaseGameObjectData? _target_obj;
    int _left_cost;
    float _alpha = 1;
    double _seenFrom;

    TplMapResource? Row => _target_obj is { type: OBJECT_TYPE.RESOURCE } data ? moduleTpl.GetMapResourceTpl(data.resource_id) : null;

    public void SetData(BaseGameObjectData? target_obj, BaseGameObjectData? select_obj)
    {
        if (target_obj is null)
        {
            Hide();
            return;
        }
        _target_obj = target_obj;
        _seenFrom = Clock.Time + QuickTaps.DOUBLE_TAP;
        Node.SetActive(true);
        Node.LocalScale = new(1, 0, 1); // it grows open
        HUDController.CloseOnPressOutside(Node, Deselect, static pressed => pressed.GetAbove<hud_res_cost_info>() is not null);
        ShowCost(target_obj);
        RefreshSelect(select_obj);
        UpdatePosition(target_obj);
        // The bubble may serve another thing by the time this one is cleared.
        if (target_obj.mBaseGameObject is { } live) live.OnClear = () => GUIManager.Instance.HUDController?.RemoveCostHud(target_obj);
    }

    void ShowCost(BaseGameObjectData data)
    {
        _left_cost = data.LeftCost;
        if (data.type != OBJECT_TYPE.RESOURCE) _left_cost = ResearchDataManager.Instance.GetResearchInfo()?.LeftCost ?? 0;
        else _left_cost = Buffs.Pay(data.LeftCost, moduleGuildMine.GetResRealCost(data));
        bool isMine = moduleMap.IsGuildMineMap(), isOther = data.type == OBJECT_TYPE.RESOURCE && _left_cost != data.LeftCost;
        obj_old_cost.SetActive(isOther);
        lbl_old_cost.Value = $"{data.LeftCost}";
        lbl_cost.Value = $"{_left_cost}";
        obj_up.SetActive(isMine && isOther && _left_cost > data.LeftCost);
        obj_down.SetActive(isMine && isOther && _left_cost < data.LeftCost);
        for (int i = 0; i < minetype_sign.Length; i++) minetype_sign[i].SetActive(isMine && Row?.mineType == i + 1);
    }

    /// <summary>Brings the selected price to the front, large and clear; the others wait beside it.</summary>
    public void RefreshSelect(BaseGameObjectData? select_obj)
    {
        if (_target_obj is not { } data) return;
        ShowGround();
        bool isSelected = select_obj == data;
        float size = isSelected ? 1 : PALE;
        ui_widget.Alpha = _alpha = size;
        Node.LocalScale = Node.LocalScale with { X = size };
        Tweens.Kill(Node);
        Node.ScaleY(size, GROW);
        if (GUIManager.Instance.HUDController is { } hud) Node.SetParent(hud.CostPanel, keepPlace: false);
        if (!isSelected) Node.SetAsFirst();
        Node.OnTap(() =>
        {
            // The price of a neighbour may cover the selected thing itself: the second tap there still means that thing.
            // A tap on a price that has just appeared means the thing behind it, as the player hasn't seen the price yet.
            var behind = MapManager.Instance.GetObjectByScreenPos(new(Input.Position, 0));
            var tapped = behind is not null && (behind == select_obj?.mBaseGameObject
                || (Clock.Time < _seenFrom && behind.GetObjectType() == OBJECT_TYPE.RESOURCE)) ? behind.m_data : data;
            if (isSelected)
            {
                if (MapCameraController.instance.InputStatus != MapInputStatus.Normal) return;
                GUIManager.Instance.HUDController?.HideResHoldInfo();
            }
            MapManager.Instance.OnClickSceneObj(tapped.mBaseGameObject, show_nearby: true, ignore_story: false);
        });
    }

    protected override void LateUpdate()
    {
        base.LateUpdate();
        ui_widget.Alpha = IsBeforeWorker() ? MathF.Min(GLASSY, _alpha) : _alpha;
    }

    /// <summary>Whether it covers the worker, who should be seen.</summary>
    bool IsBeforeWorker()
    {
        if (MapManager.Instance.CurPlayerGameobject.OrNull() is not ActorGameObject { IsMining: true } worker) return false;
        Vector3 feet = worker.GetUIPosition(adjust: false, is_base: true, adjust_pixel: 0, is_arrow: false),
            head = worker.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 0, is_arrow: false), foot = Node.LocalPosition;
        return MathF.Abs(feet.X - foot.X) < SIDE && head.Y > foot.Y + BOTTOM && feet.Y < foot.Y + TOP;
    }

    void ShowGround()
    {
        var row = Row;
        bool isItem = row?.costType == QMConfig.MAPITEM_TYPE_ITEM, isFinance = row?.costType == QMConfig.MAPITEM_TYPE_FINANCE;
        bg_item.SetActive(isItem);
        bg_spiritual.SetActive(isFinance && row!.costId == QMConfig.PRICE_TYPE_SPIRITUAL);
        bg_power.SetActive(!isItem && !isFinance);
        lbl_cost.Color = isItem && moduleItem.GetItemCount(row!.costId, 0) < _left_cost ? NotEnough : Color.White;
        if (isItem && moduleTpl.GetItemTpl(row!.costId) is { } item) icon_item.SetTexture(item.icon);
    }

    void Deselect()
    {
        if (targetObj is { type: OBJECT_TYPE.RESOURCE }) MapManager.Instance.SelectResObject(null, show_nearby: true);
        else if (targetObj?.mBaseGameObject is BuildResearchGameObject research) research.IsSelectObj = false;
    }

    /// <summary>Hides it and gives it back to its pool. The caller takes it out of its own table.</summary>
    public void Hide()
    {
        HUDController.Forget(Node);
        Leave("layout", "hud_cost_info");
    }
}
