namespace Town;

/// <summary>Something that is cleared for what it gives.</summary>
public sealed class ResourceGameObject : BaseGameObject
{
}
