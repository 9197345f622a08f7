namespace Town;

/// <summary>The player's own card.</summary>
public sealed class AccountInfoView : AccountCardView
{
    public Node btnHead, headNew, btnChangeName;

    public static void Show() => Open<AccountInfoView>();

    protected override void OnCreated()
    {
        base.OnCreated();
        btnHead.OnTap(AccountIconView.Show);
        btnChangeName.OnTap(ChangeNameView.Show);
    }

    public override void OnShow()
    {
        base.OnShow();
        var user = ZOZire.moduleUser;
        Listen(user, ModuleUser.EVENT_ACCOUNT_ICON_UPDATE, RefreshIcon);
        Listen(user, ModuleUser.EVENT_ACCOUNT_ICON_UNLOCK, RefreshIcon);
        Listen(user, ModuleUser.EVENT_ACCOUNT_NAME_UPDATE, RefreshName);
        Listen(user, ModuleUser.EVENT_ACCOUNT_BADGE_UPDATE, RefreshBadge);
        Listen(user, ModuleUser.EVENT_USER_LEVEL_UP, RefreshLevel);
        RefreshName();
        RefreshLevel();
        RefreshIcon();
        RefreshBadge();
        ShowGarden(null);
        ShowGuild(null);
        RefreshAttrs().Forget();
    }

    void RefreshName(string name = "", params object?[] param) => lblUserName.Value = PlayerDataManager.Instance.Player?.UserName ?? "";

    void RefreshLevel(string name = "", params object?[] param) => lblLevel.Value = $"{PlayerDataManager.Instance.Player?.Level ?? 0}";

    void RefreshIcon(string name = "", params object?[] param)
    {
        ShowIcon(ZOZire.moduleUser.GetCurrentAccountIconTpl());
        headNew.SetActive(ZOZire.moduleUser.HasNewAccountIcon());
    }

    void RefreshBadge(string name = "", params object?[] param)
    {
        var worn = ZOZire.moduleUser.GetShowBadgeIdList();
        gvBadge.Show<AccountBadgeShowItem>(ZOZire.moduleTpl.GetMaxBadgeShowNum(), (cell, index) => cell.SetData(index < worn.Count ? worn[index] : "", index, false, 0));
    }

    /// <summary>The figures of last time stay if there are no new ones.</summary>
    async Task RefreshAttrs()
    {
        ShowFigures(null);
        await ZOZire.moduleUser.GetStatisticsData();
        if (this.Exists() && isShow) ShowFigures(null);
    }
}
