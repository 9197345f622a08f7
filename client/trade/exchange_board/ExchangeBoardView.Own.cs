/*
 * Draws the page with the player's own side of a board. Refresh stores the board in _baseData and
 * then calls RefreshReward for the bar and the claim button, and SetScroll for the list. Claim
 * only sends the request; the page is redrawn by the event that follows, or by Ask after a
 * refusal.
 */
namespace Town;

// The second page: the rewards for swapping, the player's own wishes, and past swaps.
public partial class ExchangeBoardView
{
    const float GROWS = 2;

    public Node obj_self;
    public GridView scroll_self;
    public Node btn_claim;
    public Text txt_progress_desc, txt_progress;
    public Image img_progress;
    public Node fx_progress;

    /// <summary>The next reward. Its box is the parent node.</summary>
    public Picture img_reward_icon;
    public Node txt_no_order;

    /// <summary>The setting that keeps how full the player last saw the bar, so that it grows from there.</summary>
    string ProgressKey => $"exRewardProgress_{moduleUser.userId}_{_buildId}";

    void RefreshReward()
    {
        if (moduleExchangeBoard.GetRewardLib(_buildId) is not { Length: > 0 } steps) return;
        string next = moduleExchangeBoard.GetNextRewardId(_buildId, _baseData.rewardId) ?? "";
        // An unknown claimed step gives an empty id, which matches nothing, so the first step is
        // shown.
        var step = Array.Find(steps, step => step.id == next) ?? steps[0];
        bool isOver = _baseData.rewardId == steps[^1].id, isReached = _baseData.score >= step.score;
        img_reward_icon.Node.Parent!.SetActive(!isOver);
        if (!isOver && step.rewardIds.Length > 0)
            img_reward_icon.SetTexture(new RewardItemData(step.rewardIds[0], step.rewardTypes[0], step.rewardNums[0]).icon);
        txt_progress.Value = $"{_baseData.score}/{step.score}";

        float part = Math.Clamp(_baseData.score / (float)Math.Max(1, step.score), 0, 1);
        // Kept before the bar has grown, as SetSelect starts from this value next time. A score of
        // 30 for a step of 40 stores 0.75.
        Preferences.Set(ProgressKey, part);
        Tweens.Kill(img_progress);
        if (img_progress.FillAmount != part) img_progress.Fill(part, GROWS);

        bool canClaim = isReached && !isOver;
        fx_progress.SetActive(canClaim);
        btn_claim.SetActive(canClaim);
        txt_progress_desc.Node.SetActive(!canClaim);
        txt_progress_desc.Value = UtilsFunc.I18n(isOver ? "ui.exboard.text.reward.allclaimed" : "ui.exboard.text.reward.needscore");
        btn_claim.OnTap(() => Claim(next));
    }

    async Task Claim(string rewardId)
    {
        Tweens.Kill(img_progress);
        // The redraw after the answer grows the bar from empty towards the step that is then next,
        // or back to where it was if the server refused.
        img_progress.FillAmount = 0;
        txt_progress_desc.Node.SetActive(true);
        await Ask(btn_claim, () => moduleExchangeBoard.GetExchangeBoardReward(_buildId, rewardId));
    }

    void SetScroll()
    {
        RespExchangeBoard.Send[] own = [.. ModuleExchangeBoard.NewestFirst(_baseData.sendList)];
        // Sorted before the cut, so the oldest entries are the ones left out.
        RespExchangeBoard.Log[] past = [.. _baseData.logList.OrderByDescending(static entry => entry.logTime).Take(_exTpl.logBoardCount)];
        txt_no_order.SetActive(own.Length + past.Length == 0);
        scroll_self.Show<ExchangeBoardScrollItem>(own.Length + past.Length, (cell, i) =>
        {
            // Own wishes come first: with 2 of them, cell 2 shows past[0].
            if (i < own.Length) cell.SetSendData(own[i], _buildId);
            else cell.SetLogData(past[i - own.Length], _buildId);
        });
    }
}
