/*
 * Fills one row of the inbox from a GuildChatItem and handles its buttons. SetData picks the texts
 * by the kind of item.data, and Write puts them into the same fields for each kind, so a row can
 * be filled again with another letter. Invitations are answered through _answers, while a sent
 * application is opened or withdrawn here. The tap handlers read _item and _view at the moment of
 * the tap, so SetData must have run before.
 */
using static Town.RespCommon;

namespace Town;

/// <summary>A letter: news from a guild, an invitation to answer, or an application that the player has sent.</summary>
public sealed class GuildItemInbox : Component
{
    public GuildItemBadge badge;
    public Text txtName, txtInfo, txtTime, txtDetail;
    public Node panelButton, btnAccept, btnView, btnReject, panelApply, btnApplyView, btnApplyUndo;

    GuildChatItem? _item;
    GuildMainView? _view;
    InvitationAnswers _answers;
    Repeat? _clock;

    protected override void OnCreated()
    {
        _answers = new(btnAccept, btnReject);
        btnAccept.OnTap(_answers.Accept);
        btnReject.OnTap(_answers.Reject);
        btnView.OnTap(() => _answers.View(guild => _view!.ShowDetail(guild)));
        btnApplyView.OnTap(() => _view!.ShowDetail(_item!.applySend!.guildId));
        btnApplyUndo.OnTap(Undo);
    }

    /// <summary>
    /// _answers is still null if the row is destroyed before OnCreated has run.
    /// </summary>
    protected override void OnDestroyed() => _answers?.Stop();

    public void SetData(GuildChatItem item, GuildMainView view)
    {
        _item = item;
        _view = view;
        // The row may still show another letter. Without these two stops, the old clock would go
        // on writing the former letter's time into txtTime.
        _answers.Stop();
        _clock?.Stop();
        _clock = Repeat(() => txtTime.Value = TimeManager.Instance.FormatSendTime(item.time), 0, 1);
        panelButton.SetActive(item.IsInviteReceive);
        panelApply.SetActive(item.IsApplySend);
        // A sent application is the player's own by nature; a note is so only if its playerId is
        // the player's. The result decides both the look and whether a tap opens the menu.
        bool isOwn = item.IsApplySend || (item.IsNote && item.note!.playerId == moduleUser.userId);
        foreach (var look in Node.All<Styles>(inactiveToo: true)) look.Apply(isOwn ? "self" : "other");
        Node.OnTap(item.IsNote && !isOwn ? ShowMenu : null);
        txtDetail.SetColorTo(item.IsKickoutSelf ? "bad" : "plain");
        switch (item.data)
        {
            case GuildChatDataApplyExpired late:
                Write(late.badge, late.guildLevel, late.guildName, Say("ui.guild.apply.expired.title"),
                    Say("ui.guild.apply.expired.desc", late.guildName));
                break;
            case GuildChatDataApplyRefused no:
                Write(no.badge, no.guildLevel, no.guildName, Say("ui.guild.apply.rejected.title"),
                    Say("ui.guild.apply.rejected.desc", no.guildName));
                break;
            case GuildChatDataNote note:
                // A note without a guild name is shown under the name of the player's present
                // guild.
                Write(note.badge, note.guildLevel, note.guildName == "" ? moduleGuild.GetGuildName() : note.guildName,
                    $"{note.name} - {ModuleGuild.GetRoleDesc(note.role)}", note.content);
                break;
            case GuildChatDataKickoutSelf kick:
                Write(kick.badge, kick.guildLevel, kick.guildName, ModuleGuild.GetRoleDesc(kick.role),
                    Say("ui.guild.kickout.desc", kick.guildName, kick.name));
                break;
            // Both texts are empty, so Write hides the detail, and panelApply with its two buttons
            // says the rest.
            case GuildChatDataApplySend sent: Write(sent.badge, sent.guildLevel, sent.guildName, "", ""); break;
            case GuildChatDataTaskRetain kept:
                Write(kept.badge, kept.guildLevel, kept.guildName, ModuleGuild.GetRoleDesc(kept.role),
                    Say("ui.guild.act.task.reserve.byother.again", kept.name));
                break;
            case GuildChatDataTaskStart begun:
                Write(begun.badge, begun.guildLevel, begun.guildName, ModuleGuild.GetRoleDesc(begun.role),
                    Say("ui.guild.act.task.reserve.byother.accept", begun.name));
                break;
            case GuildChatDataInviteReceive invitation:
                // The row is filled at once from the invitation. When _answers.Show delivers the
                // guild, the callback replaces only the badge and the name; SetData doesn't wait
                // for it.
                Write(invitation.badge, invitation.guildLevel, invitation.name, Say("ui.guild.invite"), invitation.inviteDesc);
                _answers.Show(invitation, guild =>
                {
                    badge.SetData(guild.badge, guild.level);
                    txtName.Value = guild.name;
                }).Forget();
                break;
            // Data of an unlisted kind, or null, empties the row, so that no text of a former
            // letter stays.
            default: Write("", 1, "", "", ""); break;
        }

        static string Say(string key, params object[] words) => UtilsFunc.I18n(key, words);
    }

    void Write(string sign, int level, string name, string info, string detail)
    {
        badge.SetData(sign, level);
        txtName.Value = name;
        txtInfo.Value = info;
        txtDetail.Value = detail;
        // Set in both directions, because a detail hidden for one letter has to come back for the
        // next.
        txtDetail.Node.SetActive(detail != "");
    }

    void ShowMenu()
    {
        // The callback given to the menu opens the guild window at the inbox, the tab this row
        // belongs to.
        if (_item is { IsNote: true, note: { } note })
            _view!.tipsMenu.Show(note.playerId, note.name, static () => GuildMainView.Show(GuildMainView.Tab.Inbox), Node, -200);
    }

    /// <summary>
    /// The conditions run from left to right: the dialog appears only for a sent application, and
    /// GetCanApplyTime is asked only after the player has confirmed. The application is held in a
    /// local from the start, so if the row gets another letter while the dialog is open, the one
    /// first shown is still the one withdrawn.
    /// </summary>
    async Task Undo()
    {
        if (_item is { IsApplySend: true, applySend: { } sent }
                && await MessageView.ShowAsync("ui.guild.apply.undo.title", "ui.guild.apply.undo.desc", "ui.guild.apply.undo",
                    red: true, center: true)
                && moduleGuild.GetCanApplyTime(sent.guildId) > 0) // there may have been an answer meanwhile
            await moduleGuild.GuildApplyCancel(sent.guildId);
    }
}
