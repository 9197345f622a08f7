/*
 * Shows the items that one whirlpool takes and lets the player throw one in by tapping it or
 * dragging it onto the water. The window hands the ids of building and resource to the drop target
 * before it fills the grid, and each cell keeps a reference to that target. Both gestures end in
 * the target's Take, which checks stock and room before it asks for confirmation. Whether a drag
 * has left the list is a flag in the whirlpool module, which the dragged picture writes and the
 * target reads. News about the whirlpool or the bag fills everything again.
 */
namespace Town;

/// <summary>The window of a whirlpool (a bath without a plug), with the items that can be thrown in.</summary>
public sealed class WhirlPoolView : LayoutBase
{
    const float FADE = 0.5f;

    public Node mask, obj_tips, tips_bg;
    public GridView item_list;
    public WhirlPoolDropItem dropItem;
    public Text lbl_num, lbl_desc, lbl_awakeble_value;
    public SleeperGauge sleeper;

    string _buildingId = "", _resourceId = "";

    public override bool HideMainMenu => true;

    public static void Show(BaseGameObjectData data)
    {
        MapCameraController.instance.MoveToTarget(data, ZoomType.In);
        Open<WhirlPoolView>(view => view.SetData($"{data.id}", $"{data.resource_id}"));
    }

    public override void OnShow()
    {
        // Off only while the window is open; OnHide has to switch it on again, as it also undoes
        // the mask and the camera's move.
        GUIManager.Instance.SetUpdateBuildingItemHud(false);
        StoryMask.FadeIn(0.4f, 0.5f, 0.5f, FADE, over_ui: false);
        Listen(moduleWhirlPool, ModuleWhirlPool.EVENT_WHIRLPOOL_UPDATE, Refresh);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
        Listen(moduleGuildMine, ModuleGuildMine.EVENT_BASE_UPDATE, RefreshGuildMineAwake);
        sleeper.Node.OnTap(() =>
        {
            // Refresh gives null when there is nothing to tell, and then the tap shows no message.
            if (sleeper.Refresh() is { } now) moduleView.ShowStaticTips(now.Influence, HUDController.NEWS);
        });
        tips_bg.SetActive(false);
        moduleView.BindTipsInWindow(obj_tips, tips_bg, () => tips_bg.Position = obj_tips.Position);
    }

    public override void OnHide()
    {
        GUIManager.Instance.SetUpdateBuildingItemHud(true);
        StoryMask.FadeOut(FADE);
        MapCameraController.instance.MoveZPosRevert();
    }

    public void SetData(string buildingId, string resourceId)
    {
        // Both ids must be stored before Refresh, which looks up rules and eggs with them.
        _buildingId = buildingId;
        _resourceId = resourceId;
        lbl_desc.Value = UtilsFunc.I18n("ui.whirlpool.help.desc");
        Refresh();
    }

    void Refresh()
    {
        // Without rules the window keeps what it showed before, the gauge included.
        if (moduleWhirlPool.RulesOf(_resourceId) is not { } rules) return;
        var things = moduleWhirlPool.GetItemList(_resourceId);
        lbl_num.Value = $"{moduleWhirlPool.GetEggList(_buildingId, out _).Length} / {rules.maxEggNum}";
        dropItem.SetData(_buildingId, _resourceId);
        item_list.Show<WhirlPoolItem>(things.Count, (cell, i) => cell.SetData(things[i], _resourceId, dropItem));
        RefreshGuildMineAwake();
    }

    public void RefreshGuildMineAwake()
    {
        // On null the last text stays.
        if (sleeper.Refresh() is { } now) lbl_awakeble_value.Value = now.Text;
    }
}

/// <summary>Something that could go in, and how many of it there are.</summary>
public sealed class WhirlPoolItem : Component
{
    const float FADED = 0.6f;

    public Node bg_egg;
    public Picture icon;
    public Text lbl_num;

    public void SetData(string itemId, string resourceId, WhirlPoolDropItem bath)
    {
        int owned = moduleItem.GetItemCount(itemId);
        bg_egg.SetActive(moduleWhirlPool.RulesOf(resourceId)?.eggItemList.Contains(itemId) == true);
        // A cell may be filled again on every refresh, so it keeps one drag component and only
        // changes its item.
        icon.Node.GetOrAdd<WhirlPoolDragItem>().SetData(itemId);
        icon.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);
        icon.Color = icon.Color with { A = owned < 1 ? FADED : 1 };
        lbl_num.Value = $"{owned}";
        lbl_num.Color = SettingConfig.ColorOf(owned, 1);
        icon.Node.OnTap(() => bath.Take(itemId, icon.Node.Position));
        moduleView.BindTipsForItem(icon.Node, itemId, bagType: 0, held: true);
    }
}

/// <summary>The picture of an item that can be thrown into a whirlpool. It follows the finger upwards.</summary>
public sealed class WhirlPoolDragItem : DragOutItem
{
    public string itemId { get; private set; } = "";

    /// <summary>
    /// One flag serves all pictures, so the water can ask about the drag without knowing which
    /// picture started it.
    /// </summary>
    protected override bool IsOut { get => moduleWhirlPool.verticalBegin; set => moduleWhirlPool.verticalBegin = value; }

    /// <summary>
    /// Only a mostly upward move takes the item out: (3, 5) does, while (5, 5) and (0, -5) don't.
    /// </summary>
    protected override bool Leaves(Vector2 way) => way.Y > 0 && way.Y > MathF.Abs(way.X);

    public void SetData(string itemId) => this.itemId = itemId;
}

/// <summary>The water of a whirlpool. What is let go here is thrown in, once the player is sure.</summary>
public sealed class WhirlPoolDropItem : Component, IDrop
{
    public ItemCostDragDropSurface surface;

    string _buildingId = "", _resourceId = "";

    public void SetData(string buildingId, string resourceId) => (_buildingId, _resourceId) = (buildingId, resourceId);

    public void OnDrop(PointerEvent it)
    {
        // Without the flag, a finger that merely scrolled the list and was lifted over the water
        // would throw something in.
        if (moduleWhirlPool.verticalBegin && it.Dragged?.Get<WhirlPoolDragItem>() is { } thing) Take(thing.itemId, thing.Node.Position);
    }

    /// <param name="from">Where it sinks from.</param>
    public void Take(string itemId, Vector3 from)
    {
        if (moduleWhirlPool.RulesOf(_resourceId) is not { } rules) return;
        // Only eggs need room: with a maximum of 5 and 5 eggs inside, free is 0, so another egg is
        // refused but other items still go on to the confirmation. Stock is checked first, so a
        // player who owns none hears that even when the bath is full.
        int free = rules.maxEggNum - moduleWhirlPool.GetEggList(_buildingId, out _).Length;
        if (moduleItem.GetItemCount(itemId) < 1) moduleView.ShowStaticTipsWithId(CommonTexts.TOO_FEW);
        else if (free < 1 && rules.eggItemList.Contains(itemId)) moduleView.ShowStaticTipsWithId(CommonTexts.BATH_IS_FULL);
        else
            GuildMineWhirlCertainView.Show(itemId, _buildingId, free,
                $"{moduleTpl.GetMapBuildingParamTpl(_resourceId)?.addAwakeValue}", () =>
                {
                    SoundManager.Instance.PlayEffect("splash");
                    surface.SetIcons(itemId.ToInt(), from);
                });
    }
}
