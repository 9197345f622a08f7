namespace Town;

// What the player's card asks of features that are still being written. Whoever writes the real one deletes its line here.

public partial class ModuleActivity
{
    public RespCommon.OperationScheduleData? GetOperationScheduleDataByActId(string actId) => null;
}

public partial class HUDController
{
    public void AddStaticTipsStay(string text, string key, string color) => AddStaticTips(text, key, color);
}

public partial class StoryDataManager
{
    public bool CheckLevelupTriggered(int level) => false;
}
