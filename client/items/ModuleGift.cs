namespace Town;

/// <summary>Gifts, prizes and the daily sign-in.</summary>
public sealed partial class ModuleGift : ModuleBase
{
    /// <summary>The chests that the server makes up.</summary>
    public TplMapChest? GetChestTpl(object? id) => null;

    public List<RespCommon.PrizeData> GetPrizeDataList() => [];

    public bool CheckActivityGiftSign() => false;
}
