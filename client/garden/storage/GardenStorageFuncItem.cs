namespace Town;

/// <summary>Something from the garden that can be taken out of the storage, one by one.</summary>
public sealed class GardenStorageFuncItem : GardenCell
{
    const int GIVES = 3; // how far it gives way under a finger

    public Image icon;
    public Text num, lbl_select_num;
    public Node spr_select, bg_select_num, btn_reduce, icon_new;

    int curType;

    /// <param name="taken">How many of it were taken.</param>
    public void SetData(int type, string gId, int taken, Action on_click, Action on_click_reduce)
    {
        SetId(gId);
        curType = type;
        var (picture, count) = Describe(type, gId);
        icon.SetTexture(picture);
        num.Value = $"{count}";
        spr_select.SetActive(taken > 0);
        btn_reduce.SetActive(taken > 0);
        bg_select_num.SetActive(taken > 0 && type != QMConfig.GARDEN_TYPE_PLANT);
        lbl_select_num.Value = $"{taken}";
        if (taken > 0 && type == QMConfig.GARDEN_TYPE_POLLEN) moduleGarden.SetNotice(gId, 0, checkPrev: false);
        icon_new.SetActive(type == QMConfig.GARDEN_TYPE_POLLEN && moduleGarden.GetNotice(gId));
        Node.OnTap(on_click);
        btn_reduce.OnTap(on_click_reduce);
        EventListener.Get(Node).onPress = (_, isDown) => icon.Node.GetOrAdd<GivesWay>().To(isDown ? GIVES : 0);
    }

    static (string[]?, int) Describe(int type, string gId) => type switch
    {
        QMConfig.GARDEN_TYPE_POLLEN => (moduleTpl.GetItemTpl(gId)?.icon, BagDataManager.Instance.GetItemCountById(gId.ToInt())),
        QMConfig.GARDEN_TYPE_PLANT => (moduleTpl.GetGardenPlantTpl(moduleGarden.GetPlantData(gId)?.plantId)?.icon, 1),
        _ => moduleGarden.GetSeedData(gId) is { } seed ? (moduleTpl.GetGardenSeedTpl(seed.seedId)?.icon, seed.stack) : (null, 0)
    };

    /// <summary>Only pollen is marked as new here.</summary>
    protected override void Forget(string id)
    {
        if (curType == QMConfig.GARDEN_TYPE_POLLEN) moduleGarden.SetNotice(id, 0, checkPrev: false);
    }
}
