/*
 * Checks which entries the main menu opens for a given state of the server, what they say, and
 * where things that fly to them end up. Schedule and Push send news as the server would and then
 * pass a few frames. Expect turns the open entries into one line of text, sorted by type name and
 * then by Index, and compares the whole of it, so an entry too many fails as well.
 * BeginOnAQuietDay has to come first where the exact list matters.
 */
using System.Globalization;
using Town.Server;

namespace Town.Tests;

/// <summary>Which events and features the main menu offers, and what it says below them.</summary>
public sealed class EntryTests : MenuTest
{
    const int RUNNING = 2, ENDED = 3, OVER = 4;

    [Fact]
    public void Every_state_of_the_features_shows_its_entries()
    {
        BeginOnAQuietDay();
        Expect("FriendEntry");

        Schedule("GiftSign", RUNNING);
        Expect("ActivityLoginRewardEntry FriendEntry");
        // BeginOnAQuietDay sets the level to 10, one short of this event's minimum, so the entry
        // closes although the event runs.
        Schedule("GiftSign", RUNNING, minLevel: 11);
        Expect("FriendEntry");
        Schedule("GiftSign", ENDED);
        Expect("FriendEntry");

        Schedule("Marathon", RUNNING);
        Expect("FriendEntry MarathonEntry");
        Schedule("Marathon", ENDED); // and no reward waits
        Expect("FriendEntry");

        Schedule("LimitStore", RUNNING, "storeId", "1");
        Schedule("LimitStore", RUNNING, "storeId", "2");
        Expect("FriendEntry LimitStoreEntry LimitStoreEntry");
        Schedule("LimitStore", RUNNING, "storeId", "3"); // there is no such shop
        Expect("FriendEntry LimitStoreEntry LimitStoreEntry");
        // Status and store are sent under the same scheduleId as before, so this ends the running
        // shops and adds none.
        foreach (string store in (string[])["1", "2", "3"]) Schedule("LimitStore", OVER, "storeId", store);
        Expect("FriendEntry");

        Schedule("ScoreRank", RUNNING, "mapId", "101"); // where the player has never been
        Expect("FriendEntry");
        Schedule("ScoreRank", OVER, "mapId", "101");
        // Each event also names map 1, which the player has loaded, and that is what opens its
        // entry. The events end after 2, 3 and 4 hours, and the expected line lists the latest
        // first, as Index orders them.
        foreach (int hours in (int[])[1, 2, 3]) Schedule("ScoreRank", RUNNING, "mapId", $"{100 + hours}|1", hours + 1);
        Expect("FriendEntry ScoreRankItem=4:00:00 ScoreRankItem=3:00:00 ScoreRankItem=2:00:00");
        foreach (int hours in (int[])[1, 2, 3]) Schedule("ScoreRank", OVER, "mapId", $"{100 + hours}|1");

        Push(new RespLotteryTurntable.Base { level = 1, charges = 1, progress = 2 });
        Step(40); // its bar runs to the new value
        Expect("FriendEntry TurntableEntry=2/60");
        // Sparks need a place to start from, so one is set before the charges rise from 1 to 3.
        UIItemAnimationManager.Instance.cache_world_position = Camera.Main!.Node.Position; // the last reward came from there
        Push(new RespLotteryTurntable.Base { level = 1, charges = 3 });
        Until(static () => Windows.ugui_cache_root!.GetBelow<DirectionHelper>() is not null, 1); // sparks fly to its bar
        Step(150);
        Expect($"FriendEntry TurntableEntry={UtilsFunc.I18n("ui.turntable.max")}");
    }

    /// <summary>Rewards fly to them.</summary>
    [Fact]
    public void Entries_are_found_by_the_names_that_their_templates_give_them() =>
        Assert.All(["btn_turntable", "btn_maze", "btn_seasonpass", "btn_score_rank"],
            static name => Assert.NotNull(Menu!.Node.FindDeep(name)));

    [Fact]
    public void A_chest_flies_to_where_its_entry_is_about_to_appear()
    {
        int chest = Settings.AdChestItemId.ToInt();
        UIItemAnimationManager.Instance.PlayMineItemAnim([new() { item_id = chest }], Camera.Main!.Node.Position);
        Vector3 last = default;
        // The condition runs again and again during the flight and notes the icon's latest
        // position. Once the icon is gone, the last known place is kept for the check below.
        Until(() =>
        {
            if (moduleItem.IsAdChestAnimEnd()) return true;
            last = Windows.ugui_cache_root!.FindDeep("UIItemCostAnimEx")?.Position ?? last;
            return false;
        }, 5);
        Assert.True(Vector3.Distance(last, Menu!.slot_events.Position) < 1, $"{last}");
    }

    [Theory]
    [InlineData(59, "59"), InlineData(60, "ui.piggybank.text.buy"), InlineData(200, "ui.piggybank.text.full")]
    public void A_savings_offer_says_how_far_it_is(int progress, string says)
    {
        BeginOnAQuietDay();
        // A payClosed of 0 lets the offer appear. Setting it to 1 afterwards hides the entry while
        // the offer itself has most of its hour left.
        Push(new RespGameInit { payClosed = 0 });
        Push(new RespCommon.RespPiggyBank { progress = progress, expirationTime = Account.Now + HOUR });
        Expect($"FriendEntry PiggyBankEntry={UtilsFunc.I18n(says)}");
        Push(new RespGameInit { payClosed = 1 });
        Expect("FriendEntry");
    }

