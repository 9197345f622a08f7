namespace Town;

// A garden plant in hand: from bed to bed, out of the storage, or back into it.
public partial class MapCameraController
{
    const int REACH = 16; // how far, in cells squared, a bed attracts the plant
    const int MOMENT = 100; // milliseconds
    static readonly Vector2i BedSize = new(4, 4);

    SelectObjGridRenderer? temp_plant_grid;
    BaseGameObject? temp_plant_node;
    string cur_editing_plant = "", cur_editing_plant_seedId = "";
    BaseGameObjectData? new_field;
    BuildPlantCultivationGameObject? cur_field;
    readonly PooledPiece _inHand = new();

    /// <summary>The bed from which a plant was taken.</summary>
    public BuildPlantCultivationGameObject? CurEditingField
    {
        get => cur_field.OrNull();
        set
        {
            if (value == cur_field) return;
            if (CurEditingField is { } before)
            {
                PutDown(before, isLast: value is null);
                if (input_status == MapInputStatus.MovingPlant) before.OnEditEnd(true);
            }
            else
            {
                cur_editing_plant = "";
                cur_editing_plant_seedId = "";
                new_field = null;
            }
            cur_field = value;
            MapManager.Instance.UpdateAllVisibleObjectNow();
        }
    }

    void DropPlant()
    {
        _ResetTempPlantModel();
        temp_plant_node.OrNull()?.Node.Destroy();
        temp_plant_node = null;
        temp_plant_grid = null;
        CurEditingField = null;
        cur_editing_plant = "";
        cur_editing_plant_seedId = "";
        new_field = null;
    }

    /// <summary>The node that carries a plant while it is moved. It is created when it is first needed.</summary>
    public BaseGameObject TempPlantNode
    {
        get
        {
            if (temp_plant_node.OrNull() is not { } node)
            {
                temp_plant_node = node = new Node("temp_plant_node", Map.MapRoot).Add<BaseGameObject>();
                temp_plant_grid = new Node("SelectObjGridRenderer", node.Node).Add<SelectObjGridRenderer>();
                temp_plant_grid.Init();
            }
            if (node.m_data is null && Map.FindCultivationData() is [{ m_data: var bed }, ..])
                node.m_data = new() { type = bed.type, resource_id = bed.resource_id };
            return node;
        }
    }

    // ---- it is taken into the hand

    /// <summary>Takes a plant out of its bed.</summary>
    public void EditGardenPlant(BaseGameObjectData build_data, string plant_gId, string resName)
    {
        if (InputStatus == MapInputStatus.Editing) CreateOrMoveBuilding(); // what was moved before stays there
        InputStatus = MapInputStatus.MovingPlant;
        cur_click_down_obj = TempPlantNode;
        CurEditingField = build_data.mBaseGameObject as BuildPlantCultivationGameObject;
        cur_editing_plant = plant_gId;
        new_field = build_data;
        cur_editing_plant_seedId = moduleGarden.GetPlantData(plant_gId)?.seedId ?? "";
        SetPlantLogicPosition(build_data.logic_pos);
        SetTempPlantModel(resName);
    }

    /// <summary>Takes a plant out of the storage. Returns false if no bed is free.</summary>
    public bool UseGardenPlant(string plant_gId, string resName, bool isFirst)
    {
        bool hasBed = CreateGardenPlant(resName, isFirst);
        if (hasBed)
        {
            cur_editing_plant = plant_gId;
            cur_editing_plant_seedId = "";
        }
        return hasBed;
    }

    /// <summary>Holds a new plant over the free bed that is nearest to the last one. Returns false if no bed is free.</summary>
    /// <param name="isFirst">Whether the camera goes there in any case; otherwise it only does if the bed is out of sight.</param>
    public bool CreateGardenPlant(string resName, bool isFirst)
    {
        var near = new_field is { mBaseGameObject: not null } last
            ? last.logic_pos
            : MapManager.GetLogicPosByScreenPos(new Vector2(Screen.Width, Screen.Height) / 2);
        CurEditingField = null;
        if (Map.GetNearestObj(Map.FindEmptyCultivationData(), near, int.MaxValue) is not { } bed) return false;
        InputStatus = MapInputStatus.MovingPlant;
        cur_click_down_obj = TempPlantNode;
        SetPlantLogicPosition(bed.logic_pos);
        new_field = bed;
        if (isFirst || !IsInSight(bed)) MoveToTarget(bed, ZoomType.Stay);
        SetTempPlantModel(resName);
        return true;
    }

    bool IsInSight(BaseGameObjectData data)
    {
        var place = MapManager.Logic2WorldPos(data.logic_pos);
        return main_camera.View.Contains(place.X, place.Y);
    }

    public void SetCurrentField(BaseGameObjectData field) => new_field = field;

