/*
 * Draws the entries of the event book: kinds of events, single events and chapters of a chain.
 * SetData stores the id and calls Refresh, which reads the row from moduleTpl and the player's
 * progress from moduleRift. Entries keep no progress of their own, so calling Refresh again is
 * enough to show a change, as Claim does. The same object gets other ids as pages turn, so Refresh
 * has to undo what an earlier one set.
 */
namespace Town;

/// <summary>An entry in the book of events that the player has met in rifts.</summary>
public abstract class RiftEventBaseItem : Component
{
    public string cur_id { get; private set; } = "";

    public int cur_type { get; private set; }

    public void SetData(int type, string id)
    {
        cur_type = type;
        cur_id = id;
        Refresh();
    }

    public abstract void Refresh();

    protected static bool IsFound(string eventId) => moduleRift.GetRiftEventHistory(eventId) is not null;

    /// <summary>Shows either the entry or, if it is the first one of a section, a head that says what the section is about.</summary>
    protected bool ShowHead(Node head, Node entry, Text title)
    {
        // The id of a head is the prefix with the id of the kind behind it: "typeId-7" is the head
        // of kind 7. That row supplies the title; if it is missing, the text key is empty.
        bool isHead = cur_id.StartsWith(RiftEventView.HEAD, StringComparison.Ordinal);
        head.SetActive(isHead);
        entry.SetActive(!isHead);
        if (isHead) title.Value = UtilsFunc.I18n(moduleTpl.GetRiftEventTypeTpl(cur_id[RiftEventView.HEAD.Length..])?.nameId ?? "");
        return isHead;
    }
}

/// <summary>A kind of events. A chain has a chest that opens when all of its events were found.</summary>
public sealed class RiftGeneralEventItem : RiftEventBaseItem
{
    /// <summary>
    /// Besides these there is 0, on which the chest cannot be opened and only tells what it holds.
    /// </summary>
    const int COMPLETE = 1, TAKEN = 2;

    public Picture bgIcon, icon, btn_claim;
    public Text title, desc;
    public Node red_point, eff_claim;

    protected override void OnCreated() => btn_claim.SetPair(Settings.RiftEventRewardBoxIcon);

    public override void Refresh()
    {
        var row = moduleTpl.GetRiftEventTypeTpl(cur_id);
        Node.SetActive(row is not null);
        if (row is null) return;
        bgIcon.SetPair(row.bgIcon);
        icon.SetPair(row.icon);
        title.Value = UtilsFunc.I18n(row.nameId);
        desc.Value = UtilsFunc.I18n(row.desc);
        red_point.SetActive(moduleTpl.HasNewRiftEventInType(cur_id));
        // Only chains have a chest. Other kinds count as TAKEN, which hides it.
        int status = row.type == QMConfig.RIFT_EVENT_CHAIN ? moduleRift.GetChainEventRewardStatus(cur_id) : TAKEN;
        btn_claim.Node.SetActive(status != TAKEN);
        eff_claim.SetActive(status == COMPLETE);
        var rewards = row.RewardItems;
        var touches = EventListener.Get(btn_claim.Node);
        // The node serves one entry after another, so the handlers of the last one are removed
        // first; otherwise a chest just emptied could still call Claim. Tips are bound only after
        // that.
        touches.onPress = null;
        touches.onClick = status == COMPLETE ? _ => Claim(row.id, rewards) : null;
        if (status == 0) moduleView.BindCommonRewardTips(btn_claim.Node, rewards, UtilsFunc.I18n("ui.riftevent.text.reward"));
    }

    /// <summary>Hides the book and opens the chest of a chain. If the server refuses, the prizes stay in it.</summary>
    void Claim(string typeId, RewardItemData[] rewards)
    {
        var book = moduleView.GetLayout(LayoutType.RiftEventView);
        book?.Node.SetActive(false);
        CommonChestRewardAnimView.ShowRewards(rewards, Settings.RiftEventRewardBoxIcon, () =>
        {
            GUIManager.Instance.ShowMainMenu();
            // The callback runs later, when the book or this entry may be gone, hence the checks.
            // Refresh then reads the status again, and a chest that was taken disappears.
            if (book.Exists()) book.Node.SetActive(true);
            if (this.Exists()) Refresh();
        }, onClaim: () => moduleRift.GetChainEventRewards(typeId));
    }
}

