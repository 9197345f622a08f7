namespace Town;

/// <summary>The place in a building's model for the research that was sown there, a cloud.</summary>
public sealed class BuildResearchNode : Component;

/// <summary>The building for research, drawn as clouds in a bed:
/// research takes its time, and collecting its results then costs stamina, bit by bit.</summary>
[ForBuildings(BuildType.Research)]
public sealed class BuildResearchGameObject : BuildGameObject
{
    /// <summary>The cloud that was sown.</summary>
    readonly PooledPiece _sleeper = new();

    /// <summary>The place for the cloud. It is looked up again once it is lost, as the building's model may change.</summary>
    Node? res_node_trans => field.OrNull() ?? (field = Node.GetBelow<BuildResearchNode>(inactiveToo: true)?.Node);

    static ResearchDataManager Research => ResearchDataManager.Instance;

    /// <summary>Whether the next tap collects. Its price hangs over the building meanwhile.</summary>
    public bool IsSelectObj
    {
        get;
        set
        {
            MapManager.Instance.search_gameObject = value ? this : null;
            GUIManager.Instance.HUDController?.SetResearchCostInfo(value ? m_data : null);
            field = value;
        }
    }

    public override bool IsWorking() => Research.GetResearchInfo() is not null;

    public override void OnClick()
    {
        if (Research.GetResearchInfo() is not { } research) ResearchView.Show(m_data.resource_id);
        else if (Now < research.EndTime) ResearchInfoView.Show(research, this);
        else if (!IsSelectObj) IsSelectObj = true;
        else Collect(research.LeftCost);
    }

    void Collect(int left)
    {
        if (res_node_trans is { } place) UIItemAnimationManager.Instance.cache_world_position = place.Position;
        int stamina = PlayerDataManager.Instance.GetCurPower();
        if (stamina > 0) moduleProduct.GraduateMine(Math.Min(left, stamina)).Forget();
        else GemChargeView.Show(GemChargeView.GemCostType.power);
        IsSelectObj = false;
    }

    public override void OnEdit()
    {
        if (Research.GetResearchInfo() is null) base.OnEdit();
        else Tell(UtilsFunc.I18n("ui.unmovable"), $"building{GetID()}", GetHUDWorldPosition(false));
    }

    // ---- what sleeps there

    protected override void Update() => UpdateResModel();

    public void UpdateResModel() => SetResModel(Research.GetModelName());

    public void SetResModel(string name)
    {
        if (res_node_trans is not null) _sleeper.Show(name, () => res_node_trans, model =>
        {
            AddOutlines(model);
            SetRenderStyle(OBJ_RENDER_STYLE.NORMAL, forceUpdate: true);
            SetHideModel(IsHideModel());
            SetRenderSortingOrder(render_order);
        });
    }

    /// <summary>Removes the cloud, which must not go to the pool with the building's model.</summary>
    public override void OnModelRecycle()
    {
        base.OnModelRecycle();
        _sleeper.Hide();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        UpdateResModel();
    }

    public override void Clear()
    {
        _sleeper.Hide();
        base.Clear();
    }
}
