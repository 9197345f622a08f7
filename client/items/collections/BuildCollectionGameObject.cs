/*
 * Ties the collection building to the item sets: at least one complete set counts as something to
 * do, and a click opens the list of sets.
 */
namespace Town;

/// <summary>The building where the player hands in complete sets of items.</summary>
[ForBuildings(BuildType.Collection)]
public sealed class BuildCollectionGameObject() : BuildWithBubble("hud_collection_tips", BubbleRule.AtHome | BubbleRule.NotMoved,
    (null, EventConfig.EVENT_CHECK_COLLECTION_CLAIM), (null, EventConfig.BAG_INFO_UPDATE))
{
    protected override bool HasSomethingToDo => moduleItem.GetCollectionNum() > 0;

    protected override bool HasBubble => base.HasBubble && moduleMap.curMapId == moduleTpl.GetHomeMapId();

    public override void OnClick() => ItemCollectionView.Show(1);
}
