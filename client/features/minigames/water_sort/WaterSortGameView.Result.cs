/*
 * Ends a running game and leads to the next one. CheckResult fixes the status once and starts
 * ReportResult, which reports if need be and fills _rewards; ShowResult then draws the panel from
 * _rewards and _isUntold. The button leads to OnGetReward, which reports again, restarts the
 * puzzle or claims the prize, and FlyRewards closes the window after a claim.
 */
using System.Collections;

namespace Town;

// The result: stars, rewards, and the way to the next game.
public partial class WaterSortGameView
{
    /// <summary>
    /// Rewards that fit on one line: line i shows only above i * 4 rewards, so 4 need one line and
    /// 5 need two.
    /// </summary>
    const int FIRST_LINE = 4;

    public Node panelReward;
    public Text txtTitle;
    public Image[] imgRewardStars;
    public Node[] panelLines, objPoints;
    public ClaimRewardItem[] rewardItems;
    public Node imgFailed;
    public Node btnReward;
    public Text txtButton;
    public RewardFlyAnimationPart posHelper;

    List<RewardItemData> _rewards = [];

    /// <summary>Whether the result still has to be reported to the server.</summary>
    bool _isUntold;

    /// <summary>Whether the server didn't hand out the prize. It waits for the next visit.</summary>
    bool _isRefused;

    /// <summary>Whoever leaves after a win takes the prize first, unless the server doesn't hand it out.</summary>
    protected override void CloseByHand()
    {
        if (!panelReward.ActiveSelf || _rewards.Count == 0 || _isRefused) base.CloseByHand();
        else if (btnReward.ActiveSelf) OnGetReward().Forget();
    }

    void CheckResult()
    {
        if (_status != Status.Running || _data is null) return;
        // Time is checked first, so a game that is both sorted and out of time counts as Timedout.
        // Either way the status leaves Running, which makes further calls return early.
        if (_data.IsTimedout()) _status = Status.Timedout;
        else if (_data.IsPassed()) _status = Status.Passed;
        else return;
        _lastClick?.MoveDown();
        _lastClick = null;
        // Nothing is owed to the server if the puzzle was passed before or if both reward ids are
        // empty.
        _isUntold = !_data.HasPassedBefore() && _data.GetCurrentRewardId() + _data.GetExtraRewardId() != "";
        ReportResult().Forget();
    }

    /// <summary>Reports the result before any reward is shown. If that fails, the button tries it again.</summary>
    async Task ReportResult()
    {
        if (_isUntold)
        {
            var game = _data!;
            game.SaveElapsePercent();
            _isUntold = !await Here(moduleWaterSort.RequestFinish(_itemId, game.GetCurrentRewardId(), game.GetExtraRewardId()));
        }
        _rewards = _isUntold ? [] : _data!.GetRewardsShow();
        _isRefused = false;
        StartRoutine(ShowResult());
    }

    IEnumerator ShowResult()
    {
        // Jars may still be moving; the panel waits until each visible one is ready.
        yield return Wait.Until(() => _bottles.TrueForAll(static bottle => !bottle.Node.Active || bottle.CanReward));
        bool isWon = _rewards.Count > 0;
        txtTitle.Value = UtilsFunc.I18n(isWon ? "ui.watersort.passed" : _isUntold ? "ui.watersort.untold" : "ui.watersort.failed");
        txtButton.Value = UtilsFunc.I18n(isWon ? "ui.watersort.ok" : "ui.watersort.retry");
        foreach (var part in rewardItems.Select(static cell => cell.Node).Concat(objPoints).Append(btnReward).Append(imgFailed))
            part.SetActive(false);
        for (int i = 0; i < panelLines.Length; i++) panelLines[i].SetActive(_rewards.Count > i * FIRST_LINE);
        // Stars up to this index are coloured: 1 colours the first two, -1 greys them all.
        int best = isWon ? _data!.GetCanRewardIndex() : -1;
        foreach (var (i, star) in imgRewardStars.Index())
        {
            star.SetGreyColor(best < i);
            Pop(star.Node, 0.3f + i * 0.1f);
        }
        Pop(panelReward, 0);
        SoundManager.Instance.PlayEffect(isWon ? "win" : "lose");
        yield return Wait.Seconds(0.4f + imgRewardStars.Length * 0.1f);
        int shown = Math.Min(_rewards.Count, rewardItems.Length);
        // The points go active together and a frame before the cells, because PlayShow needs their
        // final places.
        for (int i = 0; i < shown; i++) objPoints[i].SetActive(true);
        yield return null; // the layout puts them in their places
        for (int i = 0; i < shown; i++)
        {
            var cell = rewardItems[i];
            cell.Node.SetActive(true);
            cell.icon.SetTexture(_rewards[i].icon);
            cell.lbl_num.Value = $"+{_rewards[i].rewardCount}";
            cell.PlayShow(objPoints[i], default);
            yield return Wait.Seconds(0.3f);
        }
        if (!isWon) Pop(imgFailed, 0);
        Pop(btnReward, 0.1f);
    }

    static void Pop(Node part, float delay)
    {
        // The panel can be shown again after a retry, so an older tween must not compete with the
        // new one.
        Tweens.Kill(part);
        part.SetActive(true);
        part.LocalScale = default;
        part.Scale(1, 0.3f).SetEase(Ease.OutBack).SetDelay(delay);
    }

    async Task OnGetReward()
    {
        if (_status is not (Status.Passed or Status.Timedout)) return;
        // Hidden during the request, so a second tap can't claim twice. A refusal brings it back
        // for another try, and _isRefused lets the player leave without the prize.
        btnReward.SetActive(false);
        if (_isUntold) await ReportResult();
        else if (_rewards.Count == 0) RefreshView();
        else if (await Here(moduleWaterSort.RequestReward(_itemId, isAd: false))) StartRoutine(FlyRewards());
        else
        {
            _isRefused = true;
            btnReward.SetActive(true);
        }
    }

    IEnumerator FlyRewards()
    {
        for (int i = 0; i < Math.Min(_rewards.Count, rewardItems.Length); i++)
            rewardItems[i].PlayOut(posHelper.GetFlyEndTransform(_rewards[i]).Position);
        SoundManager.Instance.PlayEffect("claim_item");
        yield return Wait.Seconds(0.6f);
        // Set before Hide to keep BringsMenuBack false, as another window follows at once.
        _goesOn = true;
        Hide();
        WaterSortEntryView.Show(_itemId);
    }
}
