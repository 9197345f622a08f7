namespace Town;

/// <summary>
/// The name under which the server saves a record for a player, a guild or the whole town. The class may be renamed or moved, but this
/// name must stay, or everybody loses what is saved under it. Long names say what the class was called at first.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class KeptAttribute(string name) : Attribute
{
    public string Name => name;
}
