namespace Town;

/// <summary>What touches on the map do.</summary>
public enum MapInputStatus { Normal, Editing, Creating, Bomb, MovingPlant }

/// <summary>Where a camera move ends: at the closest view, at the widest, or as it was.</summary>
public enum ZoomType { In, Out, Stay }

/// <summary>The map's camera, and what a finger on the map means: moving the view, placing something, or a tap.</summary>
public sealed partial class MapCameraController : Component
{
    public Camera main_camera, bg_camera;

    MapInputStatus input_status;
    BaseGameObject? cur_editing_obj;
    int defaultMapCameraCulling, defaultMapBgCameraCulling;
    Vector2 resolution;

    /// <summary>The one of the current scene.</summary>
    public static MapCameraController instance { get; private set; }

    public MapInputStatus InputStatus
    {
        get => input_status;
        set
        {
            if (value == MapInputStatus.Normal)
            {
                CurEditingObj = null;
                CurEditingField = null;
            }
            else if (TakeWholeBuilding()) KeepOffset(InputManager.CurTouchPosition);
            GUIManager.Instance.HUDController?.Node.SetActive(value == MapInputStatus.Normal && !MapManager.Instance.IsSimpleShowModel()
                && !SmokeMask.HidesLabels);
            input_status = value;
        }
    }

    /// <summary>The object that is being placed or moved. Letting go of one that was moved commits the move.</summary>
    public BaseGameObject? CurEditingObj
    {
        get => cur_editing_obj.OrNull();
        set
        {
            if (value == cur_editing_obj) return;
            if (CurEditingObj is { } before)
            {
                if (input_status == MapInputStatus.Editing) RequestMoveBuilding().Forget(); // may turn it back at once
                PutDown(before, isLast: value is null);
            }
            cur_editing_obj = value;
            MapManager.Instance.UpdateAllVisibleObjectNow();
            value?.SetRenderStyle(OBJ_RENDER_STYLE.HIGHLIGHTED);
            value?.SetBlockGridVisible(show: true, isShowAni: !isCreate);
        }
    }

    static void PutDown(BaseGameObject held, bool isLast)
    {
        held.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL);
        held.SetRenderSortingOrder(held.m_data.GetSortingOrder());
        if (isLast) held.SetBlockGridVisible(show: false, isShowAni: false);
    }

    protected override void OnCreated() => instance = this;

    protected override void OnStarted()
    {
        defaultMapCameraCulling = main_camera.Mask;
        defaultMapBgCameraCulling = bg_camera.Mask;
        ZDistance = Preferences.GetFloat(ZOOM_KEY, min_z_distance);
        Listen();
    }

    protected override void Update()
    {
        // What was in hand has gone by itself, such as a pot whose last bowl was taken. While it is being stored there is no bar.
        if (input_status == MapInputStatus.Editing && CurEditingObj is null && csConsoleLayout.Instance is { Node.Active: true })
            EndPlacing();
        if (resolution == new Vector2(Screen.Width, Screen.Height) || moduleMap?.hasEntered != true) return;
        resolution = new(Screen.Width, Screen.Height);
        RefreshZDistance();
        MoveCameraXY(0, 0);
    }

    /// <summary>Puts down whatever is in hand, because another player is signing in.</summary>
    public void Clear()
    {
        DropPlant();
        InputStatus = MapInputStatus.Normal;
        SetMapCameraDisplay(true);
    }
}
