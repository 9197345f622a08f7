namespace Town;

// From the storage into the beds: a seed or a plant is taken into the hand, a tea leads to a bed that needs it.
public partial class ModuleGarden
{
    const int MOMENT = 100; // milliseconds until the storage has closed
    const string ANY_SEED = "m_plant_pfbcommon";

    static MapCameraController MapCamera => MapCameraController.instance;

    /// <param name="isFirst">Whether the camera goes to the bed in any case; otherwise it only does if the bed is out of sight.</param>
    public void UseSeedFromStorage(string seedId, string parentTplId, bool isFirst)
    {
        string model = moduleTpl.GetGardenPlantTypeTpl(moduleTpl.GetGardenSeedTpl(seedId)?.type) is { resName: { Length: > 0 } own }
            ? own
            : ANY_SEED;
        string gId = $"{seedId}-{parentTplId}";
        Place(MapCamera.CreateGardenPlant(model, isFirst), () => MapCamera.RequestUseSeed(seedId, parentTplId).Forget(),
            () => GetSeedData(gId) is not { stack: > 0 });
    }

    public void UsePlantFromStorage(string gId, string resName, bool isFirst) =>
        Place(MapCamera.UseGardenPlant(gId, resName, isFirst), () => MapCamera.RequestMovePlant(true).Forget(),
            () => GetPlantData(gId) is null);

    static void Place(bool hasBed, Action ok, Func<bool> isGone)
    {
        if (hasBed)
            ConsoleView.Show(ok, MapCamera.CancelMovePlant, ok_condition: MapCamera.HasBed, ok_unable_tips: "ui.garden.tips.needvalidfield",
                force_quit_condition: () => MapCamera.InputStatus != MapInputStatus.MovingPlant || isGone());
        else ShowTipSoon("ui.garden.tips.nofield").Forget();
    }

    static async Task ShowTipSoon(string text)
    {
        await Delay(MOMENT);
        moduleView.ShowStaticTipsWithId(text);
    }

    public void UseReagentFromStorage(string itemId)
    {
        var beds = MapManager.Instance.FindCultivationData().Where(static bed => bed.field_data is not null);
        if (itemId == Settings.PlantCultivationCostId)
            LeadTo(beds.Where(static bed => IsGrowing(bed) && bed.plant_data!.endTime <= Now), "cultivate", ShowBed);
        else if (itemId == Settings.BrambleExterminateCostId)
            LeadTo(beds.Where(static bed => bed.hasBramble()), "bramble", ShowBed);
        else if (itemId == Settings.SpeedCultivationCostId)
            LeadTo(beds.Where(static bed => IsGrowing(bed) && bed.plant_data!.endTime > Now), "speedcultivate",
                static bed => bed.ShowPanel(HudCField.ShowType.Cultivate));

        static bool IsGrowing(BuildPlantCultivationGameObject bed) => !bed.hasBramble() && bed.plant_data is { IsGrown: false };

        static void ShowBed(BuildPlantCultivationGameObject bed) => GardenBuildView.Show($"{bed.GetID()}");
    }

    /// <summary>Leads to the nearest of these beds, or says that there is none.</summary>
    static void LeadTo(IEnumerable<BuildPlantCultivationGameObject> beds, string purpose, Action<BuildPlantCultivationGameObject> show)
    {
        var middle = MapManager.GetLogicPosByScreenPos(new Vector2(Screen.Width, Screen.Height) / 2);
        if (MapManager.Instance.GetNearestObj(beds.Select(static bed => bed.m_data), middle,
            int.MaxValue) is not { mBaseGameObject: BuildPlantCultivationGameObject nearest } data)
        {
            ShowTipSoon("ui.garden.tips.notarget." + purpose).Forget();
            return;
        }
        MapCamera.MoveToTarget(data, ZoomType.In);
        show(nearest);
    }
}
