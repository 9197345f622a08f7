/*
 * Shows another player from a single account record, listening to no events, so the card stays as
 * it was when opened. The Show that takes an id fetches the record and passes it to the other
 * Show, whose SetData keeps it in _account, where Plate reads it.
 */
namespace Town;

/// <summary>The card of another player.</summary>
public sealed class AccountOtherInfoView : AccountCardView
{
    RespCommon.OtherAccount? _account;

    protected override RespDreamStarPlate.Plate? Plate => _account?.dreamStarPlate;

    /// <summary>Opens the card of a player, unless the server doesn't know them.</summary>
    public static async Task Show(string accountId)
    {
        if (await moduleOtherUser.GetOtherAccountBaseInfo(accountId, 0) is { } account) Show(account);
    }

    public static void Show(RespCommon.OtherAccount account) => Open<AccountOtherInfoView>(view => view.SetData(account));

    protected override void OnCreated()
    {
        base.OnCreated();
        plate.Node.OnTap(() => DreamStarPlateShowView.Show(Plate!));
    }

    void SetData(RespCommon.OtherAccount account)
    {
        _account = account;
        lblUserName.Value = account.name;
        lblLevel.Value = $"{account.level}";
        // Only the part before the first bar is the id of the face: "12|3" gives "12".
        ShowIcon(moduleUser.GetAccountIcon(account.icon.Split('|')[0]));
        ShowGarden(account.gardenOpen != 0 ? account.gardenLevel : null);
        ShowGuild(account.guildId == "" ? null : account.guildName, account.guildBadge, account.guildLevel);
        var badges = account.showBadgeIds ?? [];
        var times = account.showBadgeUnlockTime ?? [];
        // The list of times may be shorter than that of badges; a missing time becomes the default
        // value.
        gvBadge.Show<AccountBadgeShowItem>(badges.Length,
            (cell, index) => cell.SetData(badges[index], index, isOther: true, times.ElementAtOrDefault(index)));
        // Badges without a template row don't count, so the text also appears if all ids are
        // unknown.
        txtNoBadge.SetActive(!badges.Any(static id => moduleTpl.GetAccountBadgeTpl(id) is not null));
        ShowFigures(account);
        RefreshSelect(0);
    }
}
