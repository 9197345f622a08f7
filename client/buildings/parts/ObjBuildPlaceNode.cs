namespace Town;

/// <summary>A place in the model of a building at which the player chooses what stands there.</summary>
public sealed class ObjBuildPlaceNode : Component
{
    public string placeId = "";

    /// <summary>What stands there now; the decorated building fills these.</summary>
    [NonSerialized] public string partId = "", resName = "";
    [NonSerialized] public Node? partObj;
}
