namespace Town;

/// <summary>A small workshop, which turns one good into another. Only the first one in its queue is shown.</summary>
public sealed class ItemComposeSingleView : WorkshopView
{
    const float FLY = 0.6f;

    public Node btn_close, btn_help, queue_item, obj_dark_bg, obj_light_bg, btn_speed_up;
    public Picture queue_item_icon;
    public Text lbl_complete_time, lbl_speed_up_cost;
    public Motion do_tween;
    public ParticleParentHelper particle;
    public ComposeSinglePartsItem[] parts;

    List<TplCompose> _list_composes = [];

    /// <summary>The finished good that flies to the bag.</summary>
    FlightSlots _done;

    /// <summary>Whether something has changed while the player was dragging a good.</summary>
    bool _isStale;

    IEnumerable<ComposeSingleDragDropItem> Drags => parts.Select(static part => part.Drag);

    public static void Show(BaseGameObjectData building)
    {
        MapCameraController.instance.MoveToTarget(building, ZoomType.In);
        Open<ItemComposeSingleView>(view => view.SetData(building));
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _done = new(effect_icon, panel_effect);
        btn_help.OnTap(static () => HelpItemView.Show("ui.foundry.help"));
        btn_speed_up.OnTap(() =>
        {
            if (First is { } first && first.EndTime - Now is > 0 and var left)
                CostGemConfirmView.ShowHurry(GemsFor(left), left, () => Hurry(Making.BY_GEMS).Forget());
        });
    }

    public override void OnHide()
    {
        base.OnHide();
        foreach (var drag in Drags) drag.OnEndDrag(null);
        _done.LandAll();
    }

    public void SetData(BaseGameObjectData building)
    {
        m_building_data = building;
        _list_composes = moduleMap.GetComposeListByBuildingId(Kind);
        Refresh();
        ShowBusy(First is not null);
        Update();
    }

    /// <summary>Shows all recipes again, but not while the player is dragging a good: it would drop out of the hand.</summary>
    public override void Refresh()
    {
        if (Building is not { } building) return;
        _isStale = Drags.Any(static drag => drag.IsDragged);
        if (_isStale) return;
        lbl_title.Value = UtilsFunc.I18n(building.name);
        ShowWorkers();
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i].SetData(_list_composes.ElementAtOrDefault(i));
            if (i < _list_composes.Count) parts[i].Drag.SetData(_list_composes[i].outputId[0], m_building_data!, drag_root);
        }
    }

    Player.ComposeItem? First => Queue.FirstOrDefault();

    protected override void ShowQueue()
    {
        if (_isStale) Refresh();
        var first = First;
        int left = first is null ? 0 : first.EndTime - Now;
        queue_item_icon.SetTexture(first is null ? null : new BagItemData(first.ResourceId).icon);
        queue_item_icon.Hits = first is not null;
        if (first is not null) moduleView.BindTipsForItem(queue_item_icon.Node, $"{first.ResourceId}");
        lbl_complete_time.Node.SetActive(left > 0);
        btn_speed_up.SetActive(left > 0);
        if ((first is not null) != obj_light_bg.ActiveSelf) ShowBusy(first is not null);
        if (first is null) return;
        lbl_complete_time.Value = UtilsFunc.formatH2M2S2Timer(left);
        lbl_speed_up_cost.Value = $"{GemsFor(left)}";
        if (left > 0) return;
        if (Queue.Count == 1) QuickTaps.IgnoreTapsBelow(btn_speed_up); // further clicks would hit what lies behind the button
        ShowDoneEffect(first.ResourceId, first.Id);
        ComposeDataManager.Instance.RequestGetProduction(first.Id).Forget();
    }

    void ShowBusy(bool isBusy)
    {
        obj_light_bg.SetActive(isBusy);
        obj_dark_bg.SetActive(!isBusy);
        do_tween.Node.SetActive(isBusy);
        if (isBusy) particle.Restart();
        else particle.Node.SetActive(false);
    }

    /// <summary>Lets a finished good fly to the bag, once for each that is collected.</summary>
    public void ShowDoneEffect(int product, int building)
    {
        if (!ComposeDataManager.Instance.MayHarvest(building)) return;
        _done.Land(0);
        FlyHome(_done.Take(0), product, queue_item_icon.Node.Position, FLY, () => _done.Land(0));
    }
}
