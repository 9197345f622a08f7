/*
 * Runs the race page: it loads the guilds' scores, moves the boats from the scores seen last to
 * the new ones, and after a round replays it and collects the prizes. _RequestGroupRank leads to
 * ShowProgress or ShowResult, which both fill the rows through _ShowCurrentRank. The rows then
 * read scores and Track back through IGuildActMatchViewInfo. While _replay is set, Update takes
 * the scores from it; at its end _afterReplay leads on to prizes, league change, result, and then
 * chests or story. _datas and _scores are parallel, with a boat's rank minus 1 as index.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>What the tracks of a race ask their page.</summary>
public interface IGuildActMatchViewInfo
{
    RaceTrack Track { get; }

    /// <summary>The score that is shown now, while a boat may still be on its way.</summary>
    int GetScore(int rank);

    /// <summary>The score that counts for the buoys. While a finished round is replayed, they show how it ended.</summary>
    int GetFinalScore(int rank);

    void CenterAtScore(int score);

    void ShowRewardTip(Node buoy);

    void ShowGuild(Node badge, RespGuildActGroupRankData guild);

    /// <summary>Lets a buoy that was passed fly to the chests.</summary>
    void PlayGuildActScoreRewardAnim(Node buoy, int threshold);
}

/// <summary>The race of the guilds: a track for each, all on one scale. The boat of the player's guild stays in the middle while others
/// fall behind or catch up. After a round the race is replayed, and the prizes follow.</summary>
public sealed class GuildActPageMatch : GuildActPageBase, IGuildActMatchViewInfo
{
    const int USUAL_ROWS = 15, ROWS_ABOVE = 2;
    const float ZERO = 520, CENTRE = 860, FLIGHT = 0.7f;

    public LoopList scrollCtrl;
    public GuildActItemMatchReward panelReward;
    public Node btnReplay, btnView, btnLevel, btnReward;
    public Picture rawIcon;
    public Text txtReward;

    /// <summary>Catches all taps while boats move.</summary>
    public Node maskScroll;

    public GuildActAnimLevelup animLevelup;

    /// <summary>The layer in which buoys fly to the chests.</summary>
    public Node animReward;
    public GuildActTipsSimple tipsReward;
    public GuildActTipsGuild tipsGuild;

    RespGuildActGroupRankData[] _datas = [];
    int[] _scores = [];
    RaceReplay? _replay;
    Action? _afterReplay;
    /// <summary>
    /// True while the ranking is being loaded; a second request in that time is dropped.
    /// </summary>
    bool _isWaiting;

    public RaceTrack Track { get; private set; }

    /// <summary>
    /// -1 if the guild is not in the list, as before the first load; OwnScore is then 0.
    /// </summary>
    int OwnIndex => Array.FindIndex(_datas, static boat => boat.guildId == moduleGuild.GetGuildId());

    int OwnScore => OwnIndex is >= 0 and var own ? _scores[own] : 0;

    static bool MayClaimScore => moduleGuildAct.HasScoreReward() && !moduleGuildAct.HasSettled(ModuleGuildAct.RewardType.Score);

    protected override void OnCreated()
    {
        // Must exist before any row gets its data, as rows place boats and buoys by it.
        Track = new(ZERO, CENTRE, scrollCtrl.Node.Rect.Width);
        btnReplay.OnTap(() => PlayRound());
        btnLevel.OnTap(GuildActLevelView.Show);
        btnView.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.guild.act.match.viewmode.rewardtip"));
        btnReward.OnTap(OpenChests);
        txtReward.Value = ""; // not known yet
        var touch = EventListener.Get(scrollCtrl.Node);
        touch.onBeginDrag = _ =>
        {
            if (_replay is null && !StoryDataManager.Instance.IsCurrentStoryPlaying()) Track.Grab();
        };
        // Scales the movement from screen to canvas height: with a canvas of 1080 on a screen of
        // 2160, a movement of 100 counts as 50.
        touch.onDrag = (_, movement) => Track.Drag(movement * GUIManager.CanvasHeight / Screen.Height, Clock.RealDelta);
        touch.onEndDrag = _ => Track.Release();
    }

    protected override void OnPageShow()
    {
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_REWARD_CHANGE, RefreshButtons);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_JOIN_CHANGE, RefreshButtons);
        Listen(moduleGuildAct, ModuleGuildAct.EVENT_GUILD_ACT_PROG_CHANGE, () =>
        {
            // If a round ends while the page is open, this loads the ranking again, which leads to
            // ShowResult and the replay.
            if (moduleGuildAct.IsGetRewardTime()) _RequestGroupRank().Forget();
            RefreshButtons();
        });
        panelReward.Hide();
        animLevelup.Hide();
        tipsReward.Hide();
        tipsGuild.Hide();
        maskScroll.SetActive(false);
        RefreshButtons();
        _RequestGroupRank().Forget();
    }

    protected override void OnPageHide()
    {
        // Dropping the callback too keeps a closed page from asking for prizes; the next
        // OnPageShow starts over with the ranking.
        _replay = null;
        _afterReplay = null;
        animLevelup.Hide();
        foreach (var flying in animReward.Children.ToArray()) flying.Destroy();
    }

    protected override void Update()
    {
        if (_replay is not { } replay)
        {
            Track.Step(Clock.RealDelta);
            return;
        }
        bool runs = replay.Step(Clock.RealDelta);
        // Taken over even in the last step, so the boats stand at the final scores before the
        // callback runs.
        _scores = replay.Scores;
        Track.SetRange(_scores);
        Track.ShowAt(OwnScore);
        if (runs) return;
        // The fields are cleared and the mask is lifted before the callback runs, because
        // _RequestRewards puts the mask on again while it waits for the server. In the other order
        // that mask would be lost.
        var next = _afterReplay;
        _replay = null;
        _afterReplay = null;
        maskScroll.SetActive(false);
        next?.Invoke();
    }

    // ---- what the rows ask

    public int GetScore(int rank) => _scores.ElementAtOrDefault(rank - 1);

    /// <summary>
    /// During the replay of a finished round GetScore climbs while this stays at the end result, so
    /// buoys don't fly a second time. A rank beyond the list, as empty tracks have, gives 0.
    /// </summary>
    public int GetFinalScore(int rank) =>
        moduleGuildAct.IsGetRewardTime() ? _datas.ElementAtOrDefault(rank - 1)?.score ?? 0 : GetScore(rank);

    public void CenterAtScore(int score)
    {
        if (_replay is null) Track.JumpTo(score);
    }

    public void ShowRewardTip(Node buoy) => tipsReward.Show(buoy);

    public void ShowGuild(Node badge, RespGuildActGroupRankData guild) =>
        tipsGuild.Show(badge, guild.guildId, guild.name, guild.isDismiss != 0);

    /// <summary>
    /// A copy flies, and the buoy itself stays on the track. The number of chests is counted for
    /// this threshold only on arrival, so it rises when the buoy lands.
    /// </summary>
    public void PlayGuildActScoreRewardAnim(Node buoy, int threshold)
    {
        var flying = buoy.Copy(animReward);
        flying.Position = buoy.Position;
        flying.Move(btnReward.Position, FLIGHT).OnEnd(() =>
        {
            flying.Destroy();
            _RefreshRewardNum(threshold).Forget();
            btnReward.PunchScale(new(0.15f), 0.3f);
        });
    }

    // ---- the ranking

    void _ShowCurrentRank(RespGuildActGroupRankData[] boats, int[] scores)
    {
        _datas = boats;
        _scores = scores;
        Track.SetRange(scores);
        Track.ShowAt(OwnScore);
        // Empty tracks fill the list: with 15 places and 12 boats, rows 13 to 15 get a record with
        // just a rank. Without rules, or with a product of 0, there are 15 rows.
        int rows = moduleGuildAct.GetActTpl() is { } season && season.groupCount * season.groupNum is > 0 and var places
            ? places : USUAL_ROWS;
        scrollCtrl.Show<GuildActItemMatch>(Math.Max(rows, boats.Length),
            (row, i) => row.SetData(i < _datas.Length ? _datas[i] : new() { rank = i + 1 }, this));
        // Leaves two rows above the own boat: index 7 scrolls to row 5, with 5 * 400 + 400 = 2400
        // as the second argument, which is capped at 4000. A guild that is not listed gives row 0.
        int first = Math.Max(0, OwnIndex - ROWS_ABOVE);
        scrollCtrl.ScrollTo(first, Math.Min(4000, first * 400 + 400));
    }

    async Task _RequestGroupRank()
    {
        if (_isWaiting) return;
        // Read before the waiting, so the boats are filed under the stage in which they were asked
        // for.
        var stage = moduleGuildAct.GetCurrentStageInfo();
        var seen = moduleGuildAct.lastShowGroupRank;
        bool isActive = moduleGuildAct.GetSeasonStatus() == ModuleGuildAct.SeasonStatus.Active,
            isSameStage = stage is not null && stage == moduleGuildAct.stageWhenGroupRank;
        RespGuildActGroupRankData[]? boats;
        using (Meanwhile.On(on => _isWaiting = on))
        {
            // Outside an active round, boats already seen in this same stage are used again. It is
            // then the same array, so the comparison with seen below sends no score event.
            boats = !isActive && isSameStage && seen is not null ? seen : await Here(moduleGuildAct.GuildGetActivityGroupRankData());
            await Here(moduleGuildAct.GetRounds());
        }
        // If the page has closed meanwhile, the boats don't count as seen, and the next visit
        // still shows them moving.
        if (boats is null || !IsRunning) return;
        if (isActive && !isSameStage) seen = null; // another round: the boats start over
        moduleGuildAct.lastShowGroupRank = boats;
        moduleGuildAct.stageWhenGroupRank = stage;
        if (boats != seen) moduleGuildAct.DispatchEvent(ModuleGuildAct.EVENT_GUILD_ACT_SCORE_CHANGE);
        // An empty ranking still shows the own guild, with a score of 0. This comes after the
        // empty list was remembered, so this record is never taken for one that was seen.
        if (boats.Length == 0)
            boats = [new()
            {
                rank = 1, guildId = moduleGuild.GetGuildId(), name = moduleGuild.GetGuildName(), badge = moduleGuild.GetGuildBadge(),
                guildLevel = moduleGuild.GetGuildLevel()
            }];
        ShowClass(moduleGuildAct.HasGroupReward() ? moduleGuildAct.RoundLevel : moduleGuild.GetGuildLevel());
        if (moduleGuildAct.IsGetRewardTime()) ShowResult(boats);
        else ShowProgress(boats, seen);
    }

    void ShowProgress(RespGuildActGroupRankData[] boats, RespGuildActGroupRankData[]? seen)
    {
        int[] now = [.. boats.Select(static boat => boat.score)];
        // A guild seen at 300 that now has 450 sails from 300 to 450; one that was not in the seen
        // list starts at 0. With nothing seen, both arrays are the same and nothing moves.
        int[] before = seen is null ? now : [.. boats.Select(boat => Array.Find(seen, old => old.guildId == boat.guildId)?.score ?? 0)];
        _ShowCurrentRank(boats, before);
        // OwnScore is still the earlier score here; chests won since then are added as their buoys
        // arrive.
        _RefreshRewardNum(OwnScore).Forget();
        if (!before.SequenceEqual(now)) Play(new([before, now]), null);
    }

    void ShowResult(RespGuildActGroupRankData[] boats)
    {
        _ShowCurrentRank(boats, [.. boats.Select(static boat => boat.score)]);
        _RefreshRewardNum(-1).Forget();
        RefreshButtons();
        // With a group prize waiting, the replay comes first and asks for it at its end; otherwise
        // the chests or the story follow at once.
        if (moduleGuildAct.HasGroupReward()) PlayRound();
        else GoOn();
    }

    void Play(RaceReplay replay, Action? after)
    {
        _replay = replay;
        _afterReplay = after;
        maskScroll.SetActive(true);
    }

    /// <summary>
    /// Serves both the replay button and ShowResult. It does nothing during another replay, without
    /// boats, or before the round is over.
    /// </summary>
    void PlayRound()
    {
        if (_replay is null && _datas.Length > 0 && moduleGuildAct.IsGetRewardTime())
            Play(RaceReplay.OfRound(_datas, (moduleGuildAct.GetActTpl()?.runTime ?? 0) / DAY), () => _RequestRewards().Forget());
    }

    // ---- prizes

    async Task _RequestRewards()
    {
        // With no prize to fetch, the rank is only marked as settled, which RefreshButtons
        // requires before it offers the replay button.
        if (!moduleGuildAct.HasGroupReward())
        {
            if (!moduleGuildAct.HasSettled(ModuleGuildAct.RewardType.GroupRank))
                moduleGuildAct.SetSettled(ModuleGuildAct.RewardType.GroupRank);
            return;
        }
        maskScroll.SetActive(true);
        var reply = await moduleGuildAct.GuildGetActivityGroupRankReward();
        maskScroll.SetActive(false);
        // Without a reply nothing is marked as settled.
        if (reply is null) return;
        moduleGuildAct.SetSettled(ModuleGuildAct.RewardType.GroupRank);
        var won = reply.AsPlayerDropOut();
        // Made before the IsRunning test, so that it also exists when the page was closed during
        // the request.
        var take = GUIManager.Instance.HereOrLater(() => BagDataManager.Instance.OnMineOutput(won, QMConfig.MAPITEM_TYPE_ITEM, GoOn));
        if (!IsRunning) return;
        // The higher number wins: a guild missing from the list gives 0, and the lone record made
        // for an empty ranking gives 1, so the module's rank replaces both if it is greater.
        var (players, rank) = (await moduleGuildAct.GetPlayerNum(), Math.Max(OwnIndex + 1, await moduleGuildAct.GetGuildRank()));
        animLevelup.Show(reply.oldLevel, reply.level, () =>
        {
            ShowClass(reply.level);
            RefreshButtons();
            // Without items there is no result panel whose tap could call take, so GoOn is called
            // directly.
            if (won.ItemDrops.Count == 0) GoOn();
            else panelReward.SetData(reply, rank, players, take);
        });
    }

    /// <summary>Opens the chests if there are any to claim. If not, the story after the last round may begin.</summary>
    void GoOn()
    {
        // Callbacks can arrive after the page has closed; no view or story may open then.
        if (!IsRunning) return;
        if (MayClaimScore) GuildActRewardView.Show(-1);
        else moduleGuildAct.TriggerGlobalRankStory();
    }

    /// <summary>
    /// Onlookers only get a tip. During a round the chests are shown for the loaded score, not for
    /// the one the boat has reached on screen. Afterwards a tip appears if the chests were opened,
    /// or if the guild has a score but no reward is there yet.
    /// </summary>
    async Task OpenChests()
    {
        if (moduleGuildAct.GetJoinStatus() == ModuleGuildAct.JoinStatus.SelfNotJoin)
            moduleView.ShowStaticTipsWithId("ui.guild.act.match.viewmode.rewardtip");
        else if (!moduleGuildAct.IsGetRewardTime()) GuildActRewardView.Show(OwnIndex is >= 0 and var own ? _datas[own].score : 0);
        else if (moduleGuildAct.HasSettled(ModuleGuildAct.RewardType.Score)
                || (await moduleGuildAct.GetGuildScore() > 0 && !moduleGuildAct.HasScoreReward()))
            moduleView.ShowStaticTipsWithId("ui.guild.act.match.reward.wait");
        else GuildActRewardView.Show(-1);
    }

    /// <summary>Shows the guild's league. A new one is shown only after the player has seen the boats change.</summary>
    void ShowClass(int level) => rawIcon.SetTexture(moduleTpl.GetGuildActivityLevelTpl(level)?.icon);

    void RefreshButtons()
    {
        bool isOver = moduleGuildAct.IsGetRewardTime(), onlyLooks = moduleGuildAct.GetJoinStatus() == ModuleGuildAct.JoinStatus.SelfNotJoin,
            hasOpened = moduleGuildAct.HasSettled(ModuleGuildAct.RewardType.Score);
        btnLevel.SetActive(moduleGuildAct.GetGuildLevelTpl() is not null);
        btnReplay.SetActive(isOver && hasOpened && moduleGuildAct.HasSettled(ModuleGuildAct.RewardType.GroupRank));
        btnView.SetActive(onlyLooks);
        // Grey where a tap on the chests would only bring a tip. It mirrors OpenChests, but uses
        // OwnScore, which needs no waiting; a change to one condition belongs in both.
        btnReward.Grey(onlyLooks || (isOver && (hasOpened || (OwnScore > 0 && !moduleGuildAct.HasScoreReward()))));
    }

    /// <param name="score">The score to count the chests for; below 0 for the guild's own.</param>
    async Task _RefreshRewardNum(int score)
    {
        // Used after a round, when the count must not depend on what the boats show.
        if (score < 0) score = await moduleGuildAct.GetGuildScore();
        var (players, level) = (await moduleGuildAct.GetPlayerNum(), await moduleGuildAct.GetGuildJoinLevel(-1));
        txtReward.Value =
            $"{moduleGuildAct.GetScoreRewardCount(score, players, level)}/{moduleTpl.GetGuildActivityLevelTpl(level)?.scoreRewardNum ?? 0}";
    }
}
