namespace Town;

/// <summary>The choice between a building on one side and what is given instead on the other.</summary>
public sealed class RewardConvertItem : Component
{
    public Node buildingRewardBg;
    public CommonItem buildingReward;
    public Node buildingSelected, currencyRewardBg;
    public CommonItem currencyReward;
    public Node currencySelected;

    public void SetData(TplReproductionConversion row, int idx, RewardConvertView parentView)
    {
        ShowChoice();
        buildingReward.SetData(new RewardItemData(row.resourceId, row.resourceType, 1).icon, "",
            IsOwned(row) ? "ui.obtained" : "ui.notobtained");
        currencyReward.SetData(moduleTpl.GetItemTpl(row.currencyId)?.icon, $"{row.currencyNum}");
        buildingRewardBg.OnTap(() => Choose(false));
        currencyRewardBg.OnTap(() => Choose(true));

        void Choose(bool isConverted)
        {
            parentView.SetSelection(idx, isConverted);
            ShowChoice();
        }

        void ShowChoice()
        {
            buildingSelected.SetActive(parentView.GetSelectedStatus(idx) == 1);
            currencySelected.SetActive(parentView.GetSelectedStatus(idx) == 2);
        }
    }

    /// <summary>Whether the player has the building: in the album of the row's event, in the bag, among the prizes or at home.</summary>
    static bool IsOwned(TplReproductionConversion row)
    {
        int map = moduleTpl.GetMainMapId(row.mapId).ToInt();
        return (moduleActivity.GetOperationSchedeleDataByMapID(map) is { } schedule
                && moduleAchievement.IsInAlbum(schedule.actId, row.resourceId))
            || ExtraUnlockCheck(row.resourceId);
    }

    public static bool ExtraUnlockCheck(string buildId) =>
        BagDataManager.Instance.GetItemCountById(buildId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL) > 0
        || moduleGift.GetPrizeDataList().Exists(prize => prize.type == QMConfig.MAPITEM_TYPE_BUILD && prize.tplId == buildId)
        || moduleMap.HasBuildingInHomeMap(buildId);
}
