namespace Town;

/// <summary>
/// Gesture recognition, which turns touches into the gestures of the map: down, up with a fling, hold, drag, pinch. Touches that belong
/// to a window never reach the map.
/// </summary>
public sealed class InputManager
{
    public enum TouchType { Down, Up, Hold, Move, Scroll }

    const float DRAG_FROM = 5, SLOW_DRAG_FROM = 12, ZOOM_PER_PIXEL = 0.02f, PIXELS_PER_NOTCH = 50;
    const int NOTCH_FRAMES = 6;

    /// <summary>Whether two fingers came down. The one that remains is ignored until it is lifted, too.</summary>
    bool multiple_touch;
    bool is_move;

    /// <summary>Whether the finger came down on a label of the map, or where something has just gone: then a tap means that, and a drag the
    /// map behind it.</summary>
    bool _isOnLabel;

    /// <summary>Whether the finger came down on the bar with yes and no: then sliding off a button doesn't drag the object along.</summary>
    bool _isOnBar;
    Vector2 _pressedAt, _lastMovement;

    /// <summary>How far the wheel was turned that hasn't reached the map yet: each notch is spread over several frames.</summary>
    float _notchesLeft;
    int _notchFramesLeft;

    public static InputManager Instance { get; } = new();

    /// <summary>Whether a feature has taken the place of the map: its windows take every touch.</summary>
    public static bool IsMapAway { get; set; }

    /// <summary>Where the first finger is, or the middle of the screen.</summary>
    public static Vector2 CurTouchPosition => Input.Touches is [var first, ..] ? first.Position : CanvasScalerEx.screenSize / 2;

    /// <summary>When a finger was last down, in game seconds.</summary>
    public double LastTouch { get; private set; }

    /// <summary>When the mouse last moved, in game seconds.</summary>
    public double LastMove { get; private set; }

    /// <summary>Whether the player has neither touched anything nor moved the mouse for this many seconds.</summary>
    public bool HasRested(float seconds) => Clock.Time >= Math.Max(LastTouch, LastMove) + seconds;

    Vector2 _mouse;

    double _townAnswersFrom;

    /// <summary>Makes the town ignore taps for a moment, because a window has closed by itself: late taps were meant for it.</summary>
    public void IgnoreTownTaps()
    {
        const float SURPRISE = 0.5f;
        _townAnswersFrom = Clock.Time + SURPRISE;
    }

