namespace Town;

// What the finger does, as the input layer posts it on the event bus.
public partial class MapCameraController
{
    const float HOLD_AFTER = 0.3f;
    BaseGameObject? cur_click_down_obj;

    /// <summary>From the cell under the finger to the cell of the pressed object.</summary>
    Vector2i pivot_offset;

    /// <summary>From the finger to the pressed object, in the world: what is dragged stays where it was gripped.</summary>
    Vector2 _grip;

    /// <summary>What the guide's finger pointed at where the player has just touched the map.</summary>
    public BaseGameObject? PointedAt { get => field.OrNull(); set; }

    double last_down_time;
    bool isSceneDown, is_moving, is_holding;

    /// <summary>Whether the finger has just taken a building out of the shop and still holds it.
    /// It goes where it is let go, even if the shop is still closing there.</summary>
    public bool IsCarrying { get; set; }

    void Listen()
    {
        var bus = EventManager.Instance;
        bus.RegisterEvent(EventConfig.EVENT_SCENE_TOUCH_DOWN, OnMouseSceneDown);
        bus.RegisterEvent(EventConfig.EVENT_SCENE_MOVE, OnMouseSceneMove);
        bus.RegisterEvent(EventConfig.EVENT_SCENE_HOLD, OnMouseSceneHold);
        bus.RegisterEvent(EventConfig.EVENT_SCENE_TOUCH_UP, OnMouseSceneUp);
        bus.RegisterEvent(EventConfig.EVENT_SCENE_SCROLL_CHANGED, OnScrollChanged);
        bus.RegisterEvent(EventConfig.EVENT_UI_DOWN, OnMouseUIDown);
    }

    /// <summary>Whether the pressed object is the one in the player's hand: drags then move it, not the view.</summary>
    bool IsHoldingEdited => cur_click_down_obj.OrNull() is { } pressed && (pressed == CurEditingObj || pressed == temp_plant_node);

    /// <summary>Whether the finger is dragging something over the map, or has picked it up and not let go yet:
    /// nothing that lies there may get in its way.</summary>
    public bool IsDragging =>
        IsCarrying || (isSceneDown && (is_moving || is_holding) && input_status != MapInputStatus.Normal && IsHoldingEdited);

    /// <summary>Whether the finger is dragging the view, and no window has opened over it.</summary>
    public bool IsDraggingView => isSceneDown && is_moving && !GUIManager.Instance.IsWindowOpen;

    void OnMouseSceneDown(object?[] all_params)
    {
        var position = (Vector2)all_params[0]!;
        // The last touch may have ended where nobody heard of it.
        isSceneDown = true;
        is_moving = is_holding = false;
        last_down_time = Clock.RealSeconds;
        cur_click_down_obj = null;
        _wasInside = false;
        if (moduleOtherUser.Viewing) return;

        cur_click_down_obj = MapManager.Instance.GetObjectByScreenPos(new(position, 0));
        if (input_status is MapInputStatus.Creating or MapInputStatus.Bomb or MapInputStatus.Editing && !TakeHeld(position))
            TakeWholeBuilding();
        else if (input_status == MapInputStatus.MovingPlant && IsOnPlant(position)) cur_click_down_obj = temp_plant_node;
        if (cur_click_down_obj is null) ShowClickEffect(new(position, 0));
        else KeepOffset(position);
        if (moduleUser.auth is not { debugLog: true }) return;
        var cell = MapManager.GetLogicPosByScreenPos(position);
        Log.Info($"coordinate x: {cell.x}, y: {cell.y}, is in fog: "
            + (FogManager.Instance.IsFog(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK) ? "true" : "false"));
    }

    bool TakeHeld(Vector2 position)
    {
        if (CurEditingObj is not { } held || !IsOnGroundOf(held, held.GetSize(), position)) return false;
        cur_click_down_obj = held;
        return true;
    }

