namespace Town;

/// <summary>Waits until the player has dragged a seed or the sickle over some fields.
/// As the last step of a story, it starts that again while fields are left.</summary>
public sealed class CropsTrigger : StoryTrigger
{
    /// <summary>The name of what is dragged, in both windows.</summary>
    const string TOOL = "item1";

    public bool is_plant, need_guide_anim;

    readonly StoryFinger _finger = new();

    /// <summary>Whether the player has understood how to drag it, and may do it again.</summary>
    bool _hasDragged;

    static StoryDataManager Stories => StoryDataManager.Instance;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        _hasDragged = false;
        if (!(need_guide_anim ? Fields.ForLesson(is_plant) : Fields.Ready(is_plant)).Any())
        {
            OnEndTrigger();
            return;
        }
        Stories.current_button_name = TOOL;
        Stories.is_button_dragging_trigger = true;
        StartRoutine(_finger.PointAt(TOOL, is_plant ? UIFingerAnimType.crop_plant : UIFingerAnimType.crop_harvest, default,
            need_guide_anim ? () => _finger.LeadOver(Fields.Ready(is_plant)) : _finger.Hide, OnEndTrigger));
    }

    public override bool NeedRepeat() => _hasDragged && Fields.Ready(is_plant).Any();

    public override string? HintFor(Vector2 touch) => FieldToolItem.WhyLocked(touch) ?? _finger.HintFor(touch, isDrag: true);

    /// <summary>Hides the finger once the player holds the tool.</summary>
    public override void OnTriggerDragStart() => _finger.Hide();

    public override void OnTriggerDragEnd()
    {
        _hasDragged = true;
        OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        StopAllRoutines();
        _finger.Hide();
        base.OnEndTrigger();
    }

    protected override void OnDisabled() => _finger.Hide();
}
