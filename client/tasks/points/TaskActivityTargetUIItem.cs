namespace Town;

/// <summary>A chest over the bar of points. A tap says what is in it.</summary>
public sealed class TaskActivityTargetUIItem : Component
{
    const int SHUT = 130, OPEN = 150;

    public Node text_obj;
    public Text lbl_points;
    public Image box;
    public Picture box_icon;
    public Node spr_close, spr_open;

    /// <param name="showCurrent">Whether it is the next one, which also shows how many points there are.</param>
    public void SetData(TplTaskScore config, int index, int curPoints, bool showCurrent, TaskActivityTips reward_tips)
    {
        bool isOpen = curPoints >= config.rewardPoints[index]
            && moduleTask.GetTaskScoreData(config.id)?.rewardStatus[index] == QMConfig.TASKSCORE_REWARD_STATUS_GOT;
        var own = isOpen ? config.boxOpenIcon : config.boxIcon;
        text_obj.SetActive(!isOpen);
        lbl_points.Value = showCurrent
            ? $"<color=#e0ff10>{curPoints}</color>/{config.rewardPoints[index]}"
            : $"{config.rewardPoints[index]}";
        box_icon.Node.SetActive(own.Length > 1);
        if (own.Length > 1) box_icon.SetTexture(own);
        spr_open.SetActive(isOpen && own.Length < 2);
        spr_close.SetActive(!isOpen && own.Length < 2);
        box.Node.Rect.Size = new(isOpen ? OPEN : SHUT, SHUT);
        box.Node.OnTap(() => reward_tips.SetData(config.rewardIds[index], box.Node, config.ownerMapId));
    }
}
