/*
 * Lists the letters that moduleGuild holds, and has it start delivering messages when the page
 * opens and stop when it closes. News only sets _needRefresh, and the next Update rebuilds the
 * list and clears the unread count.
 */
namespace Town;

/// <summary>The player's letters from guilds.</summary>
public sealed class GuildPageInbox : GuildPageBase
{
    public LoopList scrollInbox;
    public Node txtNoMsg;

    List<RespCommon.GuildChatItem> _messages = [];
    bool _needRefresh;

    protected override void OnPageShow()
    {
        // Several events within one frame thus cost a single rebuild.
        Listen(moduleGuild, ModuleGuild.EVENT_GUILD_INBOX_UPDATE, () => _needRefresh = true);
        Refresh();
        moduleGuild.GuildStartMsg().Forget();
    }

    protected override void OnPageHide() => moduleGuild.GuildCloseMsg().Forget();

    protected override void Update()
    {
        if (_needRefresh) Refresh();
    }

    /// <summary>Shows the letters, which count as read from then on.</summary>
    void Refresh()
    {
        _needRefresh = false;
        _messages = moduleGuild.GetInboxMsgs();
        txtNoMsg.SetActive(_messages.Count == 0);
        scrollInbox.Show<GuildItemInbox>(_messages.Count, (cell, row) => cell.SetData(_messages[row], mainView));
        moduleGuild.ClearMsgNum();
    }
}
