/*
 * Fills three labels from a Restlessness value and the awakeCosts of the current mine row.
 */
namespace Town;

/// <summary>What his restlessness means for every price.</summary>
public sealed class GuildMineMenuAwakeTips : Component
{
    public Text lbl_level, lbl_schedule, lbl_desc;

    public void SetData(Restlessness now)
    {
        int[] costs = ZOZire.moduleGuildMine.GetTplGuildMine()?.awakeCosts ?? [];
        lbl_level.Value = UtilsFunc.I18n("ui.guildmine.awakelevel", now.Level);
        lbl_schedule.Value = now.Text;
        // Level 1 reads costs[0]; with three entries, level 5 is capped to costs[2]. Level 0 or an
        // empty table gets the "none" text.
        lbl_desc.Value = now.Level == 0 || costs is [] ? UtilsFunc.I18n("ui.guildmine.awake.none") : UtilsFunc.I18n("ui.guildmine.awakeinfluence", costs[Math.Min(now.Level, costs.Length) - 1]);
    }
}
