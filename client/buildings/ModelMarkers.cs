namespace Town;

// Nodes that a model brings along so that the game knows where things belong.

/// <summary>Labels hang here.</summary>
public sealed class ObjHudNode : Component;

/// <summary>The guide arrow points here.</summary>
public sealed class ObjArrowNode : Component;

/// <summary>Tips rise here.</summary>
public sealed class ObjTipsNode : Component;

/// <summary>Shots end here.</summary>
public sealed class ObjHuntNode : Component;

/// <summary>What grows on a field stands here.</summary>
public sealed class PlantCropsNode : Component;

/// <summary>Harvested plants fly from here.</summary>
public sealed class PlantHarvestNode : Component;

/// <summary>Lifts or lowers a piece of a model among the others.</summary>
public sealed class RenderOrderOffset : Component { public int Offset; }
