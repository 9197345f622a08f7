/*
 * Lets the player fill an incubator's queue and collects what is finished while the window is
 * open. Show stores the building's data, on which Refresh, Update and Collect depend until OnHide
 * clears it. Dropping or tapping an item leads to Begin, which checks the stock and the queue and
 * then asks moduleProduct to start; the product and bag events bring the new state back through
 * Refresh. Update looks for finished products and has Collect fetch them, which redraws the queue
 * and sends a picture flying to the bag.
 */
namespace Town;

/// <summary>The window of an incubator (egg cosy):
/// items are dragged onto it, or tapped, and turn into others one after the other.</summary>
public sealed class ItemComposeIncubatorView : LayoutBase
{
    const float DARK = 0.5f;

    public Node mask, btn_close;

    /// <summary>Where things are let go.</summary>
    public Node drag_root;
    public ComposeIncubatorItem[] items;
    public ComposeIncubatorQueueItem[] queue_items;

    /// <summary>Copied for everything that has hatched, on its way to the bag.</summary>
    public Image effect_icon;
    public Node panel_effect, pos_bag;

    /// <summary>
    /// Null whenever no building is shown, which turns Refresh and Update into no-ops. Collect also
    /// compares it after waiting, to see whether the window still belongs to the same building.
    /// </summary>
    BaseGameObjectData? _m_building_data;

    public override bool HideMainMenu => true;

    public static void Show(BaseGameObjectData targetData)
    {
        // The camera move is undone in OnHide by MoveZPosRevert.
        MapCameraController.instance.MoveToTarget(targetData, ZoomType.In);
        Open<ItemComposeIncubatorView>(view =>
        {
            view._m_building_data = targetData;
            view.Refresh();
        });
    }

    protected override void OnCreated() => drag_root.OnTap(CloseByHand); // a tap beside everything

    /// <summary>
    /// The mask and the switched-off building displays reach beyond this window, so OnHide has to
    /// undo both. The mask is faded out with the same DARK value.
    /// </summary>
    public override void OnShow()
    {
        StoryMask.FadeIn(0.4f, 0.5f, 0.5f, DARK, over_ui: false);
        GUIManager.Instance.SetUpdateBuildingItemHud(false);
        Listen(moduleProduct, ModuleProduct.EVENT_PRODUCT_MAKE, Refresh);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
    }

    public override void OnHide()
    {
        _m_building_data = null;
        StoryMask.FadeOut(DARK);
        MapCameraController.instance.MoveZPosRevert();
        GUIManager.Instance.SetUpdateBuildingItemHud(true);
    }

    void Refresh()
    {
        if (_m_building_data is not { } cosy) return;
        var recipes = moduleMap.GetComposeListByBuildingId(cosy.resource_id);
        items.Show(recipes.Count, (cell, i) => cell.SetData(recipes[i], cosy.id, drag_root));
        ShowQueue(cosy);
    }

    void ShowQueue(BaseGameObjectData cosy)
    {
        var queue = moduleProduct.GetProductByItem(cosy.id, QMConfig.PRODUCT_STATUS_WORK);
        // Goes through the places rather than the products: places beyond the end of the queue get
        // null and are cleared.
        for (int i = 0; i < queue_items.Length; i++) queue_items[i].SetData(queue.ElementAtOrDefault(i), i);
    }

    /// <summary>What has hatched comes out by itself.</summary>
    protected override void Update()
    {
        if (_m_building_data is { } cosy && ComposeDataManager.Instance.GetFinished(cosy.id).Count > 0) Collect(cosy).Forget();
    }

    async Task Collect(BaseGameObjectData cosy)
    {
        // The wait may outlast the window. If nothing was handed out, or the window has been
        // closed or now shows another building, the queue and the effect are left alone.
        if (await ComposeDataManager.Instance.RequestGetProduction(cosy.id) is not { } hatched || _m_building_data != cosy) return;
        ShowQueue(cosy);
        ShowDoneEffect(hatched);
    }

    /// <summary>
    /// Works on a copy, so several pictures can be in the air at once and effect_icon stays as the
    /// pattern. The copy starts from the first place in the queue.
    /// </summary>
    void ShowDoneEffect(string itemId)
    {
        const float FLIES = 0.5f, FADES = 0.4f;
        var flying = effect_icon.Node.Copy(panel_effect).Get<Image>()!;
        flying.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);
        flying.Node.Position = queue_items[0].Node.Position;
        flying.Node.SetActive(true);
        // Fading ends at 0.4 s and the flight at 0.5 s, so the picture has vanished before it
        // lands. InQuint holds the fade back: halfway, at 0.2 s, only about 3% of it is done (0.5
        // to the fifth power).
        flying.Fade(0, FADES).SetEase(Ease.InQuint);
        flying.Node.DOMoveParabola(pos_bag.Position, FLIES);
        // Removes the copy once the flight is over; without this, one invisible picture would stay
        // in the panel for each product.
        Tweens.Call(flying.Node, FLIES, flying.Node.Destroy);
        SoundManager.Instance.PlayEffect("item_finish");
    }
}

