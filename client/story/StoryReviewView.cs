namespace Town;

/// <summary>Stories to be seen again.</summary>
public static class StoryReviewView
{
    [Unbuilt] public static void Show(string reviewId, Action? callback, bool isStory, TplItem? item) => UnbuiltAttribute.Window();
}
