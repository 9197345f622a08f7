/*
 * Draws the pot's content, its level and the cost of the stage to be paid, and lets the player
 * empty the pot or pay. Refresh redraws this from the modules, when the window is shown and after
 * the events that OnShow listens to. A level-up comes back as such an event, whereas a claim calls
 * Refresh itself and, if it succeeds, lets a drop fly to the stamina counter.
 */
using System.Collections;

namespace Town;

/// <summary>What the pot holds, and what its next level costs.</summary>
public sealed partial class StaminaPotInfoView : LayoutBase
{
    /// <summary>
    /// Keeps the old and the new value apart within one label.
    /// </summary>
    const string GAP = "        ";

    public Node mask, btnClose, btnHelp;
    public Text lblLevel, lblName;
    public Picture texBuildIcon;
    public Text lblStamina;
    public Slider slider;
    public Graphic sprClaim;
    public Text lblTips, lblStage;
    public Picture[] texCostIcons;
    public Text[] lblCostCount;
    public Node sprLevelUp, objNextLevelRoot, objNoNextLevel;
    public Text lblNextLevelStamina, lblAddStamina, lblNextLevelRate;
    public Picture effect_done;
    public Node pos_start, pos_power;

    Routine? _flight;

    public static void Show(BaseGameObjectData data) => Open<StaminaPotInfoView>(view => view.SetData(data));

    public void SetData(BaseGameObjectData data)
    {
        effect_done.Node.SetActive(false);
        if (moduleTpl.GetMapBuildingTpl(data.resource_id) is { } building) lblName.Value = UtilsFunc.I18n(building.nameId);
    }

    public override void OnShow()
    {
        btnHelp.OnTap(() => HelpItemView.Show("ui.staminapot.help", ""));
        sprClaim.OnTap(OnClickClaim);
        sprLevelUp.OnTap(OnClickLevelup);
        Listen(moduleStaminaPot, ModuleStaminaPot.EVENT_STAMINAPOT_UPDATE, Refresh);
        Listen(moduleStaminaPot, ModuleStaminaPot.EVENT_STAMINAPOT_LEVELUP, Refresh);
        // The amount held and its maximum are read from moduleUser, so their events are heard
        // there, though the names are declared in ModuleStaminaPot.
        Listen(moduleUser, ModuleStaminaPot.EVENT_STAMINAPOT_VAL_UPDATE, Refresh);
        Listen(moduleUser, ModuleStaminaPot.EVENT_STAMINAPOT_MAX_UPDATE, Refresh);
        Listen(EventConfig.BAG_INFO_UPDATE, OnBagChange);
        Refresh();
    }

    /// <summary>
    /// Makes the same call as the end of Fly, so that hiding the window in mid-flight does not
    /// leave the counter waiting for the drop.
    /// </summary>
    public override void OnHide() => CsNetworkHandler.CheckEnengyChange(false);

    void OnBagChange(object?[] all_params) => Refresh();

    public void Refresh()
    {
        int level = moduleStaminaPot.GetStaminaPotLevel(), held = moduleUser.GetStaminaPotVal(), most = moduleUser.GetStaminaPotMax();
        var now = moduleTpl.GetStaminaPotTpl(level);
        var next = moduleTpl.GetStaminaPotTpl(level + 1);
        objNextLevelRoot.SetActive(!moduleStaminaPot.IsMaxLevel());
        objNoNextLevel.SetActive(moduleStaminaPot.IsMaxLevel());
        lblLevel.Value = $"{level}";
        // The small icon is used if the big one does not have exactly two parts.
        if ((moduleStaminaPot.GetStaminaPotBigIcon() is { Length: 2 } big
                ? big : moduleStaminaPot.GetStaminaPotIcon()) is { Length: 2 } icon)
            texBuildIcon.SetTexture(icon);
        lblStamina.Value = $"{held}/{most}";
        sprClaim.Grey(held == 0);
        // Without the test, 0 held of 0 would give NaN.
        slider.Value = most > 0 ? (float)held / most : 0;
        lblTips.Value = UtilsFunc.I18n("ui.staminapot.leveluptip", level + 1);
        // Stages count from 0, so stage 1 of 4 reads 2/4.
        lblStage.Value = $"{moduleStaminaPot.GetStaminaPotStage() + 1}/{now?.stageCosts.Length ?? 0}";
        // The first of attrVals is the capacity, the second the rate. The present capacity is the
        // player's own maximum instead: with 100 now and 150 next, the labels show 100 and 150,
        // and +50.
        if (next is { attrVals: [var capacity, var rate, ..] } && now is { attrVals: [_, var oldRate, ..] })
        {
            lblNextLevelStamina.Value = $"{most}{GAP}{capacity}";
            lblAddStamina.Value = $"+{capacity - most}";
            lblNextLevelRate.Value = UtilsFunc.Percent(oldRate) + GAP + UtilsFunc.Percent(rate);
        }
        if (Cost is not { } cost) return;
        for (int i = 0; i < Math.Min(texCostIcons.Length, lblCostCount.Length); i++) ShowCost(i, cost);
    }

