/*
 * Builds the three running counters and draws their values. Each gets four functions: one peeks at
 * the old amount of the next queued change, one takes from that queue and yields the new amount,
 * one reads the player's current amount, and one displays a number. OnCreated has to run before
 * OnShow, which resets the counters and subscribes the events that make them land.
 */
namespace Town;

// Stamina, money and gems. Rewards fly to their pictures.
public partial class MainMenuBase
{
    protected const int LOW_POWER = 5;
    protected static readonly Color Full = new(0.86f, 1, 0.72f), Low = new(241 / 255f, 52 / 255f, 1 / 255f);

    public Node btn_power, btn_add_power, spr_gold_icon, btn_add_gold, spr_gem_icon, btn_add_gem;
    public Text lbl_power, lbl_gold, lbl_gem;
    public Slider bar_power;
    public MainMenuPowerTips obj_power_tips;

    MenuCounter _gold, _gems, _power;

    /// <summary>Numbers that run while the menu is open.</summary>
    protected readonly List<MenuCounter> counters = [];

    protected override void OnCreated()
    {
        _gold = new(
            static () => ModuleUser.money_change_queue.TryPeek(out var next) ? next.old_money : null,
            static all => MenuCounter.Take(ModuleUser.money_change_queue, all).new_money,
            static () => moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY), value => lbl_gold.Value = $"{value}");
        _gems = new(
            static () => ModuleUser.gem_change_queue.TryPeek(out var next) ? next.old_gem : null,
            static all => MenuCounter.Take(ModuleUser.gem_change_queue, all).new_gem,
            static () => moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY), value => lbl_gem.Value = $"{value}");
        _power = new(
            static () => CsNetworkHandler.energy_change_queue.TryPeek(out var next) ? next.old_energy : null,
            static all => MenuCounter.Take(CsNetworkHandler.energy_change_queue, all).new_energy,
            static () => moduleUser.account?.stamina ?? 0, ShowPower);
        // OnShow, Update and Redraw loop over this list, so a counter that is missing from it is
        // not reset, advanced or redrawn there.
        counters.AddRange([_gold, _gems, _power]);
    }

    protected override void Update()
    {
        foreach (var counter in counters) counter.Update(Clock.Delta);
        OfferAdvert();
    }

    /// <summary>
    /// With a maximum of 20, a value of 3 shows "3/20" in the low colour and fills 0.15 of the bar,
    /// while 25 shows "25" in the full colour with the bar clamped to 1. Full is tested before low,
    /// so a maximum of 5 or less can still look full.
    /// </summary>
    void ShowPower(int value)
    {
        int most = moduleUser.account?.maxStamina ?? 1;
        lbl_power.Value = value < most ? $"{value}/{most}" : $"{value}";
        lbl_power.Color = value >= most ? Full : value <= LOW_POWER ? Low : Color.White;
        bar_power.Value = Math.Clamp(value / (float)most, 0, 1);
    }
}
