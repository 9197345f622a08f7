/*
 * Checks the season pass from both ends: a test changes the account on the server's side through
 * Do or Buy, or asks through the client's moduleSeasonPass, and then compares what the client
 * knows with what the account holds. The constructor has a player in the game before each test
 * begins. Step, Wait and Until let the client catch up, so they belong between a change and the
 * assertion about it. The last two tests reach a season's end by moving World.Ahead.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The season pass: how levels are reached, rewards on both tracks, and what happens at the end.</summary>
public sealed class SeasonPassTests : GameTest
{
    /// <summary>
    /// Asked for anew at each use, so it shows the state after the latest step. The tests that
    /// outlive a season call the module themselves, because there the answer may be null.
    /// </summary>
    static SeasonPassData Pass => moduleSeasonPass.GetSeasonPassData()!;

    public SeasonPassTests() : base(sampleWorld: true)
    {
        Start();
        Enter("almanac");
    }

    /// <summary>
    /// The steps afterwards give the client time to hear of the change. A refusal inside the
    /// attempt comes through to the caller, which the second purchase of "3501" relies on, and the
    /// steps are then skipped.
    /// </summary>
    void Do(Action<Account> what)
    {
        Server.World.Ledger.Attempt(() => what(Account));
        Step(5);
    }

    /// <summary>Delivers goods as the store does once it has the money.</summary>
    void Buy(string goods) => Do(account => SaleAttribute.Check(account, goods, "SeasonPass|3501")());

    [Fact]
    public void Points_of_the_list_turn_pages_and_a_claim_pays_each_of_them_once()
    {
        Do(static account => account.Did(Deeds.DailyTask, "", "1", 2));
        Assert.Equal((8, 0), (Pass.level, Pass.exp));
        // Read before claiming, together with the gold, since the claim uses up what is promised
        // here.
        var promised = moduleSeasonPass.GetCanRevieveReward(5);
        int gold = Account.Finance(QMConfig.PRICE_TYPE_MONEY);
        // Both claims are started before either is waited for, as with a double tap. Only the
        // first may succeed, and the gold may grow only once.
        var first = moduleSeasonPass.GetSeasonPassReward("3501");
        var second = moduleSeasonPass.GetSeasonPassReward("3501");
        Assert.True(Wait(first));
        Assert.False(Wait(second));
        Assert.Equal(gold + promised.Single(static reward => reward.rewardId == QMConfig.PRICE_TYPE_MONEY).rewardCount,
            Account.Finance(QMConfig.PRICE_TYPE_MONEY));
        Assert.False(moduleSeasonPass.GetSeasonPassRewardStatus());
        Assert.False(Wait(moduleSeasonPass.GetSeasonPassReward("3501")));
    }

    /// <summary>Golden pages bring all prizes up to the player's page. After the last page, the prizes of the cycle come again.</summary>
    [Fact]
    public void Golden_pages_count_from_the_first_and_never_end()
    {
        // Two rows for each of the 30 pages, one per track.
        Assert.Equal(60, moduleSeasonPass.GetSeasonPassRewardTplList().Length);
        Do(static account => account.Give(QMConfig.ITEM_SUPERMONEY, 2000));
        Assert.True(Wait(moduleSeasonPass.BuySeasonPassLevel(30)));
        Assert.False(Wait(moduleSeasonPass.BuySeasonPassLevel(31)));
        Do(static account => account.Did(Deeds.DailyTask, "", "1", 10)); // saved up behind the last page
        Assert.Equal((30, 260), (Pass.level, Pass.exp));
        Buy("3501");
        // The 260 points saved up turn into pages at 100 each: two pages, from 30 to 32, and 60
        // points left over.
        Assert.Equal((32, 60, 1), (Pass.level, Pass.exp, Pass.isAdvance));
        Assert.Equal(ErrorCodes.NO_MORE, Assert.Throws<RefusedException>(() => Buy("3501")).Code);
        Assert.True(Wait(moduleSeasonPass.BuySeasonPassLevel(37)));
        var pages = moduleSeasonPass.GetSeasonPassRewardTplList();
        Assert.Equal(90, pages.Length);
        // Counted from zero with two rows a page, 60 and 61 belong to page 31, the first one after
        // the 30 of the table.
        Assert.Equal(moduleTpl.Row<TplSeasonPassReward>("3503001")!.rewardNums, pages[61].rewardNums); // page 31
        Assert.True(Wait(moduleSeasonPass.GetSeasonPassReward("3501")));
        Assert.Equal((37, 37), (Pass.normalRewardLevel, Pass.advanceRewardLevel));
        Assert.Contains(moduleGift.GetPrizeDataList(), static prize => prize.tplId == "2435001");
        Buy("3503");
        Assert.Equal((47, 1), (Pass.level, Pass.isExtra));
    }

    /// <summary>As long as more pages follow, the next big prize covers the end of the strips.</summary>
    [Fact]
    public void Every_page_can_be_seen_also_the_last_one()
    {
        SeasonPassView.Show();
        var book = Opened<SeasonPassView>();
        Step(30);
        book.gv_list.MoveToItemPos(59, tween: false);
        Step(30);
        var last = book.gv_list.GetItemByIndex(59)!;
        // The topmost thing at that place must be the row itself or lie within it. If nothing is
        // hit, the result is null, which fails too.
        Assert.True(PointerEvents.Hit(Hand.PlaceOf(last)!.Value)?.IsBelow(last), "something lies over it");
    }

    [Fact]
    public void Nobody_buys_more_pages_than_he_can_pay_or_turns_back()
    {
        Do(static account => account.Give(QMConfig.ITEM_SUPERMONEY, 100000));
        Buy("3501");
        int gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        // At 30 gems a page, 143,165,577 pages cost 4,294,967,310, which wraps round to 14 in 32
        // bits and would look affordable. The 7 added is the page the player is on, so asking for
        // 7 buys nothing, and 0 and -1 lead backwards.
        foreach (int page in (int[])[int.MaxValue, 143_165_577 + 7, 7, 0, -1])
            Assert.False(Wait(moduleSeasonPass.BuySeasonPassLevel(page)));
        Assert.Equal(gems, Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY));
    }

    [Fact]
    public void Whoever_erases_the_number_of_pages_and_types_five_buys_five()
    {
        SeasonPassBuyLevelView.Show(7, 30);
        var shop = Opened<SeasonPassBuyLevelView>();
        shop.input_level.StartWriting();
        Typing.Feed(EditKey.Backspace);
        Typing.Feed("0");
        // A zero becomes 1, the least that can be bought. The 5 typed next must replace that 1, or
        // the player would be buying 15.
        Assert.Equal("1", shop.input_level.Text);
        Typing.Feed("5");
        Assert.Equal(("5", "150"), (shop.input_level.Text, shop.lbl_cost.Value));
    }

    /// <summary>A season stays for a while after its end. Prizes that haven't been claimed by then come by letter.</summary>
    [Fact]
    public void The_season_ends_and_loses_nothing()
    {
        Server.World.Ahead += TimeSpan.FromDays(25);
        Until(static () => moduleSeasonPass.GetSeasonPassData()?.status == SeasonPassData.ENDED);
        Assert.False(Wait(moduleSeasonPass.BuySeasonPassLevel(9)));
        SeasonPassBuyAdvanceView.Show(); // as the golden prizes of open pages do, too
        Never(static () => Window<SeasonPassBuyAdvanceView>() is not null, 0.5f);
        Assert.False(Account.HasMail(Mail.UNCLAIMED));
        Server.World.Ahead += TimeSpan.FromDays(3);
        // Either answer will do, as there may be a moment between two seasons. The letter must be
        // there by then, before the new season is waited for.
        Until(static () => moduleSeasonPass.GetSeasonPassData() is null or { status: SeasonPassData.RUNNING });
        Assert.True(Account.HasMail(Mail.UNCLAIMED));
        Until(static () => moduleSeasonPass.GetSeasonPassData() is { status: SeasonPassData.RUNNING, level: 1 });
    }

    [Fact]
    public void A_season_that_has_begun_lasts_to_its_end_also_when_the_calendar_is_changed()
    {
        const string CALENDAR = "Template/ActTemplate.json";
        var before = Season();
        StopServer();
        string runs = File.ReadAllText(Path.Combine(TestContent.Packed, CALENDAR));
        // Exchanged while the server is down, so that the restarted one meets a season that began
        // under the old dates.
        Content.File(CALENDAR, runs.Replace("\"firstDay\":27", "\"firstDay\":20"));
        StartServerAgain();
        Assert.Equal(before, Season());
        // Goes exactly to the second of the end, where the old dates must no longer be given. No
        // season at all, which Season() returns as (0, 0), counts as a change as well.
        Server.World.Ahead += TimeSpan.FromSeconds(before.End - Server.World.Now);
        Assert.NotEqual(before, Season());

        (int Start, int End) Season() =>
            Server.World.Open("rich").Ask(new ReqGetSeasonPassData()).list.FirstOrDefault() is { } pass
                ? (pass.startTime, pass.endTime)
                : default;
    }
}
