/*
 * Leads a player through the series of questions of a building on a map, one answer at a time. Get
 * and Answer both go through Find, which ties the building to its series and creates the progress
 * on first use. The progress is kept per object, so two buildings of the same kind are answered
 * separately.
 */
namespace Town.Server;

/// <summary>The questions that buildings ask, and how good the answers were.</summary>
static class QuestionRequests
{
    [Kept("Town.Server.QuestionRequests+Questions")]
    sealed class Questions { public Dictionary<string, Progress> buildings = []; }

    sealed class Progress
    {
        public BuildingQuestionData data = new() { currQuestion = 0 };
        public int score;
    }

    [Request<ReqGetAllBuildingQuestions>]
    static BuildingQuestionLoginData GetAll(Account account) =>
        new() { data = [.. account.Get<Questions>().buildings.Values.Select(static building => building.data)] };

    [Request<ReqGetBuildingQuestion>]
    static RespBuildingQuestionData Get(Account account, string mapId, string itemId) => Reply(Find(account, mapId, itemId).Progress);

    static (Progress Progress, TplBuildingQuestion Series) Find(Account account, string mapId, string itemId)
    {
        var item = PlayerMap.Open(account, mapId).Find(itemId);
        string series = account.Tables.Row<TplMapBuildingParam>(item?.resourceId)?.question ?? "";
        if (account.Tables.Row<TplBuildingQuestion>(series) is not { } row) throw new RefusedException(ErrorCodes.NOT_THERE);
        var buildings = account.Get<Questions>().buildings;
        var progress = buildings.GetOrAdd(ObjectKey.Of(mapId, itemId),
            _ => new() { data = new() { mapId = mapId, itemId = itemId, currQuestion = 0 } });
        return (progress, row);
    }

    static RespBuildingQuestionData Reply(Progress progress) =>
        new() { currQuestion = progress.data.currQuestion, rewardId = progress.data.rewardId };

    /// <summary>The last answer brings the reward: a better one for a better score.</summary>
    [Request<ReqAnswerBuildingQuestion>]
    static RespBuildingQuestionData Answer(Account account, string mapId, string itemId, int answer)
    {
        var (progress, series) = Find(account, mapId, itemId);
        int[][] scores = [series.scores1, series.scores2, series.scores3, series.scores4];
        int question = progress.data.currQuestion;
        // After the last answer currQuestion is -1, so further answers are refused and the reward
        // can't be given twice.
        if (question < 0 || answer < 0 || answer >= scores.Length) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // The answer picks the list and the question the entry in it; a missing entry adds 0.
        progress.score += scores[answer].ElementAtOrDefault(question);
        progress.data.currQuestion = question + 1 < series.questions.Length ? question + 1 : -1;
        if (progress.data.currQuestion >= 0) return Reply(progress);
        // The better reward takes an average of one point per question: with three questions,
        // scores of 2, 0 and 1 are just enough.
        string reward = progress.data.rewardId = progress.score >= series.questions.Length ? series.bestRewardItemId : series.rewardItemId;
        account.Give(reward, 1, Causes.Question);
        account.ShowRewards(new() { items = [new() { itemId = reward, count = 1 }] });
        return Reply(progress);
    }
}
