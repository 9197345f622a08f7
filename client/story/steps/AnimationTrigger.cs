/*
 * Play finds the thing, has Prepare set the animator's parameters, and keeps the action Prepare
 * returns in _restore, which undoes them. It then repeats the animation and ends with Finish,
 * which OnDisabled also calls when the story goes away. Whoever holds _restore is responsible for
 * the thing. When a new step starts on the same thing, it announces itself with NewAnimStart, and
 * the older step answers with OldLoopAnimRestore, handing over its action and giving up its own
 * claim.
 */
namespace Town;

/// <summary>
/// Has something on the map play one of its animations, a number of times or until the story ends. Then it is as it was before. If a later
/// step takes over the same thing, that is how it was before the first of these steps.
/// </summary>
public sealed class AnimationTrigger : StoryTrigger
{
    const int LOOK_AGAIN = 10;

    /// <summary>One object of the map; if that is below 1, the nearest of a kind.</summary>
    public int item_id, resource_id;

    /// <summary>"walk2", "mine3", "click2": the number chooses among several.</summary>
    public string anim_name = "";
    public bool direction_right, direction_up;

    /// <summary>0 to play until the story ends.</summary>
    public int play_times;
    /// <summary>
    /// The first leaves the thing as the animation left it. The second lets the story go on at once
    /// while the animation still plays its number of times.
    /// </summary>
    public bool dont_restore, end_on_enter;

    /// <summary>For authors.</summary>
    public bool _debugLog;

