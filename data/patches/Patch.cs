namespace Town;

/// <summary>Marks types that scripts can neither replace nor call: those that reach files or other programs,
/// and the patches themselves.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct)]
public sealed class ClosedToScriptsAttribute : Attribute;

/// <summary>Marks methods that scripts may replace but never call, because they reach files, addresses or other programs.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Method)]
public sealed class OnlyPatchedAttribute : Attribute;

/// <summary>Marks a method that scripts may call, even if its class is closed to them.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class OpenToScriptsAttribute : Attribute;

/// <summary>Marks what the game itself doesn't use, but scripts, templates or stories that come with updates may. It stays.
/// On a class, this goes for all of its public members.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class ForScriptsAttribute : Attribute;

/// <summary>
/// A hot patch, which replaces a method. After compilation, tools/weave makes every method of client and data first check whether it has a
/// patch that <see cref="Enters"/>. If so, the patch is called in place of the method's body.
/// </summary>
[ClosedToScripts]
public abstract class Patch
{
    [ThreadStatic] static Patch? _letThrough;
    [ThreadStatic] static List<Type>? _types;

    /// <summary>Whether the patch replaces its method now. It is never removed, only switched off.</summary>
    protected abstract bool IsOn { get; }

    public bool Enters() => !Resumes() && IsOn;

    /// <summary>Whether a constructor is called for its own body only. What comes before that, such as the constructor of the base, was
    /// done before the patch was asked.</summary>
    public bool Resumes()
    {
        if (_letThrough != this) return false;
        _letThrough = null;
        return true;
    }

    /// <summary>Names a type for which a generic method is called. It does so for each, just before it calls its patch.</summary>
    public static void For<T>() => (_types ??= []).Add(typeof(T));

    protected static Type[] TakeTypes()
    {
        Type[] types = [.. _types ?? []];
        _types?.Clear();
        return types;
    }

    public abstract R Call<R>(object? self, object?[] args);

    public abstract void Call(object? self, object?[] args);

    /// <summary>The value that a ref or out argument has after the call.</summary>
    public abstract T Argument<T>(object?[] args, int index);

    /// <summary>Lets the next call of the method on this thread run its own body.</summary>
    protected T CallThrough<T>(Func<T> call)
    {
        var before = _letThrough; // a static constructor may call other methods first
        _letThrough = this;
        try { return call(); }
        finally { _letThrough = before; }
    }
}
