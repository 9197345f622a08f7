namespace Town;

// What the window of a new level asks of stories, which are still being written. Whoever writes them deletes it here.

public partial class StoryDataManager
{
    public bool CheckLevelupTriggered(int level) => false;
}
