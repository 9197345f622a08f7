namespace Town;

/// <summary>Reports for analysis.</summary>
public sealed partial class ModuleAnalyze : ModuleBase
{
    public void AccountInit(RespGameInit.Account account) { }
    public void AccountSetLevel(int level) { }
    public void GemFromReward(int num, string reason) { }
    public void ItemBuy(string item, int num, int price) { }
    public void ReportMine(string mapId, RespCommon.MapItemInfo? itemInfo) { }
    public void ReportBombUse(string mapId, string bombId) { }
}
