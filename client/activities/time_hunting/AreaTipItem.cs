/*
 * Fills the tip for one area and one hunter's house, and shows one of four panels: hunting,
 * normal, ready to unlock, or locked. SetData stores both ids, and Trade and Hunt look their rows
 * up from these at each use, so the handlers set once in OnCreated act on the area shown last.
 * Tick renews the time left and the price of hurrying but switches no panel; that takes another
 * SetData.
 */
namespace Town;

/// <summary>What can be found on a hunting ground, how likely that is, and what the player can do there now.</summary>
public sealed class AreaTipItem : Component
{
    public Node leftAr, rightAr, canvUnlock, canvNormal, canvLock, canvHunting, btnGo, btnUnlock, btnSpeedup, btnLevel;
    public Text lbTime, lbLeftTime, lbCost, lbTitle, lbDesc, lbLevel;
    public HuntingRewardItem[] rewards;

    string _areaId = "", _id = "";

    /// <summary>The trade that this area has opened.</summary>
    TplIndustry? Trade => moduleTpl.GetIndustryTplByHuntingArea(_areaId);

    RespCommon.HuntingQueueInfo? Hunt => moduleTimeHunting.HuntIn(_areaId, _id);

    protected override void OnCreated()
    {
        btnLevel.OnTap(() =>
        {
            // An unlocked trade leads to its upgrades. Otherwise the panel that SetData chose
            // decides: either the unlocking window, or a message that reuses the text in lbDesc.
            if (Trade is { } trade && moduleIndustry.IsIndustryUnlock(trade.id)) IndustryUpgradeView.Show(trade.id);
            else if (canvUnlock.ActiveSelf) UnlockHuntingAreaView.Show(_areaId);
            else moduleView.ShowStaticTips(lbDesc.Value, HUDController.NEWS);
        });
        btnGo.OnTap(() =>
        {
            // This asks about the house, not the area. A hunter who is out elsewhere leaves Hunt
            // null here, so the normal panel shows and the button has to refuse.
            if (moduleTimeHunting.IsHunting(_id)) TimeHuntingStartView.TellAlreadyOut();
            else TimeHuntingStartView.Show(_areaId, _id);
        });
        btnUnlock.OnTap(() => UnlockHuntingAreaView.Show(_areaId));
        btnSpeedup.OnTap(() =>
        {
            if (Hunt is not { } hunt) return;
            int left = TimeManager.Instance.GetRemainTime(hunt.endTime);
            // The price comes from the time left at the tap, not from the label, which may be a
            // tick old.
            CostGemConfirmView.ShowHurry(ModuleTimeHunting.GetSpeedupCost(left), left, () => moduleTimeHunting.SpeedupQueue(_id).Forget());
        });
    }

    /// <param name="isRight">Whether the area lies to the right of this tip.</param>
    public void SetData(string areaId, string id, bool isRight)
    {
        _areaId = areaId;
        _id = id;
        rightAr.SetActive(isRight);
        leftAr.SetActive(!isRight);
        if (moduleTpl.GetHuntingAreaTpl(areaId) is not { } row) return;
        lbTitle.Value = UtilsFunc.I18n(row.nameId);
        // The treat of a hunt running here counts towards the chances; with no such hunt they are
        // worked out without one.
        string treat = Hunt?.specialItemId ?? "";
        for (int i = 0; i < Math.Min(rewards.Length, row.rewardItemIds.Length); i++)
            rewards[i].SetData(row.rewardItemIds[i], ModuleTimeHunting.GetChance(row, i, treat), withAnim: false);
        btnLevel.SetActive(Trade is not null);
        if (Trade is { } trade) lbLevel.Value = $"{moduleIndustry.GetIndustryDataById(trade.id).totalLevel}";

        // For a closed area with unlockLevel 5, a player at level 5 gets the unlock panel and one
        // at level 4 the locked one. An unlockLevel of 0 stays locked at any level and is
        // described as coming soon.
        bool isOpen = moduleTimeHunting.IsAreaUnlock(areaId), isHunting = isOpen && Hunt is not null,
            canUnlock = !isOpen && row.unlockLevel > 0 && moduleUser.GetLevel() >= row.unlockLevel;
        canvHunting.SetActive(isHunting);
        canvNormal.SetActive(isOpen && !isHunting);
        canvUnlock.SetActive(canUnlock);
        canvLock.SetActive(!isOpen && !canUnlock);
        lbTime.Value = UtilsFunc.formatH2M2S2Timer(ModuleTimeHunting.GetDuration(row));
        lbDesc.Value = row.unlockLevel < 1 ? UtilsFunc.I18n("ui.hunting.comingsoon") : UtilsFunc.I18n("ui.hunting.level", row.unlockLevel);
        Tick();
    }

    public void Tick()
    {
        if (Hunt is not { } hunt) return;
        int left = TimeManager.Instance.GetRemainTime(hunt.endTime);
        lbLeftTime.Value = UtilsFunc.formatH2M2S2Timer(left);
        lbCost.Value = $"{ModuleTimeHunting.GetSpeedupCost(left)}";
    }
}
