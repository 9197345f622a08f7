namespace Town.Server;

/// <summary>The last lantern slide of an evening pays, once.</summary>
static class SlideRequests
{
    sealed class Evenings
    {
        public HashSet<string> paid = [];
    }

    /// <summary>A story that is told again, because it was cut off, shows the same slides: then there is nothing in the hat.</summary>
    [Request("getStoryReviewReward")]
    static RespCommonItemDrop Pay(Account account, string storyReviewId)
    {
        var row = account.Need<TplStoryReview>(storyReviewId);
        if (!account.Get<ToldStories>().status.ContainsKey(row.storyId)) throw new RefusedException(ErrorCodes.TOO_EARLY);
        return new() { itemDrop = account.Get<Evenings>().paid.Add(row.id) ? [.. account.Drop(row.dropListId, Causes.StoryReview)] : [] };
    }
}
