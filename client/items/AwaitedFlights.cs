/*
 * Answers requests for flights, tips and chest rewards without any motion. The Play methods call
 * their callback before they return, so whatever a caller puts there, such as the collection check
 * in BagDataManager.OnMineOutput, runs inside the call. Only BindTipsForItem shows something: a
 * tip while a node is pressed.
 */
namespace Town;

// What items ask of flights and tips. Whoever writes the real ones deletes this file.

public partial class ModuleView
{
    public void CheckItemSpecialLogicPopView(string id, int num, bool isUpdate) { }

    public void ShowBuildingReward(string id, int type, int num) { }

    public void BindTipsForItem(Node node, string itemId)
    {
        // Assigned, not added, so binding a reused node again replaces its handler and the tip
        // follows the latest itemId. The position is read at the press, so a node that has moved
        // since is still met.
        EventListener.Get(node).onPress = (_, isPressed) =>
        {
            if (isPressed) ItemTipsView.Show(itemId, node.Position);
            else GUIManager.Instance.HideLayout(LayoutType.ItemTipsView);
        };
    }

    public void BindCommonRewardTips(Node node, RewardItemData[] rewards, string numPrefix = "") { }
}

public partial class ModuleAd
{
    public void WatchStaticAd(Action? call_back) { }
}

/// <summary>Lets rewards fly.</summary>
public sealed class UIItemAnimationManager
{
    public static UIItemAnimationManager Instance { get; } = new();

    public Vector3 cache_world_position;
    /// <summary>
    /// OnMineOutput compares this with the chest the story awaits; a match above 0 continues the
    /// story instead of checking collections.
    /// </summary>
    public int cache_chest_id;

    public void PlayClaimItemAnim(BagItemData item_data, Vector3 from, Action? callback = null) => callback?.Invoke();

    public void PlayMineItemAnim(List<ItemCountAnimData> item_ids, Vector3 world_pos, Action? callback, int type) => callback?.Invoke();

    public void PlayBounceItemAnim(List<ItemCountAnimData> item_ids, Vector3 world_pos, Action? callback, int type) => callback?.Invoke();

    public void PlayCloverAnim(Vector3 from, Vector3 to, string[]? icon, int count, Action? onComplete = null, bool fromUI = false, string prefix = "") => onComplete?.Invoke();

    public void PlayAnyItemFlyToAnim(RewardItemData item_data, Node from, bool showNum = true, Action? callback = null) => callback?.Invoke();
}

/// <summary>A chest that opens on the screen.</summary>
public sealed class CommonChestRewardAnimView : LayoutBase
{
    /// <summary>
    /// Both callbacks start within this call, so when ModuleItem.GetAdChestReward passes
    /// ShowMainMenu as onHide, that runs before it returns true.
    /// </summary>
    public static void ShowRewards(RewardItemData[]? reward, string[]? chestIcon = null, Action? onHide = null, bool canOpen = false, string[]? chestOpenIcon = null, Func<Task<bool>>? onClaim = null, Func<Task<bool>>? onAd = null, int adMultiplier = 1)
    {
        onClaim?.Invoke();
        onHide?.Invoke();
    }
}
