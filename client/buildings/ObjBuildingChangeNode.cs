namespace Town;

/// <summary>The stars that show how far a building has come.</summary>
public sealed class ObjBuildingChangeNode : Component
{
    public void ShowStarLevel(int resource_id, BuildGameObject building) { }
}
