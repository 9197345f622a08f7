/*
 * Turns a player's deeds in the guild mine into progress on three tables: personal goals,
 * milestones of the guild and the figures of a run. Deeds enter through Hear, which updates the
 * run's figures first and then, if there is a season, the goals and milestones. Counts and claims
 * lie with the account, while the record of who was first at a milestone lies in the guild's
 * altar, so one member's feat opens a reward for the others too. Follow fills in late milestones
 * with neighbours. What is left unclaimed is collected through TakeUnclaimed when the altar closes
 * its season, which has to happen before the notes move on to the next one.
 */
namespace Town.Server;

/// <summary>Goals in the guild mine:
/// those of each player, milestones that the first of a guild reaches for all, and the results of each run.</summary>
static class GuildMineGoals
{
    /// <summary>Words in rows that aren't deeds: how deep somebody has come, and how large the altar is.</summary>
    const string DEPTH = "dreamLayer", SIZE = "pillowStage";

    /// <summary>How many maps a run needs to count for goals.</summary>
    const int NIGHT = 3;

    /// <summary>How long neighbours leave each milestone to the players, one after the other.</summary>
    const int PATIENCE = 2 * DAY;

    /// <summary>What is saved of a player's progress in a season.</summary>
    [Kept("Town.Server.DreamGoals+Notes")]
    sealed class Notes
    {
        /// <summary>
        /// The season that the counts and claims below belong to. NotesOf wipes them as soon as it
        /// is asked for a different one.
        /// </summary>
        public string scheduleId = "";

        /// <summary>How far the player has come, by goal.</summary>
        public Dictionary<string, int> counts = [];
        /// <summary>
        /// Ids of goals and of milestones whose rewards were handed out. They are separate sets, so
        /// an id that occurs in both tables can be claimed in both.
        /// </summary>
        public HashSet<string> taken = [], takenPosts = [];
    }

    /// <summary>The figures of the current run and the best ever, by row of the results.</summary>
    [Kept("Town.Server.DreamGoals+Nights")]
    sealed class Nights
    {
        /// <summary>
        /// Report fills the first during a run. The second changes in TellNight alone, so a run
        /// whose results are never fetched leaves no mark on the best.
        /// </summary>
        public Dictionary<string, int> tonight = [], best = [];
        /// <summary>
        /// Set when a run ends, and cleared by the first stage of the next run or once the results
        /// were told.
        /// </summary>
        public bool isOver;
    }

    /// <summary>
    /// Returns the notes for a season, emptied first if they were from another. Rewards still open
    /// in the old notes are lost by that, so they must be taken before a new id is passed in.
    /// GuildMineAltar.Find keeps this order: it closes the old season before it returns the new
    /// one.
    /// </summary>
    static Notes NotesOf(Account account, string scheduleId)
    {
        var notes = account.Get<Notes>();
        if (notes.scheduleId != scheduleId)
        {
            notes.scheduleId = scheduleId;
            notes.counts = [];
            notes.taken = [];
            notes.takenPosts = [];
        }
        return notes;
    }

    // ---- counting

    /// <summary>Returns what a row has been counted up to after a deed.</summary>
    static int After(Account account, string logic, Deed deed, int before)
    {
        // Depth is a level and not a sum: after layer 5, a stage on layer 2 leaves the count at 5.
        if (logic == DEPTH) return deed.What == Deeds.DreamStage ? Math.Max(before, GuildMine.Need(account).layer) : before;
        // A run that ends after fewer than NIGHT stages doesn't count as a finished run.
        if (logic != deed.What || (deed.What == Deeds.DreamEnd && GuildMine.Need(account).stages < NIGHT)) return before;
        if (!GuildMine.IsGuildMineMap(account, deed.MapId) && deed.What != Deeds.StuffPillow) return before;
        // The sum is made as a long, because two large ints would wrap to a negative count.
        return (int)Math.Min((long)before + deed.Count, int.MaxValue);
    }

