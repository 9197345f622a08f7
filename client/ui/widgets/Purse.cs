namespace Town;

/// <summary>The player's gold and gems, for windows with prices that hide the main menu.</summary>
public sealed class Purse : ListeningComponent
{
    public Text lblMoney, lblGems;

    protected override void OnCreated()
    {
        Listen(EventConfig.PLAYER_MONEY_CHANGE, Show);
        Listen(EventConfig.PLAYER_GEM_CHANGE, Show);
    }

    protected override void OnEnabled() => Show([]);

    void Show(object?[] args)
    {
        if (moduleUser is not { } user) return; // templates are tried out before anybody has signed in
        lblMoney.Value = $"{user.GetFinance(QMConfig.PRICE_TYPE_MONEY)}";
        lblGems.Value = $"{user.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY)}";
    }
}
