using System.Collections;

namespace Town;

/// <summary>A cutscene: enters the steps of a story one after another, from the first to the last.</summary>
public sealed partial class StoryTriggerManager : ListeningComponent
{
    const float AIRSHIP_DELAY = 1;
    static readonly Vector2i Nowhere = new(-1, -1);

    /// <summary>For authors.</summary>
    public bool isEditPos;

    /// <summary>Whether the player's own zoom comes back at the end.</summary>
    public bool revertCameraZPos = true;

    /// <summary>Milliseconds before the first step.</summary>
    public int start_delay;

    [NonSerialized] public List<StoryTrigger> triggers = [];
    [NonSerialized] public bool is_talking_trigger;
    [NonSerialized] public int current_trigger_index;

    /// <summary>The cell around which the story was written, and the one around which it is told now.</summary>
    public Vector2i key_pos = Nowhere;
    [NonSerialized] public Vector2i reference_pos = Nowhere;

    readonly List<int> _talkNpcList = [];
    (int Who, Vector2 Offset)? _followed;
    BaseGameObject? _cameraFollowObj;
    bool _isCancel, _isOver;
    float _zoomBefore;

    /// <summary>Counts the steps entered, so that whatever belongs to an older one is ignored.</summary>
    int _entry;

    /// <summary>Seconds for which a new step gives no hints. Players who tap through a talk often tap once too often.</summary>
    const float TOO_OFTEN = 1;

    double _hintsFrom;

    static StoryDataManager Stories => StoryDataManager.Instance;

    /// <summary>How far the authored cells are shifted.</summary>
    public Vector2i key_offset => IsCell(reference_pos) && IsCell(key_pos) ? reference_pos - key_pos : Vector2i.zero;

    static bool IsCell(Vector2i cell) => cell.x != -1 && cell.y != -1;

    /// <summary>Whether the last step is over.</summary>
    public bool IsOver => _isOver;

    public void SetReferencePos(Vector2i pos) => reference_pos = pos;

    public void SetStoryCancelStatus(bool isCancel) => _isCancel = isCancel;

    public bool GetStoryCancelStatus() => _isCancel;

    public bool IsTalking() => is_talking_trigger;

    public void SetTalking(bool talks) => is_talking_trigger = talks;

    /// <summary>The steps of the current talk so far, the last one first. It may have begun with a walk, before the first word.</summary>
    public IEnumerable<StoryTrigger> TalkSoFar =>
        triggers.Take(current_trigger_index).Reverse().TakeWhile(static step => step.IsTalkTrigger());

    /// <summary>Whether nobody has said a word yet, or the last line is longer ago than a breath, as after a walk.</summary>
    public bool IsSilent => Clock.Time > _saidAt + BREATH;

    const float BREATH = 0.5f;

    double _saidAt;

    // ---- its life

    /// <summary>Listens to touches for all steps. If each had a listener, one removed during a touch would keep it from the next.</summary>
    protected override void OnEnabled() => Listen(EventConfig.EVENT_SCENE_TOUCH_DOWN, Touch);

    protected override void OnDisabled()
    {
        StopListening();
        EndCameraFollow();
        _StopAllActorTalk();
    }

    public void StartPlayStory()
    {
        Stories.is_story_playing = true;
        EndCameraFollow();
        _talkNpcList.Clear();
        _isOver = false;
        _zoomBefore = MapCameraController.instance.OrNull()?.ZDistance ?? 0;
        ResetTriggerList();
        _saidAt = double.NegativeInfinity;
        Rewind();
        PlayStory();
    }

    public void PlayStory() => StartRoutine(Begin());

    IEnumerator Begin()
    {
        if (start_delay > 0) yield return Wait.Seconds(start_delay / 1000f);
        CheckNextTrigger();
    }

    void Rewind()
    {
        current_trigger_index = 0;
        is_talking_trigger = false;
        foreach (var step in triggers) step.ResetStatus();
    }

    /// <summary>Called when the current step has ended. The next one begins a frame later.</summary>
    public void GoOn()
    {
        if (Node.Active) StartRoutine(Next(_entry));
    }

    IEnumerator Next(int entry)
    {
        yield return null;
        if (entry == _entry) CheckNextTrigger();
    }

    public void CheckNextTrigger()
    {
        if (_isOver) return;
        if (GetCurrentTrigger() is { } done && done.IsTriggerEnd())
        {
            if (done is BubbleTrigger or NPCTalkTrigger) _saidAt = Clock.Time;
            if (done.save_end_trigger) Stories.SetStoryFinish(QMConfig.STORY_STATUS_FINISH);
            current_trigger_index++;
            Stories.AwaitNothing();
        }
        bool goesOn = !Stories.skip_all_story && !_isCancel;
        if (goesOn && current_trigger_index > 0 && current_trigger_index == triggers.Count && triggers[^1].NeedRepeat()) Rewind();
        _entry++;
        if (goesOn && GetCurrentTrigger() is { } next) Enter(next);
        else End();
    }

