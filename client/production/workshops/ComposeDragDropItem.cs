/*
 * Begins work with up to three goods dropped as one stack. The base class lifts the active icons
 * together and calls Throw once, which either tells the hindrance or sinks the goods and sends the
 * request.
 */
namespace Town;

/// <summary>One of up to three goods that go into a workshop together.</summary>
public sealed class ComposeDragDropItem : IngredientDragItem
{
    ItemComposeView? ParentLayout => field ??= Node.GetAbove<ItemComposeView>();

    protected override IEnumerable<IngredientDragItem> Stack => ParentLayout!.dragDropItems;

    protected override void Throw(BaseGameObjectData building, Vector3 from)
    {
        if (WorkshopRules.WhyNot(building, composeTargetID,
            moduleProduct.GetPlaces(building.id, building.queue_num, $"{building.resource_id}")) is { } hindrance)
        {
            hindrance.Tell();
            return;
        }
        ItemComposeView.s_ShowEffect();
        Begin(building, ParentLayout!.surface, from, building.resource_id);
    }
}
