/*
 * Runs every kind of event in Kinds through every Moment, from a run with something won to one
 * minute into the next run. The test picks the kind, enters with its account, notes the times of
 * the old run and then moves the clock across the end in steps or, for a player who is away, in
 * one leap with a restart. At the end it counts the letters, compares the schedule ids and asks
 * IsNew whether the client has forgotten the old run. The field _kind has to be set before Letters
 * is read, as it decides which letters count.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Whatever players do when an event ends, all that they won is paid, and the next run begins clean without a restart.</summary>
public sealed class EventEndTests : GameTest
{
    const string LIGHT = "2427001", STORY = "1038032";

    public enum Moment { WhileOpen, WhileAway, BetweenTwoPrizes, DuringAStory }

    /// <param name="Ticket">An account that has won something.</param>
    /// <param name="Letter">The letter that brings what wasn't claimed.</param>
    /// <param name="Fetch">The request for the first of the prizes of a run.</param>
    /// <param name="IsNew">Whether the client knows nothing of the run before.</param>
    sealed record Kind(string Ticket, string Letter, Func<string, Request> Fetch, Func<bool> IsNew);

    /// <summary>
    /// The keys are the ids of the events. IsNew is asked again and again while waiting, so it has
    /// to look up the current state each time. Where it accepts null, a client that has dropped the
    /// old data counts as clean too.
    /// </summary>
    static readonly Dictionary<string, Kind> Kinds = new()
    {
        ["3600"] = new("midnight", "3903", static run => new ReqGetOperationActivityAfterScoreReward(run), static () => HasNoScore("3600")),
        ["3650"] = new("tuesday", "3904", Rank, static () => HasNoScore("3650")),
        ["4000"] = new("mazeend", "3903", Rank, static () => HasNoScore("4000") && moduleItem.GetItemCount("4000") == 0),
        ["annie"] = new("feathers", "3903", Rank,
            static () => HasNoScore("annie") && moduleSlot.GetBaseData() is null or { actualMoney: 0 }),
        ["almanac"] = new("almanac", "3903", static _ => new ReqGetSeasonPassReward("3501"),
            static () => moduleSeasonPass.GetSeasonPassData() is { level: 1, normalRewardLevel: 0 }),
        ["dreams"] = new("pillow-over", "3903", static _ => new ReqGuildMineGetScoreReward(rewardIdx: 0),
            static () => moduleGuildMine.GetScoreData() is null or { totalScore: 0, rewardIdxs: 0 }),
        ["regatta"] = new("quay", "3909", static _ => new ReqGuildGetActivityGroupRankReward(),
            static () => !moduleGuildAct.IsRewardValid() && moduleGuildAct.GetActIndex() == 1),
        ["nightlight"] = new("nightlight", "2701", static _ => new ReqGetUnionBuildScoreReward(LIGHT, stage: 2),
            static () => moduleUnionBuild.GetUnionBuildScore(LIGHT) == 0)
    };

    static ReqGetOperationActivityRankReward Rank(string run) => new(run, type: 2);

    /// <summary>
    /// Eight events and four moments make 32 cases. A new entry in Kinds adds four more by itself.
    /// </summary>
    public static TheoryData<string, Moment> All
    {
        get
        {
            var all = new TheoryData<string, Moment>();
            foreach (string act in Kinds.Keys)
                foreach (var moment in Enum.GetValues<Moment>()) all.Add(act, moment);
            return all;
        }
    }

    /// <summary>
    /// Finds the run through the event's id, so after the change it judges the new run and not the
    /// old one. While the client knows no run it is false, which keeps Until waiting.
    /// </summary>
    static bool HasNoScore(string act) =>
        moduleActivity.GetOperationScheduleDataByActId(act) is { scheduleId: var run }
        && moduleActivity.GetScoreInfo(run) is { score: 0, groupReward: 0 };

    public EventEndTests() : base(sampleWorld: true) => Start();

    void Begin(string ticket)
    {
        Until(static () => GUIManager.Instance.IsInit);
        Enter(ticket);
        LoadMap(1);
        Step(130);
    }

    /// <summary>
    /// Moves the clock forward only. A moment that has already passed gives a negative number,
    /// which counts as 0, and then just the 190 frames run so that the client can catch up.
    /// </summary>
    void Pass(int seconds)
    {
        Server.World.Ahead += TimeSpan.FromSeconds(Math.Max(0, seconds));
        Step(190);
    }

    int Letters => Account.Ask(new ReqGetMailList()).data.Count(mail => mail.mailId == _kind.Letter && mail.isReward);

    Kind _kind = Kinds["3600"];

    [Theory, MemberData(nameof(All))]
    public void Nothing_is_lost_and_the_next_run_begins_clean(string act, Moment moment)
    {
        _kind = Kinds[act];
        Begin(_kind.Ticket);
        if (act != "almanac") Wait(moduleSeasonPass.GetSeasonPassReward("3501")); // its prizes would come in a letter like those of others
        if (act == "nightlight") Ask(new ReqUpgradeUnionBuild(LIGHT, [new() { itemId = "1308", count = 20 }]));
        var row = Account.Need<TplAct>(act);
        // All times are read before the clock moves. The next run starts after the duration and
        // the pause: a start at 1000, a duration of 300 and a pause of 100 give 1400.
        var run = moduleActivity.GetOperationScheduleDataByActId(act, ignoreStatus: true)!;
        string old = run.scheduleId;
        int end = run.endTime;
        int gone = run.showEndTime;
        int next = run.startTime + row.duration + row.pause;
        // What comes later is put into another letter.
        Account.Ask(new ReqReadMail([.. Account.Ask(new ReqGetMailList()).data.Select(static mail => mail.gId)]));
        int before = Letters;
        if (moment == Moment.WhileAway)
        {
            // The leap is worked out while the first server still runs. Afterwards Ahead is set,
            // not added to, and the client meets the end, the time for prizes and the pause all at
            // once.
            int away = next + MINUTE - Account.Now;
            StopServer();
            StartServerAgain();
            Server.World.Ahead = TimeSpan.FromSeconds(away);
            Restart();
            Begin(_kind.Ticket);
        }
        else
        {
            if (moment == Moment.DuringAStory)
            {
                StoryDataManager.Instance.TriggerStoryById(STORY);
                Until(StoryDataManager.Instance.IsCurrentStoryPlaying, 10);
            }
            // Only an event that stays on show after its end has a time for claiming. One minute
            // into it, the first prize can be fetched by hand.
            if (gone > end) Pass(end + MINUTE - Account.Now);
            if (moment == Moment.BetweenTwoPrizes) Ask(_kind.Fetch(old));
            Pass(gone + MINUTE - Account.Now);
            Pass(next - MINUTE - Account.Now); // the next run is announced by now
            Pass(next + MINUTE - Account.Now);
            // The story is ended only after the next run has begun, so the whole change happens
            // while it plays. ContinueWith is there because Wait needs a task with a result.
            if (moment == Moment.DuringAStory)
                Wait(StoryDataManager.Instance.ForceEndCurrentStory().ContinueWith(static _ => true, TaskScheduler.Default));
        }
        Step(130);
        bool isLeft = act != "almanac" || moment != Moment.BetweenTwoPrizes; // one request brings all its pages
        // Whatever is left comes in one letter, whether nothing or only the first prize was
        // claimed. No letter is due when that one claim took everything.
        Assert.Equal(before + (isLeft ? 1 : 0), Letters);
        var now = moduleActivity.GetOperationScheduleDataByActId(act);
        Assert.NotNull(now);
        Assert.NotEqual(old, now.scheduleId);
        Until(_kind.IsNew, 5);
    }
}
