namespace Town;

/// <summary>An animal of the farm. It strolls about, eats, and gives something as long as there is feed.
/// What it gives waits until it is collected.</summary>
[ForBuildings(BuildType.Livestock)]
public partial class LivestockBuildGameObject : BuildGameObject
{
    const int NO_ORDER = -1;
    const string GOLD = "_gold";

    readonly PooledHud hud_finding_feed = new("hud_find_feed"), poultry_ui = new("hud_chest_info");

    protected AnimalData? animal_data;

    int _hud_render_order = NO_ORDER;

    static AnimalDataManager Animals => AnimalDataManager.Instance;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        _hud_render_order = NO_ORDER;
        is_stop_ai = Animals.isAIStop;
        Node.SetAsFirst(); // where its way leads behind a house, both have the same drawing order
        animal_data = Animals.GetAnimalData(GetID());
        if (!IsPoultry()) animal_data?.ShowOutputs();
    }

    public void SetAnimalData(AnimalData? data) => animal_data = data;

    public override void Clear()
    {
        base.Clear();
        _hud_render_order = NO_ORDER;
        animator = null;
    }

    public bool IsGoldChest() => animal_data?.IsGoldChest() == true;

    /// <summary>Whether there is nothing to collect. OnEdit can't ensure that: after one is stored, the next is in hand at once.</summary>
    bool IsEmpty => animal_data is not { retain_num: > 0 } && !IsGoldChest();

    public override bool CanStore => IsEmpty && base.CanStore;

    public override bool CanSell => IsEmpty && build_config.sale_price >= 1 && !moduleProduct.IsItemWorking(GetID());

    /// <summary>Whether its clock stands still, as it does until the map is complete.</summary>
    protected static bool IsPaused => moduleView.isReconnect || MapManager.Instance.isCreateObjs;

    public override void UpdatePerSecond()
    {
        if (animal_data is not { } animal || IsPaused) return;
        CheckGoldModel();
        CheckFindFeed();
        // The pieces may have been counted before the animal was on the map, or while a window hid their bubbles.
        if (OutputHuds.Count != animal.retain_num) animal.ShowOutputs();
        if (animal.GetRemainTime() != 0 || animal.output_start_time < 1) return;
        animal.total_output_num++;
        animal.retain_num++;
        animal.output_start_time = 0;
        animal.ShowOutputs();
        if (animal.GetRemainDurability() > 0 && animal.retain_num < animal.GetMaxRetainNum()) animal.EatAndBegin(Now);
        else CheckGoldModel();
    }

    protected override bool HasStyles => false;

    protected override string State(BaseGameObjectData data) => Animals.GetAnimalData(data.id)?.IsGoldChest() == true ? GOLD : "";

    public override IEnumerable<string> GetOtherModels(TplMapBuilding row) =>
        row.totalCost < 1 ? base.GetOtherModels(row) : [.. base.GetOtherModels(row), row.resName + GOLD];

    public void CheckGoldModel()
    {
        if (IsGoldChest()) SetModelName(m_data.GetResName());
    }

    // ---- bubbles

    /// <summary>Shows that it is hungry, while there is nothing to eat anywhere.</summary>
    public void CheckFindFeed()
    {
        bool isHungry = animal_data is { output_start_time: 0, retain_num: 0 } animal && animal.GetRemainTime() == 0
            && animal.GetRemainDurability() > 0 && animal.GetFeedItemID() != 0 && !m_data.IsInFog();
        if (!isHungry) hud_finding_feed.Hide();
        else hud_finding_feed.Show(this, bubble =>
        {
            bubble.Get<FindingFeedHud>()!.UpdateData(animal_data!.GetFeedItemID());
            UpdateHudOrder(_hud_render_order);
        });
    }

    /// <summary>Whether it shows that it is hungry.</summary>
    bool IsAskingForFeed => hud_finding_feed.Piece is not null;

    void CheckHint()
    {
        if (moduleOtherUser.Viewing || !IsGoldChest()) poultry_ui.Hide();
        else if (poultry_ui.Piece is null) poultry_ui.Show(this, tip =>
        {
            tip.Get<hud_chest_info>()?.SetData(GetConfigID());
            tip.OnTap(OnClick);
        });
    }

    /// <summary>Sets the drawing order of the bubble with which it asks for feed. It lies behind all other labels.</summary>
    public void UpdateHudOrder(int order)
    {
        _hud_render_order = order;
        hud_finding_feed.Piece?.Get<FindingFeedHud>()?.UpdateRenderOrder(order);
    }

    // ---- taps

    public override void OnClick()
    {
        if (animal_data is not { } animal)
        {
            Log.Info($"找不到对应的动物数据, 物品id是 {GetID()}");
            base.OnClick();
        }
        else if (animal.retain_num >= 1) Collect(moduleProduct.PoultryGetOutput);
        else if (animal.output_start_time > 0) AnimalInfoView.Show(animal, this);
        else if (IsGoldChest()) Collect(static id => moduleProduct.PoultryGetGold(id));
        else
        {
            AskForFeed();
            Speak();
        }
    }

    protected void Collect(Func<int, Task<bool>> ask)
    {
        UIItemAnimationManager.Instance.cache_world_position = new(MapManager.Logic2WorldPos(GetLogicPosition()), 0);
        ask(GetID()).Forget();
    }

    protected void AskForFeed()
    {
        if (IsAskingForFeed) Tell(UtilsFunc.I18n("ui.feed.hungry", new BagItemData(animal_data!.GetFeedItemID()).Name), $"hungry{GetID()}");
    }

    /// <summary>Lets it moo, baa or cluck.</summary>
    protected void Speak() =>
        SoundManager.Instance.PlayEffect(build_config.res_name switch { "cow" => "farm_moo", "sheep" => "farm_baa", _ => "farm_cluck" });

    /// <summary>Picks it up, unless there is something to collect first.</summary>
    public override void OnEdit()
    {
        if (animal_data is { retain_num: > 0 }) Speak();
        else base.OnEdit();
    }

    public override void OnEditEnd(bool cancel)
    {
        base.OnEditEnd(cancel);
        if (!cancel) SetAIStart();
    }
}
