namespace Town;

/// <summary>A place in the model of a building for a part that the player chooses.</summary>
public sealed class ObjBuildPlaceNode : Component
{
    public string placeId = "";

    /// <summary>The part that stands there now. PlacedParts sets these.</summary>
    [NonSerialized] public string partId = "", resName = "";
    [NonSerialized] public Node? partObj;
}
