namespace Town;

/// <summary>Pots that make something out of leftovers. Client and server follow the same rules.</summary>
public static class Melting
{
    /// <summary>What cools a mould at once: a currency or an item. The other one is empty.</summary>
    /// <param name="pot">The parameters of the pot.</param>
    public static (string Finance, string Item) PaidWith(TplMapBuildingParam? pot, GameSettings settings)
    {
        if (pot?.speedMeltFinanceType is { Length: > 0 } finance) return (finance, "");
        return ("", pot?.speedMeltItemId is { Length: > 0 } own ? own : settings.SpeedMeltItemId);
    }
}
