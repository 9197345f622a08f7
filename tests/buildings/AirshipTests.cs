/*
 * Plays the balloon's visit on map 101 of "lashwood": the story that leads to it, its fireworks,
 * its offer of another one and its leaving. Most tests call Airship, which clears the menu and
 * waits for a balloon that can be used, and then let a firework fall with GotoBomb or open
 * AirshipBombView. What they check is chiefly whether the balloon is still on the map, whether
 * isBombing has ended, and which windows or hints the player sees meanwhile.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The balloon's first visit.</summary>
public sealed class AirshipTests() : MenuTest("lashwood", map: 101)
{
    static StoryDataManager Stories => StoryDataManager.Instance;

    [Fact]
    public void The_first_tap_to_which_the_story_of_the_balloon_leads_opens_its_offer()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Stories.IsCurrentStoryPlaying(), 60);
        Stories.TriggerStoryById($"{ModuleStory.STORY_ID_GUIDE_AIRSHIP_BOMB}");
        // Taps through the story.
        for (int i = 0; i < 200 && GuideArrow.Target is not BuildAirShipBomb; i++) ClickAt(new(Screen.Width / 2f, Screen.Height / 2f), 20);
        Until(static () => GuideArrow.Target is BuildAirShipBomb { can_edit: true }, 60);
        Step(60);
        ClickAt(Hand.PlaceOf(GuideArrow.Target!), 20);
        Opened<AirshipBombView>();
        // Two more seconds show that the story doesn't close the offer again or send the balloon
        // away.
        Step(120);
        Assert.True(Window<AirshipBombView>() is { isShow: true } && MapManager.Instance.GetAirShipBomb() is { can_edit: true });
    }

    [Fact]
    public void The_last_firework_of_the_balloon_is_seen_to_its_end_before_the_goodbye()
    {
        var airship = Airship();
        // Counts down to 0, the last firework: with three drops left is 2, 1, 0. That one falls at
        // the balloon's own place and needs no target on the map.
        for (int left = BuildAirShipBomb.Drops.Length - 1; left >= 0; left--)
        {
            airship.GotoBomb(left == 0 ? airship.GetLogicPosition() : MapManager.Instance.GetAirshipBombPosition(),
                is_last: left == 0, is_ad: false);
            // The tests that call GotoBomb themselves also have to count the firework, as the next
            // offer goes by this number.
            PlayerDataManager.Instance.CurrentAirshipBombTimes++;
            var offer = Opened<AirshipBombView>(30);
            Step(30);
            Assert.Equal(left == 0, offer.btn_flyaway.ActiveSelf);
            offer.Hide();
            Step(30);
        }
        // Hiding the last offer, the one with the fly-away button, sends the balloon off.
        Assert.Null(MapManager.Instance.GetAirShipBomb());
    }

    /// <summary>Its place on the ground counts, not its height on the screen.</summary>
    [Fact]
    public void A_firework_that_falls_in_front_of_the_balloon_flies_in_front_of_the_trees()
    {
        var airship = Airship();
        // A point just below the balloon, which on the ground lies in front of it.
        var aim = MapManager.World2LogicPos(airship.Node.Position - new Vector3(0, 1, 0));
        airship.GotoBomb(aim, is_last: false, is_ad: false);
        var rocket = MapManager.Instance.MapRoot!;
        // The firework isn't there at once. MapRoot above only gives the variable a value; here it
        // becomes the firework, or null while there is none.
        Until(() => (rocket = MapManager.Instance.MapRoot!.Children.FirstOrDefault(static node => node.Name == "firework")!) is not null);
        for (int i = 0; i < 120; i++)
        {
            Step();
            // Checked in each frame, as the order could change while the firework flies.
            Assert.True(rocket.All<SpriteRenderer>()[0].Order > airship.render_order, $"after {i} frames it flies behind the balloon");
        }
    }

    [Fact]
    public void The_balloon_flies_on_when_there_is_nothing_to_hit_whichever_way_the_player_closes_that()
    {
        // So far outside the map there is nothing to hit, and the player is asked about it in a
        // ConfirmView.
        Airship().GotoBomb(new(-500, -500), is_last: false, is_ad: false);
        Tap(Opened<ConfirmView>().btn_close);
        Until(static () => MapManager.Instance.GetAirShipBomb() is null, 20);
    }

    [Fact]
    public void The_balloon_flies_on_when_a_story_closes_its_offer()
    {
        Airship();
        PlayerDataManager.Instance.CurrentAirshipBombTimes = 1;
        AirshipBombView.Show(is_fly_away: false);
        Opened<AirshipBombView>();
        Assert.True(Stories.TriggerStoryById(moduleTpl.stories.First(static story => story.mapId == "").id));
        Until(static () => MapManager.Instance.GetAirShipBomb() is null, 20);
    }

    [Fact]
    public void A_firework_that_falls_when_a_story_begins_goes_off()
    {
        var airship = Airship();
        AirshipBombView.Show(is_fly_away: false);
        var offer = Opened<AirshipBombView>();
        Step(60);
        airship.GotoBomb(MapManager.Instance.GetAirshipBombPosition(), is_last: false, is_ad: false);
        PlayerDataManager.Instance.CurrentAirshipBombTimes++;
        offer.Hide();
        Assert.True(Stories.TriggerStoryById(moduleTpl.stories.First(static story => story.mapId == "").id));
        // The story may close the offer but not cut the firework short; it has to end by itself
        // and be counted on the Account.
        Assert.True(MapManager.Instance.isBombing);
        Until(static () => !MapManager.Instance.isBombing, 20);
        Assert.Equal(1, Account.Figures.bomb);
    }

    [Fact]
    public void The_back_key_declines_another_firework_and_then_waves_the_balloon_off()
    {
        Airship();
        PlayerDataManager.Instance.CurrentAirshipBombTimes = 1;
        AirshipBombView.Show(is_fly_away: false);
        var offer = Opened<AirshipBombView>();
        Step(60);
        Input.FeedEscape();
        Step(30);
        // The first press leaves the window open and turns it into the goodbye; the second closes
        // that.
        Assert.True(offer.btn_flyaway.ActiveSelf);
        Input.FeedEscape();
        Until(static () => MapManager.Instance.GetAirShipBomb() is null, 20);
    }

    [Fact]
    public void The_finger_at_the_maps_waits_while_the_balloonist_offers_another_firework()
    {
        CloseWindows();
        moduleTask.SetHasNeedFingerAni(true); // the first one has brought the wood for something at home
        // Posted once. After the offer is hidden the finger has to come back without being called
        // again.
        EventManager.Instance.PostEvent(EventConfig.UPDATE_MAINMENUVIEW_BTNMAP_ANI);
        Until(static () => IsPointing);
        AirshipBombView.Show(is_fly_away: true);
        var offer = Opened<AirshipBombView>();
        Step();
        Assert.False(IsPointing);
        offer.Hide();
        Until(static () => IsPointing);
    }

    static bool IsPointing => Windows.HUDController!.GuildPanel.All<UIFingerAnim>().Count > 0;

    [Fact]
    public void Who_travels_on_while_a_firework_falls_can_open_the_maps_there()
    {
        Airship().GotoBomb(MapManager.Instance.GetAirshipBombPosition(), is_last: false, is_ad: false);
        Step(60);
        Assert.True(MapManager.Instance.isBombing);
        // The map is left with isBombing still set, which must not keep the maps shut on the next
        // one.
        LoadMap(1);
        Windows.ShowMainMenu();
        Until(static () => Menu is { isShow: true, is_open_animate: false });
        Tap(Menu!.btn_map);
        Opened<ChapterView>();
    }

    [Fact]
    public void What_the_balloon_hovers_over_is_there_when_the_player_comes_back()
    {
        var map = PlayerMap.Of(Account, "101");
        // Takes a resource from the map's file that the player has never changed, as the balloon
        // is then put on that very cell.
        var (log, thing) = map.File.Objects.First(one => one.Value.type == OBJECT_TYPE.RESOURCE
            && map.Changed.All(item => item.itemId != one.Key));
        map.Change(map.New(Account.Settings.AirshipResourceId, map.IndexOf(thing.logic_pos)));
        // Entering the map again sorts out what stands there, and the thing beneath the balloon
        // must not get lost in that.
        Account.Ask(new ReqEnterMap("101"));
        Assert.NotNull(map.Find(log));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_asks_for_the_maps_while_a_firework_falls_reads_that_it_comes_first(bool isAtTheirButton)
    {
        // Unlike the player who travels on, this one stays on the map while the firework falls, so
        // both ways to the maps must answer with the hint.
        Airship().GotoBomb(MapManager.Instance.GetAirshipBombPosition(), is_last: false, is_ad: false);
        Step(60);
        Windows.ShowMainMenu();
        Until(static () => Menu is { isShow: true, is_open_animate: false });
        if (isAtTheirButton) Tap(Menu!.btn_map);
        else TaskDataManager.Instance.GotoMapID(1); // a task or a portal leads there
        Until(static () => Windows.HUDController!.FrontPanel.All<hud_tips_info>()
            .Any(static said => said.lblTips.Value == UtilsFunc.I18n("ui.guildmine.bomb.wait")), 1);
    }

    /// <summary>
    /// The balloon comes by itself, but a story may hold it up, so this waits up to 60 seconds
    /// until none plays and the balloon can be edited and is drawn.
    /// </summary>
    BuildAirShipBomb Airship()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Stories.IsCurrentStoryPlaying()
            && MapManager.Instance.GetAirShipBomb() is { can_edit: true, logic_renderer: not null }, 60);
        return MapManager.Instance.GetAirShipBomb()!;
    }
}