    /// <summary>
    /// Entry point for deeds. Anything outside the guild mine's maps is ignored, except gifts to
    /// the altar, which count wherever they are made.
    /// </summary>
    [Hears]
    static void Hear(Account account, Deed deed)
    {
        if (!GuildMine.IsGuildMineMap(account, deed.MapId) && deed.What != Deeds.StuffPillow) return;
        // This stands before the check for a season, so a run has results even when no season is
        // on.
        Report(account, deed);
        if (GuildMine.Season(account) is null || GuildMineAltar.Find(account) is not var (guild, altar, run)) return;
        var notes = NotesOf(account, run.scheduleId);
        foreach (var row in account.Tables.Sorted<TplGuildMineTarget>())
        {
            // Progress stops at the goal: with a goal of 10, a count of 8 and a deed worth 5, the
            // result is 10 and not 13. The inner maximum keeps a count that is already above the
            // goal from being lowered.
            int before = notes.counts.GetValueOrDefault(row.id),
                now = Math.Min(After(account, row.logic, deed, before), Math.Max(before, row.count));
            if (now == before) continue;
            notes.counts[row.id] = now;
            account.Push(StateOf(row, notes));
        }
        // A milestone that is already recorded is skipped, so the first to reach it stays the
        // first.
        foreach (var row in account.Tables.Sorted<TplGuildMineMilepost>())
            if (!altar.mileposts.ContainsKey(row.id) && IsReached(account, row, deed, altar)) Reach(account, guild, altar, row);
    }

    // ---- the player's own goals

    static GuildMineTargetData StateOf(TplGuildMineTarget row, Notes notes) => new()
    {
        tplId = row.id, curr = notes.counts.GetValueOrDefault(row.id),
        status = notes.taken.Contains(row.id) ? Claims.CLAIMED : Claims.UNCLAIMED
    };

    /// <summary>For testers: reaches all goals without claiming their rewards.</summary>
    internal static void Finish(Account account)
    {
        var notes = NotesOf(account, GuildMineAltar.Need(account).Run.scheduleId);
        foreach (var row in account.Tables.Sorted<TplGuildMineTarget>()) notes.counts[row.id] = row.count;
    }

    [Request<ReqGuildMineGetTargetData>]
    static RespGuildMineTarget GetGoals(Account account) => new()
    {
        list = GuildMineAltar.Find(account) is var (_, _, run) && NotesOf(account, run.scheduleId) is var notes
            ? [.. account.Tables.Sorted<TplGuildMineTarget>().Select(row => StateOf(row, notes))]
            : []
    };

    [Request<ReqGuildMineGetTargetReward>]
    static RespGuildMineTargetReward TakeGoal(Account account, string tplId)
    {
        // Need refuses the request when there is no guild or no season with prizes to claim.
        var notes = NotesOf(account, GuildMineAltar.Need(account).Run.scheduleId);
        var row = account.Need<TplGuildMineTarget>(tplId);
        return new()
        {
            rewards = account.Claim(notes.taken, tplId, notes.counts.GetValueOrDefault(tplId) >= row.count, row, Causes.GuildMineTarget),
            status = Claims.CLAIMED
        };
    }

    [Request<ReqGuildMineGetAllTargetReward>]
    static RespGetCommonReward TakeGoals(Account account)
    {
        var notes = NotesOf(account, GuildMineAltar.Need(account).Run.scheduleId);
        return new() { rewards = account.Give(TakeUnclaimedGoals(account, notes), Causes.GuildMineTarget) };
    }

    /// <summary>
    /// Marks the goals that it returns as claimed, so the caller must hand out the whole list. The
    /// count is tested before the id is added: the other way round, an unfinished goal would be
    /// marked and its reward lost.
    /// </summary>
    static List<WithRewards> TakeUnclaimedGoals(Account account, Notes notes)
    {
        List<WithRewards> left = [];
        foreach (var row in account.Tables.Sorted<TplGuildMineTarget>())
            if (notes.counts.GetValueOrDefault(row.id) >= row.count && notes.taken.Add(row.id)) left.Add(row);
        return left;
    }

