/*
 * Fills its pictures from the present rift's key whenever it is enabled, after giving
 * HUDController a callback that hides it; disabling withdraws that.
 */
namespace Town;

/// <summary>Shows the rewards of the present rift.</summary>
public sealed class MainMenuRiftTips : Component
{
    public Picture[] imgItems;

    protected override void OnEnabled()
    {
        HUDController.ClosesOutside(Node, () => Node.SetActive(false));
        var key = ZOZire.moduleTpl.GetRiftKeyTpl(ZOZire.moduleRift.keyId);
        for (int i = 0; i < imgItems.Length; i++)
        {
            // Without a key all pictures are hidden; with two rewards and four pictures, the last
            // two are.
            bool isThere = key is not null && i < key.rewardIds.Length;
            imgItems[i].Node.SetActive(isThere);
            if (isThere) imgItems[i].SetTexture(new RewardItemData(key!.rewardIds[i], key.rewardTypes[i], key.rewardNums[i], false).icon);
        }
    }

    protected override void OnDisabled() => HUDController.Forget(Node);
}
