namespace Town;

/// <summary>The card of another player.</summary>
public sealed class AccountOtherInfoView : AccountCardView
{
    /// <summary>Nothing opens when nobody knows the player.</summary>
    public static async void Show(string accountId)
    {
        if (await ZOZire.moduleOtherUser.GetOtherAccountBaseInfo(accountId, 0) is { } account) Open<AccountOtherInfoView>(view => view.SetData(account));
    }

    void SetData(RespCommon.OtherAccount account)
    {
        (lblUserName.Value, lblLevel.Value) = (account.name, $"{account.level}");
        ShowIcon(ZOZire.moduleUser.GetAccountIcon(account.icon.Split('|')[0]));
        ShowGarden(account.gardenOpen != 0 ? account.gardenLevel : null);
        ShowGuild(account.guildId == "" ? null : account.guildName);
        var (badges, times) = (account.showBadgeIds ?? [], account.showBadgeUnlockTime ?? []);
        gvBadge.Show<AccountBadgeShowItem>(badges.Length, (cell, index) => cell.SetData(badges[index], index, true, times.ElementAtOrDefault(index)));
        ShowFigures(account);
    }
}
