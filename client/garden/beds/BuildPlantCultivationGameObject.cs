namespace Town;

/// <summary>A bed of the garden. It answers every tap with the next thing to do: sow, pour, wait or hurry, send a fairy, admire.</summary>
[ForBuildings(BuildType.PlantCultivation)]
public partial class BuildPlantCultivationGameObject : BuildGameObject
{
    readonly PooledHud hud_c_field_tips = new("hud_c_field_tips"), hud_bramble_tips = new("hud_bramble_tips");

    public RespGarden.CultivationFieldData? field_data;

    /// <summary>The plant that stands in it. When the player moves one, this changes before the server has answered.</summary>
    public RespGarden.PlantData? plant_data
    {
        get;
        set
        {
            field = value;
            ShowPlant();
        }
    }

    /// <summary>Whether its plant is in the player's hand.</summary>
    public bool isPreview { get; private set; }

    /// <summary>Whether picking up its plant shows the bar of a long press, as it doesn't for the next plants in a row.</summary>
    public bool isFirst = true;

    static bool Viewing => moduleOtherUser.Viewing;

    public bool hasPlant => plant_data is not null && !isPreview;

    public bool hasBramble() => m_data.IsFinished && field_data is { hasBramble: 1 };

    public bool hasPollen() => plant_data is { IsGrown: true, endTime: not 0 and var end } && Gardening.IsOver(end, Now);

    /// <summary>Whether a fairy is on its way to the plant.</summary>
    public bool isWaitingCollect => plant_data is { } plant && moduleGarden.IsAwaited(plant.gId);

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        SetData();
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_PREVIEW, TryOn);
        Listen(moduleBuildingAppearance, ModuleBuildingAppearance.EVENT_BUILD_APPEARANCE_UPDATE, RefreshModel);
        Listen(moduleMap, ModuleMap.EVENT_MAP_INIT_FINISH, RefreshModel);
        if (Viewing) return;
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_C_FIELD_UPDATE, OnBedChanged);
        Listen(moduleMap, ModuleMap.EVENT_BUILDING_UPGRADE, OnBedChanged);
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_PLANT_UPDATE, OnPlantChanged);
        RefreshHudDisplay();
    }

    public override void Clear()
    {
        (field_data, plant_data, isPreview) = (null, null, false); // the plant hangs in the model
        base.Clear();
    }

    public void SetData() =>
        (field_data, plant_data) = (moduleGarden.GetCultivationFieldData($"{GetID()}"), moduleGarden.GetPlantDataByField($"{GetID()}"));

    /// <summary>Shows a plant that doesn't really grow here.</summary>
    [ForScripts]
    public void SetFakeData(RespGarden.PlantData plant, RespGarden.CultivationFieldData field) => (field_data, plant_data) = (field, plant);

    [ForScripts] public void ClearFakeData() => (field_data, plant_data) = (null, null);

    // ---- what the server reports

    void OnBedChanged()
    {
        bool hadBramble = field_data?.hasBramble == 1;
        string? before = plant_data?.gId;
        SetData();
        if (hadBramble != (field_data?.hasBramble == 1)) RefreshModel();
        if (before != plant_data?.gId) ForgetPollen();
        RefreshHudDisplay();
    }

    void OnPlantChanged(string name, params object?[] news)
    {
        if (isPreview) return; // the player is still moving the plant
        var before = plant_data;
        SetData();
        RefreshHudDisplay();
        if (plant_data is { } now && now.gId == before?.gId && now.status != before.status) Celebrate(now.IsGrown);
        if (plant_data is { } plant && news is [string gId, 1, ..] && gId == plant.gId
                && moduleView.GetLayout(LayoutType.GardenMenuView) is not null)
            MapCameraController.ShowExperience(this, plant.exp).Forget();
    }

    // ---- what hangs over it

    public override void UpdatePerSecond()
    {
        base.UpdatePerSecond();
        RefreshPollen();
    }

    /// <summary>Shows a bubble while there is pollen for a fairy to fetch. Once fetched, it flies to the storage.</summary>
    void RefreshPollen()
    {
        if (Viewing || !m_data.IsFinished) return;
        int pollen = hasPollen() ? Pollen.ToInt() : 0;
        if ((pollen != 0) != hasOutput) UpdateCurrentOutputHuds(pollen == 0 ? [] : [pollen]);
        SetOutputHudVisibility(!isPreview && !hasBramble() && !isWaitingCollect);
    }

    /// <summary>Removes the bubble without anything flying, as the pollen has left with its plant.</summary>
    void ForgetPollen()
    {
        ClearOutputHud();
        hasOutput = false;
    }

    string Pollen => moduleTpl.GetGardenPlantTpl(plant_data?.plantId)?.pollenId ?? "";

    public void RefreshHudDisplay()
    {
        if (Viewing) return;
        bool isOvergrown = hasBramble();
        if (isOvergrown) hud_bramble_tips.Show(this, piece => piece.OnTap(OnClick));
        else hud_bramble_tips.Hide();
        if (isOvergrown) hud_c_field_tips.Hide();
        else if (hud_c_field_tips.Piece is { ActiveSelf: true }) RefreshPanel();
        RefreshPollen();
    }

    /// <summary>Adapts an open panel to what its plant is doing now.</summary>
    void RefreshPanel()
    {
        if (plant_data is null) return;
        if (plant_data.IsGrown) ShowPanel(HudCField.ShowType.Finished);
        else ShowPanel(plant_data.endTime != 0 ? HudCField.ShowType.Cultivate : HudCField.ShowType.None);
    }

    /// <summary>Says how the bed is doing, and offers what can be done.</summary>
    public void ShowPanel(HudCField.ShowType type)
    {
        if (type == HudCField.ShowType.None)
        {
            hud_c_field_tips.Hide();
            return;
        }
        if (hud_c_field_tips.Piece?.Get<HudCField>() is { } open && open.Node.ActiveSelf)
        {
            open.Refresh(type, plant_data);
            return;
        }
        hud_c_field_tips.Hide();
        AddBubble(hud_c_field_tips);
        hud_c_field_tips.Show(hud => this.Exists() ? hud.CostPanel : null, piece =>
        {
            piece.ResetPlace();
            var panel = piece.Get<HudCField>()!;
            panel.UpdatePosition(m_data);
            panel.Refresh(type, plant_data);
            piece.Grow();
            MapCamera.MakeRoomFor(this, HudCField.ROOM);
        });
    }
}
