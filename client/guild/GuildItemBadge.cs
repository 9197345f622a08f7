namespace Town;

/// <summary>The badge of a guild: a figure on a ground with a border, which grows richer with the guild's level.</summary>
public sealed class GuildItemBadge : Component
{
    public Image? imageMask, imageBg, imageCt, imageBd;

    string _badge = "";

    /// <summary>Lets taps through to what the badge lies on, unless something listens to the badge itself.</summary>
    protected override void OnCreated()
    {
        bool hits = Node.Get<EventListener>() is not null;
        foreach (var image in (ReadOnlySpan<Image?>)[imageMask, imageBg, imageCt, imageBd]) image?.Hits = hits;
    }

    public string GetData() => _badge;

    /// <param name="badge">Empty for the badge that every guild begins with.</param>
    public void SetData(string badge, int guildLevel)
    {
        _badge = string.IsNullOrEmpty(badge) ? ModuleGuild.DefaultBadge : badge;
        int colour = GuildBadges.ColourOf(_badge);
        foreach (var part in GuildBadges.PartsOf(_badge))
        {
            if (ImageOf(part.index) is { } image) GuildBadges.Paint(image, part, colour, guildLevel);
            if (part.index == QMConfig.GUILD_BADGE_INDEX_BD) imageMask?.SetTexture(part.mask);
        }
    }

    [ForScripts] public void SetGreyColor(bool grey)
    {
        foreach (var image in (ReadOnlySpan<Image?>)[imageBg, imageCt, imageBd]) image?.SetGreyColor(grey);
    }

    Image? ImageOf(int index) => index switch
    {
        QMConfig.GUILD_BADGE_INDEX_CT => imageCt,
        QMConfig.GUILD_BADGE_INDEX_BG => imageBg,
        QMConfig.GUILD_BADGE_INDEX_BD => imageBd,
        _ => null
    };
}
