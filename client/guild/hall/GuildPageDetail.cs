/*
 * Shows one guild at a time, and SetData decides whose. For another guild it first shows what the
 * caller already has, then Fetch asks for the details, keeps them in _resp and lets RefreshJoin
 * judge the join button. For the player's own, ShowOwn reads everything from moduleGuild and runs
 * again when the guild's details arrive. Both ways end in Describe and ShowMembers, and they share
 * _guildId, _guildLevel and the alarm, which SetData resets before it shows anything.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>A guild with its members: the player's own with all that they may do there, or another one with a button to join it.</summary>
public sealed class GuildPageDetail : GuildPageBase
{
    const string NOT_ALLOWED = "ui.guild.permission.denied";

    public GuildItemBadge badge;
    public Text txtName, txtDesc, txtLang, txtLevel, txtMember, txtStatus, txtCode, txtJoin;
    public Node btnAchieve, btnEdit, btnNote, btnShop, btnLeave, btnJoin, own, facts;
    public LoopList scrollMember;

    /// <summary>
    /// Serves the join button's wait or the note button's, depending on whose guild is shown.
    /// SetData stops it before switching.
    /// </summary>
    readonly Alarm _alarm = new();

    /// <summary>The details of another guild, once they have been fetched.</summary>
    RespGuildGetInfoByOther? _resp;
    string _guildId = "";
    int _guildLevel;

    static void Tip(string key) => moduleView.ShowStaticTipsWithId(key);

    protected override void OnCreated()
    {
        btnAchieve.OnTap(() => GuildActAchieveView.Show(_guildId, _guildLevel));
        btnShop.OnTap(GuildActShopView.Show);
        btnEdit.OnTap(() => { if (moduleGuild.CanEditGuild()) mainView.EditDetail(); else Tip(NOT_ALLOWED); });
        btnNote.OnTap(Write);
        btnLeave.OnTap(() => moduleGuild.ConfirmQuit());
        btnJoin.OnTap(Join);
    }

    /// <param name="data">A search result, the id or the details of another guild. Anything else shows the player's own.</param>
    public override void SetData(object? data)
    {
        // Without details RefreshJoin does nothing and Join only explains, so the previous guild's
        // answer can't be used for this one.
        _resp = null;
        _guildId = "";
        _guildLevel = 0;
        _alarm.Stop();
        // The own guild listens to other events than a foreign one, so each call starts from none.
        // Otherwise listeners would pile up with repeated calls.
        StopListening();
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_INBOX_UPDATE, RefreshJoin); // an answer or an invitation may have come
        switch (data)
        {
            case GuildSearchRet row:
                Show(row, row.guildLevel, row.memberCount);
                Fetch().Forget();
                break;
            case string guildId:
                // Null for the members makes Show describe the guild as unknown: badge and facts
                // stay hidden until Fetch has an answer.
                Show(new() { guildId = guildId, badge = ModuleGuild.DefaultBadge }, 0, null);
                Fetch().Forget();
                break;
            case RespGuildGetInfoByOther other:
                Show(other);
                Fetch().Forget();
                break;
            default:
                ShowOwn();
                Listen(moduleGuild, ModuleGuild.EVENT_GUILD_GET_DETAIL, () => { if (moduleGuild.IsJoined()) ShowOwn(); });
                Listen(moduleGuild, ModuleGuild.EVENT_GUILD_BADGE_CHANGE, ShowBadge);
                break;
        }
    }

    protected override void OnPageHide() => _alarm.Stop();

    /// <summary>The part of a guild's id that players tell each other, without the prefix in front of it.</summary>
    static string CodeOf(string guildId) => guildId.Split('-', 2)[^1];

    // ---- another guild

    /// <param name="members">How many there are; null while only the guild's id is known.</param>
    void Show(GuildInfo guild, int level, int? members)
    {
        _guildId = guild.guildId;
        _guildLevel = level;
        NameJoin();
        badge.SetData(guild.badge, level);
        if (members is null) Describe(guild.name, guild.desc);
        else Describe(guild.name, guild.desc, (LanguageEnum)guild.lang, guild.applyLevel, members, guild.status, guild.guildId);
        ShowMembers([]);
        own.SetActive(false);
        btnEdit.SetActive(false);
        btnAchieve.SetActive(moduleGuildAct.Exists);
        btnJoin.SetActive(true);
        // Stays grey until RefreshJoin has checked the fetched details.
        btnJoin.Grey(true);
    }

    void Show(RespGuildGetInfoByOther other)
    {
        Show(other.guildInfo, other.guildInfo.level, other.memberList.Length);
        // Set before the list is filled, since the cells are handed _resp.
        _resp = other;
        ShowMembers(other.memberList);
    }

    async Task Fetch()
    {
        string asked = _guildId;
        var other = await Here(moduleGuild.CacheGetGuildInfo(asked));
        // The page may have moved on to another guild during the wait, and a late answer must not
        // overwrite that one.
        if (asked != _guildId) return;
        if (other is null)
        {
            Describe(UtilsFunc.I18n("ui.guild.join.notexist"), "");
            btnAchieve.SetActive(false);
            return;
        }
        Show(other);
        RefreshJoin();
    }

    /// <summary>Describes a guild of which no more is known.</summary>
    void Describe(string name, string desc) =>
        Describe(name, desc, LanguageEnum.none, level: null, members: null, status: -1, guildId: "");

    void Describe(string name, string desc, LanguageEnum language, int? level, int? members, int status, string guildId)
    {
        txtName.Value = name;
        txtDesc.Value = desc;
        txtCode.Value = CodeOf(guildId);
        txtLang.Value = language.GetName();
        txtStatus.Value = ModuleGuild.GetStatusDesc(status);
        // Goes by the id passed in, not by _guildId. The short overload can thus hide badge and
        // facts while the page still knows which guild it asked for.
        foreach (var known in (Node[])[badge.Node, facts]) known.SetActive(guildId != "");
        txtLevel.Value = level is null ? "" : UtilsFunc.I18n("ui.guild.fromlevel", level);
        txtMember.Value = members is null ? "" : $"{members}/{ModuleGuild.GuildMaxPlayerTotal}";
    }

    void NameJoin() => txtJoin.Value = UtilsFunc.I18n(moduleGuild.IsInviteMe(_guildId) ? "ui.guild.invite.accept" : "ui.guild.join");

    void RefreshJoin()
    {
        if (_resp is null) return;
        NameJoin();
        var reason = moduleGuild.CheckJoinGuild(_resp, moduleGuild.GetInviteMeTime(_guildId));
        btnJoin.Grey(reason != ModuleGuild.Reason.None);
        // Judges the button afresh when a wait is over: if applying is possible from 1000 and Now
        // is 940, the alarm is set to 60.
        _alarm.Set(reason switch
        {
            ModuleGuild.Reason.Applied => moduleGuild.GetCanApplyTime(_guildId) - Now,
            ModuleGuild.Reason.Cooldown => moduleGuild.GetCanJoinTime() - Now,
            _ => 0
        }, RefreshJoin);
    }

    async Task Join()
    {
        if (_resp is not { guildInfo: var guild })
        {
            Tip(moduleGuild.IsDismissed(_guildId) ? "ui.guild.join.notexist" : "ui.guild.join.wait");
            return;
        }
        // The button's colour may be out of date, so the check is repeated on the tap. A standing
        // invitation is accepted instead of sending an application.
        if (moduleGuild.CheckJoinGuild(_resp, moduleGuild.GetInviteMeTime(_guildId)) is not ModuleGuild.Reason.None and var reason)
            moduleGuild.ShowReason(reason);
        else if (moduleGuild.IsInviteMe(_guildId)) await moduleGuild.GuildInviteAgree(_guildId);
        else if (await Here(moduleGuild.GuildApply(guild.guildId, guild.badge, guild.name)) && !moduleGuild.IsJoined()) RefreshJoin();
    }

    // ---- the player's own

    void ShowBadge() => badge.SetData(moduleGuild.GetGuildBadgeOrDefault(), moduleGuild.GetGuildLevel());

    void ShowOwn()
    {
        _guildId = moduleGuild.GetGuildId();
        _guildLevel = moduleGuild.GetGuildLevel();
        var guild = moduleGuild.GetGuildInfo();
        ShowBadge();
        Describe(guild?.name ?? "", guild?.desc ?? "", guild is null ? SettingManager.Instance.CurLanguage : (LanguageEnum)guild.lang,
            guild?.applyLevel ?? 0, moduleGuild.GetMemberCount(), guild?.status ?? QMConfig.GUILD_STATUS_CLOSE, _guildId);
        // ShowMembers does the sorting, so the order doesn't matter here.
        ShowMembers(moduleGuild.GetMembers(sort: false, includeSelf: true));
        own.SetActive(true);
        // Has to follow Describe, which shows the facts on the strength of the id alone.
        facts.SetActive(guild is not null); // after joining they take a moment to arrive
        btnEdit.SetActive(moduleGuild.CanEditGuild());
        btnNote.SetActive(moduleGuild.CanSendNote());
        btnShop.SetActive(moduleGuildAct.Exists);
        btnAchieve.SetActive(moduleGuildAct.Exists);
        btnJoin.SetActive(false);
        if (moduleGuild.CanSendNote()) RefreshNote();
    }

    void ShowMembers(IEnumerable<GuildMemberInfo> members)
    {
        // An array of its own for each call: the cells look rows up by index, so the order must
        // not shift under them.
        GuildMemberInfo[] sorted = [.. ModuleGuild.Sorted(members)];
        scrollMember.Show<GuildItemMember>(sorted.Length, (cell, row) => cell.SetData(sorted[row], _resp));
    }

    void RefreshNote()
    {
        int delay = moduleGuild.GetCanNoteTime() - Now;
        btnNote.Grey(delay > 0);
        // Runs this method again when the wait ends, which takes the grey off the button.
        _alarm.Set(delay, RefreshNote);
    }

    void Write()
    {
        // Asked again on the tap, because the right may have been withdrawn since ShowOwn last
        // ran.
        if (!moduleGuild.CanSendNote()) Tip(NOT_ALLOWED);
        else if (moduleGuild.CheckNoteCd()) GuildNoteView.Show(text => Send(text).Forget());
    }

    async Task Send(string text)
    {
        if (await Here(moduleGuild.GuildMsg(text))) RefreshNote();
    }
}
