using System.Collections;

namespace Town;

public sealed partial class EventListener : IClick, IPress, IRelease, IEnter, IExit, IMayDrag, IBeginDrag, IDrag, IEndDrag, IDrop
{
    const string STORY = "the running story doesn't ask for it";

    static StoryDataManager Stories => StoryDataManager.Instance;

    public static bool CheckIsStory() => Stories.IsCurrentStoryPlaying();

    /// <summary>Whether a running story keeps taps from this node because it points elsewhere.</summary>
    public static bool CheckStoryDeter(Node obj) => !IsCalled(obj, Stories.current_button_name) && !IsReadyToTake(obj);

    /// <summary>Whether this can be tapped although the story waits for something on the map:
    /// goods ready at a workshop, the settings, and the list of tasks while a reward waits in it.</summary>
    static bool IsReadyToTake(Node obj) =>
        Stories.IsMapTargetAwaited
        && (obj.GetAbove<BuildingItemHud>() is not null || Belongs(obj, nameof(MainMenuBase.btn_setting))
            || (TaskDataManager.Instance.IsDoneTask() && Belongs(obj, nameof(MainMenuView.btn_task))));

    static bool Belongs(Node obj, string button) => Scene.Find(button) is { } found && (obj == found || obj.IsBelow(found));

    public static bool IsHeldBack(Node obj) => CheckIsStory() && CheckStoryDeter(obj);

    /// <summary>Whether this isn't the node over which a running story waits for the finger to pass.</summary>
    public static bool CheckStorySlip(Node obj) => !IsCalled(obj, Stories.current_slip_obj_name);

    /// <summary>Whether this is the node that a story waits for. All price labels share one name,
    /// so while something is to be cleared each of them counts, and the map finds out which one is meant.</summary>
    static bool IsCalled(Node obj, string name) =>
        name != "" && (Scene.Find(name) == obj || (Stories.mine_trigger_id > 0 && obj.Name == name));

    /// <summary>Whether a running story, if any, lets this tap through. If the story was waiting for it, its step ends.</summary>
    bool PassesStory()
    {
        if (!CheckIsStory()) return true;
        if (CheckStoryDeter(Node)) return false;
        if (Stories.is_button_dragging_trigger || Stories.IsMapTargetAwaited) return true;
        Stories.current_button_name = "";
        Stories.CheckEndTrigger(false);
        return true;
    }

    /// <summary>Whether the press is in a question that was raised above everything: it can be answered during a story, too.</summary>
    static bool IsInRaisedBox(PointerEvent it) =>
        GUIManager.Instance.GetLayoutData(LayoutType.ConfirmView)?.LayoutIntance is ConfirmView { isTop: true } box
        && it.Pressed is { } pressed && (pressed == box.Node || pressed.IsBelow(box.Node));

    /// <summary>Whether the window has only just appeared under the finger, so that the player can't have seen it yet.</summary>
    bool IsTooEarly()
    {
        if (Node.GetAbove<LayoutBase>() is not { } window || Clock.Time >= window.AnswersFrom) return false;
        window.TappedTooEarly();
        return true;
    }

    /// <summary>Whether the window of this node can be used although a story waits for something on the map.
    /// Windows may open meanwhile, such as the offer of more stamina.</summary>
    bool IsInLesson =>
        Stories.IsMapTargetAwaited && Node.GetAbove<LayoutBase>() is { } window && !GUIManager.AllMainMenuViews.Contains(window.type);

    /// <summary>Repeats a tap on the main menu that came while a window was opening, unless that window now covers the button.</summary>
    IEnumerator ClickAfterNews(Vector2 at)
    {
        const float PATIENCE = 3;
        for (float waited = 0; GUIManager.Instance.IsBusy && waited < PATIENCE; waited += Clock.Delta) yield return null;
        if (!GUIManager.Instance.IsBusy && PointerEvents.Handler<IClick>(PointerEvents.Hit(at)) == Node)
            OnClick(new() { Position = at, Pressed = Node });
    }

    double ShownFrom => Node.GetAbove<LayoutBase>() is { IsStaticDepth: false } window ? window.AnswersFrom : 0;

    bool IsOfMenu => Node.GetAbove<LayoutBase>() is { } window && GUIManager.AllMainMenuViews.Contains(window.type);

