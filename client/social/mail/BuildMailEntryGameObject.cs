/*
 * Shows a bubble over the letterbox on the map while a letter or a thank-you waits, and opens the
 * mailbox on a tap; the events in the base call are those after which HasSomethingToDo may have
 * another answer.
 */
namespace Town;

/// <summary>A letterbox on the map. A bubble says that somebody has written.</summary>
[ForBuildings(BuildType.MailEntry)]
public sealed class BuildMailEntryGameObject() : BuildWithBubble("hud_mail_entry", BubbleRule.Built | BubbleRule.AtHome,
    (moduleUser, ModuleUser.EVENT_USER_LEVEL_UP),
    (moduleMail, ModuleMail.EVENT_MAIL_UPDATE), (moduleMail, ModuleMail.EVENT_MAIL_STATUS_UPDATE),
    (moduleMail, ModuleMail.EVENT_MAIL_FORCE_DELETE),
    (moduleFriend, ModuleFriend.EVENT_REFRESH_CLOVER), (moduleFriend, ModuleFriend.EVENT_THANKS_LETTER_UPDATE))
{
    protected override bool HasSomethingToDo =>
        moduleUser.GetLevel() >= ModuleMail.MinLevel && (moduleMail.needNotify() || moduleFriend.GetHaveThanksLetter());

    public override void OnClick()
    {
        // While the player views somebody else's town, a tap does nothing.
        if (!moduleOtherUser.Viewing) MailboxView.Show("");
    }
}
