/*
 * Shows one cup's record in one of four states, each with its own parts. SetData is the way in: it
 * derives the state, switches the parts on or off and wires the taps. While a cup brews, Update
 * keeps the countdown going and leads back to SetData when the time is up. Start and Collect only
 * send requests; the changed record comes round through ModuleReagent's event, on which
 * ReagentView fills its cells again.
 */
namespace Town;

/// <summary>A cup in which a reagent brews: locked, empty with what goes in, brewing, or ready.</summary>
public sealed class ReagentItem : Component
{
    public Text lbl_name, lbl_remaintime, lbl_cost_gem, lbl_unlock_level;
    public Node bg_growth, bg_repellent, obj_material, obj_schedule, obj_done, obj_lock, btn_start, btn_speedup;
    public Image icon_product;
    public Image[] image_material;
    public Text[] lbl_material_count;
    public Slider slider_schedule;

    enum CupState { Locked, Empty, Brewing, Ready }

    ReagentCultivationData? _data;
    TplGardenReagent? _tpl;
    /// <summary>
    /// The seconds last written to the labels, so that ShowTime writes only when the number
    /// changes. -1 equals no countdown value, as ShowTime writes only from 1 upwards.
    /// </summary>
    int _shown = -1;

    int Left => _data!.finishTime - Now;

    /// <summary>
    /// _data.finishTime is a moment, while _tpl.finishTime is how long a whole brew takes.
    /// </summary>
    int Price => moduleTpl.GetOrderSpeedupCostGem(Left, _tpl!.finishTime);

    static int Owned(string item) => BagDataManager.Instance.GetItemCountById(item.ToInt());

    public void SetData(ReagentCultivationData data)
    {
        _data = data;
        _tpl = moduleTpl.GetGardenReagentTpl(data.type);
        // Without this reset, a new cup with the same seconds left as the last one would keep the
        // old slider, time and price.
        _shown = -1;
        if (moduleTpl.GetItemTpl(_tpl?.itemId) is not { } tea) return;
        // The order of the tests matters. The locked cup from GetReagentData also has finishTime 0
        // and would pass for empty, and an empty cup has a Left far below zero and would pass for
        // ready.
        var state = data.canisterIdx == ModuleReagent.LOCKED ? CupState.Locked
            : data.finishTime == 0 ? CupState.Empty
            : Left > 0 ? CupState.Brewing : CupState.Ready;
        string name = UtilsFunc.I18n(tea.nameId);
        lbl_name.Value = state == CupState.Locked ? name : $"{name} x{data.rewardNum}";
        icon_product.SetTexture(tea.icon);
        bg_growth.SetActive(data.type == QMConfig.REAGENT_TYPE_GROWTH);
        bg_repellent.SetActive(data.type == QMConfig.REAGENT_TYPE_REPELLENT);
        obj_lock.SetActive(state == CupState.Locked);
        obj_schedule.SetActive(state == CupState.Brewing);
        obj_done.SetActive(state == CupState.Ready);
        obj_material.SetActive(state == CupState.Empty);
        Node.OnTap(state == CupState.Locked ? ShowLevelTip : state == CupState.Ready ? () => Collect(tea.icon).Forget() : null);
        if (state == CupState.Locked) lbl_unlock_level.Value = $"{ModuleReagent.NextLevelOf(data.type)}";
        else if (state == CupState.Brewing) ShowTime();
        else if (state == CupState.Empty) ShowMaterials();
        btn_start.OnTap(Start);
        // Price and Left are worked out at the tap, so the question shows the time that is left
        // then.
        btn_speedup.OnTap(() => CostGemConfirmView.ShowHurry(Price, Left,
            () => moduleReagent.SpeedReagentCultivation(data.type, data.canisterIdx).Forget()));
    }

    void ShowLevelTip() =>
        moduleView.ShowStaticTips(UtilsFunc.I18n("ui.garden.entry.text.unlockby", ModuleReagent.NextLevelOf(_data!.type)));

    void ShowMaterials()
    {
        for (int i = 0; i < image_material.Length; i++)
        {
            // Places beyond the cup's materials are hidden. castItemNum is read with the same
            // index, so it must be at least as long as castItemId.
            bool isUsed = i < _data!.castItemId.Length;
            image_material[i].Node.Parent!.SetActive(isUsed);
            if (!isUsed) continue;
            string item = _data.castItemId[i];
            int needed = _data.castItemNum[i];
            int owned = Owned(_data.castItemId[i]);
            image_material[i].SetTexture(moduleTpl.GetItemTpl(item)?.icon);
            moduleView.BindTipsForItem(image_material[i].Node, item);
            lbl_material_count[i].Value = owned < needed ? $"<color=#c60500>{owned}</color>/{needed}" : $"{owned}/{needed}";
        }
    }

    protected override void Update()
    {
        // An active obj_schedule stands for the brewing state. _tpl is checked as well because
        // ShowTime reads the whole brewing time from it.
        if (_data is not null && _tpl is not null && obj_schedule.Active) ShowTime();
    }

    void ShowTime()
    {
        int left = Left;
        // At 0 SetData finds the cup ready and hides obj_schedule, which also ends these calls
        // from Update. It comes back to ShowTime only while Left is above 0.
        if (left < 1) SetData(_data!);
        else if (left != _shown)
        {
            _shown = left;
            // With 150 of 600 seconds left, the slider stands at 0.75. The lower bound of 1 keeps
            // a brewing time of 0 from dividing by zero.
            slider_schedule.Value = 1 - (float)left / Math.Max(_tpl!.finishTime, 1);
            lbl_remaintime.Value = UtilsFunc.FormatCooldownTime(left, onlyDays: false);
            lbl_cost_gem.Value = $"{Price}";
        }
    }

    /// <summary>Brews the tea. What is missing for it can be bought for gems.</summary>
    void Start()
    {
        if (_data is not { } cup) return;
        // Pairs each material with its amount and keeps those the player has too few of: needing 5
        // and 3 while owning 5 and 1 leaves just the second. One missing material that can't be
        // bought is enough to stop the brewing; otherwise the order window gets the full list of
        // costs.
        var missing = cup.castItemId.Zip(cup.castItemNum).Where(static cost => Owned(cost.First) < cost.Second).ToList();
        if (missing.Count == 0) Brew(false);
        else if (missing.Exists(static cost => !moduleItem.CheckBuyGoods(cost.First)))
            moduleView.ShowStaticTipsWithId("ui.insufficientingredients.title", Hindrance.LACKS_GOODS);
        else
            BuyOrderItemView.Show([.. cup.castItemId.Zip(cup.castItemNum,
                    static (id, num) => new Player.StructIDNum { ItemId = id.ToInt(), ItemNum = num })],
                () => Brew(true), "tips.product.1", "button.order.buy.1");

        void Brew(bool autoBuy) => moduleReagent.StartReagentCultivation(cup.type, cup.canisterIdx, autoBuy).Forget();
    }

    /// <summary>Takes the tea. It flies to the shed once the server has handed it out.</summary>
    async Task Collect(string[] icon)
    {
        // The cup and the position are held before the wait, as the push with the emptied cup may
        // fill this cell with another record meanwhile.
        var cup = _data!;
        var from = icon_product.Node.Position;
        if (!await moduleReagent.GetReagentCultivationReward(cup.type, cup.canisterIdx)) return;
        SoundManager.Instance.PlayEffect("claim_item");
        GardenLooks.FlyToShed(icon, from, cup.rewardNum);
    }
}
