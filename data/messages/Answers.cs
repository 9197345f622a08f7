namespace Town;

/// <summary>Where a message carries a record: it is the body itself, or lies in it as "data" or "list".</summary>
public enum In { Body, Data, DataList, List }

/// <summary>The requests that a record answers.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class AnswersAttribute(params string[] ops) : Attribute
{
    public string[] Ops => ops;
    public In In { get; set; }
}

/// <summary>The pushes that bring a record.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public sealed class PushedAttribute(params string[] ops) : Attribute
{
    public string[] Ops => ops;
    public In In { get; set; }
}
