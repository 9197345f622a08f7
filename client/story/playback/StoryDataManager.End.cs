namespace Town;

// What ends a step, and what ends a story.
public sealed partial class StoryDataManager
{
    const float CURTAIN = 0.3f, DAWN = 0.5f;
    const int BREATH_MS = 100;

    // ---- what the current step waits for

    /// <summary>The kind of object for which the current step waits; below 1 for none. In this order: something to tap,
    /// something to clear, a chest to open, a field to work on, a building to open.</summary>
    public int map_obj_trigger_id = -1, mine_trigger_id = -1, map_chest_trigger_id = -1, map_obj_crops_id = -1, click_building_id = -1;

    /// <summary>Whether the field is to be sown, not harvested.</summary>
    public bool is_crops_plant;

    /// <summary>The name or path of the element for which the step waits, and whether it must be dragged instead of tapped.</summary>
    public string current_button_name = "";
    public bool is_button_dragging_trigger;

    /// <summary>The name or path of the element over which the finger has to pass, and whether that alone doesn't end the step.</summary>
    public string current_slip_obj_name = "";
    public bool is_obj_slip_trigger;

    public bool IsMapTargetAwaited =>
        map_obj_trigger_id > 0 || mine_trigger_id > 0 || map_chest_trigger_id > 0 || map_obj_crops_id > 0 || click_building_id > 0;

    /// <summary>Whether the player can't move the map, as somebody talks or shows something there.</summary>
    public bool IsViewHeld => is_story_playing && !IsMapTargetAwaited;

    /// <summary>Whether a finger shows an element of the interface, and nothing else answers.</summary>
    public bool IsButtonAwaited =>
        current_button_name + current_slip_obj_name != "" && GetCurrentStory()?.GetCurrentTrigger() is FingerTrigger or CropsTrigger;

    /// <summary>Forgets what the current step was waiting for.</summary>
    public void AwaitNothing()
    {
        map_obj_trigger_id = mine_trigger_id = map_chest_trigger_id = map_obj_crops_id = click_building_id = -1;
        current_button_name = "";
        current_slip_obj_name = "";
        is_crops_plant = is_button_dragging_trigger = is_obj_slip_trigger = false;
    }

    /// <summary>The player has done something that a step may wait for: it ends, unless it waits for more.</summary>
    public void CheckEndTrigger(bool isCancel)
    {
        if (!current_story.Exists()) return;
        current_story.SetStoryCancelStatus(isCancel);
        if (IsMapTargetAwaited || (current_button_name != "" && current_slip_obj_name != "")) return;
        if (current_story.GetCurrentTrigger() is not { } step || step.IsTriggerEnd()) return;
        step.SetStoryCancelStatus(isCancel);
        step.OnEndTrigger();
    }

    /// <summary>Ends the current step, whatever it waits for.</summary>
    public void ForceEnterNextTrigger(bool isCancel)
    {
        AwaitNothing();
        CheckEndTrigger(isCancel);
    }

    public void OnTriggerDragStart() => current_story.OrNull()?.OnTriggerDragStart();

    public void OnTriggerDragEnd() => current_story.OrNull()?.OnTriggerDragEnd();

    /// <summary>Called when the player touches something that can't answer during a story.
    /// A line of talk ends with that touch like with any other.</summary>
    public void TouchElsewhere() => current_story.OrNull()?.Touch();

    // ---- the end

    /// <summary>Called when the last step is over.</summary>
    public void OnEndCurrentTrigger()
    {
        if (current_story_config is not { } row) return;
        if (row.logic == QMConfig.STORY_TRIGGER_TYPE_HOMEEVENT) moduleHomeEvent.SetHomeEventFinish(row.id);
        GUIManager.Instance.HideLayout(LayoutType.NPCAssistantView);
        if (current_story?.GetStoryCancelStatus() == true)
        {
            ReturnStory();
            return;
        }
        InputManager.Instance.IgnoreTownTaps(); // a tap too many would take away the finger that the story ends with
        int telling = _telling;
        TimerManager.Instance.DelayCallFunc(_ => { if (telling == _telling) Finish(row); }, CURTAIN);
    }

