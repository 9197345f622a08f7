/*
 * Tests the letterbox in three places: the client's list of letters, the window that shows them,
 * and what the account holds on the server. Letters are sent or changed through Let, and
 * _GetMailList fetches the list again to show that a state is known to the server too. A mailId
 * names a kind of letter and a gId one single letter, so tests with several letters of a kind go
 * by gId. Claims are checked by counting goods before and after.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Letters: read once, claimed once, and never lost.</summary>
public sealed class MailTests : PostTest
{
    /// <summary>
    /// Takes the first letter of its kind from the present list, and throws if there is none.
    /// </summary>
    static RespMail.Summary Letter(string mailId) => moduleMail.GetMailList()!.First(mail => mail.mailId == mailId);

    /// <summary>
    /// Returns once the letter itself is showing, not just the list, so a test can use its buttons
    /// at once.
    /// </summary>
    MailboxView Open(string mailId)
    {
        var window = Opened<MailboxView>(() => MailboxView.Show(Letter(mailId).gId));
        Until(() => window.obj_mail.ActiveSelf);
        return window;
    }

    [Fact]
    public void A_letter_is_read_when_it_was_opened_and_never_becomes_unread()
    {
        Assert.Equal(RespMail.UNREAD, Letter("3905").status);
        Open("3905");
        Assert.Equal(RespMail.READ, Letter("3905").status);
        // An attempt to turn the letter back to unread must have no effect, neither now nor after
        // the reload.
        moduleMail.SetStatus(Letter("3905").gId, RespMail.UNREAD);
        Assert.Equal(RespMail.READ, Letter("3905").status);
        Wait(moduleMail._GetMailList());
        Assert.Equal(RespMail.READ, Letter("3905").status);
    }

    [Fact]
    public void Whoever_reads_letter_after_letter_finds_the_list_where_it_was()
    {
        // Enough letters to make the list longer than its window, so that it can be scrolled at
        // all.
        Let(() => { for (int i = 0; i < 12; i++) Account.SendMail("3905"); });
        var window = Opened<MailboxView>(() => MailboxView.Show(""));
        window.scroll_summary.MoveToItemPos(99, tween: false);
        Step();
        var place = window.scroll_summary.Content.Rect.AnchoredPosition;
        // Without this, a list that never moved would pass the comparison of places below.
        Assert.True(place.Y > 0);
        Wait(Read());
        Tap(window.btn_claim); // the list behind the letter hears of it
        Step(30);
        Tap(window.btn_return);
        Assert.Equal(place, window.scroll_summary.Content.Rect.AnchoredPosition);
        // The window is hidden while a letter is open, and the next opening must start at the top
        // instead of the remembered place.
        Wait(Read());
        window.Hide();
        Until(() => !window.isShow);
        Opened<MailboxView>(() => MailboxView.Show(""));
        Assert.Equal(0, window.scroll_summary.Content.Rect.AnchoredPosition.Y);

        // Opens the last letter in the list and tells whether it is showing.
        async Task<bool> Read()
        {
            await window.OpenMail(moduleMail.GetMailList()![^1].gId);
            return window.obj_mail.ActiveSelf;
        }
    }

    [Fact]
    public void What_lies_in_a_letter_is_given_once_however_often_somebody_asks()
    {
        string[] gIds = [Letter("3905").gId];
        int held = moduleItem.GetItemCount("1501");
        // Not awaited, so the second claim is made while this one is still on its way, and it must
        // be turned down.
        var first = moduleMail.GetMailAttach(gIds);
        Assert.False(Wait(moduleMail.GetMailAttach(gIds)));
        Assert.True(Wait(first));
        // Asks the server directly: once for a letter already claimed, once with the same letter
        // named twice in one request.
        Refused(ErrorCodes.NOT_THERE, new ReqGetMailAttach(gIds), new ReqGetMailAttach([Letter("3907").gId, Letter("3907").gId]));
        Step(10);
        Assert.Equal(held + 1, moduleItem.GetItemCount("1501"));
        // The refused request must not have touched its letter.
        Assert.Equal(RespMail.UNREAD, Letter("3907").status);
    }

    /// <summary>Granny may send thanks four levels before that.</summary>
    [Fact]
    public void Thanks_make_no_dot_before_the_letterbox_has_a_page_for_them()
    {
        Let(() => Account.Push(new ThanksLetterUserData { accountId = QMConfig.ACCOUNT_NPC, amount = 1 }));
        Assert.True(moduleFriend.GetHaveThanksLetter());
        // One level below the limit hides the letter from the check, though it is still there.
        moduleUser.account!.level = moduleMail.GetLetterMinLevel() - 1;
        Assert.False(moduleFriend.GetHaveThanksLetter());
    }

    [Fact]
    public void A_claim_that_failed_brings_its_button_back()
    {
        var window = Open("3905");
        Server.Faults.Next("getMailAttach", Fault.Refuse(-1001));
        Tap(window.btn_claim);
        // The button goes at the tap, before the answer, and comes back when the claim is refused.
        Assert.False(window.btn_claim.ActiveSelf);
        Until(() => window.btn_claim.ActiveSelf);
        Assert.Equal(RespMail.READ, Letter("3905").status);
    }

    [Fact]
    public void A_letter_shows_the_parts_that_the_server_wrote()
    {
        var window = Open("3905");
        // This letter has a title and no text, so the field for the text must be hidden.
        window.SetData(Json.Read<RespMail.Info>("{gId:'Mail-99',title:'ui.ok'}"));
        Step(10);
        Assert.True(window.isShow);
        Assert.Equal((true, false), (window.txt_title.Node.Active, window.txt_content_1.Node.Active));
    }

    [Fact]
    public void Two_letters_of_one_kind_hold_what_was_put_into_each()
    {
        Let(() => Account.SendMail("3903", ["1501"], [7], [QMConfig.MAPITEM_TYPE_ITEM]));
        Let(() => Account.SendMail("3903", ["1504"], [2], [QMConfig.MAPITEM_TYPE_ITEM]));
        // Pairs by the order of the list, so the letter with seven must stand before the one with
        // two.
        foreach (var (letter, gift) in moduleMail.GetMailList()!.Where(static mail => mail.mailId == "3903").Zip(["x7", "x2"]))
        {
            Assert.True(Wait(moduleMail.GetMailInfoFromServer(letter.gId)));
            var window = Opened<MailboxView>(() => MailboxView.Show(letter.gId));
            Assert.Equal([gift], window.rewardsRect.All<MailboxRewardItem>().Select(static cell => cell.item_num.Value));
        }
        // The kind itself carries no goods, so the amounts shown can't have come from its
        // template.
        Assert.Empty(moduleTpl.GetMailTpl("3903")!.rewardIds);
    }

    [Fact]
    public void What_ends_on_two_days_comes_in_one_letter_and_closes_nothing()
    {
        var window = Opened<MailboxView>(() => MailboxView.Show(""));
        int held = Account.Count("1501");
        // Seven on one day and two on the next must end up in one letter, which then gives nine.
        foreach (int count in (int[])[7, 2])
        {
            Let(() => Account.SendPrizes(Mail.UNCLAIMED, [("1501", QMConfig.MAPITEM_TYPE_ITEM, count)]));
            Later(DAY);
        }
        Assert.True(window.isShow);
        string letter = Assert.Single(moduleMail.GetMailList()!, static mail => mail.mailId == Mail.UNCLAIMED).gId;
        Assert.True(Wait(moduleMail.GetMailAttach([letter])));
        Assert.Equal(held + 9, Account.Count("1501"));
    }

    /// <summary>Saved towns may have a letter for each day.</summary>
    [Fact]
    public void Prizes_fill_the_letters_that_nobody_has_read_and_none_gets_lost()
    {
        string[] goods = ["1102", "1103", "1201", "1301", "1302", "1303", "1402", "1501"];
        int held = goods.Sum(good => Account.Count(good));
        // Five separate letters of this kind, as a saved town may hold them; the prizes below have
        // to find room beside these.
        for (int day = 0; day < 5; day++) Let(() => Account.SendMail(Mail.UNCLAIMED, ["1501"], [1], [QMConfig.MAPITEM_TYPE_ITEM]));
        for (int day = 0; day < 3; day++)
            Let(() => Account.SendPrizes(Mail.UNCLAIMED, goods.Select(static good => (good, QMConfig.MAPITEM_TYPE_ITEM, 2))));
        string[] letters = [.. moduleMail.GetMailList()!.Where(static mail => mail.mailId == Mail.UNCLAIMED).Select(static mail => mail.gId)];
        Assert.Equal(2, letters.Length);
        Assert.True(Wait(moduleMail.GetMailAttach(letters)));
        // Five goods from the old letters and two of each of the eight kinds on three days: 5 + 3
        // * 2 * 8 = 53 more than before.
        Assert.Equal(held + 5 + 3 * 2 * goods.Length, goods.Sum(good => Account.Count(good)));
    }

    [Fact]
    public void Letters_about_what_is_over_go_unless_something_is_left_in_them()
    {
        // Both letters end at the same moment, and they differ in whether they hold anything.
        int end = Account.Now + 60;
        Let(() => Account.SendMail("3902", endTime: end));
        Let(() => Account.SendMail("3903", ["1501"], [1], [QMConfig.MAPITEM_TYPE_ITEM], end));
        Wait(moduleMail._GetMailList());
        int count = moduleMail.GetMailList()!.Count;
        Later(61);
        Wait(moduleMail._GetMailList());
        // Just the letter without goods is gone; the other stays so that it can still be claimed.
        Assert.Equal(count - 1, moduleMail.GetMailList()!.Count);
        Assert.True(Letter("3903").isReward);
    }

    [Fact]
    public void A_changed_letter_keeps_its_place_and_a_lost_one_closes_the_window()
    {
        Open("3906");
        var letter = Letter("3906");
        int count = moduleMail.GetMailList()!.Count;
        int index = moduleMail.GetMailList()!.IndexOf(letter);
        // The same gId with a changed state must replace the old entry where it stands, not add
        // one.
        Let(() => Account.Push(new RespMail.Mail
        {
            data = new() { gId = letter.gId, mailId = "3906", status = RespMail.UNREAD, isReward = true }
        }));
        Assert.Equal((index, count),
            (moduleMail.GetMailList()!.FindIndex(mail => mail.gId == letter.gId), moduleMail.GetMailList()!.Count));
        // The stored content of the letter must go, as it may no longer match.
        Assert.False(moduleMail.InfoListContains(letter.gId));
        Assert.NotNull(Find<MailboxView>());
        // A deletion closes the window even when its gId belongs to no letter in the list.
        Let(() => Account.Push(new RespMail.MailDeletion { gId = "unknown" }));
        Until(() => Find<MailboxView>() is null);
    }

    [Fact]
    public void Chests_that_nobody_opened_come_by_mail()
    {
        Let(() => Account.AddScore(Account.BeginAct("3600"), 60));
        // Moves the server's clock past the activity's end while its chests are still unopened.
        Server.World.Ahead += TimeSpan.FromDays(5);
        Ask(new ReqGetOperationActivityScoreRewardInfo());
        Assert.True(Letter("3903").isReward);
        // Asking again must not send the prizes a second time.
        Ask(new ReqGetOperationActivityScoreRewardInfo());
        Assert.Single(moduleMail.GetMailList()!, static mail => mail.mailId == "3903");
    }
}
