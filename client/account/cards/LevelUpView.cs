namespace Town;

/// <summary>A new level: what it brings, and what can be built now.</summary>
public sealed class LevelUpView : LayoutBase, IKeptFromStories
{
    /// <summary>The place of stamina in <see cref="Items"/>, and the shelf of buildings that the shop never shows as new.</summary>
    const int STAMINA = 2, HIDDEN = 7;

    static readonly string[] Named = [QMConfig.PRICE_TYPE_SUPERMONEY, QMConfig.PRICE_TYPE_MONEY, QMConfig.PRICE_TYPE_STAMINA];

    public Node mask, btnClose, lightObj;
    public Text lblCurLevel;

    /// <summary>Gems, gold and stamina.</summary>
    public LevelUpRewardItem[] Items;

    /// <summary>All other rewards.</summary>
    public ListView gv_new;

    /// <summary>All other rewards with their number: 0 for a new building, below 0 for how many more of a known one can be built.</summary>
    List<(int Id, int Count)> _rewards = [];

    /// <summary>What flies to its counter when the window closes, in the order of <see cref="Items"/>.</summary>
    readonly Player.StructIDNum[] _won = [new(), new(), new()];

    public override bool HideMainMenu => true;

    protected override void OnCreated()
    {
        btnClose.OnTap(() =>
        {
            Hide();
            foreach (var (id, _) in _rewards) moduleItem.CheckCollections($"{id}", canPop: true);
        });
    }

    public override void OnShow()
    {
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) Hide();
        GUIManager.Instance.HideLayout(LayoutType.TaskView);
        lightObj.Spin(new(0, 0, -360), 5).SetEase(Ease.Linear).SetLoops(-1);
        Refresh();
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        SoundManager.Instance.PlayEffect("level_up");
        Unwrap(Node.All<LevelUpRewardItem>().Select(static prize => prize.Node), [btnClose]);
    }

    public override void OnHide()
    {
        Tweens.Kill(lightObj);
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) moduleUser.ShowLevelUp().Forget(); // the player hasn't seen it
        else
        {
            foreach (var (cell, prize) in Items.Zip(_won))
                if (prize.ItemNum > 0 && GUIManager.Instance.ugui_cache_root is { } root)
                    UIItemAnimationManager.Instance.PlayOpenBoxAnim(BagDataManager.Instance.PicturesOf([prize]),
                        root.ToLocal(cell.Node.Position));
            StoryDataManager.Instance.CheckLevelupTriggered(PlayerDataManager.Instance.Player?.Level ?? 0);
        }
        RateView.CheckNextShow();
    }

    void Refresh()
    {
        int level = PlayerDataManager.Instance.Player?.Level ?? 0;
        lblCurLevel.Value = $"{level}";
        var now = moduleTpl.GetAccountLevelTpl(level) ?? new();
        var before = moduleTpl.GetAccountLevelTpl(level - 1);
        var given = now.Rewards.ToLookup(static reward => reward.Type == QMConfig.MAPITEM_TYPE_ITEM);
        for (int i = 0; i < Items.Length; i++)
        {
            int amount = given[false].LastOrDefault(reward => reward.Id == Named[i]).Count;
            Items[i].Node.SetActive(amount > 0);
            Items[i].SetData(i + 1, amount);
            _won[i] = new() { ItemId = i + 1, ItemNum = amount };
        }
        if (now.maxStamina - before?.maxStamina is > 0 and var more)
        {
            Items[STAMINA].Node.SetActive(true);
            Items[STAMINA].lblCount.Value = UtilsFunc.I18n("ui.max.title", more);
        }
        var buildings = moduleTpl.mapBuildings;
        _rewards =
        [
            .. buildings.Where(tpl => tpl.tag is not (QMConfig.BUILD_TAG_NONE or HIDDEN) && tpl.unlockLevel.FirstOrDefault() == level)
                .Select(static tpl => (tpl.id.ToInt(), 0)),
            .. buildings.Select(tpl => (tpl.id.ToInt(), -More(tpl, level))).Where(static building => building.Item2 < 0),
            .. given[true].Select(static item => (item.Id.ToInt(), item.Count))
        ];
        gv_new.Node.SetActive(_rewards.Count > 0);
        gv_new.Show<LevelUpRewardItem>(_rewards.Count, (cell, index) => cell.SetData(_rewards[index].Id, _rewards[index].Count));
    }

    /// <summary>How many more of a building that is already known can be built from this level on.</summary>
    static int More(TplMapBuilding tpl, int level) =>
        tpl.tag != QMConfig.BUILD_TAG_NONE && tpl.priceType != QMConfig.PRICE_TYPE_SUPERMONEY
        && tpl.unlockLevel is [var first, ..] && first < level
            ? tpl.unlockLevel.Count(at => at == level)
            : 0;
}

/// <summary>One reward of a level. The garden's levels use it, too.</summary>
public sealed class LevelUpRewardItem : Component
{
    public Image texIcon;
    public Text lblCount;
    public Text? lblName;

    public void SetData(int reward_id, int reward_count)
    {
        var thing = new BagItemData(reward_id);
        SetData(thing.icon, reward_count);
        moduleView.BindTipsForItem(Node, $"{reward_id}", thing.Name, thing.Desc);
        lblName?.Value = thing.Name;
    }

    public void SetData(string[]? icon, int reward_count)
    {
        texIcon.SetTexture(icon);
        lblCount.Value = reward_count switch { < 0 => $"+{-reward_count}", 0 => UtilsFunc.I18n("barrage.new"), _ => $"{reward_count}" };
    }
}
