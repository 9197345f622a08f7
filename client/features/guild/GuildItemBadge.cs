namespace Town;

/// <summary>The badge of a guild: a figure on a ground with a border, which grows richer with the guild's level.</summary>
public sealed class GuildItemBadge : Component
{
    const int CENTRE = 0, GROUND = 1, BORDER = 2;

    public Image? imageBg, imageCt, imageBd;

    string _badge = "";

    public string GetData() => _badge;

    /// <param name="badge">The numbers of its three parts and of their colour, with "|" between them; none: what every guild begins with.</param>
    public void SetData(string badge, int guildLevel)
    {
        string[] parts = (_badge = badge == "" ? ModuleGuild.DefaultBadge : badge).Split('|');
        int tint = parts.Length > 3 ? parts[3].ToInt() : -1;
        foreach (string id in parts.Take(3))
        {
            if (ZOZire.moduleTpl.GetGuildBadgeTpl(id) is not { icon: [var bundle, var picture] } part) continue;
            var image = part.index switch { CENTRE => imageCt, GROUND => imageBg, BORDER => imageBd, _ => null };
            bool isRicher = part.index == BORDER && guildLevel > 1 && part.levelIcon.Length > 0;
            image?.SetTexture(bundle, isRicher ? part.levelIcon[Math.Min(guildLevel - 2, part.levelIcon.Length - 1)] : picture);
            image?.Color = tint >= 0 && tint < part.colors.Count && part.colors[tint] is var color ? new(color.X, color.Y, color.Z, color.W) : Color.White;
        }
    }
}
