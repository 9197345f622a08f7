namespace Town;

/// <summary>The layout of the map on the screen, with objects as the running game keeps them.</summary>
public sealed class MapSaveData : MapLayout<BaseGameObjectData>;
