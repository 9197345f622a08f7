/*
 * Lists what somebody on the map wants and sends what the player gives. Show opens the window and
 * SetData stores the target; Refresh then looks it up again, closes the window if nothing is asked
 * for, and otherwise has CheckCanSubmit fill the rows and buttons. Bag, player and map events
 * repeat Refresh while the window is shown. RequestSubmit is reached from the common button or
 * from a chosen row, sends the request and hides the window.
 */
namespace Town;

/// <summary>Somebody on the map asks for things: all of them together, or one that the player chooses.</summary>
public sealed class SubmitItemView : LayoutBase
{
    const int ROWS = 3;

    public Node mask;
    public Text lblTitle;
    public Picture texIcon;
    public Text lblDesc, lblReward;
    public Picture texReward;
    public Node btnSubmit;
    public SubmitItemUIItem[] subUIItems;
    public Node txt_select;

    BaseGameObjectData? targetData;
    /// <summary>
    /// Set by the first request and cleared only by SetData, so a second tap before the window is
    /// gone sends nothing.
    /// </summary>
    bool _isSending;

    public override bool HideMainMenu => true;

    public static void Show(BaseGameObjectData targetData) => Open<SubmitItemView>(view => view.SetData(targetData));

    protected override void OnCreated() => btnSubmit.OnTap(() => RequestSubmit(""));

    public override void OnShow()
    {
        Listen(EventConfig.BAG_INFO_UPDATE, EventRefresh);
        Listen(EventConfig.PLAYER_INFO_UPDATE, EventRefresh); // gold may be asked for, too
        Listen(EventConfig.MAP_INFO_UPDATE, EventRefresh);
    }

    void EventRefresh(object?[] args)
    {
        if (isShow) Refresh();
    }

    public void SetData(BaseGameObjectData targetNpc)
    {
        targetData = targetNpc;
        _isSending = false;
        Refresh();
    }

    public void Refresh()
    {
        if (targetData is null) return;
        // Fetched again by its id, because the status may have changed since the window opened.
        targetData = MapManager.Instance.GetGameObjectData(targetData.id);
        // True if the target is gone, has the status NPC_STATUS_NORMAL, or has no row in the
        // table.
        if (targetData is not { status: not QMConfig.NPC_STATUS_NORMAL } || moduleTpl.GetNPCTpl(targetData.resource_id) is not { } npc)
        {
            Hide(); // nothing is asked for any more
            return;
        }
        lblTitle.Value = UtilsFunc.I18n(npc.nameId);
        lblDesc.Value = UtilsFunc.I18n(npc.desc);
        texIcon.SetTexture(npc.iconRound);
        // Without a reward item, the experience is shown as the reward.
        var reward = npc.rewardItemId == ""
            ? new RewardItemData("", QMConfig.MAPITEM_TYPE_EXP, npc.exp)
            : new(npc.rewardItemId, QMConfig.MAPITEM_TYPE_ITEM, npc.rewardItemNum);
        texReward.SetTexture(reward.icon);
        lblReward.Value = $"+{reward.rewardCount}";
        CheckCanSubmit(npc);
    }

    void CheckCanSubmit(TplNPC npc)
    {
        if (npc.itemIds.Length + npc.financeIds.Length == 0 || npc.itemIds.Length != npc.itemNums.Length
            || npc.financeIds.Length != npc.financeNums.Length)
        {
            Log.Error($"NPCTpl 要提交的道具配置有问题，需要检查。 NPC id 是{npc.id}"); // each thing to bring needs a number
            return;
        }
        bool isChoice = npc.type != QMConfig.NPCSUBMIT_TYPE_ALL, hasAll = true;
        for (int i = 0; i < subUIItems.Length; i++)
        {
            var row = subUIItems[i];
            // Rows list the items first and then the gold, so this is the index into the gold
            // columns, negative for items. With 2 items, row 1 gives -1 and is an item, while row
            // 2 gives 0, the first amount of gold.
            int gold = i - npc.itemIds.Length;
            // A choice shows items only, as many as there are cells. Otherwise items and gold
            // together fill at most ROWS rows.
            bool isItem = gold < 0, isShown = isChoice ? isItem : i < ROWS && (isItem || gold < npc.financeIds.Length);
            row.Node.SetActive(isShown);
            if (!isShown) continue;
            // Only a choice passes this view on, since only its rows submit by themselves.
            if (isItem)
                row.SetData(npc.itemIds[i], npc.itemNums[i], npc.goLogics.ElementAtOrDefault(i) ?? "0", () => HideTips(row),
                    is_finance: false, isChoice ? QMConfig.NPCSUBMIT_TYPE_SELECT : QMConfig.NPCSUBMIT_TYPE_ALL, isChoice ? this : null);
            else row.SetData("", npc.financeNums[gold], "0", null, is_finance: true, QMConfig.NPCSUBMIT_TYPE_ALL, null);
            // A single row that isn't covered keeps the common button hidden.
            hasAll &= isItem
                ? moduleItem.GetItemCount(npc.itemIds[i]) >= npc.itemNums[i]
                : moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY) >= npc.financeNums[gold];
        }
        // In a choice, each covered row shows its own button instead.
        btnSubmit.SetActive(!isChoice && hasAll);
        txt_select.SetActive(isChoice);
    }

    /// <summary>Hides the descriptions of all other rows.</summary>
    void HideTips(SubmitItemUIItem except)
    {
        foreach (var row in subUIItems)
            if (row != except) row.item_desc_tips.Node.SetActive(false);
    }

    /// <param name="costId">What was chosen; empty for everything.</param>
    public void RequestSubmit(string costId)
    {
        if (_isSending || targetData is not { } target) return;
        _isSending = true;
        // The reply isn't awaited; the window closes as soon as the request is under way.
        moduleOrder.SubmitItemToNpc(MapManager.CurMapId, target.id, target.resource_id, costId).Forget();
        Hide();
    }
}
