/*
 * Presents the invitation with its gift, remaining time and task list, all read from
 * moduleUserFlow. Show opens the window with the data at hand and asks for newer data, whose
 * arrival raises events that redraw the parts. Once a second the window updates the countdown, or
 * closes if the invitation is over.
 */
namespace Town;

/// <summary>The invitation to the other game: the gift for going there, and a reward for each task done there.</summary>
public sealed class UserFlowMainView : LayoutBase
{
    public Node mask, btnClose, imgGiftBg, giftEffect, imgGiftDot, imgGiftGot, remainTime, playerID;
    public Text txtRemainTime, txtPlayerID;
    public Image rawGift;
    public LoopList listReward;

    public static void Show()
    {
        if (!moduleUserFlow.IsUserFlowOpen) return;
        Open<UserFlowMainView>();
        // Skipped while the same request is still under way, since its reply will raise the events
        // anyway.
        if (!moduleNet.IsWaiting<ReqInputUserGetData>()) moduleUserFlow.RequestFlowData().Forget();
    }

    protected override void OnCreated() => imgGiftBg.OnTap(ClaimGift);

    public override void OnShow()
    {
        RefreshGift();
        RefreshTask();
        RefreshPlayerID();
        Listen(moduleUserFlow, ModuleUserFlow.EVENT_FLOW_DATA_UPDATE, OnFlowDataUpdate);
        Listen(moduleUserFlow, ModuleUserFlow.EVENT_FLOW_TASK_UPDATE, OnFlowTaskUpdate);
    }

    public override void UpdatePerSecond()
    {
        if (moduleUserFlow.IsUserFlowOpen) RefreshRemainTime();
        else Hide();
    }

    public void RefreshGift()
    {
        bool canGet = moduleUserFlow.IsGiftCanGet;
        bool got = moduleUserFlow.IsGiftHasGot;
        giftEffect.SetActive(canGet);
        imgGiftDot.SetActive(canGet);
        imgGiftGot.SetActive(got);
        // A collected gift is faded to 30 % and its motion paused; both are undone if the gift
        // isn't collected.
        rawGift.Color = Color.White with { A = got ? 0.3f : 1 };
        if (rawGift.Get<Motion>() is not { } breath) return;
        if (got) breath.Pause();
        else breath.Play();
    }

    public void RefreshTask()
    {
        // Falls back to an empty list if the invitation is closed or the game has no tasks, so old
        // rows don't stay.
        var tasks = moduleUserFlow.IsUserFlowOpen ? moduleTpl.GetInputUserTaskShowTplsByGameId(moduleUserFlow.NewGameId) ?? [] : [];
        listReward.Show<UserFlowListItem>(tasks.Length, (cell, row) => cell.SetData(tasks[row]));
    }

    public void RefreshRemainTime()
    {
        // A negative number means no countdown, including when no data is loaded; 0 is still
        // shown.
        int left = moduleUserFlow.FlowRemainTime;
        txtRemainTime.Value = left < 0 ? "" : UtilsFunc.FormatCooldownTime(left);
        remainTime.SetActive(left >= 0);
    }

    public void RefreshPlayerID()
    {
        txtPlayerID.Value = "ID: " + moduleUserFlow.NewPlayerId;
        playerID.SetActive(moduleUserFlow.NewPlayerId != "");
    }

    void OnFlowDataUpdate(string name, params object?[] param)
    {
        // Checked before redrawing, because the same event also announces the end and the clearing
        // of the data.
        if (!moduleUserFlow.IsUserFlowOpen)
        {
            Hide();
            return;
        }
        RefreshGift();
        RefreshTask();
        RefreshPlayerID();
    }

    void OnFlowTaskUpdate(string name, params object?[] param) => RefreshTask();

    static void ClaimGift()
    {
        // Three cases: a gift that is ready is requested, one already collected ignores the tap,
        // and one not yet earned brings a tip and the guide.
        if (moduleUserFlow.IsGiftCanGet) moduleUserFlow.RequestGift().Forget();
        else if (!moduleUserFlow.IsGiftHasGot)
        {
            moduleView.ShowStaticTipsWithId("ui.inputuser.tip.getgift");
            UserFlowGuideView.Show();
        }
    }
}
