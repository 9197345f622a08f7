/*
 * Drives up to two entries of the main menu for offers that end soon. Every offer-dependent
 * property reads Offer, which looks up this button's Index in the payment module again on each
 * access, so nothing is kept here. A tap passes the same Index on to PayTimeLimitView.
 */
namespace Town;

/// <summary>The menu's button for an offer that ends soon. There can be two of them.</summary>
public sealed class PayTimeLimitButton : MainMenuButton
{
    RespPayTimeLimit.Info? Offer => modulePayment.GetPayTimeInfoByIndex(Index, isGuildMine: moduleMap.IsNearDreams());

    public override int Count => 2;

    public override bool IsEverywhere => true;

    public override bool IsOpen => GUIManager.Instance.MainMenuType != LayoutType.GardenMenuView && Offer is not null;

    protected override string[]? Icon => Offer is { icon: { } icon } offer ? [offer.imgBundleName, icon] : null;

    protected override string? Title => Offer is { } offer ? $"ui.menu.offer.{offer.type}" : null;

    public override string Info =>
        Offer is { } offer ? UtilsFunc.formatH2M2S2Timer(TimeManager.Instance.GetRemainTime(offer.endTime.ToInt())) : "";

    /// <summary>
    /// A chain has news while its continuityIdx equals FREE_STEP, a choice while at least one of
    /// its packs is still new. Everything else, even a missing offer, reaches the last arm, where
    /// only the button with index 0 can report news of the combined packs.
    /// </summary>
    public override bool HasNews => Offer switch
    {
        { type: RespPayTimeLimit.CHAIN } chain => chain.continuityIdx == RespPayTimeLimit.FREE_STEP,
        { type: "select" } choice => choice.tplIds.Any(pack => modulePayment.IsPayLimitNew(choice.scheduleId, pack)),
        _ => Index == 0 && modulePayment.HasCombinedPayLimitNew()
    };

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(modulePayment, ModulePayment.EVENT_PAYMENT_UPDATE), (modulePayment, ModulePayment.EVENT_PAYLIMIT_NEW)];

    protected override void OnTapped() => PayTimeLimitView.Show(Index, null, isAutoReopen: false);
}
