/*
 * Shows tickets and score before a game, and leads to the game, the ticket shop or the rewards.
 * SetData loads the table entry and draws both parts; later, bag updates redraw the tickets and
 * the reward event redraws the score. ShowScore compares the server's total with ShownScore, which
 * is saved on the device, and lets a routine count up the difference. While _counting is set, that
 * routine owns the bar, and a tap on start, reward or close only ends the counting.
 */
using System.Collections;

namespace Town;

/// <summary>The window before a stacking game: the tickets it costs, and the total score on its way to the next reward.</summary>
public sealed class FlyingCakeStartView : LayoutBase
{
    const float COUNT = 2;

    public Node btn_close, mask;
    public Picture icon_ticket_have, icon_ticket_need;
    public Node go_ticket_help, btn_buy_ticket, btn_start, btn_reward, effect_reward;
    public Text lbl_ticket_have, lbl_ticket_num, lbl_score;
    public Slider slider_score;

    TplFlyingCake? tpl;
    string building_item_id = "";
    Routine? _counting;

    /// <summary>
    /// The user id keeps the shown scores of several accounts on one device apart.
    /// </summary>
    static string Key => $"FlyingCakeAniScore_{moduleUser.userId}";

    /// <summary>The total score up to which the bar has already been filled.</summary>
    static int ShownScore { get => Preferences.GetInt(Key); set => Preferences.Set(Key, value); }

    public static void Show(string tpl_id, string building_item_id) =>
        Open<FlyingCakeStartView>(view => view.SetData(tpl_id, building_item_id));

    [Sample("cake")] static void ShowSample() => Show("4400", "24400");

    protected override void OnCreated()
    {
        btn_buy_ticket.OnTap(() => FlyingCakeItemView.Show(tpl!.costItemId, null, null));
        btn_start.OnTap(OnStart);
        btn_reward.OnTap(OnReward);
    }

    public override void OnShow()
    {
        Listen(EventConfig.BAG_INFO_UPDATE, RefreshTickets);
        Listen(moduleFlyingCake, ModuleFlyingCake.EVENT_FLYINGCAKE_REWARD, ShowScore);
    }

    public override void OnHide() => StopCounting();

    void SetData(string tpl_id, string buildingItemId)
    {
        tpl = moduleTpl.GetFlyingCakeTpl(tpl_id);
        building_item_id = buildingItemId;
        if (tpl is null) return;
        RefreshTickets();
        ShowScore();
    }

    void RefreshTickets()
    {
        if (tpl is null) return;
        int own = moduleItem.GetItemCount(tpl.costItemId);
        foreach (var icon in (Picture[])[icon_ticket_have, icon_ticket_need]) icon.SetTexture(moduleTpl.GetItemTpl(tpl.costItemId)?.icon);
        lbl_ticket_have.Value = $"{own}";
        lbl_ticket_num.Value = $"{tpl.costItemNum}";
        lbl_ticket_num.Color = own < tpl.costItemNum ? SettingConfig.Instance.LackColor : Color.White;
        moduleView.BindStaticTipsForItem(go_ticket_help, tpl.costItemId, isTop: true);
    }

    void OnStart()
    {
        // StopCounting acts as well as answers: during a count the first tap jumps to the final
        // score, and only the next one starts the game.
        if (tpl is null || StopCounting()) return;
        if (moduleItem.GetItemCount(tpl.costItemId) < tpl.costItemNum) FlyingCakeItemView.Show(tpl.costItemId, null, null);
        else
        {
            Hide();
            FlyingCakeView.Show(building_item_id, tpl.id);
        }
    }

    async Task OnReward()
    {
        if (tpl is null || StopCounting()) return;
        // A claim stores the new target score and raises the reward event, which runs ShowScore
        // and so renews the effect on the button.
        if (!HasUnclaimed) FlyingCakeRewardView.Show(tpl.id);
        else await moduleFlyingCake.FlyingCakeGetTargetReward(building_item_id);
    }

    protected override void CloseByHand()
    {
        if (!StopCounting()) base.CloseByHand();
    }

    // ---- the bar

    bool HasUnclaimed => FlyingCakeRules.NextTarget(tpl!, moduleFlyingCake.GetFlyingCakeData().targetScore) <= ShownScore;

    /// <summary>Shows the total score, and counts up to it if there are new points.</summary>
    void ShowScore()
    {
        RefreshScoreSchedule();
        if (tpl is null || _counting is not null) return;
        int total = moduleFlyingCake.GetFlyingCakeData().totalScore;
        if (total > ShownScore) _counting = StartRoutine(PlayScoreAni(total));
    }

    void RefreshScoreSchedule()
    {
        if (tpl is null) return;
        effect_reward.SetActive(HasUnclaimed);
        // The effect above may change during a count, but the bar is left to the routine.
        if (_counting is not null) return;
        Fill(ShownScore, FlyingCakeRules.NextTarget(tpl, ShownScore));
    }

    void Fill(float score, int limit)
    {
        slider_score.Value = score / limit;
        // Rounded up for the label, so 80.3 shows as 81.
        lbl_score.Value = $"{(int)MathF.Ceiling(score)}/{limit}";
    }

    /// <summary>Fills the bar from target to target. Each target begins a new bar.</summary>
    IEnumerator PlayScoreAni(int totalScore)
    {
        // With targets 100, 200 and 300, a shown score of 80 and a total of 250, the bar runs from
        // 80 to 100, from 0 to 200, and from 0 to 250 of 300, where it stops short of the limit
        // and the loop ends.
        int from = ShownScore, to, limit;
        do
        {
            limit = FlyingCakeRules.NextTarget(tpl!, ShownScore);
            to = Math.Min(totalScore, limit);
            // Saved before the bar moves: the next pass reads it to find the target after this
            // one.
            ShownScore = to;
            for (float t = 0; t < COUNT; t += Clock.Delta)
            {
                Fill(float.Lerp(from, to, t / COUNT), limit);
                yield return null;
            }
            // The loop above leaves before it draws the end value, so it is set exactly here.
            Fill(to, limit);
            effect_reward.SetActive(HasUnclaimed);
            from = 0;
        }
        while (to == limit);
        // Cleared first, since ShowScore starts nothing while a count is set. Points that arrived
        // in the meantime then get a count of their own.
        _counting = null;
        ShowScore();
    }

    /// <summary>Skips the rest of the counting.</summary>
    /// <returns>Whether anything was being counted.</returns>
    bool StopCounting()
    {
        if (_counting is null) return false;
        _counting.Stop();
        // Cleared before the refresh, which would otherwise leave the bar alone.
        _counting = null;
        // Marks all points as shown, so they aren't counted again at the next opening.
        ShownScore = moduleFlyingCake.GetFlyingCakeData().totalScore;
        RefreshScoreSchedule();
        return true;
    }
}
