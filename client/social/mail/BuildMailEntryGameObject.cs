namespace Town;

/// <summary>A letterbox on the map. A bubble says that somebody has written.</summary>
[ForBuildings(BuildType.MailEntry)]
public sealed class BuildMailEntryGameObject() : BuildWithBubble("hud_mail_entry", BubbleRule.Built | BubbleRule.AtHome,
    (ZOZire.moduleUser, ModuleUser.EVENT_USER_LEVEL_UP),
    (ZOZire.moduleMail, ModuleMail.EVENT_MAIL_UPDATE), (ZOZire.moduleMail, ModuleMail.EVENT_MAIL_STATUS_UPDATE),
    (ZOZire.moduleMail, ModuleMail.EVENT_MAIL_FORCE_DELETE),
    (ZOZire.moduleFriend, ModuleFriend.EVENT_REFRESH_CLOVER), (ZOZire.moduleFriend, ModuleFriend.EVENT_THANKS_LETTER_UPDATE))
{
    protected override bool HasSomethingToDo =>
        ZOZire.moduleUser.GetLevel() >= ModuleMail.MinLevel
        && (ZOZire.moduleMail.needNotify() || ZOZire.moduleFriend.GetHaveThanksLetter());

    public override void OnClick()
    {
        if (!ZOZire.moduleOtherUser.Viewing) MailboxView.Show("");
    }
}