    // ---- milestones

    static bool IsReached(Account account, TplGuildMineMilepost row, Deed deed, GuildMineAltar.Altar altar) => row.logic switch
    {
        DEPTH => deed.What == Deeds.DreamStage && GuildMine.Need(account).layer >= row.targetIds[0].ToInt(),
        SIZE => deed.What == Deeds.StuffPillow
            && account.Tables.Sorted<TplGuildMineAltarStage>()
                .Any(stage => stage.stage == row.targetIds[0].ToInt() && altar.Score >= stage.score),
        _ => row.logic == deed.What && (row.targetIds is [] || row.targetIds.Contains(deed.Id))
    };

    /// <summary>
    /// Records who was first, thanks them by mail if they aren't a neighbour, and tells the whole
    /// guild.
    /// </summary>
    static void Reach(Account account, Guild guild, GuildMineAltar.Altar altar, TplGuildMineMilepost row)
    {
        // Must come before the pushes, since StateOf looks the winner up in this dictionary.
        altar.mileposts[row.id] = account.Id;
        if (!Townspeople.IsOne(account)) account.SendMail(row.mailId);
        // The state is built anew for each member, because its status depends on that member's own
        // claims.
        foreach (var member in guild.Members) member.Push(new UpdateGuildMineMilepostData { data = StateOf(member, altar, row.id) });
    }

    /// <summary>
    /// Shows who was first together with whether the given account has claimed the reward. The
    /// milestone must have been reached: the lookup throws for an id that isn't recorded.
    /// </summary>
    static GuildMineMilepostData StateOf(Account account, GuildMineAltar.Altar altar, string id)
    {
        var first = account.World.Find(altar.mileposts[id])!;
        return new()
        {
            tplId = id, playerId = first.Id, name = first.Record.name, icon = first.Record.icon.Split('|')[0], level = first.Record.level,
            status = NotesOf(account, altar.scheduleId).takenPosts.Contains(id) ? Claims.CLAIMED : Claims.UNCLAIMED
        };
    }

    /// <summary>Lets neighbours reach the milestones that no player has reached, one after the other.</summary>
    [EverySecond]
    static void Follow(Account account)
    {
        if (GuildMine.Season(account) is null || GuildMineAltar.Find(account) is not var (guild, altar, run)) return;
        var rows = account.Tables.Sorted<TplGuildMineMilepost>();
        // One more milestone falls due after each full PATIENCE since the start: five days in, 5 /
        // 2 gives 2, so the first two rows are due.
        int due = Math.Min(rows.Length, (account.Now - run.startTime) / PATIENCE);
        // Neighbours take turns by row: with three of them, row 4 goes to number 1. In a guild
        // without neighbours the milestone stays open for the players.
        for (int i = 0; i < due; i++)
            if (!altar.mileposts.ContainsKey(rows[i].id)
                    && guild.Members.Where(static member => Townspeople.IsOne(member)).ToArray() is { Length: > 0 } neighbours)
                Reach(neighbours[i % neighbours.Length], guild, altar, rows[i]);
    }

    [Request<ReqGuildMineGetMilepostData>]
    static RespGuildMineMilepostData GetMileposts(Account account) => new()
    {
        list = GuildMineAltar.Find(account) is var (_, altar, _)
            ? [.. altar.mileposts.Keys.Select(id => StateOf(account, altar, id))]
            : []
    };

