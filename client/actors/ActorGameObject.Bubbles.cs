namespace Town;

// The bubble over a character: for things that they ask for, a task, or a trade that is worth a visit. Never in fog or during a story.
public partial class ActorGameObject
{
    const int CHECK_AGAIN = 500; // milliseconds

    readonly PooledHud npc_task_ui = new("npc_task_ui"), npc_task_manual = new("npc_task_ui_manual"), npc_trader_ui = new("npc_trader_ui");
    PooledHud[]? _bubbles;
    bool _canSubmit;

    PooledHud[] Bubbles => _bubbles ??= [npc_task_ui, npc_task_manual, npc_trader_ui];

    /// <summary>The bubble over the character; null if there is none.</summary>
    public Node? ShownBubble => npc_task_ui.Piece ?? npc_task_manual.Piece ?? npc_trader_ui.Piece;

    public void ShowNpcTalkUi() => UpdateBubbles();

    void UpdateBubbles()
    {
        var wanted = WantedBubble();
        foreach (var bubble in Bubbles)
            if (bubble == wanted) bubble.Show(this, piece => piece.OnTap(() => Map.OnClickSceneObj(this)));
            else bubble.Hide();
    }

    PooledHud? WantedBubble()
    {
        if (moduleOtherUser.Viewing || ClickHandler is not null || StoryDataManager.Instance.IsCurrentStoryPlaying()
                || m_data.GetFogGridType() != FogGridType.None)
            return null;
        return m_data.status switch
        {
            QMConfig.NPC_STATUS_NEEDITEM => npc_task_ui,
            QMConfig.NPC_STATUS_MANUAL_TASK => npc_task_manual,
            QMConfig.NPC_STATUS_NORMAL when m_data.trader_id >= 1 && _canSubmit && Trader is not null => npc_trader_ui,
            _ => null
        };
    }

    // ---- traders

    Player.BusinessmanInfo? Trader => MapTraderDataManager.Instance.GetTraderInfoByID(GetID());

    public void GetSubmitStatus() =>
        _canSubmit = Trader is { } trader && moduleTpl.GetOrderBusinessmanTpl(m_data.trader_id) is { } order
            && CanServe(order, trader.SaleInfoes, trader.EndTime, Now, static id => moduleItem.GetItemCount(id));

    /// <summary>
    /// Whether a visit to the trader is worth it: the player owns something that is still asked for, or everything is delivered. The
    /// special good only counts as long as its offer lasts, and only if the player has all that is missing of it.
    /// </summary>
    public static bool CanServe(TplOrderBusinessman order, int[] delivered, int endTime, int now, Func<string, int> owned)
    {
        bool isOpen = false;
        for (int i = 0; i < order.itemIds.Length; i++)
        {
            if (order.itemNums[i] == delivered.ElementAtOrDefault(i)) continue;
            if (owned(order.itemIds[i]) > 0) return true;
            isOpen = true;
        }
        int missing = order.specialNum - delivered.ElementAtOrDefault(RespCommon.OrderBusinessmanInfo.SPECIAL);
        return missing == 0 || now >= endTime ? !isOpen : owned(order.specialId) >= missing;
    }

    /// <summary>Checks at once, and once more a moment later, as the records may only change after the event.</summary>
    void CheckSubmit(object?[] all_params)
    {
        GetSubmitStatus();
        Again().Forget();

        async Task Again()
        {
            await Here(Delay(CHECK_AGAIN));
            GetSubmitStatus();
        }
    }
}
