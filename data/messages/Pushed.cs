namespace Town;

/// <summary>The pushes that bring a record.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PushedAttribute(params string[] ops) : Attribute
{
    public string[] Ops => ops;
}
