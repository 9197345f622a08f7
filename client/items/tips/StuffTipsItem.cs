namespace Town;

/// <summary>What an item is called, what it is good for, and how many there are in the bag.</summary>
public sealed class StuffTipsItem : Component
{
    public Text lblName, lblDesc, lblCount;

    public void SetData(int item_id)
    {
        var item = ItemConfig.GetRow(item_id);
        SetData(UtilsFunc.I18n(item?.name ?? ""), UtilsFunc.I18n(item?.desc ?? ""), BagDataManager.Instance.GetItemCountById(item_id));
    }

    /// <param name="owned">Null if it isn't counted.</param>
    public void SetData(string name, string desc, int? owned) =>
        (lblName.Value, lblDesc.Value, lblCount.Value) =
            (name, desc, owned is null ? "" : $"{UtilsFunc.I18n("ui.researchcenter.own")}{owned}");
}
