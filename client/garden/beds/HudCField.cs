namespace Town;

/// <summary>The panel over a tapped bed: how long the plant still grows, what it is worth, or what could grow here.</summary>
public sealed class HudCField : PassingHud
{
    /// <summary>The height that it needs above its bed, including the counters at the top of the screen.</summary>
    public const float ROOM = 475;

    public enum ShowType { None, Cultivate, Finished, Empty }

    public Node obj_cultivate, obj_finished, obj_empty, obj_left_cost, obj_nopollen, obj_haspollen, obj_remain_time;
    public Node btn_speed_gem, btn_speed_item, btn_seed, btn_plant;
    public Image img_reagent, img_pollen;
    public Text txt_name, txt_exp, txt_left_cost, txt_timer, txt_gem_cost, txt_pollen_cd;

    RespGarden.PlantData? _plant_data;
    TplGardenPlant? _tpl;
    GemCountdown _growth, _pollen;

    static string Tea => Settings.SpeedCultivationCostId;

    protected override void OnCreated()
    {
        _growth = new(txt_timer, txt_gem_cost, GetSpeedupCostGem);
        _pollen = new(txt_pollen_cd, null, static _ => 0);
        img_reagent.SetTexture(moduleTpl.GetItemTpl(Tea)?.icon);
        btn_speed_gem.OnTap(() => CostGemConfirmView.ShowHurry(_growth.Price, _growth.Left, () => Hurry("superMoney")));
        btn_speed_item.OnTap(() =>
        {
            if (moduleItem.GetItemCount(Tea) < 1) moduleView.ShowStaticTipsWithId("ui.insufficient");
            else Hurry("item");
        });
        btn_seed.OnTap(() => OpenStorage(QMConfig.GARDEN_TYPE_SEED));
        btn_plant.OnTap(() => OpenStorage(QMConfig.GARDEN_TYPE_PLANT));
    }

    protected override void Close() => Refresh(ShowType.None, null);

    public void Refresh(ShowType type, RespGarden.PlantData? plant)
    {
        // It is hurrying already.
        if (type == ShowType.Cultivate && plant is not null && moduleGarden.IsPlantWaitingSpeedUp(plant.gId)) type = ShowType.None;
        Node.SetActive(type != ShowType.None);
        if (type == ShowType.None) return;
        _plant_data = plant;
        _tpl = moduleTpl.GetGardenPlantTpl(plant?.plantId);
        _growth.Reset();
        _pollen.Reset();
        obj_cultivate.SetActive(type == ShowType.Cultivate);
        obj_finished.SetActive(type == ShowType.Finished);
        obj_empty.SetActive(type == ShowType.Empty);
        if (type == ShowType.Finished) Describe();
        Update();
    }

    void Describe()
    {
        if (_plant_data is not { } plant || _tpl is null) return;
        obj_left_cost.SetActive(!moduleOtherUser.Viewing);
        txt_name.Value = UtilsFunc.I18n(_tpl.nameId);
        txt_exp.Value = $"{_tpl.exp}";
        bool givesPollen = _tpl.pollenCount >= 1;
        obj_nopollen.SetActive(!givesPollen);
        obj_haspollen.SetActive(givesPollen);
        // In a neighbour's garden, there is no time left to show once the pollen is ripe.
        obj_remain_time.SetActive(plant.leftCost >= 1 && plant.endTime > Now);
        txt_left_cost.Value = $"{plant.leftCost}/{_tpl.pollenCount}";
        img_pollen.SetTexture(moduleTpl.GetItemTpl(_tpl.pollenId)?.icon);
    }

    /// <summary>The gems that it costs to skip the rest of the current stage.</summary>
    public int GetSpeedupCostGem(int remainTime) =>
        _plant_data is { } plant ? Gardening.HurryStagePrice(moduleTpl.GetGardenPlantTypeTpl(_tpl?.type), plant.status, remainTime) : 0;

    protected override void Update()
    {
        if (GUIManager.Instance.IsMapCovered)
        {
            Close();
            return;
        }
        if (_plant_data is not { endTime: not 0 and var end }) return;
        // Visitors don't see the pollen itself, but when it will be there.
        var counted = obj_cultivate.ActiveSelf ? _growth
            : obj_finished.ActiveSelf && obj_haspollen.ActiveSelf && obj_remain_time.ActiveSelf ? _pollen
            : null;
        if (counted?.Show(end) == false) Close();
    }

    void Hurry(string payment)
    {
        if (_plant_data is not { } plant) return;
        QuickTaps.IgnoreTapsBelow(Node); // the second one of a double click would hit what lies behind it
        Close();
        moduleGarden.SpeedUpPlantCultivation(plant.gId, payment).Forget();
    }

    /// <summary>Opens the storage. What is chosen there goes into this bed.</summary>
    void OpenStorage(int category)
    {
        if (targetObj is { } bed) MapCameraController.instance.SetCurrentField(bed);
        Close();
        GardenStorageView.Show(category);
    }
}