    /// <summary>Whether a point is on the coloured ground below what is in hand.
    /// All of it belongs to that, up to its rim, whatever else lies there.</summary>
    bool IsOnGroundOf(BaseGameObject held, Vector2i size, Vector2 position)
    {
        const float RIM = 0.5f;
        Vector2 place = main_camera.ToGround(position).xy() - held.Node.Position.xy();
        var cell = place.X * MapManager.x_w_dir + place.Y * MapManager.y_w_dir;
        return cell == Vector2.Clamp(cell, new(-RIM), size.vector2 + new Vector2(RIM));
    }

    /// <summary>Lets a press on a part of a building drag the whole building.</summary>
    bool TakeWholeBuilding()
    {
        if (cur_click_down_obj is not BuildGameObject { m_data.isPartition: true } part) return false;
        cur_click_down_obj = part.GetMainBuildObj();
        return true;
    }

    void KeepOffset(Vector2 position)
    {
        if (cur_click_down_obj is not { } pressed) return;
        pivot_offset = MapManager.World2LogicPos(pressed.Node.Position) - MapManager.GetLogicPosByScreenPos(position);
        _grip = (pressed.Node.Position - main_camera.ToGround(position)).xy();
    }

    void OnMouseSceneMove(object?[] all_params)
    {
        var position = (Vector2)all_params[0]!;
        var movement = (Vector2)all_params[1]!;
        if (!isSceneDown) // something is dragged out of a window onto the map
        {
            if (input_status is MapInputStatus.Creating or MapInputStatus.Bomb && CurEditingObj is { } created) Carry(created, position);
            return;
        }
        bool movesHeld = input_status != MapInputStatus.Normal && IsHoldingEdited;
        if (StoryDataManager.Instance.IsViewHeld && !movesHeld) return;
        is_moving = true;
        if (movesHeld)
        {
            if (CurEditingObj is { } edited) DragTo(edited, main_camera.ToGround(position).xy() + _grip, isGripped: true);
            if (input_status == MapInputStatus.MovingPlant && cur_click_down_obj == temp_plant_node)
                MoveTempPlantToClickPos(MapManager.GetLogicPosByScreenPos(position));
            return;
        }
        var way = movement * MoveSpeed;
        MoveCameraXY(-way.X, -way.Y);
    }

    /// <summary>Moves a thing so that its middle is where the finger is.</summary>
    void Carry(BaseGameObject thing, Vector2 position) =>
        DragTo(thing, main_camera.ToGround(position).xy() - MapManager.Logic2WorldPos(thing.GetSize()) / 2);

    /// <summary>Moves what is being placed. It never leaves the screen: at the edge the map moves along.</summary>
    /// <param name="isGripped">Whether the finger holds it where it lay. If that was half off the screen, it comes in with the finger.</param>
    void DragTo(BaseGameObject thing, Vector2 place, bool isGripped = false)
    {
        GetObjSize();
        var wanted = main_camera.ToScreen(new(place, 0)).xy();
        var position = KeepOnScreen(wanted);
        if (isGripped)
        {
            var now = main_camera.ToScreen(thing.Node.Position).xy();
            position = Vector2.Clamp(wanted, Vector2.Min(position, now), Vector2.Max(position, now));
        }
        MoveCameraXYByCurEditingObj(new(position, 0));
        thing.PreviewLogicPos(NearestCell(main_camera.ToGround(position).xy()));
    }

    /// <summary>The cell whose point is nearest, not the one in which the place lies.</summary>
    static Vector2i NearestCell(Vector2 place)
    {
        const float HALF = 0.4f; // World2LogicPos adds another tenth
        return MapManager.World2LogicPos(place + MapManager.Logic2WorldPos(HALF, HALF));
    }

    Vector2 KeepOnScreen(Vector2 position)
    {
        float width = MathF.Abs(objSize.X), height = MathF.Abs(objSize.Y) / 2;
        return new(Math.Clamp(position.X, 0, MathF.Max(0, Screen.Width - width)),
            Math.Clamp(position.Y, height, MathF.Max(height, Screen.Height - height)));
    }

