namespace Town;

/// <summary>A building on one side, what is given instead on the other. A tap chooses.</summary>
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
        currencyReward.SetData(ZOZire.moduleTpl.GetItemTpl(row.currencyId)?.icon, $"{row.currencyNum}");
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

    /// <summary>The album of the row's event knows it, or it is somewhere in the player's hands.</summary>
    static bool IsOwned(TplReproductionConversion row)
    {
        int map = ZOZire.moduleTpl.GetMainMapId(row.mapId).ToInt();
        return ZOZire.moduleActivity.GetOperationSchedeleDataByMapID(map) is { } schedule
                && ZOZire.moduleAchievement.IsInAlbum(schedule.actId, row.resourceId)
            || ExtraUnlockCheck(row.resourceId);
    }

    public static bool ExtraUnlockCheck(string buildId) =>
        BagDataManager.Instance.GetItemCountById(buildId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL) > 0
        || ZOZire.moduleGift.GetPrizeDataList().Exists(prize => prize.type == QMConfig.MAPITEM_TYPE_BUILD && prize.tplId == buildId)
        || ZOZire.moduleMap.HasBuildingInHomeMap(buildId);
}
