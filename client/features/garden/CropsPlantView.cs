namespace Town;

/// <summary>Seeds to drag over fields.</summary>
public sealed class CropsPlantView : LayoutBase { public Node spr_bg; }
