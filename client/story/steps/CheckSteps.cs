using System.Collections;

namespace Town;

/// <summary>A step that checks in every frame whether the story may go on.</summary>
public abstract class CheckStep : StoryTrigger
{
    /// <summary>Seconds after which there is no use in waiting any longer. The player can do nothing meanwhile.</summary>
    public const float LONGEST = 60;

    bool _needCheck;
    double _startTime;

    /// <summary>Seconds since it began.</summary>
    protected double Waited => TimeManager.time - _startTime;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        _needCheck = true;
        _startTime = TimeManager.time;
    }

    protected abstract bool MayGoOn();

    protected override void Update()
    {
        if (_needCheck && MayGoOn()) OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        _needCheck = false;
        base.OnEndTrigger();
    }

    protected override void OnDisabled() => _needCheck = false;
}

/// <summary>Waits until the player has enough of something.</summary>
public sealed class ResourceCheckTrigger : CheckStep
{
    public int resource_id, count;

    protected override bool MayGoOn() =>
        count < 1 || resource_id < 1 || Waited >= LONGEST || BagDataManager.Instance.GetItemCountById(resource_id) >= count;
}

/// <summary>Waits for a while until something stands on the map.</summary>
public sealed class CheckBuildingExistTrigger : CheckStep
{
    public int resource_id = -1;
    public float _timeout = 10;

    protected override bool MayGoOn() =>
        resource_id == -1 || Waited >= _timeout || MapManager.Instance.GetObjectDataByResourceID(resource_id) is not null;
}

/// <summary>Waits for a while until nothing holds the fog over a cell any more, and opens it.</summary>
public sealed class CheckFogUnlockTrigger : CheckStep
{
    public int x, y;
    public float _timeout = 10;

    protected override bool MayGoOn()
    {
        if (Waited >= _timeout) return true;
        if (!FogManager.Instance.IsGridEmpty(x / Fog.BLOCK, y / Fog.BLOCK)) return false;
        var found = new MapManager.TriggerParams();
        FogManager.Instance.CheckUnlockFog(null, found, x, y);
        if (found.fog_changed) moduleMap.SetFogData(moduleMap.curMapId, ModuleMap.FogText, found);
        return true;
    }
}

/// <summary>Waits for the end of a round of the slot machine.</summary>
public sealed class SlotEventTrigger : StoryTrigger
{
    public enum EventType { SPIN_FINISH, ATTACK_FINISH, STEAL_FINISH }

    public EventType type;

    string _heard = "";

    public string GetEventName() => Enum.IsDefined(type) ? $"EVENT_STORY_{type}" : "";

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        _heard = GetEventName();
        if (_heard == "")
        {
            OnEndTrigger();
            return;
        }
        moduleSlot.RegistListener(_heard, _OnReceiveEvent);
        StartRoutine(Watch());
    }

    /// <summary>Ends the step once input hasn't been held back for a moment: then no round is under way.</summary>
    IEnumerator Watch()
    {
        const float STILL = 1.2f;
        for (float idle = 0, all = 0; idle < STILL && all < CheckStep.LONGEST && _heard != ""; all += Clock.Delta)
        {
            idle = Input.IsBlocked ? 0 : idle + Clock.Delta;
            yield return null;
        }
        OnEndTrigger();
    }

    void _OnReceiveEvent(string eventName, params object?[] args) => OnEndTrigger();

    public override void OnEndTrigger()
    {
        StopListening();
        base.OnEndTrigger();
    }

    void StopListening()
    {
        if (_heard != "") moduleSlot.RemoveListener(_heard, _OnReceiveEvent);
        _heard = "";
    }

    protected override void OnDisabled() => StopListening();
}
