/*
 * Opens the guild chat from the main menu and shows at most one of four badges there. News names
 * one event of each module whose state Redraw reads.
 */
namespace Town;

/// <summary>The guild chat's entry in the main menu. Its badge says what waits there; a chest that somebody shares comes first.</summary>
public sealed class GuildChatEntry : MainMenuEntry
{
    const int MOST = 99;

    public Node img_apply_new, img_inbox_new, img_chat_unread, img_shared_chest;
    public Text txt_chat_unread;

    public override bool IsEverywhere => true;

    public override bool IsOpen => moduleUser.GetLevel() >= ModuleGuild.GuildMinLevel;

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleGuild, ModuleGuild.EVENT_GUILD_CHAT_SIGN), (moduleHomeEvent, ModuleHomeEvent.EVENT_SHARED_CHEST_UPDATE)];

    protected override void OnTapped() => GuildChatView.Show();

    protected override void Redraw()
    {
        // The tests run in order of rank, so unread chat shows only if nothing else waits. With
        // nothing waiting the result is null, which equals no badge, and the loop hides all four.
        var first = moduleHomeEvent.CanClaimAnySharedChest() && moduleGuild.IsJoined() ? img_shared_chest
            : moduleGuild.GetMsgNum() > 0 || moduleGuild.GetSysMsgNum() > 0 ? img_inbox_new
            : moduleGuild.GetApplyNum() > 0 ? img_apply_new
            : moduleGuild.GetChatNum() > 0 ? img_chat_unread : null;
        foreach (var badge in (ReadOnlySpan<Node>)[img_shared_chest, img_inbox_new, img_apply_new, img_chat_unread])
            badge.SetActive(badge == first);
        // 99 unread messages show as 99, and 100 show as 99+.
        txt_chat_unread.Value = moduleGuild.GetChatNum() > MOST ? $"{MOST}+" : $"{moduleGuild.GetChatNum()}";
    }
}