    /// <summary>Decides whether a tap counts: returns why it doesn't, or null. A step of a story that was waiting for it ends.</summary>
    string? Reject(PointerEvent it)
    {
        if (_wasHeld)
        {
            _wasHeld = false;
            return "it was a long press";
        }
        if (GUIManager.Instance.IsBusy && !answersWhileBusy && IsOfMenu)
        {
            _late?.Stop();
            _late = StartRoutine(ClickAfterNews(it.Position));
            return "it is repeated once no window is opening or closing";
        }
        string? stray = _stray ?? (ShownFrom > _shownFrom ? "the window has changed since the press" : null);
        // The next click may come without a press, which a child that only looks like a button has taken.
        _stray = null;
        _shownFrom = double.PositiveInfinity;
        bool isNewPrice = QuickTaps.IsNewPrice(it.Position);
        if (isNewPrice) QuickTaps.MissedPrice(it.Position);
        if (Input.IsBlocked) return "input is blocked";
        if (IsTooEarly()) return "the window has only just appeared";
        if (stray is not null) return stray;
        if (is_drag) return "it was a drag";
        if (IsResting) return "it comes too soon after the last one";
        if (GUIManager.Instance.IsBusy && !answersWhileBusy) return "a window is opening or closing";
        if (isNewPrice)
        {
            Node.Pulse();
            return "the price has only just come or changed";
        }
        return IsInRaisedBox(it) || IsInLesson || PassesStory() ? null : STORY;
    }

    void LogIgnored(string reason) => Log.Info($"tap on {Node.Path} ignored: {reason}");

    public void OnClick(PointerEvent it)
    {
        if (Reject(it) is { } reason)
        {
            LogIgnored(reason);
            return;
        }
        if (onClick is null) return; // it may do something when it is pressed or dragged
        _clickableFrom = Clock.Time + clickCDTime;
        QuickTaps.Answered(Node, it.Position);
        bool hasSounded = Node.Get<Button>() is { Sound: not "" };
        int heard = SoundManager.Instance.EffectsPlayed;
        onClick(Node);
        // Every tap makes a sound.
        if (!hasSounded && SoundManager.Instance.EffectsPlayed == heard) SoundManager.Instance.PlayEffect("choose");
    }

    /// <summary>Clicks for the back key. There was no press before, so it doesn't matter whether the last one counted.</summary>
    public void ClickByKey()
    {
        _stray = null;
        _shownFrom = double.PositiveInfinity;
        OnClick(new() { Pressed = Node });
    }

    public void OnPress(PointerEvent it)
    {
        _stray = QuickTaps.IsSecond(Node, it.Position) ? "it is the second half of a double tap"
            : QuickTaps.IsIgnored(it.Position) ? "it was probably meant for what was there before"
            : IsHeldBack(Node) && !IsInRaisedBox(it) && !IsInLesson ? STORY
            : null;
        _wasHeld = false;
        _shownFrom = ShownFrom;
        if (Input.IsBlocked || _stray is not null) return;
        _isPressed = true;
        EventManager.Instance.PostEvent(EventConfig.EVENT_UI_DOWN, it);
        onPress?.Invoke(Node, true);
        if (onLongPress is not null && IsRunning) _hold = StartRoutine(HoldLong());
    }

    /// <summary>Reports the end of every press that was reported, even if input is held back by now.</summary>
    public void OnRelease(PointerEvent it)
    {
        if (Input.IsBlocked && !_isPressed) return;
        _isPressed = false;
        onPress?.Invoke(Node, false);
        _hold?.Stop();
        onLongPress?.Invoke(Node, false);
    }

    public void OnEnter(PointerEvent it)
    {
        if (Input.IsBlocked) return;
        if (CheckIsStory())
        {
            if (CheckStorySlip(Node)) return;
            if (!Stories.is_obj_slip_trigger && Input.Touches.Count > 0)
            {
                Stories.current_slip_obj_name = "";
                Stories.CheckEndTrigger(false);
            }
        }
        onEnter?.Invoke(Node);
    }

    public void OnExit(PointerEvent it) => onExit?.Invoke(Node);

    // ---- a button inside a list still scrolls the list

    /// <summary>A drag moves this, the list around it or, from a label, the map.</summary>
    bool IDrag.IsMovable => onDrag is not null || onBeginDrag is not null || onEndDrag is not null
        || (GUIManager.Instance.HUDController is { } labels && Node.IsBelow(labels.Node)) || PointerEvents.IsMovable(Node.Parent);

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
