namespace Town;

// What map labels and people ask of features that are still being written. Whoever writes the real one deletes its line here.

public partial class ModuleHomeEvent
{
    public string GetRelatedTaskId(string itemId) => "";
}

public partial class ModuleOtherUser
{
    public string? GetNPCIcon() => null;
}

public partial class ModuleFriend
{
    public void AccpetFriendsGift(string accountId, Vector3 worldPos) { }
}

public partial class ResearchDataManager
{
    public Player.GraduateInfo? GetResearchInfo() => null;
}

public partial class WorkerDataManager
{
    public int GetTotalWorkersCount() => 0;
}

/// <summary>A tree that is felled stroke by stroke.</summary>
[ForBuildings(BuildType.Lumber)]
public class BuildLumberGameObject : BuildGameObject;

