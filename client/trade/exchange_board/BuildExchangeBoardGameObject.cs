namespace Town;

/// <summary>The building of an exchange board, a rope with wishes. It shows what hangs on it, and which of that the player could fill.
/// It works only for players who have an item that its goods name as "itemId".</summary>
[ForBuildings(BuildType.ExchangeBoard)]
public sealed class BuildExchangeBoardGameObject : BuildGameObject
{
    readonly PooledHud hud_exboard_player_tips = new("hud_exboard_player_tips"), hud_exboard_reward_tips = new("hud_exboard_reward_tips"),
        hud_exboard_cansend_tips = new("hud_exboard_cansend_tips");

    ExchangeBoardSlot[] slots = [];
    bool hasItem;

    string BuildId => $"{m_data.resource_id}";

    bool IsReady => m_data.IsFinished && hasItem;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        GetExBoardData();
        Listen(moduleExchangeBoard, ModuleExchangeBoard.EVENT_EXBOARD_ORDER_UPDATE, UpdateOrderSlots);
        Listen(moduleExchangeBoard, ModuleExchangeBoard.EVENT_EXBOARD_SELF_UPDATE, RefreshHudDisplay);
        Listen(moduleExchangeBoard, ModuleExchangeBoard.EVENT_EXBOARD_REWARD_UPDATE, RefreshHudDisplay);
        Listen(EventConfig.BAG_INFO_UPDATE, () =>
        {
            UpdateOrderSlots();
            RefreshHudDisplay();
        });
        Listen(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, (_, args) =>
        {
            if (args is not [var id, ..] || $"{id}" != $"{GetID()}") return;
            GetExBoardData();
            RefreshHudDisplay();
        });
    }

    void GetExBoardData()
    {
        if (!m_data.IsFinished) return;
        hasItem |= (moduleExchangeBoard.GetExLib(BuildId) ?? [])
            .Any(static row => moduleTpl.GetItemTpl(row.itemId)?.itemId is { Length: > 0 } key
                && BagDataManager.Instance.GetItemCountById(key.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL) > 0);
        if (!hasItem || moduleOtherUser.Viewing) return; // the server reports only the player's own rope
        Load().Forget();
        if (moduleExchangeBoard.GetExTpl(BuildId) is not null) OnInit();
    }

    /// <summary>Asks for the player's wishes and those of others at once, and then draws the bubbles.</summary>
    async Task Load()
    {
        await Here(Task.WhenAll(moduleExchangeBoard.GetExchangeBoardData(), moduleExchangeBoard.GetExchangeBoardShowData(BuildId)));
        RefreshHudDisplay();
    }

    void OnInit()
    {
        foreach (var bubble in (PooledHud[])[hud_exboard_player_tips, hud_exboard_reward_tips, hud_exboard_cansend_tips])
            bubble.Show(this, piece =>
            {
                piece.SetActive(false);
                piece.OnTap(OnClick);
                RefreshHudDisplay();
            });
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        slots = [.. current_child_obj.OrNull()?.All<ExchangeBoardSlot>(inactiveToo: true) ?? []];
        UpdateOrderSlots();
    }

    void UpdateOrderSlots()
    {
        if (slots.Length == 0) return;
        var shown = IsReady ? moduleExchangeBoard.GetShowListByBuildId(BuildId) : null;
        foreach (var slot in slots)
        {
            var wish = shown?.ElementAtOrDefault(slot.slot_index);
            bool isSeen = wish is { refreshTime: 0 };
            slot.Node.SetActive(isSeen);
            if (!isSeen) continue;
            int held = BagDataManager.Instance.GetItemCountById(wish!.exItemId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL);
            bool canFill = held >= moduleExchangeBoard.GetExItemNum(BuildId, wish.itemId, wish.num, wish.exItemId);
            slot.finish_icon?.SetActive(canFill);
            slot.bg_normal?.SetActive(!canFill);
        }
        SetRenderSortingOrder(render_order); // what was hidden has no sorting order yet
    }

    /// <summary>Shows at most one bubble: for goods to fetch, for a reward, or for a free peg.</summary>
    void RefreshHudDisplay()
    {
        if (!IsReady) return;
        var face = moduleExchangeBoard.canClaimExItem(BuildId) ? moduleExchangeBoard.GetHelperIcon(BuildId) : null;
        if (face is not null) hud_exboard_player_tips.Piece?.Get<CommonItem>()?.SetData(face);
        var chosen = face is not null ? hud_exboard_player_tips
            : moduleExchangeBoard.canClaimReward(BuildId) ? hud_exboard_reward_tips
            : moduleExchangeBoard.canSendOrder(BuildId) ? hud_exboard_cansend_tips
            : null;
        foreach (var bubble in (PooledHud[])[hud_exboard_player_tips, hud_exboard_reward_tips, hud_exboard_cansend_tips])
            bubble.Piece?.SetActive(bubble == chosen);
    }

    public override void OnClick()
    {
        if (IsReady) ExchangeBoardView.Show(BuildId).Forget();
        else base.OnClick();
    }
}

/// <summary>The place of a wish on the model of an exchange board.</summary>
public sealed class ExchangeBoardSlot : Component
{
    /// <summary>The number of the wish, counted from the left.</summary>
    public int slot_index;

    /// <summary>The wish as it normally looks, and with a mark when the player can fill it.</summary>
    public Node? bg_normal, finish_icon;
}
