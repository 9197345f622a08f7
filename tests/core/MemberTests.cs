using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Town.Tests;

/// <summary>Finds methods and properties that nobody uses. <c>free-members.txt</c> names those that are allowed, and why.</summary>
public sealed class MemberTests
{
    [Fact]
    public void Every_member_is_used_by_somebody()
    {
        string[] programs = ["Town", "Town.Data", "Town.Engine", "Town.Server", "Town.Pack", "Town.Art", "Town.Sound"];
        MethodBase[] all = [.. programs.Select(Assembly.Load).SelectMany(static one => one.GetTypes()).SelectMany(Compiled.MethodsOf)];
        var (used, called) = (new HashSet<(Type, string)>(), new HashSet<string>()); // some are called by name
        foreach (var method in all)
        {
            used.UnionWith(Compiled.UsedBy(method, OpCodes.Call, OpCodes.Callvirt, OpCodes.Ldftn, OpCodes.Ldvirtftn).OfType<MethodInfo>()
                .Where(other => other.MetadataToken != method.MetadataToken).Select(KeyOf));
            called.UnionWith(Compiled.TextsIn(method));
        }
        var free = from method in all.OfType<MethodInfo>()
                   where !IsMade(method) && !IsAsked(method) && !used.Contains(KeyOf(method)) && !called.Contains(method.Name)
                   select $"{method.DeclaringType!.Name.Split('`')[0]}.{KeyOf(method).Name}";
        string[] lost = [.. free.Except(Compiled.NamedIn("core/free-members.txt")).Order()];
        Assert.True(lost is [], $"Nobody uses these. Remove them, or name them as free:\n{string.Join('\n', lost)}");
    }

    /// <summary>Identifies a method by its name, and both halves of a property by that of the property.</summary>
    static (Type Type, string Name) KeyOf(MethodBase method)
    {
        var type = method.DeclaringType!;
        return (type.IsGenericType ? type.GetGenericTypeDefinition() : type,
            method.IsSpecialName && method.Name is ['g' or 's', 'e', 't', '_', .. var property] ? property : method.Name);
    }

    /// <summary>Whether the compiler has made it.</summary>
    static bool IsMade(MemberInfo? member) =>
        member is not null
        && (member.Name.Contains('<') || member.IsDefined(typeof(CompilerGeneratedAttribute)) || IsMade(member.DeclaringType));

    /// <summary>Whether it is called through something else: its base, an interface, an operator or an attribute.</summary>
    static bool IsAsked(MethodInfo method) =>
        method.GetBaseDefinition() != method || method.IsFinal || method.Name.StartsWith("op_", StringComparison.Ordinal)
        || method.DeclaringType!.IsSubclassOf(typeof(Delegate))
        || method.DeclaringType.GetInterfaces().Any(one => one.GetMethods().Any(asked => asked.Name == method.Name))
        || method.GetCustomAttributesData().Any(static mark => mark.AttributeType.Namespace!.StartsWith("Town", StringComparison.Ordinal));
}
