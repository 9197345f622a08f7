namespace Town;

/// <summary>A tip that explains how much the danger level (the Hill's restlessness) raises all costs.</summary>
public sealed class GuildMineMenuAwakeTips : Component
{
    public Text lbl_level, lbl_schedule, lbl_desc;

    public void SetData(Restlessness now)
    {
        lbl_level.Value = UtilsFunc.I18n("ui.guildmine.awakelevel", now.Level);
        lbl_schedule.Value = now.Text;
        lbl_desc.Value = now.Influence;
    }
}
