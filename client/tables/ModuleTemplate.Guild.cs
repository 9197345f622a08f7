namespace Town;

public partial class ModuleTemplate
{
    public TplGuildBadge[] guildBadges => Sorted<TplGuildBadge>();
    public TplGuildChatEmoj[] guildChatEmojs => Sorted<TplGuildChatEmoj>();
    public TplGuildResRequest[] guildResRequests => Sorted<TplGuildResRequest>();

    public TplGuildBadge? GetGuildBadgeTpl(object? key) => Row<TplGuildBadge>(key);
    public TplGuildChatEmoj? GetGuildChatEmojTpl(object? key) => Row<TplGuildChatEmoj>(key);
    public TplGuildResRequest? GetGuildResRequestTpl(object? key) => Row<TplGuildResRequest>(key);
}
