namespace Town;

/// <summary>The guild chat's entry in the main menu. Its badge says what waits there; a chest that somebody shares comes first.</summary>
public sealed class GuildChatEntry : MainMenuEntry
{
    const int MOST = 99;

    public Node img_apply_new, img_inbox_new, img_chat_unread, img_shared_chest;
    public Text txt_chat_unread;

    static ModuleGuild Guild => ZOZire.moduleGuild;

    public override bool IsEverywhere => true;

    public override bool IsOpen => ZOZire.moduleUser.GetLevel() >= ModuleGuild.GuildMinLevel;

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(Guild, ModuleGuild.EVENT_GUILD_CHAT_SIGN), (ZOZire.moduleHomeEvent, ModuleHomeEvent.EVENT_SHARED_CHEST_UPDATE)];

    protected override void OnTapped() => GuildChatView.Show();

    protected override void Redraw()
    {
        var first = ZOZire.moduleHomeEvent.CanClaimAnySharedChest() && Guild.IsJoined() ? img_shared_chest
            : Guild.GetMsgNum() > 0 || Guild.GetSysMsgNum() > 0 ? img_inbox_new
            : Guild.GetApplyNum() > 0 ? img_apply_new
            : Guild.GetChatNum() > 0 ? img_chat_unread : null;
        foreach (var badge in (ReadOnlySpan<Node>)[img_shared_chest, img_inbox_new, img_apply_new, img_chat_unread])
            badge.SetActive(badge == first);
        txt_chat_unread.Value = Guild.GetChatNum() > MOST ? $"{MOST}+" : $"{Guild.GetChatNum()}";
    }
}