    [Request<ReqGuildMineGetMilepostReward>]
    static RespGetCommonReward TakeMilepost(Account account, string tplId)
    {
        // Any member can claim a milestone that is recorded, not just the one who was first. The
        // claim is noted with the member and not with the altar.
        var altar = GuildMineAltar.Need(account).Altar;
        return new()
        {
            rewards = account.Claim(NotesOf(account, altar.scheduleId).takenPosts, tplId, altar.mileposts.ContainsKey(tplId),
                account.Need<TplGuildMineMilepost>(tplId), Causes.GuildMineTarget)
        };
    }

    [Request<ReqGuildMineGetAllMilepostReward>]
    static RespGetCommonReward TakeMileposts(Account account) =>
        new() { rewards = account.Give(TakeUnclaimedMileposts(account, GuildMineAltar.Need(account).Altar), Causes.GuildMineTarget) };

    /// <summary>
    /// Like the one for goals, this marks what it returns as claimed, and tests that the milestone
    /// was reached before it does so.
    /// </summary>
    static List<WithRewards> TakeUnclaimedMileposts(Account account, GuildMineAltar.Altar altar)
    {
        var notes = NotesOf(account, altar.scheduleId);
        List<WithRewards> left = [];
        foreach (var row in account.Tables.Sorted<TplGuildMineMilepost>())
            if (altar.mileposts.ContainsKey(row.id) && notes.takenPosts.Add(row.id)) left.Add(row);
        return left;
    }

    /// <summary>Takes the rewards for everything that the player has reached and not claimed in a season that is over.</summary>
    public static WithRewards[] TakeUnclaimed(Account account, GuildMineAltar.Altar altar) =>
        [.. TakeUnclaimedGoals(account, NotesOf(account, altar.scheduleId)), .. TakeUnclaimedMileposts(account, altar)];

    /// <summary>Takes only those for the player's own goals.</summary>
    public static List<WithRewards> TakeUnclaimedGoals(Account account) => TakeUnclaimedGoals(account, account.Get<Notes>());

    // ---- the results of a run

    static void Report(Account account, Deed deed)
    {
        var nights = account.Get<Nights>();
        // The first stage of a run drops the figures of the last one, even if nobody has fetched
        // them. It does so before the counting below, so that this stage counts for the new run.
        if (deed.What == Deeds.DreamStage && GuildMine.Need(account).stages == 1)
        {
            nights.tonight = [];
            nights.isOver = false;
        }
        foreach (var row in account.Tables.Sorted<TplGuildMineStatistics>())
            if (After(account, row.logic, deed, nights.tonight.GetValueOrDefault(row.id)) is > 0 and var now) nights.tonight[row.id] = now;
        // Set after the counting, and also for runs shorter than NIGHT: these can still show
        // figures such as depth.
        if (deed.What == Deeds.DreamEnd) nights.isOver = true;
    }

    /// <summary>Returns the results of the last run, once, after its end.</summary>
    [Request<ReqGuildMineGetStatisticsData>]
    static RespGuildMineStatistics TellNight(Account account)
    {
        var nights = account.Get<Nights>();
        if (!nights.isOver) return new() { list = [] };
        List<GuildMineStatisticsData> list = [];
        foreach (var row in account.Tables.Sorted<TplGuildMineStatistics>())
        {
            int now = nights.tonight.GetValueOrDefault(row.id), best = nights.best.GetValueOrDefault(row.id);
            // A figure must reach the row's count, and at least 1 where that count is 0. Smaller
            // ones are neither listed nor kept as the best.
            if (now < Math.Max(1, row.count)) continue;
            nights.best[row.id] = Math.Max(now, best);
            // A first result isn't a record: 7 after nothing gives 0, a later 9 gives 1, and
            // another 9 gives 0 again.
            list.Add(new() { tplId = row.id, curr = now, type = row.logic == DEPTH ? 1 : 0, isNew = best > 0 && now > best ? 1 : 0 });
        }
        // With the figures and the flag cleared, a second request gets an empty list.
        nights.tonight = [];
        nights.isOver = false;
        return new() { list = [.. list] };
    }
}
