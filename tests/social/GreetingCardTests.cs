/*
 * Writes greeting cards through the window and through the module, and checks that the paper, the
 * draft and the sealed card agree. Full makes a card that is valid throughout, and Make sends a
 * card past the window, so a test can spoil one part and see what becomes of it. GetShowCardTips
 * tells the outcome: it is true while a card is unsealed and false once it has been made.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Greeting cards: what stands on the paper is what is sealed, once.</summary>
public sealed class GreetingCardTests : PostTest
{
    const string CARD = "3901";

    static TplGreetingCard Row => moduleTpl.GetGreetingCard(CARD)!;

    /// <summary>
    /// Each call builds a new card from the row's own lists, so a test may change one without
    /// touching another. The three main lines differ, because no line may be used twice.
    /// </summary>
    static GreetingCardData Full() => new()
    {
        cardId = CARD, appellation = Row.appellationList[1], mainContent1 = Row.mainContentList[0], mainContent2 = Row.mainContentList[4],
        mainContent3 = Row.mainContentList[2], sender = Row.senderList[0],
        optionalIcon = $"{Row.optionalIconList[2]}|{Row.optionalIconList[3]}"
    };

    static Task Make(GreetingCardData card) => moduleGreetingCard.MakeGreetingCard(card.cardId, card.appellation,
        new() { [0] = card.mainContent1, [1] = card.mainContent2, [2] = card.mainContent3 }, card.sender, card.optionalIcon);

    GreetingCardView Open() => Opened<GreetingCardView>(static () => GreetingCardView.Show(CARD));

    [Fact]
    public void Whatever_is_chosen_stands_on_the_paper_and_in_the_draft()
    {
        var window = Open();
        var dice = new Random(3);
        Tap(window.lbl_appelation.Node);
        Step(40);
        for (int i = 0; i < 400; i++)
        {
            // Gathered again in each round, since the cells on offer can change with what was
            // tapped. Text cells are listed twice, which doubles their chance of being hit.
            Node[] anything =
            [
                window.lbl_sender.Node, window.lbl_appelation.Node, window.optional_icon.Node,
                .. window.lbl_sub_mainContent.Select(static line => line.Node), .. window.obj_toggle_normal,
                .. window.gv_list_text.Node.All<GreetingCardTextItem>().SelectMany(static cell => Enumerable.Repeat(cell.bg_normal, 2)),
                .. window.gv_list_icon.Node.All<GreetingCardIconItem>().Select(static cell => cell.icon.Node)
            ];
            Tap(anything[dice.Next(anything.Length)]);
            // Just one tap in ten gets this extra step, so the other checks follow directly on the
            // tap.
            if (i % 10 == 0) Step();
            var draft = moduleGreetingCard.DraftOf(CARD);
            string[] keys = [draft.appellation, draft.mainContent1, draft.mainContent2, draft.mainContent3, draft.sender];
            Text[] lines = [window.lbl_appelation, .. window.lbl_sub_mainContent, window.lbl_sender];
            // A place with nothing chosen must stay blank on the paper.
            Assert.Equal(keys.Select(static key => key == "" ? "" : UtilsFunc.I18n(key)), lines.Select(static line => line.Value));
            // Saving is offered when all five texts and the picture are chosen, and hidden again
            // otherwise.
            Assert.Equal(!keys.Contains("") && draft.optionalIcon != "", window.btn_save.ActiveSelf);
            string[] written = [.. keys.Where(static key => key != "")];
            // No text may stand in two places, whichever order they were chosen in.
            Assert.Equal(written.Length, written.Distinct().Count());
        }
    }

    [Fact]
    public void A_card_is_sealed_once_and_then_shown()
    {
        Assert.True(moduleGreetingCard.GetShowCardTips(CARD));
        var window = Open();
        var first = Make(Full());
        Until(() => first.IsCompleted);
        Assert.False(moduleGreetingCard.GetShowCardTips(CARD));
        Assert.Equal((UtilsFunc.I18n(Full().appellation), false, true),
            (window.lbl_appelation.Value, window.btn_save.ActiveSelf, window.btn_wabei.ActiveSelf));
        Tap(window.lbl_sender.Node);
        // The open window must also lock: a tap on a line offers no choice any more.
        Assert.False(window.bg_select.ActiveSelf);
        var other = Full();
        other.sender = Row.senderList[1];
        // Differs from the first card in its sender alone, which shows after entering again which
        // of the two was kept.
        var second = Make(other);
        Until(() => second.IsCompleted);
        Enter("post");
        Assert.Equal(Full().sender, moduleGreetingCard.GetGreetingCardDataByCardId(CARD)!.sender);
    }

    [Theory]
    [InlineData("line twice")]
    [InlineData("own words")]
    [InlineData("other picture")]
    [InlineData("unknown card")]
    public void What_is_not_offered_is_not_written(string trick)
    {
        var card = Full();
        // Each trick spoils one part of a valid card, so a refusal can be put down to that part.
        switch (trick)
        {
            case "line twice": card.mainContent2 = card.mainContent1; break;
            case "own words": card.sender = "anything"; break;
            case "other picture": card.optionalIcon = "storyreview|scene-page-12"; break;
            case "unknown card": card.cardId = "1"; break;
        }
        var sent = Make(card);
        Until(() => sent.IsCompleted);
        Assert.True(moduleGreetingCard.GetShowCardTips(card.cardId));
    }

    [Fact]
    public void Neighbours_write_cards_for_their_visitors()
    {
        var neighbour = Townspeople.Neighbour(Server.World, Townspeople.FERN);
        // Three runs may leave two cards, each kind once, as the sorted list below requires.
        for (int i = 0; i < 3; i++) HabitAttribute.Run(neighbour);
        var cards = Ask(new ReqGetOtherPlayerHomeData(neighbour.Id)).greetingCardData!;
        Assert.Equal(["3901", "3902"], cards.Select(static card => card.cardId).Order());
    }
}
