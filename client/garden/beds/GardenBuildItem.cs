namespace Town;

/// <summary>What something in the garden costs: how much the player has, gems for the rest, and the way to where there is more.</summary>
public sealed class GardenBuildItem : Component
{
    const string NOWHERE = "0";

    public float gem_ani_scale = 1.1f, gem_ani_time = 0.7f;

    public Image texIcon;
    public Text lblName, lblCount, gem_num;
    public Node mark, btn_use_gem, btn_help;
    public StuffTipsItem item_desc_tips;

    /// <summary>Whether the explanation is open.</summary>
    bool is_click;

    static int Owned(int costId) => BagDataManager.Instance.GetItemCountById(costId);

    public void SetData(int costId, int costNum)
    {
        var item = moduleTpl.GetItemTpl(costId);
        int owned = Owned(costId);
        texIcon.SetTexture(item?.icon);
        lblName.Value = UtilsFunc.I18n(item?.nameId ?? "");
        lblCount.Value = $"{owned}/{costNum}";
        lblCount.Color = SettingConfig.ColorOf(owned, costNum);
        mark.SetActive(owned >= costNum);
        btn_help.SetActive(owned < costNum);
        int price = moduleItem.GetItemPrice(costNum - owned, ItemConfig.GetRow(costId)?.level ?? 0);
        gem_num.Value = $"{price}";
        item_desc_tips.SetData(costId);
        btn_help.OnTap(() => GoWhereItIs(costId, item?.goLogicId ?? ""));
        btn_use_gem.OnTap(() => moduleItem.OfferMissing(costId, () => costNum - Owned(costId), price));
    }

    /// <summary>Shows the button for gems if they can help, and returns whether they can.</summary>
    /// <param name="animate">Whether the button grows and shrinks to catch the eye.</param>
    public bool UpdateGemButton(int costId, int costNum, bool animate)
    {
        bool isShown = Owned(costId) < costNum && moduleItem.CheckBuyGoods(costId);
        btn_use_gem.SetActive(isShown);
        btn_use_gem.Breathe(animate && isShown, gem_ani_scale, gem_ani_time);
        return isShown;
    }

    void GoWhereItIs(int costId, string go)
    {
        if (go is not ("" or NOWHERE))
        {
            GUIManager.Instance.HideLayout(LayoutType.GardenBuildView);
            moduleItem.ItemGoLogic($"{costId}", go);
        }
        else if (TaskDataManager.Instance.GotoResourceByOutput(costId, goto_in_fog: true, go_fog_first: false, goMultiTargets: true))
            GUIManager.Instance.HideLayout(LayoutType.GardenBuildView);
        else
        {
            is_click = !is_click;
            item_desc_tips.Node.SetActive(is_click);
        }
    }

    public void HideTips()
    {
        is_click = false;
        item_desc_tips.Node.SetActive(false);
    }
}
