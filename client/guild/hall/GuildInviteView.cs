/*
 * Show opens the window and has _SetData fill the input with a translated default message naming
 * the guild. A tap on btnInvite passes the text to moduleGuild.GuildInvite, and HideAfter ties the
 * closing to that task. OnHide then runs the caller's callback.
 */
namespace Town;

/// <summary>Invites somebody to the player's guild, with a message.</summary>
public sealed class GuildInviteView : LayoutBase, IForMembers
{
    public Node mask, btnClose, btnInvite;
    public Text txtTitle;
    public TextInput inpText;

    string _userId = "", _message = "";
    Action? _onHide;

    /// <param name="onHide">Runs when it has closed, whatever the player did.</param>
    public static void Show(string userId, string userName, Action? onHide = null) =>
        Open<GuildInviteView>(view => view._SetData(userId, userName, onHide), about: userId);

    protected override void OnCreated()
    {
        inpText.Limit(ModuleGuild.GuildInviteTextLimit);
        btnInvite.OnTap(Invite);
    }

    public override void OnHide()
    {
        var action = _onHide;
        // Cleared before the call, so that the callback can't run twice, even if it leads to
        // another OnHide.
        _onHide = null;
        action?.Invoke();
    }

    void _SetData(string userId, string userName, Action? onHide)
    {
        _userId = userId;
        _onHide = onHide;
        txtTitle.Value = UtilsFunc.I18n("ui.guild.invite.title", userName);
        _message = UtilsFunc.I18n("ui.guild.invite.detail", userName, moduleGuild.GetGuildName());
        inpText.Placeholder?.Value = _message;
        inpText.Text = PlainWords.AsTyped(_message);
    }

    /// <summary>
    /// Text of nothing but spaces counts as empty, and the default message is sent instead.
    /// </summary>
    Task Invite() => HideAfter(
        moduleGuild.GuildInvite(_userId, inpText.Text.Trim() is { Length: > 0 } text ? text : PlainWords.AsTyped(_message)));
}