/// <summary>An item that the incubator takes, and how many the player has.</summary>
public sealed class ComposeIncubatorItem : Component
{
    public Image icon, icon_output;
    public Text lbl_num;

    public void SetData(TplCompose recipe, int buildingId, Node drag_root)
    {
        // Only the first ingredient and the first output of a recipe are used, here and in Begin,
        // so both lists need at least one entry.
        string item = recipe.costIds[0];
        int owned = moduleItem.GetItemCount(item), need = recipe.costNums[0];
        icon.SetTexture(moduleTpl.GetItemTpl(item)?.icon);
        // Paleness means that the player has none. With 1 owned and 2 needed the icon is at full
        // strength, and the number "1/2" shows the shortage.
        icon.Color = icon.Color with { A = owned < 1 ? 0.6f : 1 };
        icon_output.SetTexture(moduleTpl.GetItemTpl(recipe.outputId[0])?.icon);
        moduleView.BindTipsForItem(icon_output.Node, $"{recipe.outputId[0]}");
        lbl_num.Value = $"{owned}/{need}";
        lbl_num.Color = SettingConfig.ColorOf(owned, need);
        // Cells are filled again at every refresh, so the drag component is reused if it is
        // already there.
        icon.Node.GetOrAdd<ComposeIncubatorDragItem>().SetData(recipe, buildingId, drag_root);
    }
}

/// <summary>The picture of an item that can be dragged onto an incubator.</summary>
public sealed class ComposeIncubatorDragItem : DragOntoItem
{
    TplCompose? _recipe;
    int _buildingId;
    Node? _dragRoot;

    public void SetData(TplCompose recipe, int buildingId, Node drag_root)
    {
        _recipe = recipe;
        _buildingId = buildingId;
        _dragRoot = drag_root;
        // A tap does the same as a drop; both end in Begin.
        Node.OnTap(Begin);
    }

    protected override Node? Target => _dragRoot;

    protected override void OnDropped(Vector3 from) => Begin().Forget();

    /// <summary>
    /// Checks the ingredient first, then the room in the queue, and only then sends the request.
    /// With a queueNum of 4, a fourth product is accepted and a fifth refused. If the map doesn't
    /// know the building, the comparison with null is false and the queue check doesn't refuse.
    /// </summary>
    async Task Begin()
    {
        if (_recipe is not { } recipe) return;
        var building = moduleMap.GetMapItem($"{_buildingId}");
        if (moduleItem.GetItemCount(recipe.costIds[0]) < recipe.costNums[0]) moduleView.ShowStaticTipsWithId("ui.insufficient");
        else if (moduleProduct.GetProductByItem(_buildingId, QMConfig.PRODUCT_STATUS_WORK).Count >= building?.queueNum)
            moduleView.ShowStaticTipsWithId("ui.incubator.full");
        else if (await moduleProduct.ProductMake(_buildingId, $"{recipe.outputId[0]}", recipe.outputType, 0))
            SoundManager.Instance.PlayEffect("general_confirm");
    }
}

/// <summary>A place in the incubator's queue. The first one says how long it still takes.</summary>
public sealed class ComposeIncubatorQueueItem : Component
{
    public Image icon;
    public Text lbl_time;

    RespCommon.ProductInfo? _info;
    int _index;

    public void SetData(RespCommon.ProductInfo? info, int index)
    {
        _info = info;
        _index = index;
        icon.SetTexture(info is null ? null : moduleTpl.GetItemTpl(info.resourceId)?.icon);
        icon.Node.SetActive(info is not null);
        // Sets the time at once, so that a place that was just cleared or refilled doesn't keep
        // the old text until the next update.
        Update();
    }

    /// <summary>
    /// Only index 0 counts down; other places and an empty first one show no text. A product can be
    /// past its end and not yet collected: with endTime 100 and Now 103, the difference of -3 is
    /// shown as 0.
    /// </summary>
    protected override void Update() =>
        lbl_time.Value = _index == 0 && _info is { } first ? UtilsFunc.FormatCooldownTime(Math.Max(0, first.endTime - Now)) : "";
}
