/*
 * Shows one task as a card with two sides. SetData fills in the texts and rewards, and ShowSide
 * decides what is visible from the module's data, so the card keeps no status itself. Taps turn
 * the card, while the button either claims the reward or tries to open the other game.
 */
namespace Town;

/// <summary>A task in the other game. A tap turns it over: a picture with the way there, or what is to be done.</summary>
public sealed class UserFlowListItem : Component
{
    const float HALF_TURN = 0.3f, ASLEEP = 0.6f;

    public Text txtTaskTitle, txtTaskDesc, txtGo;
    public AlphaGroup canvasGroup;
    public Node panelTaskIcon, txtReward, btnGo, imgLock, imgDone, imgGot, imgNew, imgBack;
    public RawImage rawTaskIcon;
    public CommonItem[] itemRewards;

    TplInputUserTaskShow tpl;
    Sequence? switchAnim;

    /// <summary>
    /// Kept in the module under the task's id, so the chosen side survives when this cell is given
    /// another task or the list is refreshed.
    /// </summary>
    bool isShowDesc { get => moduleUserFlow.GetIsShowDesc(tpl.taskId); set => moduleUserFlow.SetIsShowDesc(tpl.taskId, value); }

    bool IsLocked => !moduleUserFlow.IsGiftHasGot;
    bool IsClaimable => moduleUserFlow.GetTaskData(tpl.taskId)?.CanGetReward ?? false;
    bool IsDone => moduleUserFlow.GetTaskData(tpl.taskId)?.HasGotReward ?? false;

    protected override void OnCreated()
    {
        btnGo.OnTap(Go);
        imgBack.OnTap(() => Turn(description: false));
        Node.OnTap(Tap);
    }

    public void SetData(TplInputUserTaskShow task)
    {
        tpl = task;
        txtTaskTitle.Value = UtilsFunc.I18n(task.title);
        txtTaskDesc.Value = UtilsFunc.I18n(task.desc, task.descParam);
        txtGo.Value = UtilsFunc.I18n(IsClaimable ? "btn.claim" : "button.goto");
        rawTaskIcon.SetTexture(task.icon);
        itemRewards.Show(task.RewardItems, static (cell, reward) => cell.SetData(reward));
        ShowSide();
    }

    void ShowSide()
    {
        // Locked or finished cards sleep: they are dimmed and show neither side's controls,
        // whatever side was stored. Otherwise exactly one of description and picture is true.
        bool sleeps = IsLocked || IsDone, description = !sleeps && isShowDesc, picture = !sleeps && !description;
        canvasGroup.Alpha = sleeps ? ASLEEP : 1;
        panelTaskIcon.SetActive(!description);
        txtTaskDesc.Node.SetActive(description);
        txtReward.SetActive(!picture);
        btnGo.SetActive(picture);
        imgLock.SetActive(IsLocked);
        imgGot.SetActive(!IsLocked && IsDone);
        imgDone.SetActive(!sleeps && IsClaimable);
        imgNew.SetActive(picture && IsClaimable);
        imgBack.SetActive(description);
    }

    void Tap()
    {
        if (IsLocked) moduleView.ShowStaticTipsWithId("ui.inputuser.tip.tasklock");
        else if (!IsDone) Turn(!isShowDesc);
    }

    /// <summary>
    /// Narrows the card to nothing in 0.3 s, swaps the sides while it can't be seen, and widens it
    /// again in another 0.3 s. The stored side changes only at the middle, so a second tap before
    /// that restarts the turn towards the same side.
    /// </summary>
    void Turn(bool description)
    {
        switchAnim?.Kill();
        switchAnim = Tweens.Sequence(Node)
            .Append(Node.ScaleX(0, HALF_TURN).SetEase(Ease.InSine))
            .AppendCall(() =>
            {
                isShowDesc = description;
                ShowSide();
            })
            .Append(Node.ScaleX(1, HALF_TURN).SetEase(Ease.OutSine));
    }

    async Task Go()
    {
        if (IsDone || IsLocked) return;
        if (!IsClaimable)
        {
            if (!PlatformManager.Instance.PlatformSDK.OpenAppByScheme("pollenquest://"))
                moduleView.ShowStaticTipsWithId("ui.inputuser.notinstalled");
            return;
        }
        // Needs no refresh here: a successful claim raises the task event, and the main view then
        // fills its rows again.
        await moduleUserFlow.RequestTaskReward(tpl.taskId);
    }
}
