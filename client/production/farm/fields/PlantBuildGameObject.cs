namespace Town;

/// <summary>A field. What grows on it has a model of its own for each age.</summary>
[ForBuildings(BuildType.Field)]
public sealed class PlantBuildGameObject : BuildGameObject
{
    static readonly Vector3 SHAKE = new(0.05f, 0.1f, 0);
    const float SHAKES = 0.35f;

    readonly PooledPiece _crop = new();
    Node? crops_node_trans;

    /// <summary>The crop and the age that are shown.</summary>
    (int Crop, int Age) _shown;

    CropsData? Crop => CropsDataManager.Instance.GetCropsData(GetID());

    public override bool IsWorking() => Crop is not null;

    public override IEnumerable<string> GetOtherModels(TplMapBuilding row) =>
        [.. base.GetOtherModels(row),
            .. from age in Enumerable.Range(1, 4) from crop in row.composeItemIds select $"m_crop_pfb{crop}_{age}"];

    public override void OnClick()
    {
        if (Crop is not { } crop) CropsPlantView.Show(this);
        else if (crop.GetRemainTime() > 0) CropsInfoView.Show(crop, this);
        else CropsHarvestView.Show(this);
    }

    protected override void Update() => _UpdateCropModel();

    void _UpdateCropModel()
    {
        var (crop, age) = Crop is { } now ? (now.crop_id, now.Age) : default;
        if ((crop, age) == _shown) return;
        if (SetCropsModel(crop == 0 ? "" : CropsData.ModelName(crop, age))) _shown = (crop, age);
    }

    /// <returns>False while the field itself has no model to put it on.</returns>
    public bool SetCropsModel(string name)
    {
        if (!crops_node_trans.Exists()) crops_node_trans = current_child_obj.OrNull()?.GetBelow<PlantCropsNode>(inactiveToo: true)?.Node;
        if (!crops_node_trans.Exists()) return false;
        _crop.Show(name, () => crops_node_trans, model =>
        {
            AddOutlines(model);
            SetRenderStyle(RenderStyle == OBJ_RENDER_STYLE.HIGHLIGHTED ? RenderStyle : OBJ_RENDER_STYLE.NORMAL, forceUpdate: true);
            SetHideModel(IsHideModel());
            SetRenderSortingOrder(m_data.GetSortingOrder());
        });
        return true;
    }

    /// <summary>Makes the soil give way, and what stands on it sway.</summary>
    public void Shake()
    {
        if (!current_child_obj.Exists()) return;
        Tweens.Kill(current_child_obj, complete: true);
        current_child_obj.PunchScale(SHAKE, SHAKES, vibrato: 2);
    }

    void _ResetCropModel()
    {
        _crop.Hide();
        crops_node_trans = null;
        _shown = default;
    }

    public override void OnModelRecycle()
    {
        _ResetCropModel(); // it hangs in the model that goes back to its pool
        base.OnModelRecycle();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        _ResetCropModel();
        _UpdateCropModel();
    }

    public override void Clear()
    {
        _crop.Hide(); // before the model in which it hangs goes
        base.Clear();
        _ResetCropModel();
    }
}
