namespace Town;

// What the bag asks of features that are still being written. Whoever writes the real one deletes its line here.

public partial class ModuleView
{
    public void CheckItemSpecialLogicPopView(string id, int num, bool isUpdate) { }
}

/// <summary>Lets rewards fly.</summary>
public sealed class UIItemAnimationManager
{
    public static UIItemAnimationManager Instance { get; } = new();

    public Vector3 cache_world_position;
    public int cache_chest_id;

    public void PlayMineItemAnim(List<ItemCountAnimData> item_ids, Vector3 world_pos, Action? callback, int type) => callback?.Invoke();

    public void PlayBounceItemAnim(List<ItemCountAnimData> item_ids, Vector3 world_pos, Action? callback, int type) => callback?.Invoke();
}

/// <summary>A chest that opens on the screen.</summary>
public sealed class CommonChestRewardAnimView : LayoutBase
{
    public static void ShowRewards(RewardItemData[]? reward, string[]? chestIcon = null, Action? onHide = null) => onHide?.Invoke();
}

/// <summary>Pages of the past.</summary>
public sealed class MemoirView : LayoutBase
{
    public static void Show(string id) { }
}

/// <summary>Greets a set that has become complete.</summary>
public sealed class CollectionHint : LayoutBase
{
    public static void Show(string[] icon) { }
}

/// <summary>Greets a special thing.</summary>
public sealed class SpecialItemCollectionView : LayoutBase
{
    public static void Show(string itemId) { }
}
