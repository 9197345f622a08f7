/*
 * Shows what a cup of tea would do for one bed and sends the request when the player pours.
 * SetData looks up the bed and its plant by the bed's number, and Refresh fills the view for
 * brambles or for an ungrown plant, or hides it if there is neither. Changes in the bag only
 * recheck the cost, while changes to beds reload everything. Pour sends the request that fits the
 * state and, on success, plays the effect on the bed.
 */
namespace Town;

/// <summary>Pours a cup of tea on a bed: the plant grows on, or the brambles go. What the plant will be is only a shadow yet.</summary>
public sealed class GardenBuildView : LayoutBase
{
    static readonly Color Unknown = Color.Parse("#9C8CB8");

    public Node mask, btnBuild, objReward, objUnknown;
    public Text lblTitle, lblDesc, lblStatus;
    public Image texIcon;
    public Node brambleIcon;
    public GardenBuildItem condition;
    public CommonItem[] rewards;

    RespGarden.CultivationFieldData? field_data;
    RespGarden.PlantData? plant_data;
    TplGardenPlant? _tpl;
    /// <summary>
    /// Empty until SetData has run; CheckUpgradable and the bed listener do nothing until then.
    /// </summary>
    string _gId = "";

    /// <summary>The experience that the brambles keep back.</summary>
    int _reducedExp;

    public override bool HideMainMenu => true;

    bool IsBramble => field_data is { hasBramble: 1 };

    /// <param name="gId">The number of the bed on the map.</param>
    public static void Show(string gId) => Open<GardenBuildView>(view => view.SetData(gId), about: gId);

    public override void OnShow()
    {
        // OnShow has to come before SetData, or it would wipe the number of the bed just set.
        _gId = "";
        btnBuild.OnTap(Pour);
        condition.HideTips();
        Listen(EventConfig.BAG_INFO_UPDATE, CheckUpgradable);
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_C_FIELD_UPDATE, () => { if (_gId != "") SetData(_gId); });
    }

    public void SetData(string gId)
    {
        _gId = gId;
        field_data = moduleGarden.GetCultivationFieldData(gId);
        plant_data = moduleGarden.GetPlantDataByField(gId);
        Refresh();
    }

    public void Refresh()
    {
        // Brambles win over a plant in the same bed. The pattern also catches a missing plant, so
        // plant_data can't be null when ShowPlant gets it below.
        if (!IsBramble && plant_data is not { IsGrown: false })
        {
            Hide();
            return;
        }
        lblStatus.Node.SetActive(!IsBramble);
        objReward.SetActive(IsBramble);
        objUnknown.SetActive(!IsBramble);
        brambleIcon.SetActive(IsBramble);
        texIcon.Node.SetActive(!IsBramble);
        if (IsBramble) ShowBramble();
        else ShowPlant(plant_data!);
        CheckUpgradable();
        btnBuild.Grey(IsWaiting);
    }

    void ShowBramble()
    {
        _tpl = null;
        // Kept in a field because Ask passes on the same number that is shown here as the reward.
        // It counts from 0 while the base data isn't loaded.
        _reducedExp = Gardening.Taken(moduleGarden.GetBaseData()?.exp ?? 0, Settings.BrambleEffectRatio);
        rewards[0].SetData(moduleTpl.GetItemTpl(ModuleGarden.GardenExpItemId)?.icon, $"+{_reducedExp}");
        rewards[1].SetData(Settings.BrambleExterminateRewardId);
        lblTitle.Value = UtilsFunc.I18n("ui.garden.build.text.bramble.title");
        lblDesc.Value = UtilsFunc.I18n("ui.garden.build.text.bramble.desc");
    }

    void ShowPlant(RespGarden.PlantData plant)
    {
        _tpl = moduleTpl.GetGardenPlantTpl(plant.plantId);
        lblTitle.Value = UtilsFunc.I18n("ui.flowergrow.title");
        lblStatus.Value = UtilsFunc.I18n("ui.stage.title", plant.status, Gardening.STAGES);
        lblDesc.Value = UtilsFunc.I18n("ui.flowergrow.desc");
        texIcon.ShowShadow(_tpl?.icon, Unknown);
    }

    // ---- the tea

    (string Id, int Count) Cost => IsBramble
        ? (Settings.BrambleExterminateCostId, Settings.BrambleExterminateCost)
        : (Settings.PlantCultivationCostId, Gardening.StageCost(_tpl, plant_data?.status ?? 0));

    /// <summary>
    /// Either the pouring button or the way to more tea is offered. With 3 of 5 cups the button is
    /// hidden and gems are offered if they can buy the item; when the bag reaches 5,
    /// BAG_INFO_UPDATE leads here again and the button appears.
    /// </summary>
    public void CheckUpgradable()
    {
        if (_gId == "") return;
        var (id, count) = Cost;
        condition.SetData(id.ToInt(), count);
        condition.UpdateGemButton(id.ToInt(), count, animate: true);
        btnBuild.SetActive(moduleItem.GetItemCount(id) >= count);
    }

    /// <summary>
    /// Looks for a pending request for this very bed or plant, so that reopening the view during
    /// one keeps the button grey, while a request for another bed doesn't.
    /// </summary>
    bool IsWaiting => IsBramble
        ? moduleNet.IsWaiting<ReqExterminateBramble>(ask => ask.mapId == field_data!.mapId && ask.itemId == field_data.itemId)
        : moduleNet.IsWaiting<ReqCultivatePlant>(ask => ask.gId == plant_data?.gId);

    async Task Pour()
    {
        // Copied because the view can be given another bed, or be reset by OnShow, before the
        // answer arrives; the effect belongs to the bed that was poured on.
        string bed = _gId;
        btnBuild.Grey(true);
        bool isDone = await HideIf(Ask());
        // Asks IsWaiting again instead of simply enabling the button, since the view may show
        // another bed by now with a request of its own.
        if (!isDone) btnBuild.Grey(IsWaiting);
        else (MapManager.Instance.GetGameObjectData(bed.ToInt())?.mBaseGameObject as BuildPlantCultivationGameObject)?.ShowPouring();
    }

    /// <summary>
    /// If the plant has gone meanwhile, nothing is sent and Pour treats it as a failure.
    /// </summary>
    Task<bool> Ask() =>
        IsBramble ? moduleGarden.ExterminateBramble(field_data!.mapId, field_data.itemId, _reducedExp)
        : plant_data is { } plant ? moduleGarden.CultivatePlant(plant.gId)
        : Task.FromResult(false);
}
