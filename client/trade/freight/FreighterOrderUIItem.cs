/*
 * Draws one crate either as part of an order, through SetData, or as a reward that came home,
 * through SetReward; each shows its own half and hides the other's. Both first stop a pending wait
 * and clear old touch handlers, because the same crate is drawn again and again. SetData also
 * keeps the wanted item, so that ShowWhetherThere can recolour the number when the bag changes.
 * Touches on a reward end in Collect.
 */
namespace Town;

/// <summary>A crate: it waits for goods, is nailed up, or has come home with something in it.</summary>
public sealed class FreighterOrderUIItem : Component
{
    const float HIGH = 100, REST = 52, SPREAD = 0.2f, STAYS = 0.5f;
    const string HELPED = "ACEAFF";

    static readonly Color Missing = new(1, 0.5294118f, 0.21176471f), There = new(0.06666667f, 0.93333334f, 0);

    public Node obj_order, obj_reward;

    public Node obj_todo, image_todo_help_back, image_todo_help_front;
    public Picture tex_icon;
    public Text lbl_num;

    public Node obj_done, image_done, image_done_help, obj_done_tag;

    /// <summary>The friend who has helped; the face swings until they have been thanked.</summary>
    public Node obj_head_icon;
    public Picture account_icon;
    public Node thanks_letter_nosent, thanks_letter_sended;

    public Picture reward_icon;
    public Text lbl_reward_count;

    /// <summary>
    /// Null until SetData has drawn a crate that is still open.
    /// </summary>
    ItemData? _wanted;

    static bool Viewing => moduleOtherUser.Viewing;

    /// <summary>The experience that a crate gives, and what the ship's trade adds to it.</summary>
    public static (int Plain, int Extra) ExpOf(ItemData crate, string tplId)
    {
        // An item without a row gives nothing. With 4 experience apiece, a crate of 3 gives 12
        // before the trade's share.
        int plain = (moduleTpl.GetOrderItemTpl(crate.itemId)?.exp ?? 0) * crate.num;
        return (plain, OrderPay.Extra(plain, moduleIndustry.GetIndustryBuffByFreighter("freighterExp", tplId)));
    }

    /// <param name="isAni">Whether the crate was just filled.</param>
    public async Task SetData(FreighterData data, int freighterIdx, int index, bool isAni,
        RewardFlyAnimationPart animationPart, Node pool_reward)
    {
        StopWaiting(); // what has just dropped in is drawn anew
        // Cleared up front because not every path below sets a new tap: a filled crate without a
        // helper is left with none.
        Node.OnTap((Action?)null);
        EventListener.Get(Node).StopTelling();
        if (isAni)
        {
            Crates.DropIn(tex_icon, HIGH, REST);
            PlayRewardAni(data, index, animationPart, pool_reward);
            // The done look waits until the icon has dropped; drawn at once, it would replace the
            // crate in mid-fall.
            await Here(Delay(Crates.DROPS));
        }
        var crate = data.order[index];
        // A ship has a single helpInfo, so at most one of its crates matches. An empty accountId
        // means that help was asked for but nobody has come: the crate stays open, in the help
        // frames. Once a helper is named it looks done, even before progress contains it.
        var help = data.helpInfo?.idx == index ? data.helpInfo : null;
        bool isFilled = data.progress.Contains(index), hasHelper = help is { accountId: not "" }, looksDone = isFilled || hasHelper;
        obj_order.SetActive(true);
        obj_reward.SetActive(false);
        obj_todo.SetActive(!looksDone);
        obj_done.SetActive(looksDone);
        obj_done_tag.SetActive(!hasHelper);
        image_done.SetActive(help is null);
        foreach (var frame in (Node[])[image_done_help, image_todo_help_back, image_todo_help_front]) frame.SetActive(help is not null);
        Crates.ShowHelper(hasHelper ? help : null, obj_head_icon, account_icon, thanks_letter_nosent, thanks_letter_sended,
            isThanked: isFilled);
        // Only the owner can send thanks, and only until progress contains the crate.
        if (hasHelper && !isFilled && !Viewing) Node.OnTap(() => moduleFreighter.SendFreighterLetter(data.tplId, help!.name));
        if (looksDone) return;
        tex_icon.SetTexture(ItemConfig.GetRow(crate.itemId.ToInt())?.icon);
        lbl_num.Value = $"x{crate.num}";
        _wanted = crate;
        ShowWhetherThere();
        // The owner can open any crate that is still waiting, but a visitor only the one for which
        // help was asked.
        if (!Viewing)
            Node.OnTap(() =>
                FreighterOrderView.s_ShowDealInfo(Node, crate, data.tplId, index, data.helpInfo?.idx ?? -1, freighterIdx == 0));
        else if (help is not null)
            Node.OnTap(() => FreighterOrderView.s_ShowOtherDealInfo(Node, crate, data.tplId, index, freighterIdx == 0));
    }

