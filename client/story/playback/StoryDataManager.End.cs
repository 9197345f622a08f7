namespace Town;

// What ends a step, and what ends a story.
public sealed partial class StoryDataManager
{
    const float CURTAIN = 0.3f, DAWN = 0.5f;
    const int BREATH_MS = 100;

    // ---- what the present step waits for

    /// <summary>The kind of object for whose tap the present step waits; below 1 when it waits for none. Then:
    /// to be cleared, opened, worked on.</summary>
    public int map_obj_trigger_id = -1, mine_trigger_id = -1, map_chest_trigger_id = -1, map_obj_crops_id = -1, click_building_id = -1;

    /// <summary>The field shall be sown, not harvested.</summary>
    public bool is_crops_plant;

    /// <summary>The name or path of what shall be tapped. It is no use tapping what must be dragged.</summary>
    public string current_button_name = "";
    public bool is_button_dragging_trigger;

    /// <summary>The same for a node over which the finger has to pass.</summary>
    public string current_slip_obj_name = "";
    public bool is_obj_slip_trigger;

    public bool IsMapTargetAwaited =>
        map_obj_trigger_id > 0 || mine_trigger_id > 0 || map_chest_trigger_id > 0 || map_obj_crops_id > 0 || click_building_id > 0;

    /// <summary>Somebody talks, or shows something. Whoever shall do something on the map himself may look around meanwhile.</summary>
    public bool IsViewHeld => is_story_playing && !IsMapTargetAwaited;

    /// <summary>A finger shows an element of the interface, and nothing else answers.</summary>
    public bool IsButtonAwaited =>
        current_button_name + current_slip_obj_name != "" && GetCurrentStory()?.GetCurrentTrigger() is FingerTrigger or CropsTrigger;

    /// <summary>Nothing outlives its step.</summary>
    public void AwaitNothing()
    {
        map_obj_trigger_id = mine_trigger_id = map_chest_trigger_id = map_obj_crops_id = click_building_id = -1;
        (current_button_name, current_slip_obj_name) = ("", "");
        is_crops_plant = is_button_dragging_trigger = is_obj_slip_trigger = false;
    }

    /// <summary>The player has done something that a step may wait for: it ends, unless it waits for more.</summary>
    public void CheckEndTrigger(bool isCancel)
    {
        if (!current_story.Exists()) return;
        current_story.SetStoryCancelStatus(isCancel);
        if (IsMapTargetAwaited || current_button_name != "" && current_slip_obj_name != "") return;
        if (current_story.GetCurrentTrigger() is not { } step || step.IsTriggerEnd()) return;
        step.SetStoryCancelStatus(isCancel);
        step.OnEndTrigger();
    }

    /// <summary>Whatever the present step waits for, it is over.</summary>
    public void ForceEnterNextTrigger(bool isCancel)
    {
        AwaitNothing();
        CheckEndTrigger(isCancel);
    }

    public void OnTriggerDragStart() => current_story.OrNull()?.OnTriggerDragStart();

    public void OnTriggerDragEnd() => current_story.OrNull()?.OnTriggerDragEnd();

    /// <summary>A finger has come down on something that cannot answer during a story:
    /// for a line of talk that is as good as any other place.</summary>
    public void TouchElsewhere() => current_story.OrNull()?.Touch();

    // ---- the end

    /// <summary>The last step is over.</summary>
    public void OnEndCurrentTrigger()
    {
        if (current_story_config is not { } row) return;
        if (row.logic == QMConfig.STORY_TRIGGER_TYPE_HOMEEVENT) ZOZire.moduleHomeEvent.SetHomeEventFinish(row.id);
        GUIManager.Instance.HideLayout(LayoutType.NPCAssistantView);
        int telling = _telling;
        if (current_story?.GetStoryCancelStatus() == true) ReturnStory();
        else TimerManager.Instance.DelayCallFunc(_ => { if (telling == _telling) Finish(row); }, CURTAIN);
    }

    void Finish(TplStory row)
    {
        SetStoryFinish(QMConfig.STORY_STATUS_FINISH);
        ReturnStory();
        InputManager.Instance.SpareTown(); // his last taps were meant for the talk, or for a window that has made way for it
        OpenStage();
        Module.DispatchEvent(ModuleStory.EVENT_STORY_END, row.id);
        CheckFteTriggered(row.id.ToInt());
        if (MapManager.Instance.Exists()) MapManager.Instance.UpdateCurrentMainActor(Vector2i.zero, null);
        AskQueue();
        ZOZire.moduleMap.CheckAwaitedBuildings(); // what a lesson has brought may be enough for the next lamp
    }

    /// <summary>Gives the asset back. Nothing is noted.</summary>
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
        (is_story_playing, current_story, story_asset, current_story_config, current_reference_pos) = (false, null, null, null, Nowhere);
    }

    /// <summary>Ends whatever is under way, at once.</summary>
    void Drop()
    {
        if (current_story.Exists() && !current_story.IsOver) ForceEnterNextTrigger(isCancel: true); // its step cleans up
        ReturnStory();
    }

    /// <summary>Others may show themselves again.</summary>
    static void OpenStage()
    {
        ZOZire.Tell(static module => module.OnStage(isFree: true));
        if (ZOZire.moduleOtherUser.Viewing) GUIManager.Instance.ShowLayout(LayoutType.OtherMainMenuView); // a talk takes it away
        else if (!GUIManager.AutoHideMainMenuViews.Any(static type => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is not null))
            GUIManager.Instance.ShowMainMenuIfFree();
    }

    /// <summary>The oldest story that waits has its turn, if the stage is free.</summary>
    public void AskQueue()
    {
        while (_cache_story_config.Count > 0 && !is_story_playing && ZOZire.moduleMap.hasEntered
            && !ModuleActivityTurntable.IsSpinning && !IsStageTaken())
        {
            var next = _cache_story_config[0];
            _cache_story_config.RemoveAt(0);
            TryTriggerStory(next);
        }
    }

    /// <summary>Something that matters more ends the story. Unless it got past its checkpoint it is told again,
    /// from its first step.</summary>
    public async Task ForceEndCurrentStory()
    {
        if (!is_story_playing) return;
        // Only the curtain was missing.
        if (current_story is { IsOver: true } && current_story_config is not null) SetStoryFinish(QMConfig.STORY_STATUS_FINISH);
        GuideArrow.Hide();
        skip_all_story = true;
        Drop();
        StoryText.Hide();
        if (StoryMask.instance is { Node.Active: true }) StoryMask.FadeOut(DAWN);
        GoOnWhenSettled().Forget();
        await ZOZire.Delay(BREATH_MS);
    }

    /// <summary>As a rule a new map follows, which allows stories again. Where none does, the player needs his menu.</summary>
    async Task GoOnWhenSettled()
    {
        int telling = _telling;
        do
            await ZOZire.Delay(1000); while (skip_all_story && telling == _telling
                && (!ZOZire.moduleMap.IsMapSettled()
                    || GUIManager.Instance.GetLayoutData(LayoutType.SwitchSceneView)?.LayoutIntance is not null));
        if (!skip_all_story || telling != _telling || GUIManager.Instance.GetLayoutData(LayoutType.LoginView)?.LayoutIntance is not null)
            return;
        skip_all_story = false;
        OpenStage();
    }
}
