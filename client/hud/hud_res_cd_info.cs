/*
 * Fills the card for a map resource that is growing back, then renews its time and prices on each
 * update. SetData writes the fixed texts and ties the card to its target through UpdatePosition;
 * Remain and Gems read that target, so Refresh has to come after it. Both speed-up buttons lead to
 * SpeedUp, which waits for moduleMap, then closes the card and clears the selection.
 */
namespace Town;

/// <summary>Says how long something still has to grow, and what makes that faster. There is only one of these.</summary>
public sealed class hud_res_cd_info : hud_base
{
    const float HIGH = 340, LOW = 172, BELOW = 90;

    /// <summary>The number of uses that stands for a resource that never runs out, such as a bush.</summary>
    const int ENDLESS = 9999;

    public Node bg, obj_speedup, btn_speedup_item, btn_speedup_gem, line;
    public Text lbl_name, lbl_durability, lbl_remain_time, lbl_gem_cost, lbl_speedup_item, lbl_speedup_time;
    public Image tex_icon_gem, icon_speedup_item;

    string speedup_item = "";
    int speedup_item_num;

    int Remain => TimeManager.Instance.GetRemainTime(targetObj?.cd_time ?? 0);

    int Gems => moduleMap.GetResourceGrowSpeedUpNeed(Remain, $"{targetObj?.resource_id}");

    /// <summary>The room that it needs above the middle of the thing, together with the counters.</summary>
    public float Room => BELOW + bg.Rect.Height + HUDController.TOP_ROW;

    public void SetData(BaseGameObjectData? target_obj)
    {
        if (target_obj is null || moduleTpl.GetMapResourceTpl(target_obj.resource_id) is not { } row)
        {
            Hide();
            return;
        }
        Node.SetActive(true);
        HUDController.CloseOnPressOutside(Node, Deselect);
        // The count is read at the tap, so it is the one that Refresh worked out last.
        btn_speedup_item.OnTap(() => SpeedUp(target_obj, "item", speedup_item_num));
        btn_speedup_gem.OnTap(AskForGems);

        lbl_name.Value = UtilsFunc.I18n(row.nameId);
        // A total of 0 hides the label if cdTime is 1 or more: 0 with 600 hides it, 5 with 600
        // shows it.
        lbl_durability.Node.SetActive(row.totalCount < ENDLESS && (row.totalCount != 0 || row.cdTime < 1));
        lbl_durability.Value = UtilsFunc.I18n("{0}/{1}", target_obj.left_count, row.totalCount);
        if (ItemConfig.GetRow(1) is { } gem) tex_icon_gem.SetTexture(gem.icon);
        speedup_item = row.itemSpeedUpId;
        if (moduleTpl.GetItemTpl(speedup_item) is { } item) icon_speedup_item.SetTexture(item.icon);

        bool hasRow = row.superMoneySpeedUpCost != 0;
        line.SetActive(hasRow);
        obj_speedup.SetActive(hasRow);
        // With the lower edge at 20, the upper one lands at 360 with the speed-up row and at 192
        // without.
        bg.Rect.OffsetMax = bg.Rect.OffsetMax with { Y = bg.Rect.OffsetMin.Y + (hasRow ? HIGH : LOW) }; // its foot stays at the tail
        btn_speedup_item.SetActive(false);
        UpdatePosition(target_obj);
        Refresh();
    }

    protected override void Update()
    {
        if (targetObj is not null) Refresh();
    }

    void Refresh()
    {
        int remain = Remain;
        if (remain < 1)
        {
            Deselect();
            return;
        }
        if (speedup_item != "")
        {
            int each = moduleTpl.GetItemTpl(speedup_item)?.speedUpResourceTime ?? 0;
            // Capped by what the player owns: with 3 owned and 5 needed, it offers 3. An item that
            // saves no time gives 0, which hides the button.
            speedup_item_num = each < 1 ? 0 : Math.Min(moduleItem.GetItemCount(speedup_item, 0), Prices.ItemsFor(remain, each));
            lbl_speedup_time.Value = "-" + UtilsFunc.formatH2M2S2Timer(speedup_item_num * each);
            lbl_speedup_item.Value = $"{speedup_item_num}";
            btn_speedup_item.SetActive(speedup_item_num > 0);
        }
        lbl_gem_cost.Value = $"{Gems}";
        lbl_remain_time.Value = UtilsFunc.formatH2M2S2Timer(remain);
    }

    void AskForGems()
    {
        if (targetObj is not { } data) return;
        // The callback holds data, so confirming still speeds up this resource if the card has
        // moved on.
        CostGemConfirmView.ShowHurry(Gems, Remain, () => SpeedUp(data, "", 0).Forget());
    }

    async Task SpeedUp(BaseGameObjectData data, string type, int count)
    {
        await Here(moduleMap.SpeedUpResource($"{data.id}", type, count));
        // Hide leaves targetObj set, so both are checked: during the wait the card may have closed
        // or gone to another resource.
        if (targetObj != data || !Node.ActiveSelf) return;
        Hide();
        Deselect();
    }

    static void Deselect() => MapManager.Instance.SelectResObject(null, show_nearby: true);

    public void Hide()
    {
        HUDController.Forget(Node);
        Node.SetActive(false);
        speedup_item = "";
        speedup_item_num = 0;
    }
}
