/*
 * Opens popups through their own entry points and checks what they show, which taps they take and
 * how often they call back. Windows load over several frames, so a test asks for one, waits with
 * Open or Opened, and only then touches its parts. Callbacks made by Note write their names to
 * _calls, whose order and length show who was answered and how often. Tap calls a node's listener
 * directly, while ClickAt goes by a place on the screen.
 */
namespace Town.Tests;

/// <summary>Tips, chests, announcements and help that open over everything else.</summary>
public sealed class PopupTests : ClientTest
{
    readonly List<string> _calls = [];

    public PopupTests() : base(sampleWorld: true)
    {
        Start();
        // Layout data comes some frames after the start; it stands here for the client being ready
        // to show windows.
        Until(static () => GUIManager.Instance.GetLayoutData(LayoutType.ClaimRewardsView) is not null);
    }

    /// <summary>Waits until a window and its pictures are there, as xunit would wait for ever for anything that is still awaited at the end
    /// of a test.</summary>
    void Open(LayoutType type)
    {
        Until(() => IsOpen(type), 5);
        Step(20);
    }

    /// <summary>Takes everything out of a chest. The button for it comes after everything has been shown.</summary>
    void TakeAll()
    {
        const float UNPACKS = 3;
        Step((int)(UNPACKS / FrameTime));
        Tap(Window<CommonChestRewardAnimView>()!.btn_claim);
    }

    /// <summary>
    /// Missing layout data counts as closed, so this can be polled before a window has ever been
    /// shown.
    /// </summary>
    static bool IsOpen(LayoutType type) => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is not null;

    static List<Player.StructIDNum> Items(int count) =>
        [.. Enumerable.Range(0, count).Select(static i => new Player.StructIDNum { ItemId = 1401 + i, ItemNum = 2 })];

    static RewardItemData[] Rewards(int count) =>
        [.. Enumerable.Range(0, count).Select(static i => new RewardItemData($"{1401 + i}", QMConfig.MAPITEM_TYPE_ITEM, 2))];

    Action Note(string text) => () => _calls.Add(text);

    /// <summary>
    /// Three places are the most: with five rewards two are shown and the third place is the
    /// unknown one, so the width stays at 460 as for three.
    /// </summary>
    [Theory]
    [InlineData(1, 300, 1, false)]
    [InlineData(3, 460, 3, false)]
    [InlineData(5, 460, 2, true)] // the last place stands for all others
    public void A_reward_tip_is_as_wide_as_its_rewards(int rewards, float width, int shown, bool more)
    {
        CommonRewardTipsView.Show(Rewards(rewards), default, "title");
        Open(LayoutType.CommonRewardTipsView);
        var tip = Window<CommonRewardTipsView>()!;
        Assert.Equal((width, shown, more),
            (tip.width_root.Rect.Width, tip.reward_items.Count(static item => item.Node.Active), tip.unknown_reward.Active));
        // Only a title was given, so the line for the description must be hidden.
        Assert.Equal((true, false), (tip.lbl_title.Node.Active, tip.lbl_desc.Node.Active));
    }

    [Fact]
    public void A_tapped_tip_stays_to_be_read_also_where_its_button_is_filled_again_every_second()
    {
        var cup = new Node("cup", GUIManager.Instance.ugui_cache_root);
        Fill();
        EventListener.Get(cup).onPress!(cup, true);
        Step(5);
        // Binding again while the finger is down replaces nothing that the release needs: the
        // press before it and the release after it still make one tap.
        Fill();
        EventListener.Get(cup).onPress!(cup, false);
        Step(60);
        Assert.True(IsOpen(LayoutType.CommonRewardTipsView));

        void Fill() => moduleView.BindCommonRewardTips(cup, Rewards(1));
    }

    [Fact]
    public void A_tap_on_the_next_thing_tells_of_that_and_one_on_the_same_only_closes_its_tip()
    {
        Node[] things = [Thing("Bread", -300), Thing("Milk", 300)];
        foreach (var thing in things)
        {
            // The second round taps while the tip of the first thing is still open, so one tap has
            // to close the old tip and open the new one.
            ClickAt(Hand.PlaceOf(thing)!.Value, thenWait: 60);
            Assert.Equal(thing.Name, Window<CommonTipsView>()?.lbl_title.Value);
        }
        // Milk was tapped last and its tip is open, so this tap only closes it.
        ClickAt(Hand.PlaceOf(things[1])!.Value, thenWait: 20);
        Assert.False(IsOpen(LayoutType.CommonTipsView));

        static Node Thing(string name, float x)
        {
            var thing = new Node(name, GUIManager.Instance.ugui_cache_root) { Layer = Layers.UI };
            // Without this the pointer would pass through the image, and ClickAt goes by what lies
            // at a place.
            thing.Add<Image>().Hits = true;
            thing.Rect.AnchoredPosition = new(x, 0);
            moduleView.BindCommonTips(thing, name, "");
            return thing;
        }
    }

