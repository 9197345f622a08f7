namespace Town;

/// <summary>Badges are texts: the ids of a figure, a ground and a border, and a colour, with "|" between them.
/// The three parts may come in any order.</summary>
public static class GuildBadges
{
    /// <summary>The figure, ground and border of a badge. The first of its kind stands in for an unknown one.</summary>
    public static IEnumerable<TplGuildBadge> PartsOf(string badge)
    {
        TplGuildBadge[] named = [.. badge.Split('|').Take(3).Select(moduleTpl.GetGuildBadgeTpl).OfType<TplGuildBadge>()];
        for (int index = QMConfig.GUILD_BADGE_INDEX_CT; index <= QMConfig.GUILD_BADGE_INDEX_BD; index++)
            if ((Array.Find(named, part => part.index == index)
                    ?? Array.Find(moduleTpl.guildBadges, part => part.index == index)) is { } part)
                yield return part;
    }

    /// <summary>The colour of a badge; -1 when each part keeps its own colours.</summary>
    public static int ColourOf(string badge) => badge.Split('|') is [_, _, _, var colour, ..] ? colour.ToInt() : -1;

    public static Color Tint(this TplGuildBadge part, int colour)
    {
        if (colour < 0 || colour >= part.colors.Count) return Color.White;
        var tint = part.colors[colour];
        return new(tint.X, tint.Y, tint.Z, tint.W);
    }

    /// <summary>The picture of a part. Borders grow richer with the guild's level, as far as there are richer ones.</summary>
    public static string[] PictureOf(this TplGuildBadge part, int guildLevel) =>
        part.index == QMConfig.GUILD_BADGE_INDEX_BD && guildLevel > 1 && part.levelIcon.Length > 0
            ? [part.icon[0], part.levelIcon[Math.Min(guildLevel - 2, part.levelIcon.Length - 1)]]
            : part.icon;

    public static void Paint(Image image, TplGuildBadge part, int colour, int guildLevel)
    {
        image.SetTexture(part.PictureOf(guildLevel));
        image.Color = part.Tint(colour);
    }
}