    /// <summary>Whether the plant in hand is over a bed that would take it.</summary>
    public bool HasBed() => new_field is { mBaseGameObject: not null };

    // ---- it follows the finger

    /// <summary>Whether a point is on the plant in hand, or on the ground below it.</summary>
    bool IsOnPlant(Vector2 position) => temp_plant_node.OrNull() is { } plant
        && (MapManager.IsUnder(plant, new(position, 0)) || IsOnGroundOf(plant, BedSize, position));

    /// <summary>Moves the plant in hand. Free beds attract it; elsewhere it can't be put down.</summary>
    public void MoveTempPlantToClickPos(Vector2i new_pos)
    {
        objSize = new(MapManager.Logic2WorldSize(BedSize.x, BedSize.y) / MoveSpeed, 0);
        var place = KeepOnScreen(main_camera.ToScreen(new(MapManager.Logic2WorldPos(new_pos + pivot_offset), 0)).xy());
        MoveCameraXYByCurEditingObj(new(place, 0));
        var cell = MapManager.GetLogicPosByScreenPos(place);
        new_field = Map.GetNearestObj(Map.FindEmptyCultivationData(), cell, REACH);
        SetPlantLogicPosition(new_field?.logic_pos ?? cell);
        ShowFit(new_field is not null);
    }

    public void SetPlantLogicPosition(Vector2i logic_pos) => TempPlantNode.Node.Position = new(MapManager.Logic2WorldPos(logic_pos), 0);

    /// <summary>Moves the view until the bar doesn't cover the plant in hand any more.</summary>
    void BringPlantIntoView()
    {
        if (GUIManager.Instance.GetLayoutData(LayoutType.ConsoleView)?.LayoutIntance is not ConsoleView { isShow: true } view) return;
        var half = Vector2.Abs(MapManager.Logic2WorldSize(BedSize.x, BedSize.y)) / MoveSpeed / 2;
        var middle = main_camera.ToScreen(TempPlantNode.Node.Position + new Vector3(MapManager.Logic2WorldPos(BedSize) / 2, 0)).xy();
        float hidden = HiddenBy(view.btn_cancel.Parent!, middle, half);
        if (hidden > 0) TweenCameraPos(main_camera.Node.Position - new Vector3(0, hidden * MoveSpeed.Y, 0), null, ZoomType.Stay);
    }

    void ShowFit(bool fits)
    {
        foreach (var sprite in _inHand.Piece?.All<SpriteRenderer>(inactiveToo: true) ?? [])
            sprite.Material?.SetColor("_GlowColor", fits ? new(0, 1, 0) : new(1, 0, 0));
        temp_plant_grid!.SetSimpleDisplay(Vector2i.zero, BedSize, blocked: !fits);
        temp_plant_grid.Node.SetActive(true);
    }

    public void SetTempPlantModel(string crops_model_name)
    {
        if (_inHand.Name != crops_model_name) _ResetTempPlantModel();
        _inHand.Show(crops_model_name, () => temp_plant_node.OrNull()?.Node, Light);
        ShowFit(true);
    }

    void Light(Node model)
    {
        var bed = Map.FindCultivationData().Find(static bed => bed.m_data.IsFinished);
        model.LocalPosition = bed?.Node.GetBelow<PlantCropsNode>(inactiveToo: true) is { } mount
            ? mount.Node.Position - bed.Node.Position
            : Vector3.Zero;
        var glowing = MaterialManager.Instance.model_highlight.Copy();
        foreach (var sprite in model.All<SpriteRenderer>(inactiveToo: true))
        {
            sprite.SortingLayer = DrawingOrder.CLOUDS;
            sprite.Order = DrawingOrder.OVER_EVERYTHING;
            sprite.Material = glowing;
            if (sprite.Get<Shape>() is null) sprite.Node.Add<Shape>();
        }
        ShowFit(true);
    }

    public void _ResetTempPlantModel()
    {
        temp_plant_grid.OrNull()?.Node.SetActive(false);
        foreach (var sprite in _inHand.Piece?.All<SpriteRenderer>(inactiveToo: true) ?? [])
        {
            sprite.SortingLayer = 0;
            sprite.Material = MaterialManager.Instance.model_normal;
        }
        _inHand.Hide();
    }

    // ---- it is put down. Whatever fails, the plant stays where the server has it

    /// <summary>Whether the player did something else before the server answered. What they hold by now stays in their hand.</summary>
    bool HasGoneOn => InputStatus != MapInputStatus.Normal;