    /// <summary>
    /// Having exactly the number asked for is enough: for a crate of 5, owning 5 gives There and
    /// owning 4 gives Missing.
    /// </summary>
    public void ShowWhetherThere()
    {
        if (_wanted is { } crate)
            lbl_num.Color = BagDataManager.Instance.GetItemCountById(crate.itemId.ToInt()) < crate.num ? Missing : There;
    }

    void PlayRewardAni(FreighterData data, int index, RewardFlyAnimationPart animationPart, Node pool_reward)
    {
        // Uses the same sum as the deal panel, but shows its parts: 12 plain and 3 extra fly as
        // two numbers, where the panel says 15.
        var (plain, extra) = ExpOf(data.order[index], data.tplId);
        var rewards = new List<RewardItemData> { new("exp", QMConfig.MAPITEM_TYPE_EXP, plain) };
        if (extra > 0) rewards.Add(new("exp", QMConfig.MAPITEM_TYPE_EXP, extra) { textColor = HELPED });
        var start = Node.Position;
        animationPart.FlyOver(pool_reward, rewards, start, STAYS, i => start with { X = i * SPREAD });
    }

    // ---- what came home

    public void SetReward(FreighterData data, int freighterIdx, int index, FreighterOrderItem item)
    {
        // Otherwise a SetData still waiting for its drop could go on and draw the order over the
        // reward.
        StopWaiting();
        obj_order.SetActive(false);
        obj_reward.SetActive(true);
        // For a ship that came home, progress lists the crates already emptied. A crate with no
        // gift in it counts as empty too.
        bool isThere = !data.progress.Contains(index) && data.rewards[index] is [_, ..];
        reward_icon.Node.SetActive(isThere);
        lbl_reward_count.Node.SetActive(isThere);
        var touches = EventListener.Get(Node);
        touches.onEnter = touches.onBeginDrag = touches.onClick = null;
        if (!isThere)
        {
            touches.StopTelling();
            return;
        }
        var gift = data.rewards[index][0];
        reward_icon.SetTexture(new BagItemData(gift.itemId.ToInt()).icon);
        lbl_reward_count.Value = $"x{gift.num}";
        // A finger can be drawn across several crates to empty them. A mouse that only passes takes nothing.
        touches.onClick = touches.onBeginDrag = _ => Collect(data.tplId, index, gift, item).Forget();
        touches.onEnter = _ =>
        {
            // A finger that has only just come down is left to the click and drag handlers.
            if (Input.Touches is [{ Phase: not TouchPhase.Began }, ..]) Collect(data.tplId, index, gift, item).Forget();
        };
        moduleView.BindTipsForItem(Node, gift.itemId, isTop: freighterIdx == 0, held: true);
    }

    async Task Collect(string tplId, int index, ItemData gift, FreighterOrderItem item)
    {
        // Checked anew at each touch, because the ship may have started to move or changed its
        // status since the handlers were set.
        if (!item.Exists() || item.isPlayAnim || moduleFreighter.GetFreighterDataByTplId(tplId) is not { status: FreighterData.RETURNED })
            return;
        // Read before the wait, because the crate may have moved by the time the request is done.
        var from = Node.Position;
        if (await moduleFreighter.GetFreighterReward(tplId, index)) TownMarketSlotItem.Fly(gift.itemId.ToInt(), gift.num, from);
    }
}
