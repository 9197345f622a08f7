using System.Collections;

namespace Town;

/// <summary>Points at the button of the building shop. A tap opens it at one building.</summary>
public sealed class GotoShopBuildingTrigger : FingerTrigger
{
    const float SHOP_OPENS = 0.4f;

    public int building_id;

    public GotoShopBuildingTrigger() => button_name = "btn_shop";

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        PointAtIt(default, AwaitIt); // the button answers only when the finger is there
    }

    protected override IEnumerator Leave()
    {
        PutAway();
        if (ZOZire.moduleTpl.GetMapBuildingInMarket(building_id)) MarketView.Show(building_id);
        yield return Wait.Seconds(SHOP_OPENS);
    }
}
