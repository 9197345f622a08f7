namespace Town;

// Pictures and badges for the player's card.
public partial class ModuleUser
{
    /// <summary>How long the window about a new face or badge waits, so that the player first sees what has earned it.</summary>
    const int UNLOCK_WINDOW_DELAY_MS = 2000;

    /// <summary>Icons that the player has not looked at yet, as this machine keeps them.</summary>
    public sealed class NewIconList { public List<string> new_icon_list = []; }

    readonly Dictionary<string, RespCommon.AccountIcon> _icons = [];
    readonly Dictionary<string, RespCommon.AccountBadge> _badges = [];
    NewIconList _newIcons = new();
    string _cacheAccountIcon = "";

    string NewIconsKey => $"newIconList_{userId}";

    // ---- icons

    public RespCommon.AccountIcon? GetAccountIconData(string iconId) => _icons.GetValueOrDefault(iconId);

    public bool IsAccountIconUnlock(string iconId) => _icons.ContainsKey(iconId) || moduleTpl.GetAccountIconTpl(iconId) is { logic: "" };

    public bool HasNewAccountIcon() => _icons.Values.Any(static icon => icon.isNew);

    /// <summary>The row of an icon, or of the one that everybody has.</summary>
    public TplAccountIcon? GetAccountIcon(string iconId) =>
        moduleTpl.GetAccountIconTpl(iconId)
        ?? moduleTpl.GetAccountIconTpl(Settings.DefaultHeadId);

    public TplAccountIcon? GetCurrentAccountIconTpl() => account is null ? null : GetAccountIcon(account.icon.Split('|')[0]);

    /// <summary>The face that the player has picked in the open window. It takes effect when that closes.</summary>
    public string GetCacheAccountIconId() => _cacheAccountIcon;

    public void SetCacheAccountIconId(string iconId) => _cacheAccountIcon = iconId;

    public void ClearCacheAccountIconId() => _cacheAccountIcon = "";

    /// <summary>Marks a face as seen.</summary>
    public void CheckAccountIcon(string iconId)
    {
        if (GetAccountIconData(iconId) is not { } icon) return;
        icon.isNew = false;
        _newIcons.new_icon_list.Remove(iconId);
        SaveNewIcons();
        DispatchEvent(EVENT_ACCOUNT_ICON_UNLOCK, iconId);
    }

    /// <summary>Whether the player already has the badge or face that an item brings.</summary>
    public bool HasMark(TplItem? item) => item switch
    {
        { logic: QMConfig.ITEM_LOGIC_UNLOCK_BADGE } => IsAccountBadgeUnlock(item.badgeId),
        { logic: QMConfig.ITEM_LOGIC_UNLOCK_ICON } => IsAccountIconUnlock(item.iconId),
        _ => false
    };

    public void SaveNewIcons() => Preferences.Set(NewIconsKey, Json.Write(_newIcons));

    public void LoadNewIcons() => _newIcons = Json.Read<NewIconList>(Preferences.GetText(NewIconsKey)) ?? new();

    public async Task<bool> SetAccountIcon(string iconId)
    {
        if (await moduleNet.SendAsync(new ReqSetIcon(iconId)) is not { } reply || account is null) return false;
        account.icon = reply.icon;
        DispatchEvent(EVENT_ACCOUNT_ICON_UPDATE, reply.icon);
        return true;
    }

    void _OnUnlockAccountIcon(JObject? body)
    {
        if (Json.Read<RespAccountIcon.RespUnlockAccountIcon>(body)?.data is not { } icon) return;
        icon.isNew = true;
        _icons[icon.iconId] = icon;
        _newIcons.new_icon_list.Add(icon.iconId);
        SaveNewIcons();
        DispatchEvent(EVENT_ACCOUNT_ICON_UNLOCK, icon.iconId);
        ShowUnlocked(QMConfig.ACCOUNT_UNLOCK_TYPE_ICON, icon.iconId).Forget();
    }

    // ---- badges

    public RespCommon.AccountBadge? GetAccountBadgeData(string badgeId) => _badges.GetValueOrDefault(badgeId);

    public bool IsAccountBadgeUnlock(string badgeId) =>
        _badges.ContainsKey(badgeId) || moduleTpl.GetAccountBadgeTpl(badgeId) is { logic: "" };

    [ForScripts] public bool HasNewAccountBadge() => _badges.Values.Any(static badge => badge.isNew);

    public List<string> GetShowBadgeIdList() =>
        [.. _badges.Values.Where(static badge => badge.isShow == 1).Select(static badge => badge.badgeId)];

    /// <summary>How many badges the card has room for at this level.</summary>
    public int GetUnlockMaxBadgeShowNum() => account is null ? 0 : moduleTpl.GetAccountLevelTpl(account.level)?.showBadgeNum ?? 0;

    public bool IsBadgeSlotUnlock(int index) => index < GetUnlockMaxBadgeShowNum();

    /// <summary>Marks a badge as seen.</summary>
    public void CheckAccountBadge(string badgeId)
    {
        if (GetAccountBadgeData(badgeId) is not { } badge) return;
        badge.isNew = false;
        DispatchEvent(EVENT_ACCOUNT_BADGE_UNLOCK, badgeId);
    }

    public async Task<bool> SetAccountBadgeShow(string badgeId, bool isShow)
    {
        if (await moduleNet.SendAsync(new ReqSetBadgeShow(badgeId, isShow)) is not { } reply || account is null) return false;
        GetAccountBadgeData(reply.badge)?.isShow = reply.isShow;
        DispatchEvent(EVENT_ACCOUNT_BADGE_UPDATE, reply.badge);
        return true;
    }

    void _OnUnlockAccountBadge(JObject? body)
    {
        if (Json.Read<RespAccountBadge.RespUnlockAccountBadge>(body)?.data is not { } badge) return;
        badge.isNew = true;
        _badges[badge.badgeId] = badge;
        DispatchEvent(EVENT_ACCOUNT_BADGE_UNLOCK, badge.badgeId);
        ShowUnlocked(QMConfig.ACCOUNT_UNLOCK_TYPE_BADGE, badge.badgeId).Forget();
    }

    /// <summary>Shows a new face or badge when no other window is open, unless a story is being told.</summary>
    static async Task ShowUnlocked(int kind, string id)
    {
        await Delay(UNLOCK_WINDOW_DELAY_MS);
        if (StoryDataManager.Instance.IsCurrentStoryPlaying()) return;
        await GUIManager.Instance.WhenFree(() => AccountInfoUnlockView.Show(kind, id));
    }
}
