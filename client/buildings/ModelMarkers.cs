namespace Town;

// Markers in a model that tell the game where things belong.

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

    /// <summary>How far from here the camera aims, and the life bar hangs.</summary>
    public Vector3 offset, itemHuntHPOffset;
}

/// <summary>What grows on a field stands here.</summary>
public sealed class PlantCropsNode : Component;

/// <summary>Harvested plants fly from here.</summary>
public sealed class PlantHarvestNode : Component;

/// <summary>The people of a building appear here.</summary>
public sealed class ObjSpawnNode : Component;

/// <summary>Moves a piece of a model up or down in the drawing order.</summary>
public sealed class RenderOrderOffset : Component { public int Offset; }
