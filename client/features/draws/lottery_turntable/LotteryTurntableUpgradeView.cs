/*
 * Compares the table row of the wheel's current level with the next one, and lists the cost of
 * getting there. Refresh runs on opening and again whenever the bag or the wheel's data changes,
 * so the owned amounts and the button stay current. It closes the window once there is no next
 * level. Upgrade checks the cost again, hides the window and leaves the request to the module.
 */
namespace Town;

/// <summary>The upgrade of the player's wheel of fortune: what it costs, and what it improves.</summary>
public sealed class LotteryTurntableUpgradeView : LayoutBase
{
    const string PICTURES = "lotteryturntableicon";

    public Node mask, btn_close;

    /// <summary>The wheel before and after the upgrade. Where there is nothing to compare, only the new one shows, with
    /// <see cref="obj_uparrow"/>.</summary>
    public Node obj_curlevel, obj_arrow, obj_uparrow, obj_nextlevel;
    public Picture img_curlevel, img_nextlevel, btn_upgrade;
    public Text txt_curlevel, txt_nextlevel, txt_what;
    public CommonItem[] obj_items;

    public static void Show()
    {
        // IsMaxLevel is also true while the wheel's data is missing, so the window isn't opened
        // then either.
        if (moduleLotteryTurntable.IsMaxLevel()) moduleView.ShowStaticTipsWithId("ui.turntable.upgrade.maxlevel");
        else Open<LotteryTurntableUpgradeView>(static view => view.Refresh());
    }

    public override void OnShow()
    {
        btn_upgrade.OnTap(Upgrade);
        Listen(EventConfig.BAG_INFO_UPDATE, Refresh);
        Listen(moduleLotteryTurntable, ModuleLotteryTurntable.EVENT_BASE_UPDATE, Refresh);
    }

    void Refresh()
    {
        // IsMaxLevel has to be asked first: it rules out missing base data, which RowOf reads
        // without a check.
        if (moduleLotteryTurntable.IsMaxLevel() || RowOf(0) is not { } now || RowOf(1) is not { } next)
        {
            Hide();
            return;
        }
        // The cost of an upgrade stands in the row of the level being left, the same row that
        // CanUpgrade checks.
        obj_items.Show(now.costIds.Length, (cell, i) =>
        {
            int owned = moduleItem.GetItemCount(now.costIds[i]), need = now.costNums[i];
            cell.SetData(now.costIds[i], $"{owned}/{need}", bindTips: 2);
            cell.item_num!.Color = SettingConfig.ColorOf(owned, need);
        });
        Compare(now, next);
        btn_upgrade.SetSpriteTo(moduleLotteryTurntable.CanUpgrade() ? "available" : "unavailable");
    }

    static TplLotteryTurntable? RowOf(int above) => moduleTpl.GetLotteryTurntableTpl(moduleLotteryTurntable.GetBaseData()!.level + above);

    /// <summary>Shows the first thing that the next level improves.</summary>
    void Compare(TplLotteryTurntable now, TplLotteryTurntable next)
    {
        // The order of the branches is the priority. If a level raises both maxCharges and
        // friendCharges, only "room" is shown.
        if (!now.conversionRates.SequenceEqual(next.conversionRates))
            Show("energy", [PICTURES, "lw_icon_energy"], [PICTURES, "lw_icon_energy"], UtilsFunc.Percent(now.conversionRates[0]),
                UtilsFunc.Percent(next.conversionRates[0]));
        else if (now.maxCharges != next.maxCharges) Show("room", [PICTURES, "lw_icon_gem01"], [PICTURES, "lw_icon_gem02"]);
        else if (now.friendCharges != next.friendCharges)
            Show("friends", [PICTURES, "lw_icon_friend"], [PICTURES, "lw_icon_friend"], $"{now.friendCharges}", $"{next.friendCharges}");
        else if ((now.rewardLib1, now.rewardLib2, now.chance) != (next.rewardLib1, next.rewardLib2, next.chance))
            Show("prizes", null, [PICTURES, "lw_icon_reward_02"]);
        else if (!now.icon.SequenceEqual(next.icon)) Show("looks", now.icon, next.icon);
    }

    /// <summary>
    /// A null picture for now means that there is nothing to compare: the old wheel and the arrow
    /// between give way to the up arrow.
    /// </summary>
    void Show(string what, string[]? now, string[] next, string before = "", string after = "")
    {
        txt_what.Value = UtilsFunc.I18n($"ui.turntable.better.{what}");
        obj_curlevel.SetActive(now is not null);
        obj_arrow.SetActive(now is not null);
        obj_uparrow.SetActive(now is null);
        obj_nextlevel.SetActive(true);
        img_curlevel.SetTexture(now);
        img_nextlevel.SetTexture(next);
        txt_curlevel.Value = before;
        txt_nextlevel.Value = after;
        // Both labels' frames depend on the second text alone, so "room", which passes no texts,
        // hides the two together.
        foreach (var label in (Text[])[txt_curlevel, txt_nextlevel]) label.Node.Parent!.SetActive(after != "");
    }

    async Task Upgrade()
    {
        // The button can be tapped even while it looks unavailable, so the cost is checked here
        // and the player gets a reason.
        if (!moduleLotteryTurntable.CanUpgrade())
        {
            moduleView.ShowStaticTipsWithId("ui.insufficient");
            return;
        }
        // Hiding comes before the request, so the window doesn't wait for the reply. A failed
        // upgrade shows no tip from here.
        Hide();
        if (await moduleLotteryTurntable.UpgradeLotteryTurntable())
            moduleView.ShowStaticTipsWithId("ui.turntable.tips.upgrade", HUDController.NEWS);
    }
}