    void OnMouseSceneHold(object?[] all_params)
    {
        if (moduleOtherUser.Viewing || !isSceneDown || is_holding || StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        // One frame can take longer than a click: a hold lasts at least two.
        if (Clock.RealSeconds - last_down_time <= MathF.Max(HOLD_AFTER, 1.5f * Clock.RealDelta)) return;
        // This is only a slow tap: people and chests can't be picked up, and the guide's finger asks for a tap. For anything else, its
        // OnHold decides.
        if (cur_click_down_obj is ActorGameObject or ChestGameObject || PointedAt is not null) return;
        is_holding = true;
        if (input_status != MapInputStatus.Normal && IsHoldingEdited) return; // a hold doesn't mean what lies behind it
        if (moduleBuildingAppearance.isPreview) return; // nothing is picked up before the player has decided about the look
        if (MapManager.Instance.GetObjectByScreenPos(new((Vector2)all_params[0]!, 0)) is { } held && held != CurEditingObj) held.OnHold();
    }

    void OnMouseSceneUp(object?[] all_params)
    {
        var position = (Vector2)all_params[0]!;
        var speed = (Vector2)all_params[1]!;
        bool isPutDown = IsCarrying || (isSceneDown && (is_moving || is_holding) && IsHoldingEdited);
        if (IsCarrying && input_status == MapInputStatus.Creating && CurEditingObj is { } carried) Carry(carried, position);
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) MakeFit();
        IsCarrying = false;
        // The bar takes the presses where it lies: what stays below it couldn't be picked up again.
        if (isPutDown && CurEditingObj is { } held) BringIntoView(held, isChosen: true);
        if (isPutDown && input_status == MapInputStatus.MovingPlant) BringPlantIntoView();
        if (!isSceneDown) return;

        if (is_moving)
        {
            if (input_status == MapInputStatus.Normal || !IsHoldingEdited) StartRoutine(CameraFreeMove(new(speed, 0)));
        }
        else if (!is_holding && !(CurEditingObj is not null && IsHoldingEdited))
        {
            var tapped = PointedAt ?? (cur_click_down_obj.OrNull() as ActorGameObject) // the person may have walked on meanwhile
                ?? MapManager.Instance.GetObjectByScreenPos(new(position, 0));
            MapManager.Instance.OnClickScene(tapped, MapManager.GetLogicPosByScreenPos(position), show_nearby: true, ignore_story: false);
        }
        is_moving = is_holding = false;
        GUIManager.Instance.HUDController?.HideResHoldInfo();
    }

    void OnScrollChanged(object?[] all_params)
    {
        var pointer = InputManager.Instance.ZoomedAt;
        var before = main_camera.ToGround(pointer);
        SetCameraZPosition((float)all_params[0]!);
        var moved = before - main_camera.ToGround(pointer);
        MoveCameraXY(moved.X, moved.Y);
    }

    void OnMouseUIDown(object?[] all_params) => IgnoreTouch();

    /// <summary>The current touch began on a window: it neither moves the map nor taps it.</summary>
    public void IgnoreTouch() => isSceneDown = false;

    /// <summary>Plays the little effect with which the ground answers a finger.</summary>
    public void ShowClickEffect(Vector3 screenPos)
    {
        var map = MapManager.Instance;
        if (map.MapRoot is not { } root) return;
        var place = main_camera.ToGround(screenPos.xy()).xy();
        var cell = MapManager.World2LogicPos(place);
        string effect = map.IsPosInGrid(cell) && FogManager.Instance.IsFog(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK)
            ? "20032"
            : map.GetMapBgObjByScreenPos(screenPos) switch
            {
                TileShape => "20033",
                not null => "20032",
                _ => "20031"
            };
        moduleView.PlayParticleEffect(effect, root, place, DrawingOrder.EFFECTS);
    }

    /// <summary>Shows or hides the map. While it is hidden it costs next to nothing.</summary>
    public void SetMapCameraDisplay(bool isShow)
    {
        (main_camera.Mask, bg_camera.Mask) = isShow ? (defaultMapCameraCulling, defaultMapBgCameraCulling) : (0, 0);
        MapManager.Instance.EnableUpdatePerSecond(isShow);
        if (isShow) LightMask.instance?.CheckActive();
        else LightMask.instance?.Node.SetActive(false);
    }
}
