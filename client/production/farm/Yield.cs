namespace Town;

/// <summary>What fields and animals give.</summary>
static class Yield
{
    /// <summary>"+3", in green while a research ticket helps.</summary>
    /// <param name="pieces">Without help.</param>
    /// <param name="bonus">Per cent.</param>
    public static string Words(int pieces, int bonus) =>
        bonus > 0 ? $"<color=#549401>+{Making.WithBonus(pieces, bonus)}</color>" : $"+{pieces}";
}
