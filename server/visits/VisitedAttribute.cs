namespace Town.Server;

/// <summary>Marks a static method that takes a host and their town, and adds what visitors see of a feature there.
/// It only reads the host.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class VisitedAttribute : Attribute
{
    static readonly Action<Account, RespEnterMap>[] Parts =
        [.. Handlers.MethodsWith<VisitedAttribute>().Select(static found => found.Method.CreateDelegate<Action<Account, RespEnterMap>>())];

    internal static void Fill(Account host, RespEnterMap town)
    {
        foreach (var part in Parts) part(host, town);
    }
}

/// <summary>Marks a static method that takes a player and the card that others see, and adds what a feature knows.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class OnCardAttribute : Attribute
{
    static readonly Action<Account, RespCommon.OtherAccount>[] Parts = [.. Handlers.MethodsWith<OnCardAttribute>()
        .Select(static found => found.Method.CreateDelegate<Action<Account, RespCommon.OtherAccount>>())];

    internal static void Fill(Account host, RespCommon.OtherAccount card)
    {
        foreach (var part in Parts) part(host, card);
    }
}
