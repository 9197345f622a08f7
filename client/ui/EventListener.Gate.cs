using System.Collections;

namespace Town;

public sealed partial class EventListener : IClick, IPress, IRelease, IEnter, IExit, IMayDrag, IBeginDrag, IDrag, IEndDrag, IDrop
{
    static StoryDataManager Story => StoryDataManager.Instance;

    public static bool CheckIsStory() => Story.IsCurrentStoryPlaying();

    /// <summary>Whether a running story keeps taps from this node because it points elsewhere.</summary>
    public static bool CheckStoryDeter(Node obj) => !IsCalled(obj, Story.current_button_name) && !IsReadyToTake(obj);

    /// <summary>What a lamp asks for may wait at a workshop, and thanks in the list of tasks:
    /// both can be taken while something on the map is awaited. The music can be turned off, too.</summary>
    static bool IsReadyToTake(Node obj) =>
        Story.IsMapTargetAwaited
        && (obj.GetAbove<BuildingItemHud>() is not null || Belongs(obj, nameof(MainMenuBase.btn_setting))
            || TaskDataManager.Instance.IsDoneTask() && Belongs(obj, nameof(MainMenuView.btn_task)));

    static bool Belongs(Node obj, string button) => Scene.Find(button) is { } found && (obj == found || obj.IsBelow(found));

    public static bool IsHeldBack(Node obj) => CheckIsStory() && CheckStoryDeter(obj);

    /// <summary>The same for the node over which a story waits for the finger to pass.</summary>
    public static bool CheckStorySlip(Node obj) => !IsCalled(obj, Story.current_slip_obj_name);

    /// <summary>Prices all bear one name: while something shall be cleared each of them answers,
    /// and the map knows which is meant.</summary>
    static bool IsCalled(Node obj, string name) => name != "" && (Scene.Find(name) == obj || Story.mine_trigger_id > 0 && obj.Name == name);

    /// <summary>Whether a story, if there is one, waits for this node; then its step ends.</summary>
    bool PassesStory()
    {
        if (!CheckIsStory()) return true;
        if (CheckStoryDeter(Node)) return false;
        if (Story.is_button_dragging_trigger || Story.IsMapTargetAwaited) return true;
        Story.current_button_name = "";
        Story.CheckEndTrigger(false);
        return true;
    }

    /// <summary>A question that was raised above everything can be answered during a story, too.</summary>
    static bool IsInRaisedBox(PointerEvent it) =>
        GUIManager.Instance.GetLayoutData(LayoutType.ConfirmView)?.LayoutIntance is ConfirmView { isTop: true } box
        && it.Pressed is { } pressed && (pressed == box.Node || pressed.IsBelow(box.Node));

    /// <summary>A window has just jumped under the finger. Whoever goes on tapping hasn't seen it yet.</summary>
    bool IsTooEarly()
    {
        if (Node.GetAbove<LayoutBase>() is not { } window || Clock.Time >= window.AnswersFrom) return false;
        window.TappedTooEarly();
        return true;
    }

    /// <summary>Who has no pep left is offered some in the middle of a lesson:
    /// windows that have opened while something on the map is awaited answer.</summary>
    bool IsInLesson =>
        Node.GetAbove<StoryTester>() is not null
        || Story.IsMapTargetAwaited && Node.GetAbove<LayoutBase>() is { } window && !GUIManager.AllMainMenuViews.Contains(window.type);

    /// <summary>Good news may open in the very moment of a tap on the main menu.
    /// It counts as soon as they are there, unless they lie over the button.</summary>
    IEnumerator ClickAfterNews(Vector2 at)
    {
        const float PATIENCE = 3;
        for (float waited = 0; GUIManager.Instance.IsBusy && waited < PATIENCE; waited += Clock.Delta) yield return null;
        if (!GUIManager.Instance.IsBusy && PointerEvents.Handler<IClick>(PointerEvents.Hit(at)) == Node)
            OnClick(new() { Position = at, Pressed = Node });
    }

    bool IsOfMenu => Node.GetAbove<LayoutBase>() is { } window && GUIManager.AllMainMenuViews.Contains(window.type);

