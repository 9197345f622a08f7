namespace Town;

/// <summary>What touches on the map do.</summary>
public enum MapInputStatus { Normal, Editing, Creating, Bomb, MovingPlant }

/// <summary>Where a camera move ends: at the closest view, at the widest, or as it was.</summary>
public enum ZoomType { In, Out, Stay }

/// <summary>The map's camera, and what a finger on the map means: moving the view, placing something, or a tap.</summary>
public sealed partial class MapCameraController : Component
{
    public Camera main_camera, bg_camera;

    BaseGameObject? cur_click_down_obj;
    MapInputStatus input_status;
    bool is_prize_create;
    string prize_id = "";
    BaseGameObject? cur_editing_obj, last_editing_obj;

    /// <summary>From the cell under the finger to the cell of the pressed object.</summary>
    Vector2i pivot_offset;

    // Tools that are dragged over the map: windows set and clear these.
    public bool is_planting, is_harvesting, is_stone;
    public int current_plant_id, current_plant_map_obj_id, current_stone_map_obj_id;
    public string current_stone_id = "";

    /// <summary>Half the visible height in world units.</summary>
    float z_distance;
    public int max_z_distance = 25, min_z_distance = 15, default_max_z_distance = 25, default_min_z_distance = 15;

    // Moves: seconds to the share of the way. The glide and the shaking: share of the time to strength.
    public Curve xy_curve, z_curve, free_curve, shake_curve_x, shake_curve_y;
    public float camera_free_time = 0.5f;

    Vector3 objSize;
    int defaultMapCameraCulling, defaultMapBgCameraCulling;

    /// <summary>Something is flying into the bag; what is edited next shows its grid at once.</summary>
    public bool isPackUp;

    float last_down_time;
    bool isSceneDown, is_moving, is_holding;

    /// <summary>The zoom to go back to.</summary>
    float z_set_pos;

    /// <summary>The present placement began with a new object.</summary>
    bool isCreate;

    SelectObjGridRenderer? temp_plant_grid;
    BaseGameObject? temp_plant_node;
    string cur_editing_plant = "", cur_editing_plant_seedId = "", current_crops_model_name = "";
    BaseGameObjectData? new_field;
    BuildPlantCultivationGameObject? cur_field;
    Node? temp_plant;

    /// <summary>What was placed last: the next one of a series goes on from it.</summary>
    BaseGameObjectData? next_obj_data;
    Vector2 resolution;

    /// <summary>The one of the present scene.</summary>
    public static MapCameraController instance { get; private set; }

    public MapInputStatus InputStatus
    {
        get => input_status;
        set
        {
            if (value == MapInputStatus.Normal) (CurEditingObj, CurEditingField) = (null, null);
            else if (TakeWholeBuilding()) KeepOffset(InputManager.CurTouchPosition);
            GUIManager.Instance.HUDController?.Node.SetActive(value == MapInputStatus.Normal && !MapManager.Instance.IsSimpleShowModel());
            input_status = value;
        }
    }

    /// <summary>What is placed or moved. To let go of something that was moved commits the move.</summary>
    public BaseGameObject? CurEditingObj
    {
        get => cur_editing_obj.OrNull();
        set
        {
            if (value == cur_editing_obj) return;
            if (CurEditingObj is { } before)
            {
                PutDown(before, isLast: value is null);
                if (input_status == MapInputStatus.Editing) RequestMoveBuilding().Forget();
            }
            cur_editing_obj = value;
            MapManager.Instance.UpdateAllVisibleObjectNow();
            value?.SetRenderStyle(OBJ_RENDER_STYLE.HIGHLIGHTED);
            value?.SetBlockGridVisible(true, isShowAni: !isCreate);
        }
    }

    static void PutDown(BaseGameObject held, bool isLast)
    {
        held.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL);
        held.SetRenderSortingOrder(held.m_data.GetSortingOrder());
        if (isLast) held.SetBlockGridVisible(false, false);
    }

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
            else (cur_editing_plant, cur_editing_plant_seedId, new_field) = ("", "", null);
            cur_field = value;
            MapManager.Instance.UpdateAllVisibleObjectNow();
        }
    }

    public bool IsPrizeCreate { get => is_prize_create; set => is_prize_create = value; }

    public string PrizeID => prize_id;

    protected override void OnCreated() => instance = this;

    protected override void OnStarted()
    {
        (defaultMapCameraCulling, defaultMapBgCameraCulling) = (main_camera.Mask, bg_camera.Mask);
        ZDistance = Preferences.GetFloat(ZOOM_KEY, min_z_distance);
        Listen();
    }

    protected override void Update()
    {
        if (resolution == new Vector2(Screen.Width, Screen.Height) || ZOZire.moduleMap?.hasEntered != true) return;
        resolution = new(Screen.Width, Screen.Height);
        RefreshZDistance();
        MoveCameraXY(0, 0);
    }

    /// <summary>Another player sits down: nothing is in hand any more.</summary>
    public void Clear()
    {
        _ResetTempPlantModel();
        temp_plant_node.OrNull()?.Node.Destroy();
        (temp_plant_node, temp_plant_grid) = (null, null);
        CurEditingField = null;
        (cur_editing_plant, cur_editing_plant_seedId, new_field) = ("", "", null);
        InputStatus = MapInputStatus.Normal;
        SetMapCameraDisplay(true);
    }
}
