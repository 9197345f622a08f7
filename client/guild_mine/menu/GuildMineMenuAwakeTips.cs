namespace Town;

/// <summary>Explains what the Hill's restlessness means for every price.</summary>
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
