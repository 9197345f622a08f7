using static Town.RespCommon;

namespace Town;

/// <summary>A guild in a ranking.</summary>
/// <param name="Rank">0: it has no place yet.</param>
/// <param name="Score">As it is shown.</param>
public sealed record RankedGuild(int Rank, string GuildId, string Name, string Badge, int Level, string Score, bool IsGone = false);

/// <summary>A ranking of guilds. Above the first guild of a band stands its prize, which stays in sight while the band scrolls by.
/// The player's own guild stands below the list.</summary>
public sealed class GuildRanking : Component
{
    const float MOVED = 0.1f, QUICK = 5000, SLOWEST = 500, PER_PLACE = 20;
    const int ABOVE_OWN = 2;

    public LoopList scrollCtrl;
    public GuildRankItem panelSelf;
    public Node panelNoData;

    /// <summary>Catches all taps while prizes are handed over.</summary>
    public Node rewardMask;

    /// <summary>What the band at the top wins.</summary>
    public RankPrizeItem fixed_prize;
    public GuildActTipsGuild tipsGuild;

    RankedGuild[] _rows = [];
    ActRankRewardList[] _bands = [];
    ActRankRewardList? _fixed;

    int OwnRow => Array.FindIndex(_rows, static row => row.GuildId == moduleGuild.GetGuildId());

    /// <summary>Empties the ranking until the server has answered.</summary>
    public void Clear()
    {
        _rows = [];
        _fixed = null;
        foreach (var part in (Node[])[panelNoData, panelSelf.Node, fixed_prize.Node, tipsGuild.Node]) part.SetActive(false);
        scrollCtrl.Show<GuildRankItem>(0, static (_, _) => { });
    }

    /// <param name="rows">In the order of their places.</param>
    /// <param name="own">The player's guild if it isn't among them; null for no row below the list.</param>
    public void Show(RankedGuild[] rows, ActRankRewardList[]? bands, RankedGuild? own)
    {
        _rows = rows;
        _bands = bands ?? [];
        _fixed = null;
        panelNoData.SetActive(rows.Length == 0);
        scrollCtrl.Show<GuildRankItem>(rows.Length,
            (cell, i) => cell.SetData(_rows[i], BeginsBand(i) ? BandOf(_rows[i].Rank) : null, i, this));
        var self = OwnRow is >= 0 and var row ? rows[row] : own;
        panelSelf.Node.SetActive(self is not null);
        if (self is not null) panelSelf.SetData(self, null, -1, this);
    }

    /// <summary>Whether a row is the first one of its band. Ranks may be missing in the list.</summary>
    bool BeginsBand(int row) => row == 0 || BandOf(_rows[row].Rank) != BandOf(_rows[row - 1].Rank);

    ActRankRewardList? BandOf(int rank) => Array.Find(_bands, band => band.start <= rank && rank <= band.end);

    /// <summary>Scrolls to the row of the player's guild, waits a moment, and hands over what it has won.</summary>
    /// <returns>False if the server refused or the window was closed before: the prize waits for the next time.</returns>
    public async Task<bool> HandOver(Func<Task<bool>> claim)
    {
        if (rewardMask.ActiveSelf) return false;
        using var veil = Meanwhile.On(rewardMask.SetActive);
        int own = OwnRow;
        await Here(scrollCtrl.ShowOwn(own - ABOVE_OWN, own * PER_PLACE + SLOWEST));
        return IsRunning && await claim();
    }

    protected override void Update()
    {
        var (row, gone) = scrollCtrl.Top;
        var band = row < 0 || row >= _rows.Length ? null : BandOf(_rows[row].Rank);
        fixed_prize.Node.SetActive(band is not null && (row > 0 || gone > MOVED));
        if (band is null || band == _fixed) return;
        _fixed = band;
        ScoreActivityRankItem.Fill(fixed_prize, band, isTown: true, index: 0, tipsTop: false);
        fixed_prize.OnTap(() => scrollCtrl.ScrollTo(Math.Max(0, Array.FindIndex(_rows, other => other.Rank >= band.start)), QUICK));
    }
}

/// <summary>A guild in the ranking. Above the first one of a band stands what the band wins.</summary>
public sealed class GuildRankItem : Component
{
    const float WITH_PRIZES = 150, ALONE = 88;

    public Text txtRank, txtName, txtScore;
    public GuildItemBadge badge;
    public Node panelInfo, imageTrophy, imageFriend;

    /// <summary>What the band wins; shown only above its first guild.</summary>
    public RankPrizeItem fixed_prize;

    /// <param name="band">What the guild's band wins, if the guild is the first in it; else null.</param>
    /// <param name="index">-1 for the row below the list.</param>
    public void SetData(RankedGuild guild, ActRankRewardList? band, int index, GuildRanking ranking)
    {
        string trophy = guild.Rank switch { 1 => "gold", 2 => "silver", 3 => "copper", _ => "other" };
        foreach (var look in panelInfo.All<Styles>(inactiveToo: true))
            look.Apply(guild.GuildId == moduleGuild.GetGuildId() ? "self" : "other");
        imageTrophy.SetActive(trophy != "other");
        imageTrophy.Get<Styles>()?.Apply(trophy);
        txtRank.Value = guild.Rank > 3 ? $"{guild.Rank}" : "";
        txtName.Value = guild.Name;
        txtScore.Value = guild.Score;
        badge.SetData(guild.Badge, guild.Level);
        imageFriend.SetActive(moduleFriend.IsAnyFriendInGuild(guild.GuildId));
        imageFriend.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.guild.matchfriend"));
        panelInfo.OnTap(() => ranking.tipsGuild.Show(badge.Node, guild.GuildId, guild.Name, guild.IsGone));
        fixed_prize.Node.SetActive(band is not null);
        if (band is not null) ScoreActivityRankItem.Fill(fixed_prize, band, isTown: true, index, tipsTop: false);
        float height = band is null ? ALONE : WITH_PRIZES;
        Node.Get<LayoutSize>()?.Height = height;
        Node.Rect.Height = height;
    }
}
