/*
 * Fills one row of the list of looks and decides what its button does. SetData asks
 * ModuleBuildingAppearance whether the player owns the look: ShowOwned then offers to try it on,
 * and ShowPrice offers to unlock it. A tap on a price leads to AskToUnlock or, if the player has
 * too little, to SayWhatIsMissing.
 */
using static Town.QMConfig;

namespace Town;

/// <summary>One look of a building, and what a tap on it does: wear it, buy it, or say what is missing.</summary>
public sealed class BuildingAppearanceItem : Component
{
    public Text lbl_building_name, lbl_unlock_desc, lbl_unlock_cost;
    public Image image_buinging_icon, image_unlock_cost, btn_unlock;

    /// <summary>What it costs.</summary>
    public Node obj_unlock_node;

    public void SetData(TplMapBuildingAppearance tpl, [ForScripts] string buildingId)
    {
        lbl_building_name.Value = UtilsFunc.I18n(tpl.nameId);
        image_buinging_icon.SetTexture(PictureOf(tpl));
        if (moduleBuildingAppearance.GetBuildAppearanceById(tpl.id) is { } owned) ShowOwned(tpl, owned.isUse == 1);
        else ShowPrice(tpl);
    }

    static string[] PictureOf(TplMapBuildingAppearance tpl) => tpl.bigIcon.Length > 0 ? tpl.bigIcon : tpl.icon;

    void ShowOwned(TplMapBuildingAppearance tpl, bool isWorn)
    {
        Say(UtilsFunc.I18n(isWorn ? "ui.appearance.using" : "ui.appearance.change"), isGrey: isWorn);
        btn_unlock.Node.OnTap(() =>
        {
            if (isWorn) ShowTip("ui.appearance.using");
            else
            {
                // The list is closed so that the building can be seen; the callback opens it again
                // if the player cancels.
                GUIManager.Instance.HideLayout(LayoutType.BuildingAppearanceView);
                moduleBuildingAppearance.PreviewAppearance(tpl.id, tpl.buildingId, () => BuildingAppearanceView.Show(tpl.buildingId));
            }
        });
    }

    void Say(string text, bool isGrey)
    {
        lbl_unlock_desc.Node.SetActive(true);
        obj_unlock_node.SetActive(false);
        lbl_unlock_desc.Value = text;
        btn_unlock.Grey(isGrey);
    }

    static void ShowTip(string key) => moduleView.ShowStaticTipsWithId(key);

    void ShowPrice(TplMapBuildingAppearance tpl)
    {
        // Kinds without an icon can't be bought here: the row shows a plain text in grey, and
        // IsEnough stays false for them.
        string icon = tpl.unlockLogic switch
        {
            BUILDING_UNLOCK_LOGIC_LIKE => "item-heart",
            BUILDING_UNLOCK_LOGIC_MONEY => "item-coin",
            BUILDING_UNLOCK_LOGIC_SUPERMONEY => "item-gem",
            _ => ""
        };
        bool isEnough = IsEnough(), isLike = tpl.unlockLogic == BUILDING_UNLOCK_LOGIC_LIKE;
        if (icon == "") Say(UtilsFunc.I18n("ui.seasonpass.tounlock"), isGrey: true);
        else
        {
            lbl_unlock_desc.Node.SetActive(false);
            obj_unlock_node.SetActive(true);
            image_unlock_cost.SetTexture("itemicon", icon);
            // Likes show a word instead of the number once there are enough: with 100 needed, 120
            // likes show the unlock text and 80 show "100".
            lbl_unlock_cost.Value = isLike && isEnough ? UtilsFunc.I18n("ui.hunting.unlock") : $"{tpl.unlockParam}";
            // Only missing likes grey the button. With too little money it stays lit, because the
            // tap then leads to a way to get more.
            btn_unlock.Grey(isLike && !isEnough);
        }
        btn_unlock.Node.OnTap(() =>
        {
            if (IsEnough()) AskToUnlock(tpl); // money may have come in since
            else SayWhatIsMissing(tpl);
        });

        // StockOf gives null when the amount isn't known, for example without player data, and a
        // comparison with null is false.
        bool IsEnough() => icon != "" && ModuleBuildingAppearance.StockOf(tpl.unlockLogic) >= tpl.unlockParam;
    }

    static void SayWhatIsMissing(TplMapBuildingAppearance tpl)
    {
        switch (tpl.unlockLogic)
        {
            case BUILDING_UNLOCK_LOGIC_ITEM: ShowTip(tpl.unlockBtnNameId); break;
            case BUILDING_UNLOCK_LOGIC_LIKE: ShowTip("ui.appearance.notenough"); break;
            case BUILDING_UNLOCK_LOGIC_MONEY: PaymentView.Show(PaymentView.GOLD); break;
            case BUILDING_UNLOCK_LOGIC_SUPERMONEY: modulePayment.HandleGemNotEnough(); break;
        }
    }

    static void AskToUnlock(TplMapBuildingAppearance tpl) =>
        ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.appearance.unlock", ModuleBuildingAppearance.PriceOf(tpl)),
            tex_info: PictureOf(tpl), funcOK: () =>
            {
                // Gems need a second confirmation; everything else is unlocked straight away.
                if (tpl.unlockLogic == BUILDING_UNLOCK_LOGIC_SUPERMONEY)
                    CostGemConfirmView.Show(tpl.unlockParam, Unlock);
                else Unlock();

                // Nobody waits for the result: on success the module sends its update event, on
                // which BuildingAppearanceView fills its list again.
                void Unlock() => moduleBuildingAppearance.UnlockBuildAppearance(tpl.id).Forget();
            });
}
