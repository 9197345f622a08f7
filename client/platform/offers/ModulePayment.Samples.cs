namespace Town;

// Opens each kind of offer by itself, for tours, as in the town they share two buttons.
public sealed partial class ModulePayment
{
    [Sample("choice")]
    static void ShowChoice() => ShowOnly("select").Forget();

    [Sample("chain")]
    static void ShowChain() => ShowOnly(RespPayTimeLimit.CHAIN).Forget();

    static async Task ShowOnly(string type)
    {
        var payment = modulePayment;
        await payment.GetPayTimeLimit();
        payment._payTimeLimitList.RemoveAll(offer => offer.type != type);
        payment.GetAvailablePayMultiTpls(isGuildMine: false);
        PayTimeLimitView.Show(0, null, isAutoReopen: false);
    }

    /// <summary>Shows what happens after the last step of a chain.</summary>
    [Sample("chain-end")]
    static void EndChain()
    {
        modulePayment._payTimeLimitList[0].continuityIdx = RespPayTimeLimit.STEPS;
        (moduleView.GetLayout(LayoutType.PayTimeLimitView) as PayTimeLimitView)?.continuityView.PlayFinalItem();
    }
}