    void Finish(TplStory row)
    {
        SetStoryFinish(QMConfig.STORY_STATUS_FINISH);
        ReturnStory();
        InputManager.Instance.IgnoreTownTaps(); // the last taps were meant for the talk, or for a window that has made way for it
        FreeScreen();
        moduleStory.DispatchEvent(ModuleStory.EVENT_STORY_END, row.id);
        CheckFteTriggered(row.id.ToInt());
        if (MapManager.Instance.Exists()) MapManager.Instance.UpdateCurrentMainActor(Vector2i.zero, null);
        TellWaitingStory();
        moduleMap.CheckAwaitedBuildings(); // what a lesson has brought may be enough for the next lamp
        moduleMap.RemindNewcomer();
    }

    /// <summary>Gives the story's asset back, without noting that it was told.</summary>
    public void ReturnStory()
    {
        if (story_asset.Exists() && current_story_config is { } row)
            ObjectPoolManager.Instance.ReturnObject(row.resName, row.resName, story_asset);
        Forget();
    }

    void Forget()
    {
        SmokeMask.instance?.Open(); // it never outlasts its story
        _telling++;
        AwaitNothing();
        is_story_playing = false;
        current_story = null;
        story_asset = null;
        current_story_config = null;
        current_reference_pos = Nowhere;
    }

    /// <summary>Ends whatever is under way, at once.</summary>
    void Drop()
    {
        if (current_story.Exists() && !current_story.IsOver) ForceEnterNextTrigger(isCancel: true); // its step cleans up
        ReturnStory();
    }

    /// <summary>Lets the menu and other features show themselves again.</summary>
    static void FreeScreen()
    {
        ZOZire.Tell(static module => module.OnWindowsAllowed(allowed: true));
        if (moduleOtherUser.Viewing) GUIManager.Instance.ShowLayout(LayoutType.OtherMainMenuView); // a talk takes it away
        else if (!GUIManager.AutoHideMainMenuViews.Any(static type => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is not null))
            GUIManager.Instance.ShowMainMenuIfFree();
    }

    /// <summary>Begins the story that has waited longest, if nothing else keeps the screen busy.</summary>
    public void TellWaitingStory()
    {
        while (_cache_story_config.Count > 0 && !is_story_playing && moduleMap.hasEntered && !IsHeldBack && !IsScreenTaken())
        {
            var next = _cache_story_config[0];
            _cache_story_config.RemoveAt(0);
            TryTriggerStory(next);
        }
    }

    /// <summary>Ends the current story for something more important. Unless it had passed its checkpoint, it is told again later,
    /// from its first step.</summary>
    public async Task ForceEndCurrentStory()
    {
        if (!is_story_playing) return;
        // Its last step was over already.
        if (current_story is { IsOver: true } && current_story_config is not null) SetStoryFinish(QMConfig.STORY_STATUS_FINISH);
        GuideArrow.Hide();
        skip_all_story = true;
        Drop();
        StoryText.Hide();
        GUIManager.Instance.HideLayout(LayoutType.NPCAssistantView);
        if (StoryMask.instance is { Node.Active: true }) StoryMask.FadeOut(DAWN);
        GoOnWhenSettled().Forget();
        await Delay(BREATH_MS);
    }

    /// <summary>Allows stories again and brings the menu back, unless a new map does so, as it usually does.</summary>
    async Task GoOnWhenSettled()
    {
        int telling = _telling;
        do
            await Delay(1000); while (skip_all_story && telling == _telling
                && (!moduleMap.IsMapSettled() || GUIManager.Instance.GetLayoutData(LayoutType.SwitchSceneView)?.LayoutIntance is not null));
        if (!skip_all_story || telling != _telling || moduleView.IsOnTitle) return;
        skip_all_story = false;
        FreeScreen();
    }
}
