/*
 * Fills the player's card from the user, guild, garden and plate modules and keeps it current
 * while it is shown. OnShow ties the Refresh methods to the modules' events, then runs them
 * itself, because an event reports only later changes. RefreshSelect chooses the tab, and
 * RefreshPlate and the loading of statistics depend on that choice through _index.
 */
namespace Town;

/// <summary>The player's own card.</summary>
public sealed class AccountInfoView : AccountCardView
{
    public Node btnHead, headNew, btnChangeName;
    public Image btn_edit_plate;

    protected override RespDreamStarPlate.Plate? Plate => moduleDreamStarPlate.GetCurPlateData();

    public static void Show() => Open<AccountInfoView>();

    protected override void OnCreated()
    {
        base.OnCreated();
        btnHead.OnTap(AccountIconView.Show);
        btnChangeName.OnTap(ChangeNameView.Show);
        lblUserName.Node.LeadsTo(btnChangeName);
        foreach (var way in (Node[])[btn_edit_plate.Node, plate.Node])
            way.OnTap(static () => DreamStarPlateSetView.Show(QMConfig.DREAMSTARPLATE_PAGE_EDITGEM));
        plate.EnableLevelTips();
    }

    public override void OnShow()
    {
        base.OnShow();
        Listen(moduleUser, ModuleUser.EVENT_ACCOUNT_ICON_UPDATE, RefreshIcon);
        // Marking a face as seen in CheckAccountIcon raises this event too, so headNew also goes
        // out when the last new face has been looked at.
        Listen(moduleUser, ModuleUser.EVENT_ACCOUNT_ICON_UNLOCK, RefreshIcon);
        Listen(moduleUser, ModuleUser.EVENT_ACCOUNT_NAME_UPDATE, RefreshName);
        Listen(moduleUser, ModuleUser.EVENT_ACCOUNT_BADGE_UPDATE, RefreshBadge);
        Listen(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, RefreshLevel);
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BADGE_CHANGE, RefreshGuildBadge);
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_BASE_UPDATE, RefreshPLevel);
        Listen(moduleDreamStarPlate, ModuleDreamStarPlate.EVENT_PLATE_UPDATE, RefreshPlate);
        RefreshName();
        RefreshLevel();
        RefreshIcon();
        RefreshBadge();
        RefreshPLevel();
        RefreshGuildBadge();
        // Opens on the plate tab, index 1, if there are new backgrounds, otherwise on tab 0, which
        // also starts loading the statistics.
        RefreshSelect(moduleDreamStarPlate.HasNewBackgrounds() ? 1 : 0);
    }

    /// <summary>Switches between the tabs. The first one shows the newest statistics each time.</summary>
    protected override void RefreshSelect(int index)
    {
        base.RefreshSelect(index);
        toggle_astrolabe.NewFlag?.SetActive(moduleDreamStarPlate.ShowNotice());
        btn_edit_plate.SetGreyColor(!moduleDreamStarPlate.CanEdit());
        // Not awaited, so the tab switches without waiting for the server.
        if (_index == 0) RefreshAttrs().Forget();
    }

    void RefreshName() => lblUserName.Value = PlayerDataManager.Instance.Player?.UserName ?? "";

    void RefreshLevel() => lblLevel.Value = $"{PlayerDataManager.Instance.Player?.Level ?? 0}";

    void RefreshIcon()
    {
        ShowIcon(moduleUser.GetCurrentAccountIconTpl());
        headNew.SetActive(moduleUser.HasNewAccountIcon());
    }

    void RefreshBadge()
    {
        var worn = moduleUser.GetShowBadgeIdList();
        // Draws a cell for each slot the templates allow, not just for worn badges. With 5 slots
        // and 2 worn badges, cells 0 and 1 get their ids and cells 2 to 4 get an empty one.
        gvBadge.Show<AccountBadgeShowItem>(moduleTpl.GetMaxBadgeShowNum(),
            (cell, index) => cell.SetData(index < worn.Count ? worn[index] : "", index, isOther: false, 0));
    }

    void RefreshPLevel() => ShowGarden(moduleGarden.GetBaseData()?.level);

    void RefreshGuildBadge()
    {
        // A null name tells ShowGuild that there is no guild, as on the other player's card.
        ShowGuild(moduleGuild.IsJoined() ? moduleGuild.GetGuildName() : null, moduleGuild.GetGuildBadgeOrDefault(),
            moduleGuild.GetGuildLevel());
    }

    void RefreshPlate()
    {
        // On the other tab nothing is redrawn, since selecting the plate tab runs RefreshSelect
        // again.
        if (_index == 1) RefreshSelect(1);
    }

    /// <summary>Shows the known statistics, and replaces them if the server sends newer ones.</summary>
    async Task RefreshAttrs()
    {
        ShowFigures(null);
        await Here(moduleUser.GetStatisticsData());
        ShowFigures(null);
    }
}
