using System.Collections;

namespace Town;

/// <summary>Points at the button of the building shop. A tap opens it at one building.</summary>
public sealed class GotoShopBuildingTrigger : StoryTrigger
{
    const float SHOP_OPENS = 0.1f, BEFORE_NEXT = 0.3f;

    public int building_id;
    public UIFingerAnimType anim_type;
    public int end_delay;
    public bool auto_end;
    public int waitting_time = 60;
    public string button_name = "btn_shop";

    readonly StoryFinger _finger = new();
    bool _isEnding;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        _isEnding = false;
        if (auto_end && waitting_time > 0) StartRoutine(GiveUpLater());
        StartRoutine(_finger.PointAt(button_name, anim_type, default, Await, OnEndTrigger));
    }

    /// <summary>Not before the finger is there.</summary>
    void Await() => (StoryDataManager.Instance.current_button_name, StoryDataManager.Instance.is_button_dragging_trigger) = (button_name, anim_type >= UIFingerAnimType.drag_top);

    IEnumerator GiveUpLater()
    {
        yield return Wait.Seconds(waitting_time);
        OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        _finger.Hide();
        if (is_cancel || !Node.Active)
        {
            StopAllRoutines();
            base.OnEndTrigger();
        }
        else if (!_isEnding && !is_end)
        {
            _isEnding = true;
            StopAllRoutines();
            StoryDataManager.Instance.AwaitNothing();
            StartRoutine(EndCo());
        }
    }

    IEnumerator EndCo()
    {
        if (ZOZire.moduleTpl.GetMapBuildingInMarket(building_id)) MarketView.Show(building_id);
        yield return Wait.Seconds(SHOP_OPENS + BEFORE_NEXT + end_delay);
        base.OnEndTrigger();
    }

    protected override void OnDisabled() => _finger.Hide();
}
