namespace Town;

/// <summary>The cabinet of special things.</summary>
[ForBuildings(BuildType.SpecialCollection)]
public sealed class BuildSpecialCollectionGameObject() : BuildWithClaimBubble("hud_special_tips", EventConfig.EVENT_CHECK_SPECIAL_CLAIM)
{
    protected override bool CanClaim => m_data.status == 0 &&
        Array.Exists(ZOZire.moduleTpl.specialCollections, static set => ZOZire.moduleItem.GetSpecialClaimStatus(set.id) == QMConfig.COLLECTION_SPECIAL_REWARD_RECEIVE);

    public override void OnClick() => SpecialCollectionView.Show("");
}
