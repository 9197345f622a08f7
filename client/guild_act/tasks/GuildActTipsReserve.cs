namespace Town;

/// <summary>A tip with the time until which a task is reserved, or after which the player can reserve it again.</summary>
public sealed class GuildActTipsReserve : GuildActTipsSimple
{
    public Text txtTitle, txtTime;

    int _endTime;

    protected override void OnCreated() => Repeat(Count, 1, 1);

    /// <param name="param">The time, and the name of the member who has reserved the task.</param>
    public override void Show(Node target, params object?[] param)
    {
        _endTime = param is [int end, ..] ? end : 0;
        txtTitle.Value = param is [_, string name]
            ? moduleLang.FormatText("ui.guild.act.task.reserve.byother.tip", name)
            : UtilsFunc.I18n("ui.guild.act.task.reserve.byself.tip");
        base.Show(target);
        Count();
    }

    void Count()
    {
        if (!Node.ActiveSelf) return;
        int left = _endTime - Now;
        txtTime.Value = left > 0 ? TimeManager.FormatCountdown2(left) : "";
        if (left <= 0) Hide();
    }
}
