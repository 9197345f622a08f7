/*
 * Shows five doors to the garden's stores, each with a mark for something new, and the player's
 * coins. OnCreated wires the doors, SetData works out marks and coins, and OnShow subscribes to
 * the events that call for them again. Four doors lead to GardenStorageView, and the one for
 * pollen to the breeding screen.
 */
namespace Town;

/// <summary>The entrance to the garden's storage (the shed), where the player chooses what to look for.</summary>
public sealed class GardenStorageSelectView : LayoutBase
{
    public Node mask, btnClose, tips_coin;
    public Node obj_seed, obj_plant, obj_field, obj_reagent, obj_pollen;
    public Node obj_seed_new, obj_plant_new, obj_field_new, obj_reagent_new, obj_pollen_new;
    public Text lbl_coin;
    public Image img_coin;

    public override bool HideMainMenu => true;

    public static void Show(bool isTrade) => Open<GardenStorageSelectView>(view => view.SetData(isTrade));

    protected override void OnCreated()
    {
        Leads(obj_seed, static () => GardenStorageView.Show(QMConfig.GARDEN_TYPE_SEED));
        Leads(obj_plant, static () => GardenStorageView.Show(QMConfig.GARDEN_TYPE_PLANT));
        Leads(obj_field, static () => GardenStorageView.Show(QMConfig.GARDEN_TYPE_FIELD));
        Leads(obj_reagent, static () => GardenStorageView.Show(QMConfig.GARDEN_TYPE_REAGENT));
        Leads(obj_pollen, static () => GardenStorageFuncView.Show(QMConfig.GARDEN_TYPE_POLLEN, QMConfig.GARDEN_FUNC_TYPE_POLLEN, -1));

        void Leads(Node button, Action open) => button.OnTap(() =>
        {
            // Hidden first, so that this view makes way for the next; the return button there
            // opens it again.
            Hide();
            open();
        });
    }

    public override void OnShow()
    {
        // A change of trading gold touches only the coins. The other events can change what is
        // new, so they redo the marks as well.
        Listen(moduleItem, ModulePlantTrading.PlANTING_TRADING_GOLD_UPDATE, RefreshCoin);
        foreach (string name in (string[])[ModuleGarden.EVENT_GARDEN_PLANT_UPDATE, ModuleGarden.EVENT_GARDEN_SEED_UPDATE])
            Listen(moduleGarden, name, Refresh);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_UPDATE, Refresh);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
    }

    void Refresh() => SetData(false);

    public void SetData([ForScripts] bool isTrade)
    {
        // Seeds, plants and pollen are sorted by family and ask for ALL of them; looks and teas
        // have no families and pass an empty type.
        obj_seed_new.SetActive(moduleGarden.HasNoticeInCategory(QMConfig.GARDEN_TYPE_SEED, ModuleGarden.ALL));
        obj_plant_new.SetActive(moduleGarden.HasNoticeInCategory(QMConfig.GARDEN_TYPE_PLANT, ModuleGarden.ALL));
        obj_field_new.SetActive(moduleGarden.HasNoticeInCategory(QMConfig.GARDEN_TYPE_FIELD, ""));
        obj_reagent_new.SetActive(moduleGarden.HasNoticeInCategory(QMConfig.GARDEN_TYPE_REAGENT, ""));
        obj_pollen_new.SetActive(moduleGarden.HasNoticeInCategory(QMConfig.GARDEN_TYPE_POLLEN, ModuleGarden.ALL));
        RefreshCoin();
    }

    public void RefreshCoin() => GardenLooks.ShowMoonpennies(lbl_coin, img_coin, tips_coin);
}
