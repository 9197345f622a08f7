namespace Town;

/// <summary>The letters' entry in the main menu. A dot says that some are unread, or have a gift that isn't taken.</summary>
public sealed class MailEntry : MainMenuEntry
{
    public Node spr_mail_red;

    public override bool IsEverywhere => true;

    public override bool IsOpen => moduleUser.GetLevel() >= Settings.MailMinLevel;

    public override bool HasNews => moduleMail.needNotify() || moduleFriend.GetHaveThanksLetter();

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleMail, ModuleMail.EVENT_MAIL_STATUS_UPDATE), (moduleMail, ModuleMail.EVENT_MAIL_UPDATE),
            (moduleMail, ModuleMail.EVENT_MAIL_FORCE_DELETE),
            (moduleFriend, ModuleFriend.EVENT_REFRESH_CLOVER), (moduleFriend, ModuleFriend.EVENT_THANKS_LETTER_UPDATE)];

    protected override void OnTapped() => MailboxView.Show("");

    protected override void Redraw() => spr_mail_red.SetActive(HasNews);
}
