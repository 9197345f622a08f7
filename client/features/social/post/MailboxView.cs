namespace Town;

/// <summary>The letters.</summary>
public sealed class MailboxView : LayoutBase
{
    public Node mask, btn_close;
    public ThanksLetterView obj_letter;

    public override bool HideMainMenu => true;

    /// <param name="gId">The letter that lies open; "": the first.</param>
    public static void Show(string gId) => Open<MailboxView>(static view => view.obj_letter.SetData());
}
