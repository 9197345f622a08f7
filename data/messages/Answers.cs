namespace Town;

/// <summary>The requests that a record answers, alone or in a list. Replies that add something to a record aren't named.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class AnswersAttribute(params string[] ops) : Attribute
{
    public string[] Ops => ops;
}

/// <summary>The pushes that bring a record.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class PushedAttribute(params string[] ops) : Attribute
{
    public string[] Ops => ops;
}
