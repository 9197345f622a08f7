namespace Town;

/// <summary>Until when somebody keeps a task, or when the player may keep it again.</summary>
public sealed class GuildActTipsReserve : GuildActTipsSimple
{
    public Text txtTitle, txtTime;

    int _endTime;

    protected override void OnCreated() => Repeat(Count, 1, 1);

    /// <param name="param">The time, and the name of whoever keeps it.</param>
    public override void Show(Node target, params object?[] param)
    {
        _endTime = param is [int end, ..] ? end : 0;
        txtTitle.Value = param is [_, string name]
            ? ZOZire.moduleLang.FormatText("ui.guild.act.task.reserve.byother.tip", name)
            : UtilsFunc.I18n("ui.guild.act.task.reserve.byself.tip");
        base.Show(target);
        Count();
    }

    void Count()
    {
        if (!Node.ActiveSelf) return;
        int left = _endTime - (int)ZOZire.moduleNet.sysTime;
        txtTime.Value = left > 0 ? TimeManager.FormatCountdown2(left) : "";
        if (left <= 0) Hide();
    }
}
