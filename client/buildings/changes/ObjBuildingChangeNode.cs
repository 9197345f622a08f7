namespace Town;

/// <summary>The stars beside a building on the map.</summary>
public sealed class ObjBuildingChangeNode : Component
{
    public StarLevel stars;

    public void ShowStarLevel(int resourceId, [ForScripts] BaseGameObject buildGameObject)
    {
        if (StarLevel.Of(resourceId) is { } level) stars.Show(level);
    }

    protected override void LateUpdate() => Node.SetAsFirst();
}
