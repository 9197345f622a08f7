namespace Town;

/// <summary>One thing to do at an event, with a button that leads there.</summary>
public sealed class ActivityBordItem : Component
{
    public Picture tex_icon;
    public Text describe;
    public Node help_btn;

    public void SetDate(RespCommon.TargetList target, int status, bool isGuildMine)
    {
        if (target.icon.AsPicture() is { } icon) tex_icon.SetTexture(icon);
        describe.Value = UtilsFunc.I18n(target.desc);
        bool mayGo = status == ActivityState.RUNNING && (!isGuildMine || (moduleGuild.IsOpened() && moduleGuild.IsJoined()));
        help_btn.SetActive(mayGo && !string.IsNullOrEmpty(target.goLogic));
        help_btn.OnTap(() => Go(target));
    }

    /// <summary>Leads to where it can be done. The window stays open if that is another of its doors.</summary>
    static void Go(RespCommon.TargetList target)
    {
        string[] param = (target.goParam ?? "").Split('|');
        int[] numbers = param is [_, var number, ..] ? [number.ToInt()] : [];
        if (target.goLogic == QMConfig.GO_LOGIC_MARATHON)
        {
            string scheduleId = moduleActivity.GetScoreActivityScheduleId(QMConfig.LOGIC_ACTIVITY_MARATHON);
            numbers = moduleActivity.GetOperationSchedeleDataByScheduleId(scheduleId) is { } marathon ? [marathon.actId.ToInt()] : [];
        }
        // If the place is still in the fog, the player is led to the lamp that clears it.
        moduleItem.GotoWithLogicParams(
            new TplGoLogic { id = "activity", goLogic = target.goLogic!, goMapId = param[0], itemNums = numbers, goInFog = 1 });
        if (target.goLogic != QMConfig.GO_LOGIC_ACTIVITY) GUIManager.Instance.HideLayout(LayoutType.ActivityView);
    }
}