    Action? _restore;
    /// <summary>
    /// The id of the thing found, and the name of the animator state. Prepare may shorten the
    /// latter, while anim_name stays as written for the next telling.
    /// </summary>
    string _itemId = "", _anim_name = "";

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        StopWaiting();
        Play().Forget();
    }

    async Task Play()
    {
        var map = MapManager.Instance;
        var thing = item_id >= 1 ? map.GetGameObjectData(item_id) : map.GetObjectDataByResourceID(resource_id);
        if (thing?.mBaseGameObject.OrNull() is not { } live)
        {
            Fail("找不到要播放动画的对象：item_id={0} resource_id={1}");
            return;
        }
        if (live.Node.GetBelow<Animator>(inactiveToo: true) is not { } animator)
        {
            Fail("指定对象找不到动画组件：item_id={0} resource_id={1}");
            return;
        }
        // Taken from the thing found, not from item_id, so that steps match even if one names it
        // by item and another by resource.
        _itemId = $"{thing.id}";
        _anim_name = anim_name;
        _Log($"{Node.Name} Start {_anim_name} for {play_times} times", condition: true);
        _restore = Prepare(live, animator);
        // Must follow the assignment of _restore: an older step answers by replacing it with its
        // own action, which knows the state before both. Prepare has only seen the state in the
        // middle of the older animation.
        Messages.SendDeep(trigger_manager.Node, nameof(NewAnimStart), (_itemId, Node));
        if (end_on_enter || play_times <= 0) OnEndTrigger(); // what goes on for ever doesn't hold up the story

        animator.Play(_anim_name);
        // The animator may need a while to reach the state. After about 10 seconds the wait is
        // given up; if the state is still not there, the loop below plays nothing and the step is
        // cleaned up and ended.
        for (float waited = 0; animator.Exists() && !animator.IsState(_anim_name); waited += LOOK_AGAIN)
        {
            await Here(Delay(LOOK_AGAIN));
            if (waited > PATIENCE * 1000) break;
        }
        int length = animator.Exists() ? (int)(animator.ClipLength * 1000) : 0;
        // A clip of 0.8 seconds with play_times 3 gives three rounds of 800 ms. The loop also ends
        // when the thing is gone or its animator has gone to another state. The minimum delay
        // keeps a clip of length 0 from spinning without a pause.
        for (int n = 0; animator.Exists() && animator.IsState(_anim_name) && (play_times <= 0 || n < play_times); n++)
        {
            animator.Play(_anim_name);
            await Here(Delay(Math.Max(length, LOOK_AGAIN)));
        }
        Finish();
        // Does nothing if the step was already ended above, as is_end is still set.
        OnEndTrigger();
    }

    void Fail(string why)
    {
        Log.Error(string.Format(why, item_id, resource_id));
        // Ends the step even so, or the story would wait here for ever.
        OnEndTrigger();
    }

    void Finish()
    {
        StopWaiting();
        if (!dont_restore) _restore?.Invoke();
        // Finish can come twice, from Play and from OnDisabled; the emptied field makes the second
        // call harmless to whatever uses the thing by then.
        _restore = null;
    }

    /// <summary>Ends the animation with the story, whether or not that was told to its end.</summary>
    protected override void OnDisabled() => Finish();

    // ---- each kind of thing has its own parameters

    Action Prepare(BaseGameObject live, Animator animator)
    {
        float right = direction_right ? 1 : -1, up = direction_up ? 1 : -1;
        return live switch
        {
            ActorGameObject actor => PrepareActor(actor, animator, right, up),
            LivestockBuildGameObject animal => PrepareAnimal(animal, animator, right, up),
            BuildGameObject building => PrepareBuilding(building, animator),
            _ => static () => { }
        };
    }

    Action PrepareActor(ActorGameObject actor, Animator animator, float right, float up)
    {
        string step = Node.Name;
        var before = (X: animator.GetFloat("f_x_axis"), Y: animator.GetFloat("f_y_axis"));
        animator.SetFloat("f_x_axis", right);
        animator.SetFloat("f_y_axis", up);
        if (_anim_name is ['m', 'i', 'n', 'e', >= '1' and <= '3' and var kind])
        {
            // mine1, mine2 and mine3 become 0, 0.5 and 1, all played by the state "mine". Any
            // other name passes unchanged.
            animator.SetFloat("f_mine_type", (kind - '1') * 0.5f);
            _anim_name = "mine";
        }
        if (_anim_name is "walk" or "walk2")
        {
            animator.SetFloat("f_walk_type", _anim_name == "walk2" ? 1 : 0);
            _anim_name = "walk";
        }
        Set(animator, ("b_walk", _anim_name == "walk"), ("b_mine", _anim_name == "mine"), ("b_talk", _anim_name == "talk"));
        return () =>
        {
            if (!actor.Exists() || !animator.Exists()) return;
            animator.SetFloat("f_x_axis", before.X);
            animator.SetFloat("f_y_axis", before.Y);
            Set(animator, ("b_walk", false), ("b_mine", false), ("b_talk", false));
            animator.Play("none");
            _Log($"{step} Actor Restore", condition: true);
        };
    }

    Action PrepareAnimal(LivestockBuildGameObject animal, Animator animator, float right, float up)
    {
        string step = Node.Name;
        var before = ((string Name, float Value)[])[.. ((string[])["ScreenX", "DirX", "DirY"])
            .Select(name => (name, animator.GetFloat(name)))];
        // Stopped so that the animal's own behaviour doesn't change the animation meanwhile; the
        // returned action starts it again.
        animal.SetStopAI(true);
        if (_anim_name is "idle" or "eat") animator.SetFloat("ScreenX", right);
        if (_anim_name == "movement")
        {
            // The sum is cast first and then halved, so one of the two is always 0: right and up
            // gives (1, 0), right and down (0, 1), left and up (0, -1), left and down (-1, 0).
            animator.SetFloat("DirX", (int)(right + up) / 2);
            animator.SetFloat("DirY", (int)(right - up) / 2);
        }
        Set(animator, ("Movement", _anim_name == "movement"), ("Eat", _anim_name == "eat"));
        return () =>
        {
            if (!animal.Exists() || !animator.Exists()) return;
            foreach (var (name, value) in before) animator.SetFloat(name, value);
            Set(animator, ("Movement", false), ("Eat", false));
            animator.Play("idle");
            animal.SetStopAI(false);
            _Log($"{step} Animal Restore", condition: true);
        };
    }

    Action PrepareBuilding(BuildGameObject building, Animator animator)
    {
        string step = Node.Name;
        building.EnableUpdatePerSecond(false);
        if (_anim_name.StartsWith("click", StringComparison.Ordinal))
        {
            // Counts from 0: click3 gives 2, and click1 gives 0. Max keeps the value from falling
            // below 0.
            animator.SetFloat("click_type", Math.Max(0, _anim_name["click".Length..].ToInt() - 1));
            _anim_name = "click";
        }
        Set(animator, ("click", _anim_name == "click"), ("work", _anim_name == "work"));
        return () =>
        {
            if (!building.Exists()) return;
            building.EnableUpdatePerSecond(true);
            // No parameters were saved for a building; it works out its state anew instead.
            building.RefreshAIState();
            _Log($"{step} Build Restore", condition: true);
        };
    }

    static void Set(Animator animator, params ReadOnlySpan<(string Name, bool Value)> values)
    {
        foreach (var (name, value) in values) animator.SetBool(name, value);
    }

    // ---- another step of the story wants the same thing

    void NewAnimStart((string Item, Node Sender) start)
    {
        // A step ignores its own announcement, other things, and the case where it has nothing
        // left to restore.
        if (start.Sender == Node || start.Item != _itemId || _restore is not { } restore) return;
        Messages.SendDeep(trigger_manager.Node, nameof(OldLoopAnimRestore), (_itemId, restore, start.Sender));
        StopWaiting();
        // Given away, so this step's Finish no longer touches the thing. With a third step the
        // action travels on, and the last one restores what was there before the first.
        _restore = null;
    }

    void OldLoopAnimRestore((string Item, Action Restore, Node Heir) old)
    {
        // The message reaches all the steps, so the heir is checked as well as the thing.
        if (old.Item == _itemId && old.Heir == Node) _restore = old.Restore;
    }

    void _Log(string msg, bool condition)
    {
        if (_debugLog && condition) Log.Info(msg);
    }
}
