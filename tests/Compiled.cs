using System.Reflection;
using System.Reflection.Emit;

namespace Town.Tests;

/// <summary>Reads in compiled methods what they use, and in lists what may be left unused.</summary>
static class Compiled
{
    const BindingFlags OWN = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic
        | BindingFlags.DeclaredOnly;

    public static IEnumerable<MethodBase> MethodsOf(Type type) => type.GetMethods(OWN).Concat<MethodBase>(type.GetConstructors(OWN));

    /// <summary>The members that a method uses with one of these instructions.</summary>
    public static IEnumerable<MemberInfo> UsedBy(MethodBase method, params OpCode[] instructions) =>
        Find(method, token => method.Module.ResolveMember(token, method.DeclaringType!.GetGenericArguments(),
            method.IsGenericMethod ? method.GetGenericArguments() : []), instructions);

    public static IEnumerable<string> TextsIn(MethodBase method) => Find(method, method.Module.ResolveString, OpCodes.Ldstr);

    /// <summary>The members that a list names, as "Class.Member". Its lines look like this: "Class: Member Member".</summary>
    public static IEnumerable<string> NamedIn(string list) =>
        from line in File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, list))
        where line is not ("" or ['#', ..])
        let words = line.Split(": ")
        from member in words[1].Split(' ')
        select $"{words[0]}.{member}";

    static IEnumerable<T> Find<T>(MethodBase method, Func<int, T?> resolve, params OpCode[] instructions) where T : class
    {
        byte[] wanted = [.. instructions.Select(static one => (byte)one.Value)], code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        for (int i = 0; i < code.Length - 4; i++)
            if (wanted.Contains(code[i]) && code[i + 4] is 0x04 or 0x06 or 0x0A or 0x2B or 0x70 && Resolve(i + 1) is { } found)
                yield return found;

        T? Resolve(int at)
        {
            try { return resolve(BitConverter.ToInt32(code, at)); }
            // These bytes only look like such an instruction.
            catch (Exception failure) when (failure is ArgumentException or BadImageFormatException or TypeLoadException
                or MissingMemberException) { return null; }
        }
    }
}
