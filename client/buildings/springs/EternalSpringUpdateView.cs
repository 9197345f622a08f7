/*
 * Shows what improving a spring costs, the item it gives before and after, and a button that sends
 * the request. Show opens the window and passes the building's data to SetData, which looks up the
 * spring's row and works out whether the player can pay. A change of the bag runs SetData again,
 * so Upgrade can rely on the stored result.
 */
namespace Town;

/// <summary>Improves a spring, which is possible once: it gives something better from then on.</summary>
public sealed class EternalSpringUpdateView : LayoutBase
{
    public Node mask;
    public Image item_icon, item1_icon, btn_update;
    public BuildBuildingConditionItem[] conditions;

    BaseGameObjectData? _data;
    bool _isAffordable;

    public override bool HideMainMenu => true;

    public static void Show(BaseGameObjectData data) => Open<EternalSpringUpdateView>(view => view.SetData(data));

    public override void OnShow() => Listen(EventConfig.BAG_INFO_UPDATE, () => { if (_data is { } spring) SetData(spring); });

    public void SetData(BaseGameObjectData data)
    {
        _data = data;
        if (moduleTpl.GetEternalSpringTpl(data.resource_id) is not { } spring)
        {
            Hide();
            return;
        }
        conditions.Show(spring.costItems.Length, (cell, i) => cell.SetData(spring.costItems[i], spring.costNums[i]));
        item_icon.SetTexture(moduleTpl.GetItemTpl(spring.itemId)?.icon);
        item1_icon.SetTexture(moduleTpl.GetItemTpl(spring.itemId1)?.icon);
        // Costs and counts are paired by position: needs of 5 and 2 with 5 and 1 in the bag give
        // false.
        _isAffordable = spring.costItems.Zip(spring.costNums)
            .All(static need => moduleItem.GetItemCount(need.First) >= need.Second);
        btn_update.Grey(!_isAffordable);
        btn_update.Node.OnTap(Upgrade);
    }

    async Task Upgrade()
    {
        if (!_isAffordable)
        {
            moduleView.ShowStaticTipsWithId("ui.insufficient");
            return;
        }
        Hide();
        if (_data is not { } spring) return;
        // The cooldown is compared at the tap, because it can run out while the window is open.
        if (moduleMap.GetEternalSpringData($"{spring.id}") is { } state && state.cooldown < Now)
            moduleView.ShowStaticTipsWithId("ui.eternalspring.hasreward"); // first take what waits there
        else await moduleMap.UpgradeEternalSpring($"{spring.id}");
    }
}
