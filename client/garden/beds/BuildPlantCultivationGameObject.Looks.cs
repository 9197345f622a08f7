namespace Town;

// The bed itself in the look that the player has chosen, and the plant that stands in it.
public partial class BuildPlantCultivationGameObject
{
    const string GROWTH = "growing", BRAMBLE = "_bramble";

    readonly PooledPiece _plant = new();

    /// <summary>Whether the player is trying on a look for all beds.</summary>
    public bool isPreviewField { get; private set; }

    public override bool HasLooks => true;

    /// <summary>While it is being built it has the stages of its first look.</summary>
    public override string GetModelName(BaseGameObjectData data, MapBuildingConfig row) =>
        !data.IsFinished && FirstLook($"{row.id}") is { } first ? $"{first}_{data.status}" : base.GetModelName(data, row);

    public override IEnumerable<string> GetOtherModels(TplMapBuilding row) =>
        [.. StylesOf(row), row.resName + BRAMBLE, .. StagesOf(FirstLook(row.id) ?? row.resName, row)];

    static string? FirstLook(string building) => moduleTpl.GetMapBuildingAppearanceListById(building)?.FirstOrDefault()?.resName;

    protected override string State(BaseGameObjectData data) =>
        data.mBaseGameObject is BuildPlantCultivationGameObject { field_data.hasBramble: 1 } ? BRAMBLE : "";

    void RefreshModel()
    {
        if (!m_data.IsFinished) return;
        string host = moduleOtherUser.HostsLook($"{GetConfigID()}");
        isPreviewField = false;
        SetModelName(host == "" ? m_data.GetResName() : Dress(host), static bed => bed.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL));
    }

    void TryOn(string name, params object?[] param)
    {
        if (!m_data.IsFinished || param is not [string look, string building, ..] || building != $"{GetConfigID()}"
                || moduleTpl.GetMapBuildingAppearanceTpl(look) is not { } row)
            return;
        SetModelName(Dress(row.resName), bed =>
        {
            isPreviewField = true;
            bed.SetRenderStyle(OBJ_RENDER_STYLE.HIGHLIGHTED);
        });
    }

    string Dress(string model) => $"{model}{(GetStyle() == 0 ? "" : $"_style{GetStyle()}")}{(hasBramble() ? BRAMBLE : "")}";

    public override void OnModelRecycle()
    {
        ShowPlant(""); // it hangs in the model that goes back to its pool
        ShowGrowth(false);
        base.OnModelRecycle();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        ShowPlant();
    }

    void ShowPlant()
    {
        if (!this.Exists() || m_data is null) return;
        ShowPlant(plant_data is { } plant && !isPreview && m_data.IsFinished ? moduleGarden.GetPlantResName(plant.gId) : "");
        ShowGrowth(plant_data is { IsGrown: false, endTime: not 0 } && !isPreview);
    }

    void ShowPlant(string model)
    {
        if (model == "" || Mount is not null) _plant.Show(model, () => Mount, Dress);
    }

    Node? Mount => current_child_obj.OrNull()?.GetBelow<PlantCropsNode>(inactiveToo: true)?.Node;

    Node? Middle => current_child_obj.OrNull()?.GetBelow<PlantHarvestNode>(inactiveToo: true)?.Node;

    void Dress(Node plant)
    {
        Raise(plant);
        foreach (var sprite in plant.All<SpriteRenderer>(inactiveToo: true))
            if (sprite.Get<Shape>() is null) sprite.Node.Add<Shape>(); // taps on the plant count for its bed
        if (!isPreviewField) SetRenderStyle(OBJ_RENDER_STYLE.NORMAL, forceUpdate: true);
        SetHideModel(IsHideModel());
    }

    /// <summary>Draws something that stands in the bed just in front of it.</summary>
    void Raise(Node piece)
    {
        foreach (var part in piece.All<Renderer>(inactiveToo: true)) part.GetOrAddComponent<RenderOrderOffset>().Offset = 1;
        RefreshRenderOffset();
        SetRenderSortingOrder(render_order);
        MapManager.Instance.UpdateAllUnitSortingOrder();
    }

    // ---- what happens here is seen and heard

    const string TEA = "20034";

    void Play(string effect, string sound)
    {
        moduleView.PlayParticleEffect(effect, MapManager.Instance.MapRoot, GetCenterWorldPos().xy(), DrawingOrder.EFFECTS);
        SoundManager.Instance.PlayEffect(sound);
    }

    void Celebrate(bool isGrown)
    {
        if (isGrown) Play(FANFARE, "item_finish");
        else Play(LEAVES, "crops");
    }

    public void ShowPouring() => Play(TEA, "water");

    public void ShowPlanting() => Play(DUST, "plant");

    // ---- the effect over a growing plant

    readonly PooledPiece _growth = new();

    void ShowGrowth(bool isGrowing) => _growth.Show(isGrowing ? GROWTH : "", () => Middle, Raise);
}
