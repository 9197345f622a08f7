/*
 * Show opens the window only for an object with the status of a manual task. _SetData finds the
 * end of the offer and its table row, and _Refresh fills in texts, targets and rewards. Update
 * then counts the time down and hides the window when it is over, while the button hands the task
 * to moduleRift.
 */
namespace Town;

/// <summary>Somebody or something on the map offers a task. The player may take it on.</summary>
public sealed class TaskManualView : LayoutBase
{
    public Node mask;
    public Text txtDesc, txtName;
    public Picture[] rawTargets;
    public Text[] txtTargets;
    public CommonItem[] rewards;
    public Node btnAccept, objTimer;
    public Text lblTimer;
    public Picture texAsker;

    BaseGameObjectData? _data;
    TplTaskMain? _tpl;

    /// <summary>When the offer ends; 0 if it waits for ever.</summary>
    int _endTime;

    public static void Show(BaseGameObjectData? data)
    {
        if (data is { status: QMConfig.NPC_STATUS_MANUAL_TASK }) Open<TaskManualView>(view => view._SetData(data), about: data);
    }

    [Sample("task-offer")]
    static void ShowSample() => Show(new() { type = OBJECT_TYPE.ACTOR, resource_id = 25005, status = QMConfig.NPC_STATUS_MANUAL_TASK });

    protected override void OnCreated() => btnAccept.OnTap(() => _AcceptTask().Forget());

    void _SetData(BaseGameObjectData data)
    {
        _endTime = moduleHomeEvent.GetExpireTime($"{data.id}");
        _data = data;
        // The key joins the object's id and its type: 25005 with a type numbered 3 gives 2500503.
        // Types have to stay below 100, or two objects could share a key.
        _tpl = moduleTpl.GetTaskMainTpl(moduleTpl.GetTaskManualTpl(data.resource_id * 100 + (int)data.type)?.taskMainId);
        objTimer.SetActive(_endTime != 0);
        if (_tpl is null) Hide(); // no table says what is wanted
        else if (ShowTimeLeft()) _Refresh(_tpl);
    }

    void _Refresh(TplTaskMain row)
    {
        txtDesc.Value = UtilsFunc.I18n(row.desc);
        txtName.Value = UtilsFunc.I18n(row.nameId);
        texAsker.SetTexture(moduleTpl.GetNPCTpl(row.npcId)?.iconRound);
        for (int i = 0; i < rawTargets.Length; i++)
        {
            // Slots without a sub-task are switched off, and sub-tasks beyond the last slot don't
            // show. Both arrays use the same index, so txtTargets must be at least as long as
            // rawTargets.
            var target = i < row.subTaskList.Length ? moduleTpl.GetTaskSubTpl(row.subTaskList[i]) : null;
            txtTargets[i].Node.Parent!.SetActive(target is not null);
            if (target is null) continue;
            rawTargets[i].SetTexture(target.icon);
            txtTargets[i].Value = UtilsFunc.I18n(target.desc);
        }
        rewards.Show(row.RewardItems, static (cell, reward) => cell.SetData(reward.icon, $"x{reward.rewardCount}"));
    }

    /// <summary>Shows how much time is left. Returns false when it is too late.</summary>
    bool ShowTimeLeft()
    {
        if (_endTime == 0) return true;
        int left = _endTime - Now;
        // With an end at 1000, one second is left at 999 and the window stays; at 1000 it hides.
        if (left < 1) Hide();
        else lblTimer.Value = UtilsFunc.formatH2M2S2Timer(left);
        return left >= 1;
    }

    protected override void Update()
    {
        // ShowTimeLeft hides the window when time is up, which a window already hidden doesn't
        // need.
        if (isShow) ShowTimeLeft();
    }

    async Task _AcceptTask()
    {
        if (_data is { } data && _tpl is { } row) await HideIf(moduleRift.OpenTaskMain(moduleMap.curMapId, $"{data.id}", row.id));
    }
}
