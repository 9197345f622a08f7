/*
 * Four story steps that change what is seen on or over the map: one fades an object out, one shows
 * a pooled object for some seconds, one opens a window and one brings back the full models.
 * Control enters at OnEnterTrigger and leaves with OnEndTrigger, which the last two call in the
 * same pass and the timed ones from a routine when their time is up. ShowObjectTrigger also has to
 * give its object back, so its end and OnDisabled both go through TakeAway.
 */
using System.Collections;

namespace Town;

/// <summary>Fades something out for good.</summary>
public sealed class ResourceFadeoutTrigger : StoryTrigger
{
    public int resource_id;
    public float duration = 1;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (MapManager.Instance.GetObjectDataByResourceID(resource_id) is { mBaseGameObject: { } live }) StartRoutine(_Fadeout(live));
        else
        {
            Log.Error($"找不到要渐隐的资源对象：resource_id={resource_id}");
            OnEndTrigger();
        }
    }

    IEnumerator _Fadeout(BaseGameObject live)
    {
        // Read before the fade, since the object may be gone once that is done.
        string itemId = $"{live.GetID()}";
        yield return live.FadeoutDestroyCo(duration);
        // Sent only when the fade has run through; a routine stopped earlier sends no request.
        moduleNet.Send(new ReqDeleteMapItem(moduleMap.curMapId, itemId));
        OnEndTrigger();
    }
}

/// <summary>Shows something over the map for a while.</summary>
public sealed class ShowObjectTrigger : StoryTrigger
{
    /// <summary>The name of a bundle, and of the one thing in it.</summary>
    public string ObjectName = "";
    public int Logic_Pos_X, Logic_Pos_Y;
    public float Start_Delay;

    /// <summary>Seconds.</summary>
    public int Duration;

    Node? _curObj;
    /// <summary>
    /// False once the step has ended or been disabled. The load callback checks it, as an object
    /// that arrives later must go straight back to the pool.
    /// </summary>
    bool _isWanted;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        _isWanted = true;
        if (ObjectName == "" || Duration < 1) OnEndTrigger();
        else _LoadObject();
    }

    void _LoadObject()
    {
        ReturnGameObject();
        ObjectPoolManager.Instance.GetObject(ObjectName, ObjectName, made =>
        {
            if (made is null) OnEndTrigger();
            else if (!_isWanted) ObjectPoolManager.Instance.ReturnObject(ObjectName, ObjectName, made);
            else
            {
                _curObj = made;
                made.SetParent(null, keepPlace: false);
                Layers.SetDeep(made, Layers.MapUnit);
                made.LocalAngles = Vector3.Zero;
                made.LocalScale = Vector3.One;
                made.Position = new(MapManager.Logic2WorldPos(Logic_Pos_X, Logic_Pos_Y), 0);
                foreach (var renderer in made.All<Renderer>(inactiveToo: true)) renderer.Order = DrawingOrder.OVER_EVERYTHING;
                made.SetActive(false);
                StopAllRoutines();
                StartRoutine(ShowObject(made));
            }
        });
    }

    /// <summary>
    /// Start_Delay comes on top of Duration: with 0.5 and 3, the object appears after 0.5 seconds
    /// and the step ends after 3.5.
    /// </summary>
    IEnumerator ShowObject(Node made)
    {
        if (Start_Delay > 0) yield return Wait.Seconds(Start_Delay);
        made.SetActive(true);
        yield return Wait.Seconds(Duration);
        OnEndTrigger();
    }

    public void ReturnGameObject()
    {
        // With _curObj cleared below, a second call returns nothing, so the object doesn't enter
        // the pool twice when OnDisabled follows OnEndTrigger.
        if (_curObj.Exists()) ObjectPoolManager.Instance.ReturnObject(ObjectName, ObjectName, _curObj);
        _curObj = null;
    }

    public override void OnEndTrigger()
    {
        StopAllRoutines();
        TakeAway();
        base.OnEndTrigger();
    }

    protected override void OnDisabled() => TakeAway();

    void TakeAway()
    {
        _isWanted = false;
        ReturnGameObject();
    }
}

/// <summary>Opens the window with the blessings that a statue in the guild mine offers.</summary>
[ForScripts]
public sealed class ShowGuildMineBuffViewTrigger : StoryTrigger
{
    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        GuildMineBuffView.Show(null, null, isProfiteer: false);
        OnEndTrigger();
    }
}

/// <summary>Switches the map from plain models back to its full ones.</summary>
[ForScripts]
public sealed class CancelSimpleShowTrigger : StoryTrigger
{
    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        MapManager.Instance.SetSimpleShowModel(false);
        OnEndTrigger();
    }
}
