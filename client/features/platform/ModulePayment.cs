namespace Town;

/// <summary>Purchases.</summary>
public sealed class ModulePayment : ModuleBase
{
    /// <summary>Puts off the next offer: the player is busy.</summary>
    public void RefreshCheckCountDown() { }

    /// <summary>Some offers come with a level.</summary>
    public void SetPayLevelNew() { }

    public void HandleGemNotEnough() => PaymentView.Show(0, 0, 0);
}
