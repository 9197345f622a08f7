namespace Town;

/// <summary>A field. What grows on it is a model of its own for each age.</summary>
[ForBuildings(BuildType.Field)]
public sealed class PlantBuildGameObject : BuildGameObject
{
    static readonly Vector3 SHAKE = new(0.05f, 0.1f, 0);
    const float SHAKES = 0.35f;

    Node? crops_node_trans, crops_obj;

    /// <summary>What is shown, or on its way; empty for bare soil.</summary>
    string current_crops_model_name = "";

    /// <summary>The name of what stands there now.</summary>
    string _standing = "";

    /// <summary>For which crop and age that name was made.</summary>
    (int Crop, int Age) _shown;

    CropsData? Crop => CropsDataManager.Instance.GetCropsData(GetID());

    public override bool IsWorking() => Crop is not null;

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

    /// <returns>False while there is no soil to put it on.</returns>
    public bool SetCropsModel(string name)
    {
        if (!crops_node_trans.Exists()) crops_node_trans = current_child_obj.OrNull()?.GetBelow<PlantCropsNode>(inactiveToo: true)?.Node;
        if (!crops_node_trans.Exists()) return false;
        if (name == current_crops_model_name) return true;
        current_crops_model_name = name;
        if (name == "") ReturnCrop(); // else what stands there stays until the next age has come
        else ObjectPoolManager.Instance.GetObject(name, name, model => Take(name, model));
        return true;
    }

    void Take(string name, Node? model)
    {
        if (model is null) return;
        if (!this.Exists() || name != current_crops_model_name || name == _standing || !crops_node_trans.Exists())
        {
            ObjectPoolManager.Instance.ReturnObject(name, name, model);
            return;
        }
        ReturnCrop();
        (crops_obj, _standing) = (model, name);
        model.SetParent(crops_node_trans, keepPlace: false);
        Layers.SetDeep(model, Layers.MapUnit);
        AddOutlines(model);
        SetRenderStyle(RenderStyle == OBJ_RENDER_STYLE.HIGHLIGHTED ? RenderStyle : OBJ_RENDER_STYLE.NORMAL, forceUpdate: true);
        SetHideModel(IsHideModel());
        SetRenderSortingOrder(m_data.GetSortingOrder());
    }

    /// <summary>The soil gives way, and what stands on it sways.</summary>
    public void Shake()
    {
        if (!current_child_obj.Exists()) return;
        Tweens.Kill(current_child_obj, complete: true);
        current_child_obj.PunchScale(SHAKE, SHAKES, vibrato: 2);
    }

    void ReturnCrop()
    {
        if (crops_obj.Exists()) ObjectPoolManager.Instance.ReturnObject(_standing, _standing, crops_obj);
        (crops_obj, _standing) = (null, "");
    }

    void _ResetCropModel()
    {
        ReturnCrop();
        (crops_node_trans, current_crops_model_name, _shown) = (null, "", default);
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
        ReturnCrop(); // before the model in which it hangs goes
        base.Clear();
        _ResetCropModel();
    }
}
