using System.Reflection;
using System.Runtime.CompilerServices;

namespace Town;

/// <summary>Members that are written beside their class, as extensions. Scripts find them as if they were its own.</summary>
[ClosedToScripts]
static class ScriptExtensions
{
    const BindingFlags Everything = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>By the extended class and the name; reading them takes a moment, so it's done when a script first needs one.</summary>
    static readonly ILookup<(Type, string), MethodInfo> All = ScriptTypes.Open.SelectMany(static assembly => assembly.GetTypes())
        .Where(static type => type.IsDefined(typeof(ExtensionAttribute)) && !type.IsNested && ScriptTypes.IsOpen(type))
        .SelectMany(In).Distinct().ToLookup(static one => (one.Extended, one.Method.Name), static one => one.Method);

    /// <summary>Properties are here by the names of their accessors, such as "get_type".</summary>
    public static IEnumerable<MethodInfo> Of(Type type, string name) => All[(type, name)];

    /// <summary>Whether the object itself is the method's first argument.</summary>
    public static bool IsOne(MethodBase method) => method.DeclaringType!.IsDefined(typeof(ExtensionAttribute));

    static IEnumerable<(Type Extended, MethodInfo Method)> In(Type holder)
    {
        foreach (var method in holder.GetMethods())
            if (method.IsDefined(typeof(ExtensionAttribute))) yield return (method.GetParameters()[0].ParameterType, method);
        // Of each extension(…) block, the compiler also makes a nested class, with another one in it that names the extended class.
        foreach (var block in holder.GetNestedTypes().Where(static type => type.IsSpecialName))
        {
            var extended = block.GetNestedTypes()[0].GetMethod("<Extension>$", Everything)!.GetParameters()[0].ParameterType;
            foreach (var member in block.GetMethods(Everything | BindingFlags.DeclaredOnly))
            {
                var parameters = member.GetParameters().Select(static parameter => parameter.ParameterType);
                if (!member.IsStatic) parameters = parameters.Prepend(extended);
                if (holder.GetMethod(member.Name, [.. parameters]) is { } method) yield return (extended, method);
            }
        }
    }
}
