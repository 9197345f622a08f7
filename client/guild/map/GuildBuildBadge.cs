namespace Town;

/// <summary>The badge of a guild on the guild house. Without a guild, the plain sign below it can be seen.</summary>
public sealed class GuildBuildBadge : Component
{
    const string GROUND = "ground", FIGURE = "figure", BORDER = "border";

    /// <summary>World units.</summary>
    const float SIDE = 1.45f, FIGURE_SIDE = 0.9f;

    /// <summary>The name of the node for each part of a badge, by the part's index.</summary>
    static readonly string[] Places = [FIGURE, GROUND, BORDER];

    Node? root;
    string _shown = "";

    public void HideRoot() => root?.SetActive(false);

    public void Refresh(string badge, int guildLevel)
    {
        root ??= MakeRoot();
        root.SetActive(badge != "");
        if (badge == "" || _shown == $"{badge} {guildLevel}") return;
        _shown = $"{badge} {guildLevel}";
        int colour = GuildBadges.ColourOf(badge);
        foreach (var part in GuildBadges.PartsOf(badge))
            Load(root.Find(Places[part.index])!.Get<SpriteRenderer>()!, part, colour, part.PictureOf(guildLevel), _shown).Forget();
    }

    async Task Load(SpriteRenderer piece, TplGuildBadge part, int colour, string[] icon, string wanted)
    {
        if (await AssetBundleManager.Load<Sprite>(icon[0], icon[1]) is not { } picture || !piece.Exists() || _shown != wanted) return;
        piece.Sprite = picture;
        piece.Color = part.index == QMConfig.GUILD_BADGE_INDEX_BD ? Color.White : part.Tint(colour);
    }

    Node MakeRoot()
    {
        var made = new Node("badge", Node) { Layer = Node.Layer };
        foreach (var (order, name) in ((string[])[GROUND, FIGURE, BORDER]).Index())
        {
            var piece = new Node(name, made) { Layer = Node.Layer }.Add<SpriteRenderer>();
            piece.Size = new(name == FIGURE ? FIGURE_SIDE : SIDE);
            piece.Node.Add<RenderOrderOffset>().Offset = order + 1;
        }
        return made;
    }
}
