namespace Town;

/// <summary>A chest on the map.</summary>
public sealed class ChestGameObject : BaseGameObject
{
}