    [Fact]
    public void Claimed_rewards_fly_when_all_have_been_seen()
    {
        ClaimRewardsView.Show(Items(3), callback: Note("first"));
        Open(LayoutType.ClaimRewardsView);
        // A negative time keeps the window open until the test sets zero below, so it can be seen
        // that the callback doesn't run before that.
        Window<ClaimRewardsView>()!.SetStayTime(-1);
        Step(180);
        Assert.Equal(3, Window<ClaimRewardsView>()!.effect_temp.Count(static cell => cell.Node.Active));
        Assert.Empty(_calls);
        Window<ClaimRewardsView>()!.SetStayTime(0);
        Step(25);
        Assert.Equal(["first"], _calls);
        Until(static () => !IsOpen(LayoutType.ClaimRewardsView), 1);
    }

    /// <summary>On the map, the order board often stands right behind a prize, and is what the player means. In a window it could be a
    /// price to pay.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_prize_takes_the_tap_only_in_front_of_a_window(bool isOverWindow)
    {
        if (isOverWindow) Open<SettingView>();
        ClaimRewardsView.Show(Items(1));
        var prize = Opened<ClaimRewardsView>().effect_temp[0].Node;
        Step(60);
        // The hit node belongs to the prize's window only if the prize takes the tap; otherwise
        // the tap reaches what lies behind it, or nothing.
        Assert.Equal(isOverWindow, PointerEvents.Hit(Hand.PlaceOf(prize)!.Value)?.GetAbove<ClaimRewardsView>() is not null);
    }

    [Fact]
    public void Every_showing_of_claimed_rewards_answers_its_own_caller()
    {
        ClaimRewardsView.Show(Items(2), callback: Note("first"));
        Open(LayoutType.ClaimRewardsView);
        // The first window is still open and this list is empty; even so both callers must be
        // answered, each once and in order.
        ClaimRewardsView.Show([], callback: Note("second"));
        Step(10);
        Assert.Equal(["first", "second"], _calls);
    }

    [Fact]
    public void A_chest_closes_once_whatever_the_server_says()
    {
        bool answer = true;
        // The lambda reads answer anew with each claim: the first throws, the second returns
        // false. After the exception the chest must stay usable, and after the refusal it must
        // close.
        CommonChestRewardAnimView.ShowRewards(Rewards(2), onHide: Note("hide"),
            onClaim: () => answer ? throw new IOException("the line broke") : Task.FromResult(false));
        Open(LayoutType.CommonChestRewardAnimView);
        TakeAll();
        Step(5);
        ExpectError("the line broke");
        answer = false; // it can be tried again
        Step(30);
        TakeAll();
        Until(static () => !IsOpen(LayoutType.CommonChestRewardAnimView), 1);
        // Waits on after the closing, so that a second call of onHide would be caught.
        Step(120);
        Assert.Equal(["hide"], _calls);
    }

    [Fact]
    public void A_chest_closes_when_its_rewards_arrive()
    {
        CommonChestRewardAnimView.ShowRewards(Rewards(3), onHide: Note("hide"));
        Open(LayoutType.CommonChestRewardAnimView);
        TakeAll();
        Until(static () => !IsOpen(LayoutType.CommonChestRewardAnimView), 2);
        Step(120);
        Assert.Equal(["hide"], _calls);
    }

    [Fact]
    public void Announcements_follow_one_another_however_they_are_closed()
    {
        // Both are asked for at once, but only one can be seen; the second has to wait until the
        // first is closed.
        moduleView.ShowBuildingReward("2030003", QMConfig.MAPITEM_TYPE_BUILD, 1);
        moduleView.ShowBuildingReward("1308", QMConfig.MAPITEM_TYPE_ITEM, 3);
        Open(LayoutType.ShowBuildingView);
        string first = Window<ShowBuildingView>()!.lbl_name.Value;
        // This goes past the window's own Hide, and the next announcement has to come all the
        // same.
        GUIManager.Instance.HideLayout(LayoutType.ShowBuildingView, immediately: true); // nobody tapped
        Until(() => IsOpen(LayoutType.ShowBuildingView) && Window<ShowBuildingView>()!.lbl_name.Value != first, 1);
        Assert.Equal("x3", Window<ShowBuildingView>()!.lbl_num.Value);
        Window<ShowBuildingView>()!.Hide();
        Until(static () => !IsOpen(LayoutType.ShowBuildingView), 1);
        // With nothing left waiting, a new announcement must open at once and not queue behind one
        // that is gone.
        moduleView.ShowBuildingReward("1402", QMConfig.MAPITEM_TYPE_ITEM, 1);
        Open(LayoutType.ShowBuildingView);
    }

    [Fact]
    public void Help_turns_its_pages()
    {
        HelpItemView.Show("help.first");
        Open(LayoutType.HelpItemView);
        Step(60);
        var help = Window<HelpItemView>()!;
        Tap(help.btn_left); // there is none before the first
        // Five taps are more than the four pages need. Turning must stop at the last page; going
        // round would end on the second.
        for (int i = 0; i < 5; i++)
        {
            Step(60);
            Tap(help.btn_right);
        }
        Step(60);
        Assert.Equal([false, false, false, true], help.page_item_select.Take(4).Select(static dot => dot.ActiveSelf));
        Assert.Equal(4, help.page_item.Count(static dot => dot.Active));
    }

    /// <summary>
    /// Needs no place on the screen, so it works also for nodes that are covered or still moving.
    /// </summary>
    static void Tap(Node node) => EventListener.Get(node).OnClick(new PointerEvent());
}