    /// <summary>What the current stage costs; null when all are paid.</summary>
    static TplMapBuildingCost? Cost =>
        moduleTpl.GetStaminaPotTpl(moduleStaminaPot.GetStaminaPotLevel())?.stageCosts is { } stages
            && moduleStaminaPot.GetStaminaPotStage() < stages.Length
            ? moduleTpl.GetMapBuildingCostTpl(stages[moduleStaminaPot.GetStaminaPotStage()])
            : null;

    void ShowCost(int i, TplMapBuildingCost cost)
    {
        // A cell beyond the last cost is hidden, and the return below keeps the index within
        // costIds. An item without a template loses its picture but still shows its count.
        bool isThere = i < cost.costIds.Length;
        var item = isThere ? moduleTpl.GetItemTpl(cost.costIds[i]) : null;
        texCostIcons[i].Node.Parent!.SetActive(isThere);
        texCostIcons[i].Node.SetActive(item is not null);
        lblCostCount[i].Node.SetActive(isThere);
        if (!isThere) return;
        if (item is not null)
        {
            texCostIcons[i].SetTexture(item.icon);
            moduleView.BindTipsForItem(texCostIcons[i].Node, item.id);
        }
        int owned = moduleItem.GetItemCount(cost.costIds[i]);
        lblCostCount[i].Value = $"{owned}/{cost.costNums[i]}";
        lblCostCount[i].Color = SettingConfig.ColorOf(owned, cost.costNums[i]);
    }

    async Task OnClickClaim()
    {
        // An empty pot is passed over silently; only full stamina is explained with a tip.
        if (moduleUser.GetStaminaPotVal() == 0) return;
        if (moduleUser.IsStaminaFull())
        {
            moduleView.ShowStaticTipsWithId("ui.staminapot.forbid", "staminapot_forbid");
            return;
        }
        bool isThere = await Here(moduleStaminaPot.GetStamina());
        if (isThere) ShowDoneEffect();
        Refresh();
    }

    async Task OnClickLevelup()
    {
        if (Cost is not { } cost || moduleNet.IsWaiting<ReqStaminaPotLevelup>()) return;
        // Holds only the items that fall short, each with the full need: if 5 are needed and 3
        // owned, the entry says 5.
        Player.StructIDNum[] missing =
            [.. cost.costIds.Zip(cost.costNums, static (id, num) => new Player.StructIDNum { ItemId = id.ToInt(), ItemNum = num })
                .Where(static need => BagDataManager.Instance.GetItemCountById(need.ItemId) < need.ItemNum)];
        // With nothing missing the stage is paid at once. Otherwise the order window opens only if
        // every missing item can be bought; a single one that can't leaves just the tip.
        if (missing.Length == 0)
        {
            // Comes before the request, because the event after the reply redraws the window with
            // the next cost.
            QuickTaps.IgnoreTapsAfterPaying();
            await moduleStaminaPot.StaminaPotLevelup(autoBuy: false);
        }
        else if (missing.All(static need => moduleItem.CheckBuyGoods(need.ItemId)))
            BuyOrderItemView.Show([.. missing], () => moduleStaminaPot.StaminaPotLevelup(autoBuy: true).Forget(),
                "ui.staminapot.itemlack.title", "ui.staminapot.itemlack.desc");
        else moduleView.ShowStaticTipsWithId("ui.staminapot.itemlack.title", "staminapot_itemlack");
    }

    /// <summary>Lets a drop fly to the stamina counter, which rises when it arrives.</summary>
    void ShowDoneEffect()
    {
        _flight?.Stop();
        _flight = StartRoutine(Fly());
    }

    IEnumerator Fly()
    {
        var drop = effect_done.Node;
        // The position is animated on the node and the alpha on the picture, so an earlier flight
        // has to be ended on both.
        Tweens.Kill(drop);
        Tweens.Kill(effect_done);
        // The last fade may have left it at 0.
        effect_done.Color = effect_done.Color with { A = 1 };
        drop.Position = pos_start.Position;
        drop.SetActive(true);
        // InQuint keeps the drop visible for long: halfway through, only about 3% of the fade is
        // done.
        effect_done.Fade(0, 0.5f).SetEase(Ease.InQuint);
        drop.DOMoveParabola(pos_power.Position, 0.6f);
        // Matches the length of the flight, so that the counter is updated on landing.
        yield return Wait.Seconds(0.6f);
        drop.SetActive(false);
        CsNetworkHandler.CheckEnengyChange(false);
    }
}
