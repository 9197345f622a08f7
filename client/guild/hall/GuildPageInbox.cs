namespace Town;

/// <summary>The player's letters from guilds.</summary>
public sealed class GuildPageInbox : GuildPageBase
{
    public LoopList scrollInbox;
    public Node txtNoMsg;

    List<RespCommon.GuildChatItem> _messages = [];
    bool _needRefresh;

    static ModuleGuild Guild => ZOZire.moduleGuild;

    protected override void OnPageShow()
    {
        Listen(Guild, ModuleGuild.EVENT_GUILD_INBOX_UPDATE, () => _needRefresh = true);
        Refresh();
        Guild.GuildStartMsg().Forget();
    }

    protected override void OnPageHide() => Guild.GuildCloseMsg().Forget();

    protected override void Update()
    {
        if (_needRefresh) Refresh();
    }

    /// <summary>Shows the letters, which count as read from then on.</summary>
    void Refresh()
    {
        _needRefresh = false;
        _messages = Guild.GetInboxMsgs();
        txtNoMsg.SetActive(_messages.Count == 0);
        scrollInbox.Show<GuildItemInbox>(_messages.Count, (cell, row) => cell.SetData(_messages[row], mainView));
        Guild.ClearMsgNum();
    }
}
