namespace Town;

/// <summary>What editors of stories call a field that takes one of several words.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumLabelAttribute(string header) : Attribute
{
    public string Header => header;
}
