using System.Collections;

namespace Town;

/// <summary>Points at the button of the building shop, which then opens at one building. If the player has placed that one already, the
/// story only shows it, with a finger at an unfinished site, and goes on.</summary>
public sealed class GotoShopBuildingTrigger : FingerTrigger
{
    const float SHOP_OPENS = 0.4f;

    public int building_id;

    public GotoShopBuildingTrigger() => button_name = "btn_shop";

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (Placed is not { } placed)
        {
            PointAtIt(default, AwaitIt); // the button answers only when the finger is there
            return;
        }
        if (placed.mBaseGameObject.OrNull() is { } thing)
        {
            if (!placed.IsFinished) PointOutTrigger.PointAt(thing);
            else MapCameraController.instance.TweenCameraPos(thing.GetCenterWorldPos(), null, ZoomType.Stay);
        }
        OnEndTrigger();
    }

    BaseGameObjectData? Placed => MapManager.Instance.GetObjectDataByResourceID(building_id);

    protected override IEnumerator Leave()
    {
        PutAway();
        if (Placed is not null) yield break;
        if (moduleTpl.GetMapBuildingInMarket(building_id)) MarketView.Show(building_id);
        yield return Wait.Seconds(SHOP_OPENS);
    }
}
