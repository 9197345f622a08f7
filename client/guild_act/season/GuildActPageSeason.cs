/*
 * Draws the season as a course: Sail places the boat by the clock, _RefreshHistory styles the
 * buoys and lines by round, and _RefreshRank fills the best guilds. OnPageShow empties the ranks,
 * registers the listeners and runs all of these once; afterwards a progress event repeats the two
 * requests, and a timer repeats Sail. Taps lead on to the tips, the ranking, the shop and the past
 * rounds.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>The season at a glance: a course with a buoy for each round, the guild's boat on its way there,
/// and the best of all guilds.</summary>
public sealed class GuildActPageSeason : GuildActPageBase
{
    const int COLOURS = 6;

    public Text txtTime, txtRankTitle;

    /// <summary>One for each round.</summary>
    public Node[] imageLines, imageDots;

    /// <summary>Points on the boat's course. It takes the same time from each one to the next.</summary>
    public Node[] posPts;
    public Node panelAnim, btnTips, btnRank, btnStastics, btnShop, objNews;
    public Image animSpine;
    public GuildActItemSeason[] ranks;
    public GuildActTipsSeason tipsSeason;
    public GuildActTipsData tipsData;
    public GuildActTipsGuild tipsGuild;

    /// <summary>
    /// True while a ranking request is under way, so that repeated progress events do not start a
    /// second one.
    /// </summary>
    bool _isWaitRank;

    protected override void OnCreated()
    {
        btnTips.OnTap(() => tipsSeason.Show(btnTips));
        btnRank.OnTap(GuildActRankView.Show);
        btnShop.OnTap(GuildActShopView.Show);
        btnStastics.OnTap(() => ShowRounds().Forget());
        for (int i = 0; i < imageDots.Length; i++)
        {
            // A copy for each turn of the loop. The handlers would otherwise share i and, once
            // tapped, read it as imageDots.Length, past the end.
            int round = i;
            imageDots[i].OnTap(() => tipsData.Show(imageDots[round], round));
        }
        // The boat must not catch taps meant for the buoys it passes over.
        foreach (var graphic in panelAnim.All<Graphic>(inactiveToo: true)) graphic.Hits = false;
        Repeat(Sail, 1, 1);
    }

    protected override void OnPageShow()
    {
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_PROG_CHANGE, Refresh);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_REWARD_CHANGE, RefreshNews);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_GET_DETAIL, _RefreshSkin);
        foreach (var tips in (GuildActTipsSimple[])[tipsSeason, tipsData, tipsGuild]) tips.Hide();
        foreach (var cell in ranks) cell.SetData(null, tipsGuild);
        _RefreshSkin();
        Refresh();
        RefreshNews();
        Sail();
    }

    void Refresh()
    {
        _RefreshRank().Forget();
        _RefreshHistory().Forget();
    }

    /// <summary>Marks the ranking when prizes of the season wait there.</summary>
    void RefreshNews() => objNews.SetActive(moduleGuildAct.IsGetRewardTime() && moduleGuildAct.HasGlobalReward());

    /// <summary>
    /// Picks the boat's colour from the fourth part of the badge: "1|2|3|8" gives 8 % 6, so sprite
    /// "2". A badge with fewer parts gives "0".
    /// </summary>
    void _RefreshSkin() =>
        animSpine.SetSpriteTo($"{Math.Abs(moduleGuild.GetGuildBadgeOrDefault().Split('|').ElementAtOrDefault(3)?.ToInt() ?? 0) % COLOURS}");

    async Task _RefreshRank()
    {
        bool isFirst = moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Active && moduleGuildAct.GetActIndex() < 2;
        // Set before the guard below, so the title is brought up to date even while a request is
        // still running.
        txtRankTitle.Value = UtilsFunc.I18n(isFirst ? "ui.guild.act.season.leader" : "ui.guild.act.season.leader2");
        if (_isWaitRank) return;
        using var waiting = Meanwhile.On(on => _isWaitRank = on);
        var best = await Here(moduleGuildAct.GuildGetActivityGlobalRankData(QMConfig.GUILD_ACT_GLOBAL_RANK_TOP3));
        for (int i = 0; i < ranks.Length; i++) ranks[i].SetData(best?.ElementAtOrDefault(i), tipsGuild);
    }

    async Task _RefreshHistory()
    {
        var rounds = await Here(moduleGuildAct.GetRounds());
        bool isResting = moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Truce;
        // The index counts from 1 and the buoys from 0. With index 3, an active season has buoys 0
        // and 1 done and 2 running; in the truce 0 to 2 are done and none runs.
        int finished = moduleGuildAct.GetActIndex() - (isResting ? 0 : 1);
        for (int i = 0; i < imageDots.Length; i++)
        {
            bool hasRowed = rounds?.GetValueOrDefault(i)?.playerNum > 0;
            string state = i < finished ? "done" : i == finished && !isResting ? "run" : "none";
            // A round without players loses its line's state, while its buoy keeps the state but
            // turns grey.
            imageLines[i].Get<Styles>()?.Apply(hasRowed ? state : "none");
            foreach (var look in imageDots[i].All<Styles>(inactiveToo: true)) look.Apply(state);
            imageDots[i].Grey(state == "none" || !hasRowed);
        }
    }

    /// <summary>Moves the boat to where the season is now, once a second.</summary>
    void Sail()
    {
        if (moduleGuildAct.GetScheduleInfo() is not { } schedule || moduleGuildAct.GetActTpl() is not { } season) return;
        int now = Now, left = schedule.endTime - now;
        // Whole legs before the point, the share of the next one after it: with 5 points and half
        // the season gone, 4 * 0.5 = 2, the third point. The cast keeps the division from being a
        // whole-number one, and the divisor of at least 1 keeps it from dividing by zero.
        float at = (posPts.Length - 1)
            * Math.Clamp((now - schedule.startTime) / (float)Math.Max(1, season.times * season.RoundTime()), 0, 1);
        // At the very end the position equals the last index, which has no next point; the last
        // leg is then used with a share of 1. This takes at least two points.
        int leg = Math.Min((int)at, posPts.Length - 2);
        panelAnim.LocalPosition = Vector3.Lerp(posPts[leg].LocalPosition, posPts[leg + 1].LocalPosition, at - leg);
        // The countdown runs to the schedule's end, the boat's course over the length of the
        // rounds, so the two need not finish together.
        txtTime.Value = UtilsFunc.I18n("ui.guild.act.season.endtime",
            left > 0 ? TimeManager.FormatCountdown2(left) : UtilsFunc.I18n("ui.guild.act.task.end"));
    }

    /// <summary>Opens the past rounds. Guilds of the highest league, and after the season everybody, also see the season's total.</summary>
    static async Task ShowRounds()
    {
        // The history is asked for only when a round is over and there is no truce. A null answer
        // counts as not having reached the highest league.
        if (moduleGuildAct.FinishedRounds > 0
                && (moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Truce
                    || (await moduleGuildAct.GetRounds())?.Values
                        .Any(static round => round.level == ModuleGuildAct.MAX_GUILD_LEVEL) == true))
            GuildActSummaryView.Show();
        else GuildActDataView.Show();
    }
}

/// <summary>One of the best guilds.</summary>
public sealed class GuildActItemSeason : Component
{
    public Node panelInfo;
    public GuildItemBadge badge;
    public Text txtName, txtScore;

    public void SetData(RespGuildActGlobalRankData? guild, GuildActTipsGuild tips)
    {
        // Null stands for a place that is empty or not loaded yet; the rest of the cell then keeps
        // its old values behind the hidden panel.
        panelInfo.SetActive(guild is not null);
        Node.OnTap(guild is null ? null : () => tips.Show(badge.Node, guild.guildId, guild.name, guild.isDismiss != 0));
        if (guild is null) return;
        badge.SetData(guild.badge, guild.guildLevel);
        txtName.Value = guild.name;
        txtScore.Value = ModuleGuildAct.Points(guild.score);
    }
}
