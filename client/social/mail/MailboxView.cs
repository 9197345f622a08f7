/*
 * Switches one window between the list of letters, the thank-yous and a single open letter. Show
 * first picks a page with SetSelect and only then calls OpenMail; the order matters, as SetSelect
 * clears _wanted, which OpenMail sets and compares again after loading. While the window is shown,
 * events from the mail and friend modules redraw the list and the dots.
 */
namespace Town;

/// <summary>The letterbox, with letters from the town and thanks from friends. A letter opens in the same window.</summary>
public sealed partial class MailboxView : LayoutBase
{
    public Node mask, btn_close;
    public ToggleTag toggle_news, toggle_letter;
    public Node notify_news, notify_letter, obj_news, lbl_no_news;
    public ThanksLetterView obj_letter;
    public GridView scroll_summary;

    List<RespMail.Summary> _list = [];

    /// <summary>
    /// Without a template for the lottery house the level needed is int.MaxValue, so the tab stays
    /// hidden.
    /// </summary>
    static bool HasThanks => moduleUser.GetLevel() >= moduleMail.GetLetterMinLevel();

    public override bool HideMainMenu => true;

    /// <param name="gId">The letter that lies open; "": the list of all.</param>
    public static void Show(string gId) => Open<MailboxView>(view =>
    {
        // Thank-yous come first only if no letter needs attention; otherwise the news page wins.
        view.SetSelect(moduleFriend.GetHaveThanksLetter() && !moduleMail.needNotify()
            ? QMConfig.MAILBOX_TYPE_LETTER
            : QMConfig.MAILBOX_TYPE_NEWS);
        if (gId != "") view.OpenMail(gId).Forget();
    });

    [Sample("letters")] static void ShowList() => Show("");

    [Sample("thank-yous")] static void ShowThanks() => Open<MailboxView>(static view => view.SetSelect(QMConfig.MAILBOX_TYPE_LETTER));

    [Sample("letter")] static void ShowLetter() => Show(moduleMail.GetMailList()?.Find(static mail => mail.isReward)?.gId ?? "");

    [Sample("print")] static void ShowLatest() => Show(moduleMail.GetMailList()?[^1].gId ?? "");

    protected override void OnCreated()
    {
        toggle_news.obj.OnTap(() => SetSelect(QMConfig.MAILBOX_TYPE_NEWS));
        toggle_letter.obj.OnTap(() => SetSelect(QMConfig.MAILBOX_TYPE_LETTER));
        btn_return.LeadsBack(() => SetSelect(QMConfig.MAILBOX_TYPE_NEWS));
        scroll_content.Content = content;
    }

    public override void OnShow()
    {
        Listen(moduleMail, ModuleMail.EVENT_MAIL_STATUS_UPDATE, ShowNews);
        Listen(moduleMail, ModuleMail.EVENT_MAIL_UPDATE, ShowNews);
        Listen(moduleMail, ModuleMail.EVENT_MAIL_FORCE_DELETE, Hide);
        Listen(moduleFriend, ModuleFriend.EVENT_REFRESH_CLOVER, ShowDots);
        Listen(moduleFriend, ModuleFriend.EVENT_THANKS_LETTER_UPDATE, ShowDots);
    }

    /// <summary>
    /// Without _info the timer stops updating, and a claim that is still under way leaves the
    /// button alone.
    /// </summary>
    public override void OnHide() => _info = null;

    public void SetSelect(int index)
    {
        _info = null;
        // Stops an OpenMail that still waits for the server: it finds "" instead of its gId and
        // returns without covering the chosen page.
        _wanted = "";
        toggle_news.obj.Parent!.SetActive(true);
        toggle_letter.obj.Parent!.SetActive(HasThanks);
        toggle_news.Show(index == QMConfig.MAILBOX_TYPE_NEWS);
        toggle_letter.Show(index == QMConfig.MAILBOX_TYPE_LETTER);
        obj_news.SetActive(index == QMConfig.MAILBOX_TYPE_NEWS);
        obj_letter.Node.SetActive(index == QMConfig.MAILBOX_TYPE_LETTER);
        obj_mail.SetActive(false);
        Refresh(index);
    }

    public void Refresh(int index)
    {
        if (index == QMConfig.MAILBOX_TYPE_LETTER) obj_letter.SetData();
        else ShowNews();
        ShowDots();
    }

    void ShowNews()
    {
        // Sorts a copy, so the module's own list keeps its order. A lower sortStatus goes first
        // whatever the time: status 0 sent at 100 stands above status 1 sent at 200. The gId
        // settles ties, so letters sent at the same time don't change places between redraws.
        _list =
        [
            .. (moduleMail.GetMailList() ?? []).OrderBy(static mail => mail.sortStatus).ThenByDescending(static mail => mail.sendTime)
                .ThenByDescending(static mail => mail.gId, StringComparer.Ordinal)
        ];
        lbl_no_news.SetActive(_list.Count == 0);
        SetScroll();
        ShowDots();
    }

    public void SetScroll() => scroll_summary.Show<MailboxItem>(_list.Count, (cell, index) =>
    {
        // Kept for the tap, as ShowNews may have replaced _list by then and the index could mean
        // another letter.
        string gId = _list[index].gId;
        cell.SetData(_list[index]);
        cell.btn_readMsg.OnTap(() => OpenMail(gId));
    });

    void ShowDots()
    {
        notify_letter.SetActive(moduleFriend.GetHaveThanksLetter());
        notify_news.SetActive(moduleMail.needNotify());
    }
}
