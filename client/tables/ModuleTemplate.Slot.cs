/*
 * Finds the slot machine's rows by key, and gathers star rewards and shop items by the library
 * they belong to, with null for an unknown library.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplSlotMachine? GetSlotMachineTpl(object? key) => Row<TplSlotMachine>(key);
    public TplSlotMachineBuilding? GetSlotMachineBuildingTpl(object? key) => Row<TplSlotMachineBuilding>(key);
    public TplSlotMachineStarReward? GetSlotMachineStarRewardTpl(object? key) => Row<TplSlotMachineStarReward>(key);
    public TplSlotMachineGiftBag? GetSlotMachineGiftBagTpl(object? key) => Row<TplSlotMachineGiftBag>(key);
    public TplSlotMachineTask? GetSlotMachineTaskTpl(object? key) => Row<TplSlotMachineTask>(key);

    /// <summary>
    /// Fewest stars first, so the rewards stand in the order in which a rising count reaches them.
    /// </summary>
    public TplSlotMachineStarReward[]? GetSlotMachineStarRewardTplByLibId(string libId) =>
        Group<TplSlotMachineStarReward>(static row => row.libId, static row => row.stars)[libId];

    /// <summary>
    /// No sort key is given, unlike for the star rewards.
    /// </summary>
    public TplSlotMachineShopItem[]? GetSlotMachineShopItemTplByLibId(string libId) =>
        Group<TplSlotMachineShopItem>(static row => row.libId)[libId];
}
