namespace Town;

/// <summary>The name that editors of stories show for an enum field.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class EnumLabelAttribute(string header) : Attribute
{
    public string Header => header;
}
