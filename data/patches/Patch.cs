namespace Town;

/// <summary>Scripts neither replace nor reach what bears this: files, other programs, and the patches themselves.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class ClosedToScriptsAttribute : Attribute;

/// <summary>Scripts may replace these methods, but never call them: they reach files, addresses or other programs.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class OnlyPatchedAttribute : Attribute;

/// <summary>Scripts may call this one, whatever holds for its class.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ForScriptsAttribute : Attribute;

/// <summary>
/// What stands in for a method. After the compiler, tools/weave lets every method of client and data begin with the question
/// whether it has a patch that <see cref="Enters"/>; if so, that is called in place of its body.
/// </summary>
[ClosedToScripts]
public abstract class Patch
{
    [ThreadStatic] static Patch? _letThrough;

    /// <summary>Once made it stays with its method; off, it lets everybody through.</summary>
    protected abstract bool IsOn { get; }

    public bool Enters()
    {
        if (_letThrough != this) return IsOn;
        _letThrough = null;
        return false;
    }

    public abstract R Call<R>(object? self, object?[] args);

    public abstract void Call(object? self, object?[] args);

    /// <summary>The value that a ref or out argument has after the call.</summary>
    public abstract T Argument<T>(object?[] args, int index);

    /// <summary>Lets the next call of the method on this thread run its own body.</summary>
    protected T CallThrough<T>(Func<T> call)
    {
        _letThrough = this;
        try { return call(); }
        finally { _letThrough = null; }
    }
}