    public void Tick(float delta_time)
    {
        if (Input.Touches.Count > 0) LastTouch = Clock.Time;
        if (Input.Position != _mouse)
        {
            _mouse = Input.Position;
            LastMove = Clock.Time;
        }
        // The menu closes while a building is picked up: that neither stops nor ends the drag.
        if (GUIManager.Instance.IsMapBusy && MapCameraController.instance.OrNull() is not { IsDragging: true, IsCarrying: false })
        {
            if (Input.Touches is [{ Phase: TouchPhase.Began }, ..]) MapCameraController.instance.OrNull()?.IgnoreTouch();
            if (Input.Touches is [{ Phase: TouchPhase.Ended, Position: var place }]) QuickTaps.Continue(place);
            return;
        }
        switch (Input.Touches)
        {
            case []:
                multiple_touch = false;
                // The finger was lifted while the shop was still closing, or together with one that zoomed.
                if (MapCameraController.instance.OrNull() is { IsDragging: true })
                    EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_TOUCH_UP, Input.Position, Vector2.Zero);
                break;
            case [var touch] when !multiple_touch:
                HandleTouch(touch, delta_time);
                break;
            case [var a, var b]:
                multiple_touch = true;
                float before = Vector2.Distance(a.Position - a.Movement, b.Position - b.Movement);
                HandleScrollChanged((a.Position + b.Position) / 2, (Vector2.Distance(a.Position, b.Position) - before) * ZOOM_PER_PIXEL);
                break;
        }
        TurnWheel();
        if (Input.Tools) csGMLayout.ToggleActive();
        // What lies over the game, such as an advert, closes alone.
        if (Input.Escape && PlatformManager.Outside.Ask("back", []) is not true && !VideoAdPlayer.GoBack())
            EventManager.Instance.PostEvent(EventConfig.EVENT_ESCAPE);
    }

    void TurnWheel()
    {
        if (Input.Wheel != 0)
        {
            _notchesLeft += Input.Wheel;
            _notchFramesLeft = NOTCH_FRAMES;
        }
        if (_notchFramesLeft == 0) return;
        float now = _notchesLeft / _notchFramesLeft--;
        _notchesLeft -= now;
        HandleScrollChanged(Input.Position, now * PIXELS_PER_NOTCH * ZOOM_PER_PIXEL);
    }

    void HandleTouch(Touch touch, float delta_time)
    {
        // A mouse button is released without a movement, so the fling gets the speed of the last one.
        if (touch.Phase != TouchPhase.Ended || touch.Movement != Vector2.Zero) _lastMovement = touch.Movement;
        switch (touch.Phase)
        {
            case TouchPhase.Began: HandleTouchBegan(touch.Position); break;
            case TouchPhase.Moved: HandleTouchMove(touch.Position, touch.Movement); break;
            case TouchPhase.Stationary: HandleTouchHold(touch.Position); break;
            case TouchPhase.Ended: HandleTouchEnded(touch.Position, delta_time > 0 ? _lastMovement / delta_time : Vector2.Zero); break;
            case TouchPhase.Cancelled when IsDragging: HandleTouchEnded(touch.Position, Vector2.Zero); break;
            case TouchPhase.Cancelled: // no tap
                MapCameraController.instance.OrNull()?.IgnoreTouch();
                GUIManager.Instance.HUDController?.HideResHoldInfo();
                break;
        }
    }

    public void HandleTouchBegan(Vector2 position)
    {
        MapCameraController.instance.OrNull()?.PointedAt = GuideArrow.TargetAt(position);
        bool isOnWindow = IsInputHandledByUI(position, TouchType.Down),
            isIgnored = !isOnWindow && (Clock.Time < _townAnswersFrom || QuickTaps.IsIgnoredByTown(position)
                || (GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView)?.LayoutIntance is MainMenuView menu
                && menu.IsComingTo(position)));
        if (!isIgnored && !StoryDataManager.Instance.IsCurrentStoryPlaying() && moduleMap?.CheckOrderBoardGuideArrow() != true)
            GuideArrow.Hide();
        (is_move, _isOnLabel, _pressedAt) = (false, isIgnored || IsLabel(position), position); // the last drag may have ended over a window
        var hit = PointerEvents.Hit(position);
        if (hit is not null) Log.Info($"touch on {hit.Path}");
        _isOnBar = hit?.GetAbove<csConsoleLayout>() is not null;
        if (isOnWindow)
        {
            MapCameraController.instance.OrNull()?.IgnoreTouch();
            StoryDataManager.Instance.TouchElsewhere(); // a line of talk waits for a touch anywhere, even on one of the many bubbles
        }
        else if (isIgnored) MapCameraController.instance.OrNull()?.IgnoreTouch();
        else EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_TOUCH_DOWN, position);
    }

    public void HandleTouchMove(Vector2 position, Vector2 movement)
    {
        if (_isOnBar || (!IsDragging && !_isOnLabel && IsInputHandledByUI(position, TouchType.Move))) return;
        bool isNew = !is_move;
        is_move |= movement.Length() >= DRAG_FROM || Vector2.Distance(position, _pressedAt) >= SLOW_DRAG_FROM;
        if (_isOnLabel && !is_move) return;
        if (_isOnLabel && isNew) EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_TOUCH_DOWN, _pressedAt);
        HoldOrMove(position, movement);
    }

    public void HandleTouchHold(Vector2 position)
    {
        if (IsDragging || !IsInputHandledByUI(position, TouchType.Hold)) HoldOrMove(position, Vector2.Zero);
    }

    public void HandleTouchEnded(Vector2 position, Vector2 end_speed)
    {
        bool isDrop = is_move;
        is_move = false;
        if (!isDrop) QuickTaps.Remember(position);
        if (IsDragging || (isDrop && _isOnLabel) || !IsInputHandledByUI(position, TouchType.Up))
            EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_TOUCH_UP, position, end_speed);
        // An object dropped on a bubble must not stop a lesson.
        else if (isDrop && StoryDataManager.Instance.IsCurrentStoryPlaying()) MapCameraController.instance.OrNull()?.MakeFit();
    }

    /// <summary>Where the last zoom took place: that point of the map stays under the pointer.</summary>
    public Vector2 ZoomedAt { get; private set; }

    public void HandleScrollChanged(Vector2 position, float value)
    {
        ZoomedAt = position;
        if (!IsInputHandledByUI(position, TouchType.Scroll) && !StoryDataManager.Instance.IsViewHeld)
            EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_SCROLL_CHANGED, value);
    }

    static bool IsDragging => MapCameraController.instance.OrNull() is { IsDragging: true } or { IsDraggingView: true };

    void HoldOrMove(Vector2 position, Vector2 movement)
    {
        if (is_move) EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_MOVE, position, movement);
        else EventManager.Instance.PostEvent(EventConfig.EVENT_SCENE_HOLD, position);
    }

    /// <summary>Whether a touch belongs to the windows.</summary>
    public bool IsInputHandledByUI(Vector2 touch_position, TouchType type)
    {
        var hits = PointerEvents.HitAll(touch_position);
        // Labels in front of an object must not keep a lesson's taps from it.
        if (StoryDataManager.Instance.IsMapTargetAwaited && GUIManager.Instance.HUDController is { } labels
                && hits.TrueForAll(hit => hit.IsBelow(labels.Node) && EventListener.CheckStoryDeter(hit)))
            return false;
        if (moduleOtherUser?.Viewing == true)
            return hits.Exists(IsOfWindow) || IsMapAway;
        if (type != TouchType.Up || hits.Count == 0) return hits.Count > 0 || IsMapAway;
        if (!Input.IsBlocked && SpriteOfWindow(touch_position) is { } sprite) ClickSprite(sprite, hits[0]);
        return true;
    }

    static bool IsLabel(Vector2 position) =>
        GUIManager.Instance.HUDController is { } labels && !IsMapAway && !StoryDataManager.Instance.IsCurrentStoryPlaying()
        && PointerEvents.HitAll(position) is { Count: > 0 } hits && hits.TrueForAll(hit => hit.IsBelow(labels.Node));

    static bool IsOfWindow(Node hit) =>
        (GUIManager.Instance.ugui_cache_root is { } root && hit.IsBelow(root))
        || (GUIManager.Instance.m_3d_canvas is { } canvas && hit.IsBelow(canvas));

    /// <summary>A sprite with an outline that stands inside a window and takes clicks of its own.</summary>
    static Node? SpriteOfWindow(Vector2 touch_position) => GUIManager.Instance.m_ui_camera.Exists()
        ? Shapes.At(GUIManager.Instance.m_ui_camera.ToGround(touch_position).xy(), Layers.Mask("UI")).FirstOrDefault()?.Node
        : null;

    /// <summary>If a story waits for the sprite or for the picture in front of it, the click ends its step. An element in front that takes
    /// clicks does that itself, as not all of them count.</summary>
    static void ClickSprite(Node sprite, Node front)
    {
        var story = StoryDataManager.Instance;
        bool playing = story.IsCurrentStoryPlaying(), isAwaited = !EventListener.CheckStoryDeter(sprite)
            || (front.Get<EventListener>() is null && !EventListener.CheckStoryDeter(front));
        if (playing && (!isAwaited || story.is_button_dragging_trigger)) return;
        EventManager.Instance.PostEvent(EventConfig.EVENT_CLICKED_SPRITE_ON_UI, sprite, front);
        if (!playing) return;
        story.current_button_name = "";
        story.CheckEndTrigger(false);
    }
}