    [Fact]
    public void What_the_column_has_no_room_for_unfolds_beside_it()
    {
        Assert.Equal((false, false), (Menu!.btn_more_events.Active, Menu.slot_more_events.Active));
        // The flag is static and would reach other tests, which is why it is taken back in a
        // finally block.
        MainMenuEntry.AreAllShown = true;
        try
        {
            Menu.Refresh();
            Step(5);
            // Inactive entries are counted too, because the folded ones are not active yet.
            int all = Menu.Node.All<MainMenuEntry>(inactiveToo: true).Count(static entry => entry.slot is "slot_events" or "slot_left");
            Assert.Equal((3, true, false), (InColumn(), Menu.btn_more_events.Active, Menu.slot_more_events.Active));
            var folded = Folded()[0].Node;
            // While an entry is folded away, Unfolding names the button that leads to it. Once the
            // column is unfolded it gives null, as the entry can be seen itself.
            Assert.Equal(Menu.btn_more_events, Menu.Unfolding(folded));

            Menu.btn_more_events.Get<EventListener>()!.OnClick(new() { Pressed = Menu.btn_more_events });
            Step(5);
            // Six of all entries stay outside the fold, three of them in the column counted above.
            Assert.Equal((all - 6, true, null), (Folded().Count, folded.Active, Menu.Unfolding(folded)));
        }
        finally { MainMenuEntry.AreAllShown = false; }

        static List<MainMenuEntry> Folded() => Menu!.slot_more_events.All<MainMenuEntry>(inactiveToo: true);
        static int InColumn() => Menu!.slot_events.Children.Count(static child => child.Active && child.Get<MainMenuEntry>() is not null);
    }

    /// <summary>
    /// The scheduleId joins logic and value. Sending the same pair again changes that event, while
    /// another value, such as a second store, adds one beside it.
    /// </summary>
    void Schedule(string logic, int status, string param = "", string value = "", int hours = 1, int minLevel = 0) =>
        Push(new RespOprationData
        {
            data = new()
            {
                scheduleId = logic + value, actId = logic, status = status, startTime = Account.Now, endTime = Account.Now + hours * HOUR,
                showEndTime = Account.Now + 9 * HOUR,
                actTpl = new() { logic = logic, paraname1 = param, para1 = value, minLevel = minLevel }
            }
        });

    /// <summary>The other cups tell when the next one is brewing. After the last one nothing follows.</summary>
    [Fact]
    public void The_last_cup_of_tea_has_its_dot_even_if_nothing_else_happens()
    {
        var user = moduleUser;
        var account = user.account!;
        account.level = 12;
        account.onlineGiftId = 0b1110;
        // The time already counted is four seconds short of all cups together. After one second
        // there is no dot yet, and after seven it must be there, with no news sent in between.
        account.onlineGiftTime = user.giftOnlineTpls.Sum(static cup => cup.duration) - 4;
        // This comes after the account's fields are set, so that the count starts from them.
        user.InitOnlineTimeReward(Now);
        Step(60);
        var tea = Menu!.Node.All<GiftOnlineEntry>(inactiveToo: true).Single();
        Assert.Equal((true, false), (tea.IsShown, tea.obj_news.ActiveSelf));
        Step(6 * 60);
        Assert.True(tea.obj_news.ActiveSelf);
    }

    /// <summary>Ends the gift event that is on today, as the calendar has something for every day.</summary>
    void BeginOnAQuietDay()
    {
        moduleUser.account!.level = 10;
        // Without a gift event today there is nothing to end. Otherwise the client's own data is
        // marked as over and sent back through the server, so that the menu hears of it.
        if (moduleActivity.GetActivityGiftSignScheduleData() is not { } running) return;
        running.status = OVER;
        Push(new RespOprationData { data = running });
    }

    /// <summary>
    /// The frames after the push give the client time to receive the news and redraw the menu
    /// before a test looks.
    /// </summary>
    void Push<T>(T news) where T : class
    {
        Account.Push(news);
        Step(5);
    }

    /// <summary>Checks which entries are open, and what they say. The daily tea is left out, and their windows needn't exist yet.</summary>
    static void Expect(string entries) =>
        Assert.Equal(entries, string.Join(' ',
            Menu!.Node.All<MainMenuButton>(inactiveToo: true).Where(static entry => entry.IsOpen && entry is not GiftOnlineEntry)
                .OrderBy(static entry => entry.GetType().Name, StringComparer.Ordinal).ThenBy(static entry => entry.Index)
                .Select(static entry => entry.GetType().Name + (entry.Info == "" ? "" : $"={Rounded(entry.Info)}"))));

    /// <summary>Rounds a time to minutes, as a second more or less has passed by then.</summary>
    static string Rounded(string info) =>
        info.Split(':') is [_, _, _] && TimeSpan.TryParse(info, CultureInfo.InvariantCulture, out var left)
            ? $"{TimeSpan.FromMinutes(Math.Round(left.TotalMinutes)):h\\:mm\\:ss}"
            : info;
}
