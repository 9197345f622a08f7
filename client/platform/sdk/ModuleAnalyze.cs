/*
 * Gives the game one method for each event worth counting, from the account and gems to maps, work
 * and orders. Of the methods here, AccountInit alone has a body that does something, and it only
 * calls four of the others. The rest are empty, so a call changes no state and may come in any
 * order. What matters is their names and parameters: callers and replacing scripts rely on both,
 * so a change to either has to be made on both sides.
 */
namespace Town;

/// <summary>
/// Analytics: what would be worth counting about how people play. Nothing is sent or kept, but a script can
/// replace these methods to learn of it.
/// </summary>
public sealed partial class ModuleAnalyze : ModuleBase
{
    public override void Init() { }

    /// <summary>
    /// Splits an account into four separate calls, so a script that replaces one setter also learns
    /// of accounts that come in this way. svrId becomes text here, as the setter takes a string.
    /// The account must not be null.
    /// </summary>
    public void AccountInit(RespGameInit.Account account)
    {
        AccountSetId(account.gId);
        AccountSetName(account.name);
        AccountSetLevel(account.level);
        AccountSetGameServer($"{account.svrId}");
    }

    public void AccountSetId(string accountId) { }
    public void AccountSetName(string name) { }
    public void AccountSetLevel(int level) { }
    public void AccountSetGameServer(string gameServer) { }
    [ForScripts] public void AccountSetAge(int age) { }

    [ForScripts]
    public void GemOrderInit(string orderId, string iapId, double currencyAmount, string currencyType, double virtualCurrencyAmount,
        string paymentType) { }
    [ForScripts] public void GemOrderFinish(string orderId) { }
    public void GemFromReward(double virtualCurrencyAmount, string reason) { }
    public void ItemBuy(string item, int itemNumber, double priceInVirtualCurrency) { }
    public void ItemUse(string item, int gemNumber) { }

    public void TaskBegin(string missionId) { }
    public void TaskFinish(string missionId) { }
    [ForScripts] public void TaskFailed(string missionId, string cause) { }
    [ForScripts] public void Custom(string actionId, object? param) { }

    // ---- on maps

    public void ReportEnterMap(string mapId) { }
    /// <summary>
    /// itemInfo may be null here and in the methods below that take it as nullable, so a
    /// replacement has to check it before reading the item.
    /// </summary>
    public void ReportMine(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportChest(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportBombUse(string mapId, string bombId) { }
    public void ReportBuildCreate(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportBuildUpgrade(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportBuildPackup(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportBuildSell(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportMelt(string mapId, RespCommon.MapItemInfo? itemInfo, string resourceId) { }

    // ---- at work

    public void ReportGetMilk(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportGetGold(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportGetEggs(string mapId) { }
    public void ReportSeed(string mapId, RespCommon.MapItemInfo? itemInfo, string resourceId, int resourceType) { }
    public void ReportCompose(string mapId, RespCommon.MapItemInfo? itemInfo, string resourceId, int resourceType) { }
    /// <summary>
    /// Either info may be null without the other, so a replacement has to check both.
    /// </summary>
    public void ReportHarvest(string mapId, RespCommon.ProductInfo? productInfo, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportGraduateResource(string mapId, string resourceId) { }
    public void ReportGraduateMine(string mapId, int cost) { }

    // ---- orders

    public void ReportMapOrderSubmit(string mapId, string tplId, bool autoBuy) { }
    public void ReportShipOrderSubmit(string mapId, string tplId, bool autoBuy) { }
    public void ReportShipOrderDone(string mapId) { }
    public void ReportNpcOrderSubmit(string mapId, RespCommon.MapItemInfo? itemInfo, int traderId, int index) { }
    public void ReportNpcOrderReward(string mapId, RespCommon.MapItemInfo? itemInfo, int traderId) { }

    public void ReportItemCollect(string mapId, string tplId) { }
    public void ReportGuide(string mapId, string tplId, string index) { }
}
