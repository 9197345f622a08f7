/*
 * Shows what a rise from one garden level to another brings. Show opens the window and passes both
 * levels and the gifts to SetData, which gathers extra rewards in _rewards, fills three fixed
 * slots from the gifts and lays out the rest. _rewards must be complete before ShowRest runs,
 * since its length picks the layout. On hiding, the level kept in _newLevel goes to the story
 * check.
 */
namespace Town;

/// <summary>Says that the garden has reached a new level, and what that brings: fairies, room for brewing, looks, and presents.</summary>
public sealed class GardenLevelUpView : LayoutBase
{
    /// <summary>
    /// Indexes into Items, whose entries must be in this order.
    /// </summary>
    const int GEMS = 0, COINS = 1, STAMINA = 2;

    public Node mask, btnClose, lightObj, AddNew;
    public Text lblCurLevel;

    /// <summary>Gems, moonpennies and stamina.</summary>
    public LevelUpRewardItem[] Items;

    /// <summary>All other rewards, if they fit into one row.</summary>
    public LevelUpRewardItem[] AddItems;

    /// <summary>All other rewards, if they don't fit into one row.</summary>
    public ListView gv_new;

    int _newLevel;

    /// <summary>All other rewards. A count below 0 says how many more of something there are now, 0 that it is new.</summary>
    readonly List<(string[] Icon, int Count)> _rewards = [];

    public override bool HideMainMenu => true;

    public static void Show(int oldLevel, int newLevel, RespCommon.RewardsInfo? rewards) =>
        Open<GardenLevelUpView>(view => view.SetData(oldLevel, newLevel, rewards));

    protected override void OnCreated() => btnClose.OnTap(Hide);

    public override void OnShow()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) Hide();
        // One turn takes 5 seconds. Linear easing joins the turns without a pause, and -1 repeats
        // them for ever, so OnHide has to kill the tween.
        lightObj.Spin(new(0, 0, -360), 5).SetEase(Ease.Linear).SetLoops(-1);
    }

    public override void OnHide()
    {
        Tweens.Kill(lightObj);
        StoryDataManager.Instance.CheckPrestigeLevelStory(_newLevel);
    }

    public void SetData(int oldLevel, int newLevel, RespCommon.RewardsInfo? rewards)
    {
        _newLevel = newLevel;
        lblCurLevel.Value = $"{newLevel}";
        SoundManager.Instance.PlayEffect("level_up");
        // Without this, a second call would show the earlier rewards as well.
        _rewards.Clear();
        AddMore(Settings.FairyNumberDict, oldLevel, newLevel, new BagItemData(Settings.FairyBuildingId.ToInt()).icon);
        AddMore(moduleTpl.GetGardenReagentTpl(QMConfig.REAGENT_TYPE_GROWTH)?.orderCountDictId ?? "", oldLevel, newLevel,
            Settings.ReagentCultivationQueueIcon);
        // Takes looks above the old level, up to and including the new one: from 4 to 6, those for
        // 5 and 6 count, one for 4 doesn't.
        foreach (var look in moduleTpl.Sorted<TplMapBuildingAppearance>())
            if (look.unlockLogic == QMConfig.BUILDING_UNLOCK_LOGIC_PRESTIGELEVEL && look.unlockParam > oldLevel
                    && look.unlockParam <= newLevel)
                _rewards.Add((look.icon, 0));
        ShowGifts(rewards ?? new());
        ShowRest();
        Unwrap(Node.All<LevelUpRewardItem>().Select(static prize => prize.Node), [btnClose]);
    }

    /// <summary>Adds something whose number grows with the levels, if there are more of it now.</summary>
    void AddMore(string table, int oldLevel, int newLevel, string[]? icon)
    {
        // Old minus new, so growth comes out negative, as _rewards expects: 2 before and 3 now
        // give -1. No change or a fall adds nothing.
        if (icon is { Length: > 1 } && CountAt(oldLevel) - CountAt(newLevel) is < 0 and var more) _rewards.Add((icon, more));

        // Levels before the table's first key count as 0. If the keys start at 3 with the value 1,
        // going from 2 to 3 gives 0 - 1 = -1.
        int CountAt(int level) =>
            moduleTpl.GetNumberTpl(table) is { keyList: [var first, ..] } row && level >= first.ToInt()
                ? row.GetValueInRange($"{level}") ?? 0
                : 0;
    }

    void ShowGifts(RespCommon.RewardsInfo rewards)
    {
        foreach (var building in rewards.builds ?? []) Add(moduleTpl.GetMapBuildingTpl(building.id)?.icon, 0);
        int coins = 0;
        // Coins have a slot of their own, so they are kept out of _rewards.
        foreach (var item in rewards.items ?? [])
            if (item.itemId == ModulePlantTrading.RiftGoldItemId) coins = item.count;
            else Add(moduleTpl.GetItemTpl(item.itemId)?.icon, item.count);
        int gems =
            rewards.finances?.LastOrDefault(static finance => finance is { type: QMConfig.PRICE_TYPE_SUPERMONEY, amount: > 0 })?.amount
                ?? 0;
        Show(GEMS, ItemConfig.GetRow(1)?.icon, gems);
        Show(COINS, moduleTpl.GetItemTpl(ModulePlantTrading.RiftGoldItemId)?.icon, coins);
        Show(STAMINA, ItemConfig.GetRow(3)?.icon, rewards.stamina);

        void Add(string[]? icon, int count)
        {
            if (icon is not null) _rewards.Add((icon, count));
        }

        void Show(int slot, string[]? icon, int count)
        {
            Items[slot].Node.SetActive(count > 0);
            if (count > 0) Items[slot].SetData(icon, count);
        }
    }

    void ShowRest()
    {
        // The display that isn't chosen gets 0 entries. With 4 cells in AddItems, 4 rewards go
        // into the row and 5 into the list.
        bool isRow = _rewards.Count <= AddItems.Length;
        AddNew.SetActive(isRow);
        AddItems.Show(isRow ? _rewards.Count : 0, (cell, i) => cell.SetData(_rewards[i].Icon, _rewards[i].Count));
        gv_new.Node.SetActive(!isRow);
        gv_new.Show<LevelUpRewardItem>(isRow ? 0 : _rewards.Count,
            (cell, index) => cell.SetData(_rewards[index].Icon, _rewards[index].Count));
    }
}
