namespace Town;

/// <summary>The stars beside a building on the map.</summary>
public sealed class ObjBuildingChangeNode : Component
{
    public StarLevel stars;

    BaseGameObject? obj;

    public void ShowStarLevel(int resourceId, BaseGameObject buildGameObject)
    {
        if (StarLevel.Of(resourceId) is not { } level) return;
        obj = buildGameObject;
        stars.Show(level);
    }

    protected override void LateUpdate()
    {
        if (!obj.Exists()) return;
        Node.LocalPosition = obj.GetUIPosition(false, false, 300, false);
        if (Node.SiblingIndex != 0) Node.SetAsFirst();
    }
}
