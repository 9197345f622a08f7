namespace Town;

// Nodes that a model brings along so that the game knows where things belong.

/// <summary>Labels hang here.</summary>
public sealed class ObjHudNode : Component;

/// <summary>The guide arrow points here.</summary>
public sealed class ObjArrowNode : Component;

/// <summary>Tips rise here.</summary>
public sealed class ObjTipsNode : Component;

/// <summary>Shots end here, with effects as large as the target needs them.</summary>
public sealed class ObjHuntNode : Component
{
    public float hitEffectScale = 1, deadEffectScale = 1;

    /// <summary>From here to where the camera aims, and to where the life bar hangs.</summary>
    public Vector3 offset, itemHuntHPOffset;
}

/// <summary>What grows on a field stands here.</summary>
public sealed class PlantCropsNode : Component;

/// <summary>Harvested plants fly from here.</summary>
public sealed class PlantHarvestNode : Component;

/// <summary>Whoever lives in a building appears here.</summary>
public sealed class ObjSpawnNode : Component;

/// <summary>Lifts or lowers a piece of a model among the others.</summary>
public sealed class RenderOrderOffset : Component { public int Offset; }
