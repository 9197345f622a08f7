namespace Town;

// The chest in the main menu that the player opens with an advert, or with an item made for it.
public partial class ModuleItem
{
    RespCommon.AdChestData? _adChestData;
    bool _adChestAnimEnd = true;

    public int GetAdChestEndTime() => _adChestData?.endTime ?? 0;

    public int GetAdChestStatus() => _adChestData?.status ?? 0;

    // The flight of its picture to the main menu.

    public void AdChestAnimStart() => _adChestAnimEnd = false;

    public void AdChestAnimEnd() => _adChestAnimEnd = true;

    public bool IsAdChestAnimEnd() => _adChestAnimEnd;

    public Task<bool> StartWatchAd() => Ask(new ReqStartWatchAd(Now));

    public async Task<bool> GetAdChestReward(bool useItem, bool autoBuy)
    {
        var reply = await moduleNet.SendAsync(new ReqGetAdChestReward(useItem, autoBuy, Now));
        if (reply is null) return false;
        CommonChestRewardAnimView.ShowRewards([.. reply.rewards?.AsPlayerRewardList() ?? []],
            moduleTpl.GetItemTpl(Settings.AdChestItemId)?.icon, onHide: GUIManager.Instance.ShowMainMenu);
        return true;
    }
}
