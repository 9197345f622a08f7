/*
 * Fills one note of the board window from an OrderBoardItemData. SetData picks one of three looks,
 * writes gold and experience into the labels of that look, and then shows either the pay or one of
 * two waiting signs. It keeps the order in item_data, from which OrderBoardView learns what is
 * selected, so it has to run again whenever the list of orders is rebuilt.
 */
namespace Town;

/// <summary>A note on the order board: what it pays, and whether everything for it is there.</summary>
public class OrderBoardItem : BoardSlip<OrderBoardItem>
{
    public Node bg_normal, bg_special;

    /// <summary>The paper of an activity.</summary>
    public Picture bg_limit;

    public Node reward_normal;
    public Text lbl_gold_reward, lbl_exp_reward;
    public Node reward_special;
    public Text lbl_gold_reward_special, lbl_exp_reward_special;
    public Node reward_limit;
    public Text lbl_gold_reward_limit, lbl_exp_reward_limit;
    public Node obj_finish, obj_reward_root, obj_cooldown, obj_cooldown_ad;

    [NonSerialized] public OrderBoardItemData? item_data;

    public virtual void SetData(OrderBoardItemData data, Action onSelect)
    {
        item_data = data;
        var activity = data.IsActivity() ? moduleActivity.GetActivityOrderScheduleData() : null;
        // An order of an activity counts as limited only while the activity has schedule data.
        // Without it the note falls back to the special look, because IsItemReward is also true
        // for activity orders.
        bool isLimited = activity is not null, isSpecial = !isLimited && data.IsItemReward();
        foreach (var node in (Node[])[bg_limit.Node, reward_limit]) node.SetActive(isLimited);
        foreach (var node in (Node[])[bg_special, reward_special]) node.SetActive(isSpecial);
        foreach (var node in (Node[])[bg_normal, reward_normal]) node.SetActive(!isLimited && !isSpecial);
        if (moduleTpl.GetOrderBoardActivityTpl(activity?.actTpl?.activity) is { icon.Length: > 1 } look) bg_limit.SetTexture(look.icon);
        var (gold, exp) = isLimited ? (lbl_gold_reward_limit, lbl_exp_reward_limit)
            : isSpecial ? (lbl_gold_reward_special, lbl_exp_reward_special)
            : (lbl_gold_reward, lbl_exp_reward);
        gold.Value = Text(data.GetGoldReward(), data.HasResearchCenterBuffForGold());
        exp.Value = Text(data.GetExpReward(), data.HasResearchCenterBuffForExp());

        // Exactly one of pay, advert sign and plain waiting sign ends up visible: an end_time of 0
        // shows the pay, a later one the advert sign if an advert can be watched for this place,
        // else the plain sign.
        bool isOpen = data.end_time < 1, hasAdvert = !isOpen && moduleAd.CanWatch(OrderBoardView.ADVERT, OrderBoardView.AdvertOf(data));
        obj_reward_root.SetActive(isOpen);
        obj_finish.SetActive(isOpen && data.IsFinish());
        obj_cooldown_ad.SetActive(hasAdvert);
        obj_cooldown.SetActive(!isOpen && !hasAdvert);
        spr_select.SetActive(current_select == this);
        LetChoose(onSelect);

        static string Text(int pay, bool isHelped) => isHelped ? $"<color=#{OrderPay.HELPED}>{pay}</color>" : $"{pay}";
    }
}
