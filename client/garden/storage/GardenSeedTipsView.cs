/*
 * Finds the plants in the seed's library and deals them out in order to the fixed row of cells. A
 * plant without an entry in the player's handbook counts as unknown, and its cell draws it as a
 * shadow.
 */
namespace Town;

/// <summary>What a seed may become. Plants that the player has never grown are only shown as shadows.</summary>
public sealed class GardenSeedTipsView : CommonTips
{
    public GardenSeedTipsItem[] plant_items;

    public static void Show(string seedId, Vector3 pos, bool isTop) => Open<GardenSeedTipsView>(view => view.SetData(seedId, pos, isTop));

    public void SetData(string seedId, Vector3 pos, bool isTop)
    {
        // If no library is found, the list is empty and the loop below hides every cell.
        var plants = moduleTpl.GetGardenPlantLibByLibId(moduleTpl.GetGardenSeedTpl(seedId)?.libId ?? "") ?? [];
        Write(UtilsFunc.I18n("ui.garden.seed.grows"), "", "7C7387", "917E63");
        for (int i = 0; i < plant_items.Length; i++)
        {
            var plant = plants.ElementAtOrDefault(i);
            // Cells are switched both ways, since an earlier seed may have used more or fewer of
            // them.
            plant_items[i].Node.SetActive(plant is not null);
            if (plant is not null) plant_items[i].SetData(plant.icon, moduleGarden.GetHandbookPlantDataById(plant.id) is null);
        }
        Place(pos, isTop);
    }
}

public sealed class GardenSeedTipsItem : Component
{
    static readonly Color unknown_color = Color.Parse("#9C8CB8");

    public Image item_icon;
    public Node unknown_icon;

    public void SetData(string[] icon, bool isUnknown)
    {
        unknown_icon.SetActive(isUnknown);
        if (isUnknown) item_icon.ShowShadow(icon, unknown_color);
        else item_icon.ShowClear(icon);
    }
}
