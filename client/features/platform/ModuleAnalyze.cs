/*
 * Gives the game one place to hand over events for analysis: accounts, gems, purchases, mining,
 * bombs and orders. The methods here have empty bodies and return nothing, so a call changes no
 * state and callers can't learn of an outcome.
 */
namespace Town;

/// <summary>Reports for analysis.</summary>
public sealed partial class ModuleAnalyze : ModuleBase
{
    [Unbuilt] public void AccountInit(RespGameInit.Account account) { }
    [Unbuilt] public void AccountSetLevel(int level) { }
    [Unbuilt] public void GemFromReward(int num, string reason) { }
    [Unbuilt] public void ItemBuy(string item, int num, int price) { }
    /// <summary>
    /// The item may be null, here and in the NPC order reports.
    /// </summary>
    [Unbuilt] public void ReportMine(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    [Unbuilt] public void ReportBombUse(string mapId, string bombId) { }
    [Unbuilt] public void ReportMapOrderSubmit(string mapId, string orderId, bool autoBuy) { }
    [Unbuilt] public void ReportNpcOrderSubmit(string mapId, RespCommon.MapItemInfo? item, int traderId, int index) { }
    [Unbuilt] public void ReportNpcOrderReward(string mapId, RespCommon.MapItemInfo? item, int traderId) { }
    [Unbuilt] public void ReportShipOrderSubmit(string mapId, string orderId, bool autoBuy) { }
    [Unbuilt] public void ReportShipOrderDone(string mapId) { }
}
