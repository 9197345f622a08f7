/*
 * Turns table rows and the player's blessings into texts and colours, so that the windows which
 * list, offer or exchange blessings word them alike.
 */
using static Town.QMConfig;

namespace Town;

/// <summary>The names and descriptions of blessings, the buffs of the guild mine, for all windows that show them.</summary>
public static class BlessingTexts
{
    static readonly Color PLAIN = Color.Parse("#A35A3A");

    static readonly Dictionary<string, Color> Rarities = new()
    {
        [GUILDMINE_BUFF_QUALITY_GREEN] = Color.Parse("#74AD26"), [GUILDMINE_BUFF_QUALITY_BLUE] = Color.Parse("#26ABA5"),
        [GUILDMINE_BUFF_QUALITY_PURPLE] = Color.Parse("#AD4DBE"), [GUILDMINE_BUFF_QUALITY_RED] = Color.Parse("#DA374A"),
        [GUILDMINE_BUFF_QUALITY_ORANGE] = Color.Parse("#DC6E32")
    };

    public static void Describe(this TplGuildMineBuff row, Text name, Text desc)
    {
        name.Value = UtilsFunc.I18n(row.nameId);
        // A quality that has no entry in Rarities gets PLAIN.
        name.Color = Rarities.GetValueOrDefault(row.quality, PLAIN);
        desc.Value = UtilsFunc.I18n(row.desc, row.GetBuffValue());
    }

    /// <summary>
    /// The stage counts only while layer is 0: layer 3 gives the layer text with 3, but layer 0
    /// with stage 2 gives the stage text with 2.
    /// </summary>
    public static string GetDuration(this GuildMineBuffData buff) => buff.layer switch
    {
        -1 => UtilsFunc.I18n("ui.guildmine.buff.forever"),
        0 => UtilsFunc.I18n("ui.guildmine.buff.stage", buff.stage),
        _ => UtilsFunc.I18n("ui.guildmine.buff.layer", buff.layer)
    };
}
