/*
 * Draws one reward row of a season as a cell and handles the taps on it. SetData compares the
 * row's page with the level reached, and ShowFree or ShowGolden also with the last page claimed on
 * its track, to decide between received, claimable and locked. Both use Fill for the icons. Taps
 * lead to Claim, to the editions window or to BuyNext; Buy also serves SeasonPassBuyLevelView.
 */
namespace Town;

/// <summary>One reward of the season pass: free ones stand above and carry the page's number, paid ones below.</summary>
public sealed class SeasonPassItem : Component
{
    public Node obj_normal, obj_advance;
    public Text lbl_level, lbl_next_level;
    public Node btn_nextlevel_bg, btn_next_level, bg_fill, bg_over_level, bg_notreach_level;

    /// <summary>
    /// Arrays with the same suffix run in parallel: one index is one reward slot in the cell.
    /// </summary>
    public Node[] obj_item_normal, obj_compose_normal, obj_item_advance, obj_compose_advance;
    public Picture[] icon_item_normal, icon_compose_normal, icon_item_advance, icon_compose_advance;
    public Text[] lbl_itemnum_normal, lbl_itemnum_advance;

    public Node obj_received_normal, btn_receive_normal, bg_lock_normal;
    public Node obj_lock_advance, obj_received_advance, btn_tounclock_advance, btn_receive_advance, bg_lock_advance, effect;

    protected override void OnCreated()
    {
        btn_receive_normal.OnTap(Claim);
        btn_receive_advance.OnTap(Claim);
        btn_tounclock_advance.OnTap(SeasonPassBuyAdvanceView.Show);
        btn_next_level.OnTap(BuyNext);
    }

    /// <summary>Keeps a cell with a button on top, as the button reaches over the next page.</summary>
    protected override void LateUpdate()
    {
        if (btn_nextlevel_bg.ActiveSelf) Node.SetAsLast();
    }

    /// <summary>
    /// Both claim buttons come here. The request names the season and not a page, so a tap on one
    /// page also claims the others that are due.
    /// </summary>
    static void Claim()
    {
        if (moduleSeasonPass.GetSeasonPassData() is { } pass) moduleSeasonPass.GetSeasonPassReward(pass.seasonId).Forget();
    }

    public void SetData(TplSeasonPassReward tpl, SeasonPassData pass, TplSeasonPass season)
    {
        int level = tpl.level;
        bool isFree = tpl.groupId == season.normalRewardGroupId, isHere = level == pass.level;
        obj_normal.SetActive(isFree);
        obj_advance.SetActive(!isFree);
        // Only the page that the player stands on offers the next one. Without golden pages the
        // offer stops at the last page: if that is 50, it shows on page 49 but not on 50.
        btn_nextlevel_bg.SetActive(isHere
            && (ModuleSeasonPass.IsUnlocked(pass) || level < moduleSeasonPass.GetAdvanceLength(pass.seasonId)));
        bg_fill.SetActive(level <= pass.level);
        bg_over_level.SetActive(level <= pass.level);
        bg_notreach_level.SetActive(level > pass.level);
        lbl_level.Value = $"{level}";
        lbl_next_level.Value = $"{season.levelupCost}";
        if (isFree) ShowFree(tpl, pass);
        else ShowGolden(tpl, pass);
    }

    void ShowFree(TplSeasonPassReward tpl, SeasonPassData pass)
    {
        // With level 5 reached and page 3 claimed last, page 3 is received, 4 and 5 can be claimed
        // and 6 is locked. A page without a prize gets neither the received mark nor the button.
        bool isClaimed = tpl.level <= pass.normalRewardLevel, isReached = tpl.level <= pass.level, hasPrize = tpl.rewardIds.Length > 0;
        Fill(tpl, obj_item_normal, icon_item_normal, lbl_itemnum_normal, obj_compose_normal, icon_compose_normal, tipsTop: true);
        obj_received_normal.SetActive(isClaimed && hasPrize);
        btn_receive_normal.SetActive(!isClaimed && isReached && hasPrize);
        bg_lock_normal.SetActive(isClaimed || !isReached);
    }

    void ShowGolden(TplSeasonPassReward tpl, SeasonPassData pass)
    {
        bool isOwn = ModuleSeasonPass.IsUnlocked(pass), isClaimed = tpl.level <= pass.advanceRewardLevel,
            isDue = !isClaimed && tpl.level <= pass.level;
        Fill(tpl, obj_item_advance, icon_item_advance, lbl_itemnum_advance, obj_compose_advance, icon_compose_advance, tipsTop: false);
        obj_lock_advance.SetActive(!isOwn);
        obj_received_advance.SetActive(isClaimed);
        // A page that is reached but not claimed shows one of two buttons: unlock for players
        // without golden pages, claim for owners.
        btn_tounclock_advance.SetActive(isDue && !isOwn);
        btn_receive_advance.SetActive(isDue && isOwn);
        bg_lock_advance.SetActive(!isDue || !isOwn);
        effect.SetActive(tpl.isSpecial != 0);
    }

    static void Fill(TplSeasonPassReward tpl, Node[] slots, Picture[] icons, Text[] counts, Node[] marks, Picture[] marked, bool tipsTop)
    {
        var rewards = tpl.RewardItems;
        for (int i = 0; i < slots.Length; i++)
        {
            // Slots without a reward are hidden, and rewards beyond the last slot are not drawn.
            slots[i].SetActive(i < rewards.Length);
            if (i >= rewards.Length) continue;
            var reward = rewards[i];
            icons[i].SetTexture(reward.icon);
            counts[i].Value = $"{reward.rewardCount}";
            moduleView.BindTipsForReward(icons[i].Node, reward.rewardId, reward.rewardType, reward.rewardCount, tipsTop);
            // A workshop shows what it makes.
            string? made = reward.rewardData is TplMapBuilding { composeItemIds: [var first, ..] } ? first : null;
            // Also switched off, so that a cell filled anew does not keep the mark of its former
            // reward.
            marks[i].SetActive(made is not null);
            if (made is not null) marked[i].SetTexture(moduleTpl.GetItemTpl(made)?.icon);
        }
    }

    static void BuyNext()
    {
        if (moduleSeasonPass.GetSeasonPassData() is not { } pass || moduleSeasonPass.Season is not { } season) return;
        // GetSeasonPassData also returns a pass that has ended, so the status is checked before
        // the question is asked.
        if (pass.status != SeasonPassData.RUNNING)
        {
            SeasonPassView.TellOver();
            return;
        }
        int next = pass.level + 1;
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.seasonpass.onelevel", next, season.levelupCost), funcOK: () =>
        {
            if (PlayerDataManager.Instance.Player is not { } player) return;
            if (player.GemNum < season.levelupCost) modulePayment.HandleGemNotEnough();
            else Buy(next, 1, season.levelupCost).Forget();
        });
    }

    /// <summary>Buys pages, and reports the purchase to the statistics.</summary>
    internal static async Task Buy(int toLevel, int pages, int each)
    {
        // toLevel is the page to reach, not the number bought: three pages from page 12 give 15.
        await moduleSeasonPass.BuySeasonPassLevel(toLevel);
        moduleAnalyze.ItemBuy($"购买通行证等级 - {pages}", 1, each);
    }
}
