using static Town.ModuleGuild;

namespace Town;

/// <summary>The buttons below an invitation, in the chat and among the letters. They show what is possible, also when that changes while
/// they are in sight.</summary>
public sealed class InvitationAnswers(Node accept, Node reject)
{
    readonly Alarm _alarm = new();
    RespCommon.GuildSelfInviteInfo? _invitation;
    bool _isAsking;

    /// <summary>The guild that invites, once it has been fetched.</summary>
    public RespGuildGetInfoByOther? From { get; private set; }

    public void Stop()
    {
        _invitation = null;
        From = null;
        _isAsking = false;
        _alarm.Stop();
    }

    /// <param name="found">Gets the guild as it is now.</param>
    public async Task Show(RespCommon.GuildSelfInviteInfo invitation, Action<RespCommon.GuildInfo> found)
    {
        Stop();
        accept.Grey(true);
        reject.Grey(true);
        _invitation = invitation;
        _isAsking = true;
        var guild = await moduleGuild.CacheGetGuildInfo(invitation.guildId);
        if (_invitation != invitation) return; // something else is shown by now
        From = guild;
        _isAsking = false;
        if (guild is null || !accept.Exists()) return;
        found(guild.guildInfo);
        Refresh();
    }

    void Refresh()
    {
        if (From is null || _invitation is not { } invitation || !accept.Exists()) return;
        var reason = moduleGuild.CheckJoinGuild(From, invitation.inviteTime);
        bool isOver = reason is Reason.SelfGuildExist or Reason.Expired;
        accept.Grey(reason != Reason.None);
        reject.Grey(isOver);
        int left = invitation.inviteTime + GuildInviteCD - Now;
        _alarm.Set(isOver ? 0 : reason == Reason.Cooldown ? Math.Min(left, moduleGuild.GetCanJoinTime() - Now) : left, Refresh);
    }

    /// <summary>Whether the player can answer now. If not, a tip says why.</summary>
    bool MayAnswer(bool checkSelfGuild)
    {
        string tip = _isAsking ? "ui.guild.join.wait"
            : From is null ? "ui.guild.join.notexist"
            : checkSelfGuild && moduleGuild.IsJoined() ? "ui.guild.join.exists"
            : "";
        if (tip != "") moduleView.ShowStaticTipsWithId(tip);
        return tip == "";
    }

    public async Task Accept()
    {
        if (_invitation is not { } invitation || !MayAnswer(checkSelfGuild: true)) return;
        if (moduleGuild.CheckJoinGuild(From!, invitation.inviteTime) is not Reason.None and var reason) moduleGuild.ShowReason(reason);
        else await moduleGuild.GuildInviteAgree(invitation.guildId);
    }

    public async Task Reject()
    {
        if (_invitation is { } invitation && MayAnswer(checkSelfGuild: true)) await moduleGuild.GuildInviteRefuse(invitation.guildId);
    }

    public void View(Action<object> show)
    {
        if (_invitation is not null && MayAnswer(checkSelfGuild: false)) show(From!);
    }
}