/// <summary>An event: what it was, and how to know it again.</summary>
public sealed class RiftSingleEventItem : RiftEventBaseItem
{
    public Node obj_first, obj_normal, unknown_bg, red_point;
    public Text type_title, title, desc;
    public Picture bgIcon, icon;
    public CommonItem[] icons;

    public override void Refresh()
    {
        if (ShowHead(obj_first, obj_normal, type_title)) return;
        var row = moduleTpl.GetRiftEventTpl(cur_id);
        obj_normal.SetActive(row is not null);
        if (row is null) return;
        bool isFound = IsFound(row.id);
        bgIcon.Node.SetActive(isFound);
        icon.Node.SetActive(isFound);
        unknown_bg.SetActive(!isFound);
        bgIcon.SetPair(row.bgIcon);
        icon.SetPair(row.icon);
        title.Value = isFound ? UtilsFunc.I18n(moduleTpl.GetTaskMainTpl(row.taskMainId)?.nameId ?? "") : "";
        desc.Value = isFound ? UtilsFunc.I18n(row.desc) : "";
        red_point.SetActive(isFound && moduleRift.GetRiftEventNew(row.id));
        (string[] Icon, string Tips)[] hints = [(row.icon1, row.tips1), (row.icon2, row.tips2), (row.icon3, row.tips3)];
        for (int i = 0; i < icons.Length; i++)
        {
            // A hint needs a found event and an icon of exactly two strings; with any other length
            // the slot is hidden. The index is checked before hints[i] is read, so a fourth slot
            // would stay empty.
            bool isThere = isFound && i < hints.Length && hints[i].Icon.Length == 2;
            icons[i].Node.SetActive(isThere);
            if (!isThere) continue;
            icons[i].SetData(hints[i].Icon);
            moduleView.BindCommonTips(icons[i].Node, "", UtilsFunc.I18n(hints[i].Tips));
        }
    }
}

/// <summary>A chapter of a chain with its events. Their hints can be read once the chapter before is complete.</summary>
public sealed class RiftChainEventItem : RiftEventBaseItem
{
    public Node obj_first, obj_normal, single_unknown_bg, single_red_point, obj_events;
    public Text type_title, title;
    public CommonItem obj_single_event;
    public Picture obj_single_event_bg;
    public CommonItem[] events;
    public Picture[] events_bg;
    public Node[] unknown_bgs, red_points;

    public override void Refresh()
    {
        if (ShowHead(obj_first, obj_normal, type_title)) return;
        var row = moduleTpl.GetRiftEventChapterTpl(cur_id);
        obj_normal.SetActive(row is not null);
        if (row is null) return;
        title.Value = UtilsFunc.I18n(row.nameId);
        // One event gets a slot of its own, any other number the row of slots. With no events that
        // whole row is hidden, and events beyond events.Length are not drawn.
        bool isSingle = row.eventIds.Length == 1;
        obj_single_event.Node.SetActive(isSingle);
        obj_events.SetActive(!isSingle);
        if (isSingle) Draw(row.eventIds[0], obj_single_event, obj_single_event_bg, single_unknown_bg, single_red_point);
        else
            for (int i = 0; i < events.Length; i++)
            {
                bool isThere = i < row.eventIds.Length;
                events[i].Node.SetActive(isThere);
                // Switched off before Draw, which returns early for an unknown event and is not
                // called for a spare slot. The arrays for ground, blank and mark share the index
                // of events and must be at least as long.
                red_points[i].SetActive(false);
                if (isThere) Draw(row.eventIds[i], events[i], events_bg[i], unknown_bgs[i], red_points[i]);
            }
    }

    void Draw(string eventId, CommonItem slot, Picture ground, Node blank, Node news)
    {
        if (moduleTpl.GetRiftEventTpl(eventId) is not { } row) return;
        bool isFound = IsFound(eventId);
        slot.SetData(isFound ? row.icon : null, "", isFound ? row.desc : "");
        slot.item_icon!.Node.SetActive(isFound);
        ground.Node.SetActive(isFound);
        blank.SetActive(!isFound);
        ground.SetPair(row.bgIcon);
        news.SetActive(isFound && moduleRift.GetRiftEventNew(eventId));
        // cur_id is the chapter here, as heads have returned earlier. The clue is shown only if
        // IsPrevChapterUnlocked agrees; until then the name reads "???".
        if (!isFound) slot.item_name!.Value = moduleRift.IsPrevChapterUnlocked(cur_id) ? UtilsFunc.I18n(row.clue) : "???";
    }
}
