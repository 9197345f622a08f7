namespace Town;

/// <summary>A sickle to drag over ripe fields.</summary>
public sealed class CropsHarvestView : LayoutBase { public Node spr_bg; }
