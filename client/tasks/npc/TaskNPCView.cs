/*
 * Shows what the running NPC task wants, what it pays and how long is left. It keeps no copy of
 * the task: Wish and Row look it up at each use, and ShowView draws everything again when the task
 * or the bag changes. The submit button hides the window and leaves the rest to moduleTask.
 */
namespace Town;

/// <summary>Somebody waits for what the player has promised.</summary>
public sealed class TaskNPCView : LayoutBase
{
    public Node maskClickBtn;
    public Text TitleText, DescText;
    public Picture NpcIcon;
    public Text CountText;
    public Picture RewardIcon1, RewardIcon2, RewardIcon3;
    public Text RewardText1, RewardText2, RewardText3;
    public SubmitItemUIItem submitItem;
    public Node SubmitBtnObj;
    public FavorabilityTipsItem favoTipsItem;

    /// <summary>
    /// Null for every status but RUNNING, so an offer not yet taken on counts as no task here.
    /// </summary>
    static RespCommon.NPCTaskData? Wish => moduleTask.GetNpcTaskData() is { status: RespCommon.NPCTaskData.RUNNING } wish ? wish : null;

    static TplNPCTask? Row => moduleTpl.GetNPCTaskTpl(Wish?.taskId);

    public override bool HideMainMenu => true;

    public static void Show() => Open<TaskNPCView>(static view => view.ShowView());

    protected override void OnCreated()
    {
        maskClickBtn.OnTap(Hide);
        SubmitBtnObj.OnTap(() =>
        {
            Hide();
            moduleTask.NpcTaskShowRewardStory();
        });
    }

    public override void OnShow()
    {
        Listen(moduleTask, ModuleTask.EVENT_TASKNPC_UPDATE, ShowView);
        Listen(EventConfig.BAG_INFO_UPDATE, _ => ShowView());
    }

    public void ShowView()
    {
        if (Row is not { } row)
        {
            // This can also happen while the window is open, when news says that the task has gone
            // or is no longer running.
            Expire();
            return;
        }
        var npc = moduleTpl.GetNPCTpl(row.npcId);
        NpcIcon.SetTexture(npc?.iconRound);
        favoTipsItem.SetData(row.npcId);
        TitleText.Value = UtilsFunc.I18n(npc?.nameId ?? "");
        DescText.Value = UtilsFunc.I18n(row.desc);
        var rewards = row.RewardItems;
        (Picture Icon, Text Count)[] cells = [(RewardIcon1, RewardText1), (RewardIcon2, RewardText2), (RewardIcon3, RewardText3)];
        for (int i = 0; i < cells.Length; i++)
        {
            // With two rewards the third icon and its text disappear; a fourth reward would have
            // no slot.
            cells[i].Icon.Node.SetActive(i < rewards.Length);
            cells[i].Count.Node.SetActive(i < rewards.Length);
            if (i >= rewards.Length) continue;
            cells[i].Icon.SetTexture(rewards[i].icon);
            cells[i].Count.Value = $"{rewards[i].rewardCount}";
        }
        submitItem.SetData(row.targetId, row.targetNum, row.goLogic, null, is_finance: false, QMConfig.NPCSUBMIT_TYPE_ALL, null);
        // If 5 are wanted, the button is hidden with 4 in the bag and appears with 5. The listener
        // for the bag keeps this right while the window is open.
        SubmitBtnObj.SetActive(BagDataManager.Instance.GetItemCountById(row.targetId.ToInt()) >= row.targetNum);
        _RefreshTime();
    }

    void _RefreshTime()
    {
        // The wish may vanish between two frames. An end of 0 then gives a negative rest and so an
        // empty text. The countdown doesn't close the window; only ShowView does that.
        int left = (Wish?.endTime ?? 0) - Now;
        CountText.Value = left > 0 ? UtilsFunc.formatH2M2S2Timer(left) : "";
    }

    protected override void Update() => _RefreshTime();
}
