namespace Town;

/// <summary>The building that shows the special things that the player has found, a cabinet.</summary>
[ForBuildings(BuildType.SpecialCollection)]
public sealed class BuildSpecialCollectionGameObject()
    : BuildWithBubble("hud_special_tips", BubbleRule.Built | BubbleRule.AtHome | BubbleRule.NotMoved,
        (null, EventConfig.EVENT_CHECK_SPECIAL_CLAIM))
{
    protected override bool HasSomethingToDo =>
        Array.Exists(moduleTpl.specialCollections,
            static set => moduleItem.GetSpecialClaimStatus(set.id) == QMConfig.COLLECTION_SPECIAL_REWARD_RECEIVE);

    public override void OnClick() => SpecialCollectionView.Show("");
}