    /// <summary>Enters a step. One that fails is skipped, as it would never end.</summary>
    void Enter(StoryTrigger step)
    {
        if (Input.Touches.Count > 0) MapCameraController.instance.OrNull()?.IgnoreTouch(); // it has ended the step before
        _hintsFrom = Clock.Time + TOO_OFTEN;
        try { step.EnterTrigger(this); }
        catch (Exception failure)
        {
            Log.Error($"step {step.Node.Name} of a story", failure);
            if (!step.IsTriggerEnd()) step.OnEndTrigger();
        }
    }

    void End()
    {
        _isOver = true;
        TimerManager.Instance.DelayCallFunc(static _ => BringBackAirship(), AIRSHIP_DELAY);
        _StopAllActorTalk();
        float chosen = Preferences.GetFloat(MapCameraController.ZOOM_KEY, _zoomBefore); // the player may have changed it in a lesson
        if (revertCameraZPos && MapCameraController.instance.OrNull() is { } camera && camera.ZDistance != chosen)
            CoroutineManager.instance.SafeStartCoroutine(camera.CameraMoveZCoroutine(chosen, null));
        Stories.OnEndCurrentTrigger();
    }

    /// <summary>Shows the balloon again, which stories hide.</summary>
    static void BringBackAirship()
    {
        if (Stories.GetCurrentStoryConfig() is not null || !MapManager.Instance.Exists()
                || MapManager.Instance.GetAirShipBomb() is not { } airship)
            return;
        if (airship.isWaiting) airship.Appear(airship.GetLogicPosition());
        airship.isWaiting = false;
        airship.FadeIn();
    }

    public StoryTrigger? GetCurrentTrigger() =>
        current_trigger_index >= 0 && current_trigger_index < triggers.Count ? triggers[current_trigger_index] : null;

    /// <summary>The steps as they stand in the tree, a parent before its children.</summary>
    public void ResetTriggerList()
    {
        triggers.Clear();
        triggers.AddRange(Node.All<StoryTrigger>());
    }

    // ---- what the player does

    /// <summary>Called when the player touches a place where nothing else answers.</summary>
    public void Touch()
    {
        if (GetCurrentTrigger() is not { } step || step.IsTriggerEnd()) return;
        if (Clock.Time >= _hintsFrom && step.HintFor(InputManager.CurTouchPosition) is { } hint)
            StartRoutine(ShowHint(hint, InputManager.CurTouchPosition));
        step.OnTouch();
    }

    /// <summary>Shows a hint when the touch ends, unless it becomes a drag, with which the player only looks around.</summary>
    static IEnumerator ShowHint(string hint, Vector2 from)
    {
        const float TAP = 12;
        while (Input.Touches is [var touch, ..])
        {
            if (Vector2.Distance(touch.Position, from) > TAP) yield break;
            yield return null;
        }
        StoryFinger.Hop();
        moduleView.ShowStaticTips(hint, HUDController.NEWS);
    }

    public void OnTriggerDragStart() => GetCurrentTrigger()?.OnTriggerDragStart();

    public void OnTriggerDragEnd() => GetCurrentTrigger()?.OnTriggerDragEnd();

    // ---- the camera stays with somebody

    public void StartCameraFollow(int id, float offset_x, float offset_y) =>
        (_followed, _cameraFollowObj) = ((id, new(offset_x, offset_y)), null);

    public void EndCameraFollow() => (_followed, _cameraFollowObj) = (null, null);

    protected override void LateUpdate()
    {
        if (_followed is not { } followed) return;
        if (!_cameraFollowObj.Exists()) _cameraFollowObj = MapManager.Instance.GetActorObjectData(followed.Who)?.mBaseGameObject;
        if (!_cameraFollowObj.Exists()) return; // that person may not be there yet
        var place = _cameraFollowObj.Node.Position.xy() + followed.Offset;
        MapCameraController.instance.SetCameraXYPosition(place.X, place.Y);
    }

    // ---- people who have talked stand as they did before

    public void AddTalkActorList(int resource_id)
    {
        if (!_talkNpcList.Contains(resource_id)) _talkNpcList.Add(resource_id);
    }

    void _StopAllActorTalk()
    {
        foreach (int who in _talkNpcList)
            if (MapManager.Instance.Exists())
                (MapManager.Instance.GetActorObjectData(who)?.mBaseGameObject.OrNull() as ActorGameObject)?.StopNpcTalk();
        _talkNpcList.Clear();
    }
}
