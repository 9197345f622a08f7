namespace Town.Server;

/// <summary>Gives a reward, once, for the last picture of a story that is told with pictures (lantern slides).</summary>
static class StoryReviewRequests
{
    [Kept("Town.Server.SlideRequests+Evenings")]
    sealed class Evenings
    {
        public HashSet<string> paid = [];
    }

    /// <summary>Pays for the slides of a story. If it was cut off and is told again, it shows the same ones and pays nothing.</summary>
    [Request<ReqGetStoryReviewReward>]
    static RespCommonItemDrop Pay(Account account, string storyReviewId)
    {
        var row = account.Need<TplStoryReview>(storyReviewId);
        if (!account.Get<ToldStories>().status.ContainsKey(row.storyId)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        return new() { itemDrop = account.Get<Evenings>().paid.Add(row.id) ? [.. account.Drop(row.dropListId, Causes.StoryReview)] : [] };
    }
}
