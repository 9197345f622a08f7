namespace Town;

/// <summary>One goal of a task: its progress, a button that leads there, and one that finishes it for gems.</summary>
public sealed class TaskSubCondition : Component
{
    public Picture tex_icon, tex_icon2;
    public Text lbl_progress, lbl_desc;
    public Node mark, btn_use_gem;
    public Text gem_num;
    public Node btn_help, btn_riftmap_nouse, btn_riftmap_used;
    public float help_ani_scale = 1.1f, help_ani_time = 0.7f;

    TplTaskSub _row = new();
    Player.SubTask _goal = new();

    /// <summary>Whether a button leads there.</summary>
    public bool CanGo => !_goal.IsFinish && _row.showGo != 0;

    /// <param name="isExit">Whether the goal is to leave a rift. Its way out is found with a map.</param>
    /// <param name="pulses">Whether its button pulses, as the next one to press.</param>
    public void SetData(int taskId, TplTaskSub row, Player.SubTask goal, bool isExit, bool pulses)
    {
        _row = row;
        _goal = goal;
        lbl_desc.Value = UtilsFunc.I18n(row.desc);
        if (!goal.IsFinish && LevelFor(row) is var level && level > moduleUser.GetLevel())
            lbl_desc.Value = UtilsFunc.I18n("ui.task.level", lbl_desc.Value, level);
        tex_icon.SetTexture(row.icon);
        tex_icon2.Node.SetActive(row.icon2.Length > 1);
        if (row.icon2.Length > 1) tex_icon2.SetTexture(row.icon2);
        lbl_progress.Value = $"{goal.CurrentProgress}/{row.count}";
        lbl_progress.Node.SetActive(!goal.IsFinish);
        mark.SetActive(goal.IsFinish);

        int price = TaskRules.FinishPrice(row, goal.CurrentProgress);
        btn_use_gem.SetActive(!goal.IsFinish && row.speedCost != 0);
        gem_num.Value = $"{price}";
        btn_use_gem.OnTap(() => CostGemConfirmView.Show(price, () => moduleTask.FinishSubTaskByCost(taskId, goal.Id).Forget()));

        bool canGuide = moduleMap.GetMapInfo(moduleMap.curMapId) is { canGuide: not 0 };
        btn_help.SetActive(CanGo && !isExit);
        btn_riftmap_nouse.SetActive(CanGo && isExit && !canGuide);
        btn_riftmap_used.SetActive(CanGo && isExit && canGuide);
        btn_help.OnTap(Go);
        Node.OnTap(() => { if (!goal.IsFinish && !isExit) Go(); });
        foreach (var button in new[] { btn_riftmap_nouse, btn_riftmap_used }) button.OnTap(UseMap);
        Pulse(CanGo && pulses);
    }

    /// <summary>The level that the player needs for the building, if the goal is to finish one; else 0.</summary>
    static int LevelFor(TplTaskSub row) =>
        row.logic == QMConfig.TASKSUB_LOGIC_BUILDINGFINISH
            ? moduleTpl.GetMapBuildingTpl(row.targetIds.FirstOrDefault())?.unlockLevel.FirstOrDefault() ?? 0
            : 0;

    void Go() => TaskDataManager.Instance.TaskGoto(_row, _goal);

    void Pulse(bool pulses)
    {
        Tweens.Kill(btn_help);
        btn_help.LocalScale = new(pulses ? help_ani_scale : 1);
        if (pulses) btn_help.Scale(1, help_ani_time).SetEase(Ease.Linear).SetLoops(-1, LoopKind.BackAndForth);
    }

    // ---- the way out of a rift

    void UseMap()
    {
        if (btn_riftmap_used.ActiveSelf)
        {
            Go();
            return;
        }
        string map = Settings.MagicMapItemId;
        int count = BagDataManager.Instance.GetItemCountById(map.ToInt());
        string title = UtilsFunc.I18n("taskmain.name.4999010"), ok = UtilsFunc.I18n(CommonTexts.ALL_RIGHT);
        string[]? picture = moduleTpl.GetItemTpl(map)?.bigIcon;
        if (count < 1)
            ConfirmView.Show(title, UtilsFunc.I18n("ui.magicmap.notenough"), tex: false, null, oneBtn: true, ok, tex_info: picture,
                helpId: "ui.magicmap.help");
        else
            ConfirmView.Show(title, $"{count}/1\n\n{UtilsFunc.I18n("ui.magicmap.certain")}",
                tex: false, () => Unfold(map).Forget(), oneBtn: false, ok, UtilsFunc.I18n("ui.btn.cancel"),
                tex_info: picture, helpId: "ui.magicmap.help");
    }

    async Task Unfold(string item)
    {
        string map = moduleMap.curMapId;
        btn_riftmap_nouse.SetActive(false); // a second tap goes there at once
        btn_riftmap_used.SetActive(true);
        if (moduleItem.GetGidsByTpl(item) is not [var stack, ..] || !await moduleItem.ItemUse(stack, 1)) return;
        moduleMap.SetCanGuide(map, 1);
        Go();
    }
}
