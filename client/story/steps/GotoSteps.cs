using System.Collections;

namespace Town;

/// <summary>Leads to a chest and waits until it was opened.</summary>
public sealed class GotoMapChestTrigger : ClickMapChestTrigger
{
    protected override bool Points => true;
}

/// <summary>Leads to a thing or a building and waits for a tap on it.</summary>
public sealed class GotoMapResourceTrigger : MapTargetTrigger
{
    public int resource_id;

    /// <summary>One certain object instead, by its id on the map.</summary>
    public int item_id;
    public ZoomType zoom_type = ZoomType.Stay;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        var target = Find();
        Begin(manager, Find, () => Stories.map_obj_trigger_id = target!.resource_id, points: true, zoom_type);
    }

    BaseGameObjectData? Find() => item_id != 0 ? MapManager.Instance.GetGameObjectData(item_id) : Nearest(resource_id);
}

/// <summary>Points a finger at the next thing to do, without insisting:
/// the story doesn't wait, and a touch anywhere takes the finger away.</summary>
public sealed class PointOutTrigger : StoryTrigger
{
    /// <summary>The kind of a thing, a building or a chest; 0 for the way to other maps.</summary>
    public int resource_id;

    /// <summary>An element of the interface instead.</summary>
    public string button_name = "";

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (button_name != "")
        {
            StartRoutine(PointAtButton());
            return;
        }
        if (resource_id == 0)
        {
            moduleTask.SetHasNeedFingerAni(true);
            EventManager.Instance.PostEvent(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI);
        }
        else if ((MapTargetTrigger.Nearest(resource_id)
                    ?? MapManager.Instance.GetChestObjDataByChestID(resource_id, find_in_fog: false, find_fog_first: false))
                ?.mBaseGameObject.OrNull() is { } thing)
            PointAt(thing);
        OnEndTrigger();
    }

    public static void PointAt(BaseGameObject thing)
    {
        GuideArrow.Show(thing, needOffset: false, needMove: !ModuleMap.IsWellInSight(thing), needHide: true);
        int free = StoryDataManager.Instance.Telling + 1;
        (thing.m_data.type == OBJECT_TYPE.CHEST ? Remind(thing, free) : PointAgain(thing, free)).Forget();
    }

    /// <summary>Points at a thing once more if a tap beside it took the finger away and the player then waits: that tap was one too many,
    /// meant for the talk.</summary>
    static async Task PointAgain(BaseGameObject thing, int free)
    {
        const int TAPS = 2, REST = 4;
        int reminder = ++_reminders;
        bool wasSown = IsSown();
        while (GuideArrow.Target == thing) await Delay(100);
        double gone = Clock.Time;
        if (MapCameraController.instance.OrNull()?.PointedAt == thing) return;
        await GUIManager.Instance.WhenFree(() =>
        {
            if (reminder == _reminders && StoryDataManager.Instance.Telling == free
                    && Math.Abs(InputManager.Instance.LastTouch - gone) < TAPS
                    && GuideArrow.Target is null && thing.Exists() && ModuleMap.IsInSight(thing) && IsSown() == wasSown)
                GuideArrow.Show(thing, needOffset: false, needMove: false, needHide: true);
        }, REST);

        bool IsSown() => CropsDataManager.Instance.GetCropsData(thing.GetID()) is not null; // a quick hand may have sown or cut it since
    }

    /// <summary>Shows an idle player again and again where a chest or a building site is, without moving the view, until it is opened or
    /// built, the next story begins, or something else is to be shown like this.</summary>
    /// <param name="free">What <see cref="StoryDataManager.Telling"/> is until then. The end of a story counts it up.</param>
    public static async Task Remind(BaseGameObject thing, int free)
    {
        const int REST = 4;
        bool isChest = thing.m_data.type == OBJECT_TYPE.CHEST;
        int reminder = ++_reminders;
        await Delay(1000 * REST);
        while (IsWanted())
        {
            await GUIManager.Instance.WhenFree(() =>
            {
                if (!IsWanted() || GuideArrow.Target is not null) return;
                if (ModuleMap.IsInSight(thing)) GuideArrow.Show(thing, needOffset: false, needMove: false, needHide: true);
                else
                    GUIManager.Instance.HUDController?.SetOffScreenIndicator(thing, 2 * REST,
                        isChest ? QMConfig.OFFSCREEN_INDICATOR_TYPE_CHEST : QMConfig.OFFSCREEN_INDICATOR_TYPE_DEFAULT);
            }, REST);
            await Delay(1000);
        }

        bool IsWanted() =>
            reminder == _reminders && thing.Exists() && StoryDataManager.Instance.Telling == free && (isChest || !thing.m_data.IsFinished);
    }

    /// <summary>Counts the things that an idle player was to be shown. Only the last one is.</summary>
    static int _reminders;

    /// <summary>Points at an element of the interface, once the menu is back.</summary>
    IEnumerator PointAtButton()
    {
        const float SLIDES = 0.5f;
        yield return WaitFor(() => Scene.Find(button_name) is { Active: true }, $"the button {button_name}");
        yield return Wait.Seconds(SLIDES);
        if (Scene.Find(button_name) is { } button)
            GuideArrow.Show(GUIManager.Instance.ugui_cache_root!.ToLocal(button.Position), autoHide: false, needOffset: false);
        OnEndTrigger();
    }
}

/// <summary>Leads to a field that can be sown, or harvested, and waits for a tap on it, unless the player knows how.</summary>
public sealed class GotoCropsTrigger : MapTargetTrigger
{
    public int resource_id;
    public bool is_plant;

    public override void OnEnterTrigger(StoryTriggerManager manager) =>
        Begin(manager, () => Fields.ForLesson(is_plant).FirstOrDefault(field => field.resource_id == resource_id),
            () => (Stories.map_obj_crops_id, Stories.is_crops_plant) = (resource_id, is_plant), points: true);
}

/// <summary>Points a finger at one of the fields that are left, without waiting: the player knows by now how to work on them.</summary>
public sealed class PointOutCropsTrigger : StoryTrigger
{
    public bool is_plant;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (Fields.Handiest(is_plant)?.mBaseGameObject.OrNull() is { } left) PointOutTrigger.PointAt(left);
        OnEndTrigger();
    }
}
