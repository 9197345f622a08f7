namespace Town;

// Rewards burst out of where they were won, bounce, and fall onto their counters.
public partial class UIItemAnimationManager
{
    const int _maxCountOnceAnim = 10;
    const float WAVE = 0.25f, AFTER_LAST = 1;

    readonly Dictionary<string, IFlightCounter> _counters = new()
    {
        [GOLD] = new FlightCounter<ModuleUser.MoneyChange>(ModuleUser.money_change_queue, static change => change.old_money,
            static (from, to) => new() { old_money = from, new_money = to },
            static () => moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY), EventConfig.PLAYER_MONEY_CHANGE),
        [GEM] = new FlightCounter<ModuleUser.GemChange>(ModuleUser.gem_change_queue, static change => change.old_gem,
            static (from, to) => new() { old_gem = from, new_gem = to },
            static () => moduleUser.GetFinance(QMConfig.PRICE_TYPE_SUPERMONEY), EventConfig.PLAYER_GEM_CHANGE),
        [SPIRIT] = new FlightCounter<ModuleUser.SpritualChange>(ModuleUser.spritual_change_queue, static change => change.old_spritual,
            static (from, to) => new() { old_spritual = from, new_spritual = to },
            static () => moduleUser.GetFinance(QMConfig.PRICE_TYPE_SPIRITUAL), EventConfig.PLAYER_SPIRITUAL_CHANGE),
        [POWER] = new FlightCounter<CsNetworkHandler.EnengyChange>(CsNetworkHandler.energy_change_queue, static change => change.old_energy,
            static (from, to) => new()
                {
                    old_energy = from, old_max_energy = PlayerDataManager.Instance.GetCurPowerMax(), new_energy = to,
                    new_max_energy = PlayerDataManager.Instance.GetCurPowerMax()
                },
            PlayerDataManager.Instance.GetCurPower, EventConfig.PLAYER_POWER_CHANGE)
    };

    /// <summary>Lets items burst out of something on the map, ten at a time.</summary>
    /// <param name="callback">Called when all should have landed, even if some or all never flew: a story may wait for it.</param>
    public void PlayMineItemAnim(List<ItemCountAnimData> item_ids, Vector3 world_pos, Action? callback = null,
            int type = QMConfig.MAPITEM_TYPE_ITEM) =>
        Burst(item_ids.Count, static i => i / _maxCountOnceAnim * WAVE, item_ids.Count / _maxCountOnceAnim * WAVE + AFTER_LAST, callback,
            (menu, i) => Drop(menu, item_ids[i], type, world_pos, () => Windows.World2UIPostion(world_pos),
                new() { NeedWait = true, IsBuffDrop = item_ids[i].gmine_buff_drop }, aside: false)).Forget();

    /// <summary>Lets items burst out of something on the map, one after the other.</summary>
    public void PlayBounceItemAnim(List<ItemCountAnimData> item_ids, Vector3 world_pos, Action? callback = null,
            int type = QMConfig.MAPITEM_TYPE_ITEM) =>
        OneByOne(item_ids.Count, callback, (menu, i) =>
            Drop(menu, item_ids[i], type, world_pos, () => Windows.World2UIPostion(world_pos), new() { Buff = item_ids[i].gmine_buff_id }));

    /// <summary>Lets items burst out of something in a window, above all windows.</summary>
    /// <param name="from">The start, local to the root of all windows.</param>
    public void PlayOpenBoxAnim(List<ItemCountAnimData> item_ids, Vector3 from, Action? callback = null,
            int type = QMConfig.MAPITEM_TYPE_ITEM) =>
        OneByOne(item_ids.Count, callback,
            (menu, i) => Drop(menu, item_ids[i], type, Windows.UI2WorldPosition(from), () => from, new() { IsUI = true }));

    /// <summary>Lets rewards burst out of something on the map, each as one icon with its number.
    /// The counters don't climb with them.</summary>
    public void PlayRewardAnim(List<RewardItemData> items, Vector3 world_pos, Action? callback = null,
            int type = QMConfig.MAPITEM_TYPE_ITEM) =>
        OneByOne(items.Count, callback, (menu, i) =>
        {
            var offset = Scatter.Around(aside: true);
            return FindTarget(menu, type, items[i].rewardId.ToInt(), world_pos) is not var (target, to) ? null : () =>
            {
                var from = Windows.World2UIPostion(world_pos);
                _DropRewardItemAniFunc(items[i], from, from + offset, to, target, type);
            };
        });

    static void OneByOne(int count, Action? callback, Func<LayoutBase, int, Action?> prepare) =>
        Burst(count, i => i * Interval(count), count * Interval(count) + AFTER_LAST, callback, prepare).Forget();

    /// <param name="startOf">Gives the seconds until the item with this index starts.</param>
    /// <param name="prepare">Returns the action that starts an item, or null if it can't fly.</param>
    static async Task Burst(int count, Func<int, float> startOf, float end, Action? callback, Func<LayoutBase, int, Action?> prepare)
    {
        if (count == 0) return;
        if (await ComingMenu() is { } menu)
            for (int i = 0; i < count; i++)
                if (prepare(menu, i) is { } start) After(startOf(i), start);
        if (callback is not null) After(end, callback);
    }

    readonly record struct Way(bool NeedWait, bool IsUI, string? Buff, bool IsBuffDrop);

    /// <param name="from">Called when the item starts, as the map may have moved by then.</param>
    Action? Drop(LayoutBase menu, ItemCountAnimData item, int type, Vector3 world_pos, Func<Vector3> from, Way way, bool aside = true)
    {
        var offset = Scatter.Around(aside);
        if (FindTarget(menu, type, item.item_id, world_pos, way.Buff) is not var (target, to)) return null;
        var counter = type == QMConfig.MAPITEM_TYPE_ITEM && item.value_anim != 0 ? CounterOf(item.item_id) : null;
        counter?.Start();
        return () =>
        {
            var start = from();
            _DropItemAniFunc(item, type, start, start + offset, to, target, way, counter);
        };
    }

    void _DropItemAniFunc(ItemCountAnimData item, int type, Vector3 from, Vector3 middle, Vector3 to, Node target, Way way,
        IFlightCounter? counter)
    {
        int id = item.item_id;
        Spawn(cost_item_ani_name, Windows.ugui_cache_root, piece =>
        {
            if (way.IsUI) piece.Get<Canvas>()?.Order = DrawingOrder.FLIGHTS;
            IconOf(piece)?.SetTexture(PictureOf(id, type, way.Buff));
            int stamina = type == QMConfig.MAPITEM_TYPE_ITEM ? ItemConfig.GetRow(id)?.power_value ?? 0 : 0;
            Decorate(piece, hasGlow: id == AdChest, way.IsBuffDrop, stamina);
            Drop(piece, from, middle, to, way.NeedWait).OnComplete(() =>
            {
                Return(cost_item_ani_name, piece);
                Throb(target, way.NeedWait ? 0.1f : 0.067f);
                counter?.Land(item.value_anim);
                Landed(id, type);
            });
        }, lost: () => counter?.Land(0));
    }

    void _DropRewardItemAniFunc(RewardItemData item, Vector3 from, Vector3 middle, Vector3 to, Node target, int type) =>
        Spawn(reward_item_ani_name, Windows.ugui_cache_root, piece =>
        {
            IconOf(piece)?.SetTexture(item.icon);
            Write(piece, $"+{item.rewardCount}");
            Drop(piece, from, middle, to, needWait: false).OnComplete(() =>
            {
                Return(reward_item_ani_name, piece);
                Throb(target, 0.067f);
                Landed(item.rewardId.ToInt(), type);
            });
        });

    /// <param name="needWait">Whether it first grows out of nothing.</param>
    static Sequence Drop(Node piece, Vector3 from, Vector3 middle, Vector3 to, bool needWait)
    {
        piece.LocalPosition = from;
        piece.LocalScale = needWait ? Vector3.Zero : Vector3.One;
        var flight = Tweens.Sequence(piece);
        if (needWait) flight.Insert(0, piece.Scale(1, 0.1f));
        flight.Insert(needWait ? 0.85f : 0.75f, piece.Scale(1.5f, 0.2f));
        Bounce(flight, piece, needWait ? 0.1f : 0, middle, to);
        return flight;
    }

    /// <summary>Shows what belongs to the icon of this flight, and hides what is left from the last one.</summary>
    static void Decorate(Node piece, bool hasGlow = false, bool isBuffDrop = false, int stamina = 0)
    {
        piece.Find("eff1")?.SetActive(hasGlow);
        piece.Find("eff2")?.SetActive(hasGlow);
        piece.Find("bg_gm_buff")?.SetActive(isBuffDrop);
        piece.Find("pep")?.SetActive(stamina > 0); // a cup of tea doesn't show how much it gives
        Write(piece, $"+{stamina}");
    }

    /// <summary>Seconds in which several landings make only one sound.</summary>
    const float SHOWER = 0.61f;

    /// <summary>Volume in per cent; low, because each item already made a sound when it was won.</summary>
    const int SOFTLY = 50;

    static readonly Dictionary<string, double> _heard = [];

    /// <summary>Plays the sound of something that reaches its counter.</summary>
    internal static void PlayLanding(bool isGold)
    {
        string sound = isGold ? "gold_reward" : "claim_item";
        if (Clock.Time - _heard.GetValueOrDefault(sound, -SHOWER) < SHOWER) return;
        _heard[sound] = Clock.Time;
        SoundManager.Instance.PlayEffect(sound, isGold ? -1 : SOFTLY);
    }

    static void Landed(int id, int type)
    {
        PlayLanding(type == QMConfig.MAPITEM_TYPE_ITEM && IsGold(id));
        if (type != QMConfig.MAPITEM_TYPE_ITEM) return;
        if (ItemConfig.GetRow(id) is { power_value: > 0 }) CsNetworkHandler.CheckEnengyChange(false);
        if (id != AdChest) return;
        moduleItem.AdChestAnimEnd();
        moduleItem.DispatchEvent(ModuleItem.EVENT_ADCHEST_UPDATE);
    }

    IFlightCounter? CounterOf(int id) =>
        _counters.GetValueOrDefault(id == Settings.PowerItemId ? POWER
            : id == Settings.SpiritualItemId ? SPIRIT
            : FinanceButton(id) ?? "");

    /// <param name="type">The kind of the reward.</param>
    /// <param name="buff">In the guild's mine, the buff that made it drop.</param>
    internal static string[]? PictureOf(int id, int type, string? buff = null)
    {
        if (!string.IsNullOrEmpty(buff) && moduleMap.IsGuildMineMap()) return moduleTpl.GetGuildMineBuffTpl(buff)?.icon;
        return type switch
        {
            QMConfig.MAPITEM_TYPE_ITEM => ItemConfig.GetRow(id)?.icon,
            QMConfig.MAPITEM_TYPE_SEED => moduleTpl.GetGardenSeedTpl(id)?.icon,
            QMConfig.MAPITEM_TYPE_PLANT => moduleTpl.GetGardenPlantTpl(id)?.icon,
            _ => moduleTpl.GetSpecialItemTpl(id)?.icon
        };
    }
}
