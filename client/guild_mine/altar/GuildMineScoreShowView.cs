/*
 * Loads the members' points each time the window is opened, then fills a grid and the player's own
 * row with the same kind of cell, in which a null entry stands for a free place.
 */
namespace Town;

/// <summary>A list of guild members, with the points that each has given to the altar.</summary>
public sealed class GuildMineScoreShowView : LayoutBase, IForMembers
{
    public Node mask, btn_close;
    public GridView list_view;

    /// <summary>The player's own row, below the others.</summary>
    public Node bg_self;
    public GuildMineScoreShowItem self;

    public override bool HideMainMenu => true;

    [Sample("pillow-who")] public static void Show() => Open<GuildMineScoreShowView>(static view => view.SetData().Forget());

    async Task SetData()
    {
        bg_self.SetActive(false);
        await moduleView.Load(moduleGuildMine.GuildMineGetPlayerScoreList());
        // The window may have been closed while the list was loading.
        if (!isShow) return;
        var rows = moduleGuildMine.GetPlayerScoreList().ToArray();
        bg_self.SetActive(true);
        list_view.Show<GuildMineScoreShowItem>(rows.Length, (cell, i) => cell.SetData(rows[i]));
        // If the player isn't in the list, this finds null, and their own row shows the free
        // place.
        self.SetData(Array.Find(rows, static row => row?.accountId == moduleUser.userId));
    }
}

/// <summary>A member, or the free place at the end.</summary>
public sealed class GuildMineScoreShowItem : Component
{
    public Node bg_info, bg_temp;
    public Text lbl_level, lbl_name, lbl_score;
    public Picture player_icon;

    public void SetData(GuildMinePlayerScoreData? data)
    {
        bg_temp.SetActive(data is null);
        bg_info.SetActive(data is not null);
        if (data is null) return;
        bool isSelf = data.accountId == moduleUser.userId;
        foreach (var look in bg_info.All<Styles>(inactiveToo: true)) look.Apply(isSelf ? "self" : "other");
        player_icon.SetFace(data.icon);
        lbl_level.Value = $"{data.level}";
        lbl_name.Value = data.name;
        lbl_score.Value = $"{data.score}";
        // Null replaces a tap that an earlier SetData may have left on this cell, as neither the
        // player's own row nor the NPC's opens a profile.
        bg_info.OnTap(isSelf || data.accountId == QMConfig.ACCOUNT_NPC ? null : () => RankOtherInfoView.Show(data.accountId));
    }
}
