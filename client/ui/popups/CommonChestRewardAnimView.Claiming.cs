using System.Collections;

namespace Town;

// From the tap on a button to the closed window.
public partial class CommonChestRewardAnimView
{
    const int READ_MORE_MS = 1000;
    const float LONGEST_FLIGHT = 1.5f;

    bool _isAnswering, _leaving, _isGrey;

    bool IsWaitingForReply => _shown.Protocol is { } request && moduleNet.IsWaitingProto(request);

    bool IsWaiting => IsWaitingForReply || _isAnswering || _leaving;

    protected override void Update()
    {
        if (IsWaitingForReply == _isGrey) return;
        _isGrey = !_isGrey;
        btn_claim.Grey(_isGrey); // even if it is hidden by now: it comes back for the next chest
    }

    async Task Claim()
    {
        if (IsWaiting) return;
        if (await Ask(_shown.OnClaim)) FlyOut(1);
    }

    /// <summary>Claims more of everything after an advert.
    /// If the connection broke meanwhile and closed the window, it opens again with what the player has got.</summary>
    async Task ClaimMore(Options shown)
    {
        if (!IsStill(shown))
        {
            if (shown.OnAd is { } claim && await claim())
                ShowRewards([.. shown.Rewards.Select(reward => new RewardItemData(reward.rewardId, reward.rewardType,
                    shown.AdMultiplier * reward.rewardCount))]);
            return;
        }
        if (IsWaiting || !await Ask(shown.OnAd)) return;
        if (shown.OnAd is null)
        {
            FlyOut(1);
            return;
        }
        Fill(shown.AdMultiplier);
        btn_claim.SetActive(false);
        btn_ad.SetActive(false);
        await Delay(READ_MORE_MS);
        if (IsStill(shown)) FlyOut(shown.AdMultiplier);
    }

    /// <summary>Claims the rewards. Returns false if nothing is to fly:
    /// after a refusal the window closes, after an error the player can try again.</summary>
    async Task<bool> Ask(Func<Task<bool>>? claim)
    {
        if (claim is null) return true;
        var shown = _shown;
        _isAnswering = true;
        bool isGiven;
        try { isGiven = await claim(); }
        finally { if (IsStill(shown)) _isAnswering = false; }
        if (!IsStill(shown)) return false;
        if (!isGiven) Leave();
        return isGiven;
    }

    /// <summary>Whether the window is still open for the same rewards.</summary>
    bool IsStill(Options shown) => isShow && shown.Rewards == _shown.Rewards;

    void FlyOut(int multiplier)
    {
        var shown = _shown;
        for (int i = 0; i < Math.Min(rewards.Length, shown.Rewards.Length); i++)
        {
            var reward = shown.Rewards[i];
            UIItemAnimationManager.Instance.PlayCloverAnim(rewards[i].Node.Position,
                counters.Of(reward.rewardType, reward.rewardId).Position, reward.icon, multiplier * reward.rewardCount,
                () =>
                {
                    UIItemAnimationManager.PlayLanding(reward.rewardId == QMConfig.PRICE_TYPE_MONEY);
                    if (IsStill(shown)) Leave();
                }, fromUI: true, prefix: "X");
        }
        foreach (var node in (Node[])[btn_claim, btn_ad, fx_gift]) node.SetActive(false);
        Cells.Fade(0, APPEAR); // their pictures fly on without them
        StartRoutine(LeaveAnyway());
    }

    /// <summary>Closes the window after a while, even if nothing has arrived.</summary>
    IEnumerator LeaveAnyway()
    {
        yield return Wait.Seconds(LONGEST_FLIGHT);
        Leave();
    }

    void Leave()
    {
        if (_leaving) return;
        _leaving = true;
        _shown.OnHide?.Invoke();
        Hide();
    }
}