    public void OnClick(PointerEvent it)
    {
        if (_wasHeld)
        {
            _wasHeld = false;
            return;
        }
        if (GUIManager.Instance.IsBusy && !answersWhileBusy && IsOfMenu)
        {
            _late?.Stop();
            _late = StartRoutine(ClickAfterNews(it.Position));
            return;
        }
        bool isStray = _isStray;
        _isStray = false; // what only looks like a button takes the next press, not the click
        if (Input.IsHeld || IsTooEarly() || isStray || GUIManager.Instance.IsBusy && !answersWhileBusy || is_drag
                || IsResting || !IsInRaisedBox(it) && !IsInLesson && !PassesStory() || onClick is null)
            return;
        _clickableFrom = Clock.Time + clickCDTime;
        QuickTaps.Answered(Node, it.Position);
        bool hasSounded = Node.Get<Button>() is { Sound: not "" };
        int heard = SoundManager.Instance.EffectsPlayed;
        onClick(Node);
        // No tap is left without an answer.
        if (!hasSounded && SoundManager.Instance.EffectsPlayed == heard) SoundManager.Instance.PlayEffect("choose");
    }

    /// <summary>The back key clicks without a press: whatever the last one came to, this one counts.</summary>
    public void ClickByKey()
    {
        _isStray = false;
        OnClick(new() { Pressed = Node });
    }

    public void OnPress(PointerEvent it)
    {
        _isStray = QuickTaps.IsSecond(Node, it.Position) || QuickTaps.IsSpared(it.Position) || IsHeldBack(Node) && !IsInRaisedBox(it) && !IsInLesson;
        _wasHeld = false;
        if (Input.IsHeld || _isStray) return;
        _isPressed = true;
        EventManager.Instance.PostEvent(EventConfig.EVENT_UI_DOWN, it);
        onPress?.Invoke(Node, true);
        if (onLongPress is not null && IsRunning) _hold = StartRoutine(HoldLong());
    }

    /// <summary>Whoever was told of a press also hears of its end, even if something has begun to spin meanwhile.</summary>
    public void OnRelease(PointerEvent it)
    {
        if (Input.IsHeld && !_isPressed) return;
        _isPressed = false;
        onPress?.Invoke(Node, false);
        _hold?.Stop();
        onLongPress?.Invoke(Node, false);
    }

    public void OnEnter(PointerEvent it)
    {
        if (Input.IsHeld) return;
        if (CheckIsStory())
        {
            if (CheckStorySlip(Node)) return;
            if (!Story.is_obj_slip_trigger && Input.Touches.Count > 0)
            {
                Story.current_slip_obj_name = "";
                Story.CheckEndTrigger(false);
            }
        }
        onEnter?.Invoke(Node);
    }

    public void OnExit(PointerEvent it) => onExit?.Invoke(Node);

    // ---- a button inside a list still scrolls the list

    public void OnMayDrag(PointerEvent it) => PointerEvents.Send<IMayDrag>(Node.Parent, above => above.OnMayDrag(it));

    public void OnBeginDrag(PointerEvent it)
    {
        is_drag = true;
        onBeginDrag?.Invoke(Node);
        OnRelease(it);
        (Get<Button>() as IRelease)?.OnRelease(it); // it pops up again while the list around it moves
        PointerEvents.Send<IBeginDrag>(Node.Parent, above => above.OnBeginDrag(it));
    }

    public void OnDrag(PointerEvent it)
    {
        if (onDrag is null) PointerEvents.Send<IDrag>(Node.Parent, above => above.OnDrag(it));
        else onDrag(Node, it.Movement);
    }

    public void OnEndDrag(PointerEvent it)
    {
        onEndDrag?.Invoke(Node);
        is_drag = false;
        PointerEvents.Send<IEndDrag>(Node.Parent, above => above.OnEndDrag(it));
    }

    public void OnDrop(PointerEvent it) => PointerEvents.Send<IDrop>(Node.Parent, above => above.OnDrop(it));
}
