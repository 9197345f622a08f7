namespace Town;

/// <summary>The cabinet: everything special that was found, set by set.</summary>
public sealed class SpecialCollectionView : LayoutBase
{
    public Node mask, btn_close;
    public GridView special_sets;
    public Text lbl_done_specialCollection;
    public Node reward_tips;

    int[] special_set_ids = [];

    /// <summary>Opens the cabinet or, if the player has none yet, leads to where it will stand.</summary>
    /// <param name="itemId">The item to whose set it scrolls; empty for the first set with a reward to claim.</param>
    public static void Show(string itemId)
    {
        if (moduleMap.CheckBuildingByMapId(moduleTpl.GetHomeMapId(), $"{QMConfig.BUILDING_ID_SPECIAL_COLLECTION}"))
            Open<SpecialCollectionView>(view => view.SetData(itemId));
        else TaskDataManager.Instance.GotoBuilding(QMConfig.BUILDING_ID_SPECIAL_COLLECTION, goto_in_fog: false, go_fog_first: false);
    }

    public override void OnShow()
    {
        reward_tips.SetActive(false);
        Listen(moduleItem, ModuleItem.EVENT_CLAIM_SPECIAL_COLLECTION, SpecialRefresh);
    }

    public override void OnHide() => reward_tips.SetActive(false);

    void SetData(string itemId)
    {
        special_set_ids = [.. moduleTpl.specialCollections.Select(static set => set.id.ToInt()).Order()];
        Refresh();
        int index = Array.FindIndex(special_set_ids, id => itemId == ""
            ? moduleItem.GetSpecialClaimStatus($"{id}") == QMConfig.COLLECTION_SPECIAL_REWARD_RECEIVE
            : moduleTpl.GetSpecialCollectionTpl(id)!.castItemIds.Contains(itemId));
        special_sets.MoveToItemPos(Math.Max(index, 0), tween: false);
    }

    void SpecialRefresh(string name, object?[] param) => Refresh();

    void Refresh()
    {
        special_sets.Show<SpecialItem>(special_set_ids.Length, (cell, index) => cell.SetData(special_set_ids[index], reward_tips));
        int most = special_set_ids.Length * Settings.SpecialCollectionItemNum;
        lbl_done_specialCollection.Value = $"{moduleItem.GetSpecialRewardTotalNum()}/{most}";
    }
}