    public async Task RequestMovePlant(bool fromStorage)
    {
        _ResetTempPlantModel();
        var from = CurEditingField;
        var target = new_field;
        string gId = cur_editing_plant;
        var plant = moduleGarden.GetPlantData(gId);
        if (plant is null || target?.mBaseGameObject is not BuildPlantCultivationGameObject bed || bed == from)
        {
            CancelMovePlant();
            return;
        }
        InputStatus = MapInputStatus.Normal; // lets go of the old bed
        if (from is not null) from.plant_data = null;
        bed.plant_data = plant;
        if (!await moduleGarden.PutPlant(gId, moduleMap.curMapId, $"{target.id}", 0))
        {
            bed.OrNull()?.SetData(); // as the server has it
            from.OrNull()?.SetData();
            if (!HasGoneOn) CancelMovePlant();
            return;
        }
        bed.ShowPlanting();
        if (fromStorage) ShowExperience(bed, plant.exp).Forget();
        if (HasGoneOn) return;
        from.OrNull()?.OnEditEnd(false);
        new_field = target;
        string next = fromStorage && !GUIManager.Instance.IsMapCovered ? moduleGarden.GetNextPlantFromSameType(gId) : "";
        if (next != "" && Map.FindEmptyCultivationData().Count > 0)
            moduleGarden.UsePlantFromStorage(next, moduleGarden.GetPlantResName(next), isFirst: false);
        else CancelMovePlant();
    }

    /// <summary>Lets the experience from a plant fly to the garden's level.</summary>
    internal static async Task ShowExperience(BaseGameObject bed, int exp)
    {
        await Delay(MOMENT);
        if (!bed.Exists() || GUIManager.Instance.ugui_cache_root is not { } root
                || root.FindDeep(UIItemAnimationManager.GARDEN_EXP) is not { } level)
            return;
        UIItemAnimationManager.Instance.PlayCloverAnim(GUIManager.Instance.MapWorldPos2UIWorldPos(bed.GetCenterWorldPos()), level.Position,
            new BagItemData(ModuleGarden.GardenExpItemId.ToInt()).icon, exp, fromUI: true, prefix: "+");
    }

    public async Task RequestUseSeed(string seedId, string parentPlantId)
    {
        _ResetTempPlantModel();
        var target = new_field;
        CurEditingField?.OnEditEnd(false);
        InputStatus = MapInputStatus.Normal;
        bool isSown = target is not null && await moduleGarden.UseSeed(moduleMap.curMapId, $"{target.id}", seedId, parentPlantId);
        if (isSown) (target!.mBaseGameObject as BuildPlantCultivationGameObject)?.ShowPlanting();
        if (HasGoneOn) return;
        if (!isSown || GUIManager.Instance.IsMapCovered)
        {
            CancelMovePlant();
            return;
        }
        new_field = target;
        if (moduleGarden.GetSeedData($"{seedId}-{parentPlantId}") is { stack: > 0 } left && Map.FindEmptyCultivationData().Count > 0)
            moduleGarden.UseSeedFromStorage(left.seedId, left.parentTplId, isFirst: false);
        else CancelMovePlant();
    }

    /// <summary>Puts it back into the storage. Grown plants of the same kind follow one after the other.</summary>
    public async Task RequestPackUpPlant()
    {
        var from = CurEditingField;
        string gId = cur_editing_plant;
        string seed = cur_editing_plant_seedId;
        var plant = moduleGarden.GetPlantData(gId);
        var cell = MapManager.World2LogicPos(TempPlantNode.Node.Position);
        var start = MiddleOnCanvas(TempPlantNode);
        _ResetTempPlantModel();
        // Nobody knows yet what it would be in the storage.
        if (plant is null || (!plant.IsGrown && seed != "" && moduleGarden.IsRandomSeed(plant)))
        {
            CancelMovePlant();
            return;
        }
        InputStatus = MapInputStatus.Normal;
        if (from is not null) from.plant_data = null;
        await Delay(MOMENT);
        int shown = plant.IsGrown ? -plant.plantId.ToInt() : -seed.ToInt();
        if (shown != 0) UIItemAnimationManager.Instance.PlayClaimItemAnim(new BagItemData(shown), start);
        bool isStored = await moduleGarden.PackUpPlant(gId);
        if (!isStored) from.OrNull()?.SetData();
        if (HasGoneOn) return;
        if (!isStored)
        {
            CancelMovePlant();
            return;
        }
        from.OrNull()?.OnEditEnd(false);
        var next = plant.IsGrown && !GUIManager.Instance.IsMapCovered
            ? Map.GetNearestObj(Map.FindCultivationDataWithPlant(plant.plantId), cell, int.MaxValue)
            : null;
        if (next?.mBaseGameObject is not BuildPlantCultivationGameObject bed)
        {
            CancelMovePlant();
            return;
        }
        if (!IsInSight(next)) MoveToTarget(next, ZoomType.Stay);
        bed.isFirst = false;
        bed.OnEdit();
    }

    public void CancelMovePlant()
    {
        CurEditingField?.OnEditEnd(true);
        InputStatus = MapInputStatus.Normal;
        new_field = null;
        _ResetTempPlantModel();
    }
}
