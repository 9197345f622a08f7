using System.Text.RegularExpressions;

namespace Town;

/// <summary>The search for guilds by name or number. Without either it shows those that the server suggests;
/// players without a guild see them at once.</summary>
public sealed partial class GuildPageSearch : GuildPageBase
{
    public TextInput inpSearch;
    public Node btnSearch, txtNoRet;
    public LoopList scrollCtrl;

    RespCommon.GuildSearchRet[]? _list;
    bool _isWaiting, _needRefresh, _hasSearched;

    /// <summary>The player's guild when the page last opened: it starts over when that has changed.</summary>
    string _lastGuildId = "";

    static ModuleGuild.GuildUnlock Unlock => ModuleGuild.GetUnlockStatus();

    static bool MayLook => moduleGuild.IsJoined() || Unlock == ModuleGuild.GuildUnlock.Opened;

    protected override void OnCreated()
    {
        txtNoRet.SetActive(false);
        inpSearch.Text = "";
        inpSearch.Limit(ModuleGuild.GuildNameLimit);
        inpSearch.Submitted += _ => Search().Forget();
        btnSearch.OnTap(() => Search().Forget()); // a second tap is answered, too
    }

    public override void OnViewShow()
    {
        _list = [];
        _hasSearched = false;
        _lastGuildId = "?";
    }

    protected override void OnPageShow()
    {
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_DISMISSED_FIND, () => _needRefresh = true);
        Listen(moduleUser, ModuleUser.EVENT_USER_LEVEL_UP, RefreshButton);
        RefreshButton();
        if (_lastGuildId == moduleGuild.GetGuildId()) return;
        _lastGuildId = moduleGuild.GetGuildId();
        Refresh();
        if (moduleGuild.IsJoined() || !MayLook) return;
        inpSearch.Text = "";
        Search().Forget();
    }

    public override void OnViewHide() => _isWaiting = false;

    void RefreshButton() => btnSearch.Grey(!MayLook || _isWaiting);

    async Task Search()
    {
        if (!MayLook)
        {
            ModuleGuild.ShowUnlockDesc(Unlock);
            return;
        }
        if (_isWaiting)
        {
            moduleView.ShowStaticTipsWithId("ui.guild.search.wait");
            return;
        }
        _isWaiting = true;
        RefreshButton();
        string text = inpSearch.Text;
        _list = await Here(text == ""
            ? moduleGuild.CacheGetSearchRet()
            : moduleGuild.GuildSelect(Number().IsMatch(text) ? IdPrefix.GUILD + text : text));
        _needRefresh = _hasSearched = true;
    }

    protected override void Update()
    {
        if (_needRefresh) Refresh();
    }

    void Refresh()
    {
        bool isNew = _isWaiting;
        _needRefresh = false;
        _isWaiting = false;
        RefreshButton();
        _list = _list?.Where(static guild => !moduleGuild.IsDismissed(guild.guildId)).ToArray();
        txtNoRet.SetActive(_hasSearched && (_list?.Length ?? 0) == 0);
        scrollCtrl.Show<GuildItemSearch>(_list?.Length ?? 0, (cell, row) =>
        {
            var guild = _list![row];
            cell.SetData(guild, mainView.tipsSearch, () => mainView.ShowDetail(guild));
        });
        if (isNew) scrollCtrl.Refill(); // from the top
    }

    [GeneratedRegex(@"^[0-9]+-[0-9]+\z")]
    private static partial Regex Number();
}

/// <summary>A guild that was found, with marks if its level or language suits the player or a friend is in it.</summary>
public sealed class GuildItemSearch : Component
{
    public GuildItemBadge badge;
    public Text txtName, txtStatus, txtMember;
    public Node imgLevel, imgLang, imgFriend;

    public void SetData(RespCommon.GuildSearchRet info, GuildTipsSearch tips, Action onClick)
    {
        badge.SetData(info.badge, info.guildLevel);
        txtName.Value = info.name;
        txtStatus.Value = ModuleGuild.GetStatusDesc(info.status);
        txtMember.Value = $"{info.memberCount}/{ModuleGuild.GuildMaxPlayerTotal}";
        Mark(imgLevel, Math.Abs(info.memberLevel - moduleUser.GetLevel()) <= ModuleGuild.GuildSelectLevel, "ui.guild.matchlevel");
        Mark(imgLang, info.lang == (int)SettingManager.Instance.CurLanguage, "ui.guild.matchlang");
        Mark(imgFriend, moduleFriend.IsAnyFriendInGuild(info.guildId), "ui.guild.matchfriend");
        Node.OnTap(onClick);

        void Mark(Node mark, bool isSo, string textId)
        {
            mark.SetActive(isSo);
            EventListener.Get(mark).onLongPress = (_, isHeld) =>
            {
                if (isHeld) tips.Show(textId, mark);
                else tips.Hide();
            };
            mark.OnTap(() => tips.Show(textId, mark)); // a tap leaves it open
        }
    }
}

/// <summary>Says what a mark means: for as long as it is held, or until the next tap.</summary>
public sealed class GuildTipsSearch : GuildTips
{
    public Text txtTip;

    public void Show(string textId, Node target)
    {
        txtTip.Value = UtilsFunc.I18n(textId);
        OpenAbove(target);
    }
}
