/*
 * Plays rewards through UIItemAnimationManager and checks where they fly, when their callbacks run
 * and whether their nodes are used again. The constructor hangs named buttons into a SampleMenu
 * and sets it as the instance of the main menu, so that flights find their counters; two tests
 * take it out again. Flights advance with the frames, so tests wait with Until or Step before they
 * look at Flying.
 */
namespace Town.Tests;

/// <summary>Rewards that burst out, fly to their counters and land.</summary>
public sealed class FlightTests : ClientTest
{
    static readonly string[] Icon = ["itemicon", "item-bread"];

    readonly Node _bag;

    public FlightTests() : base(sampleWorld: true)
    {
        Start();
        // The layout data must be there before the menu can be set as its instance below.
        Until(static () => GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView) is not null);
        var menu = new Node("menu", Root).Add<SampleMenu>();
        // The length of the name sets the height, so no two buttons share a place: btn_bag lies at
        // 70, spr_gold_icon at 130.
        foreach (string name in (string[])["btn_bag", "btn_shop", "spr_gold_icon", "btn_power", "btn_garden_storage"])
            new Node(name, menu.Node).Rect.AnchoredPosition = new(300, name.Length * 10);
        GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView)!.SetLayoutInstance(menu);
        _bag = menu.Node.Find("btn_bag")!;
    }

    static Node Root => GUIManager.Instance.ugui_cache_root!;

    static UIItemAnimationManager Flights => UIItemAnimationManager.Instance;

    /// <summary>
    /// Pieces stay below the root after landing and are only switched off, so the name alone would
    /// count those that are waiting to be used again.
    /// </summary>
    static List<Node> Flying => [.. Root.Children.Where(static node => node.Name == "UIItemCostAnimEx" && node.Active)];

    static List<ItemCountAnimData> Loaves(int count) =>
        [.. Enumerable.Range(0, count).Select(static _ => new ItemCountAnimData { item_id = 1402, value_anim = 1 })];

    /// <summary>
    /// Angles near the vertical are turned away from it, on the side where they already lie: about
    /// 1.37 becomes 0.85. Straight up, which has no side, turns to the larger angle. An angle of 1
    /// is far enough away and stays.
    /// </summary>
    [Theory]
    [InlineData(MathF.PI / 2, MathF.PI / 2 + MathF.PI / 12)]
    [InlineData(MathF.PI / 2 - 0.2f, MathF.PI / 2 - 0.2f - MathF.PI / 6)]
    [InlineData(3 * MathF.PI / 2 + 0.1f, 3 * MathF.PI / 2 + 0.1f + MathF.PI / 12)]
    [InlineData(1, 1)]
    [InlineData(0, 0)]
    public void Nothing_bursts_straight_up_or_down(float angle, float expected) => Assert.Equal(expected, Scatter.Aside(angle), 1e-4f);

    /// <summary>
    /// For one kind, the id alone can decide: the item kind leads to the gold, the power, the bag
    /// or the shop.
    /// </summary>
    [Theory]
    [InlineData(QMConfig.MAPITEM_TYPE_ITEM, "2", "spr_gold_icon")]
    [InlineData(QMConfig.MAPITEM_TYPE_ITEM, "3", "btn_power")]
    [InlineData(QMConfig.MAPITEM_TYPE_ITEM, "1402", "btn_bag")]
    [InlineData(QMConfig.MAPITEM_TYPE_ITEM, "2030003", "btn_shop")] // a building
    [InlineData(QMConfig.MAPITEM_TYPE_FINANCE, QMConfig.PRICE_TYPE_SUPERMONEY, "spr_gem_icon")]
    [InlineData(QMConfig.MAPITEM_TYPE_SEED, "1", "btn_bag")] // outside the garden
    [InlineData(QMConfig.MAPITEM_TYPE_SPECIAL_ITEM, "1", "btn_special_chset")]
    public void Every_reward_knows_its_counter(int kind, string id, string button) =>
        Assert.Equal(button, UIItemAnimationManager.CounterOf(kind, id));

    [Fact]
    public void A_burst_flies_in_turn_lands_on_the_bag_and_goes_home()
    {
        bool hasEnded = false;
        Flights.PlayBounceItemAnim(Loaves(3), default, () => hasEnded = true);
        Until(static () => Flying.Count == 1);
        // One piece is seen before all three are, which holds only if they start one after
        // another.
        Until(static () => Flying.Count == 3);
        Until(() => hasEnded, 2.5f);
        // The bag swells when something lands, and ten frames after the last piece has gone it
        // must have its exact size again.
        Until(() => _bag.LocalScale.X > 1.05f);
        Until(static () => Flying.Count == 0);
        Step(10);
        Assert.Equal(Vector3.One, _bag.LocalScale);
    }

    [Fact]
    public void A_piece_comes_back_as_new()
    {
        Flights.PlayBounceItemAnim([new() { item_id = 1504, value_anim = 1 }], default); // tea, which says how much pep it gives
        Until(static () => Flying.Count == 1);
        var piece = Flying[0];
        var stamina = piece.Find("pep")!;
        Assert.True(stamina.Active);
        Until(static () => Flying.Count == 0);
        Flights.PlayItemCostAnim("itemicon", "item-bread", default); // it ends small and half transparent
        // No frame passes between the call and this check, so the piece has to be taken and
        // switched on within the call itself.
        Assert.Equal([piece], Flying);
        Assert.False(stamina.Active);
        Until(static () => Flying.Count == 0);
        Flights.CustomDropItemAniFunc(default, default, default, _bag, Icon, 60, 60, isDrop: false, useGlow: false, needWait: false);
        Assert.Equal([piece], Flying);
        // The flight before left its scale and transparency on this node; both must be reset, or
        // the next reward would start small and pale.
        Assert.Equal((Vector3.One, 1), (piece.LocalScale, piece.FindDeep("RawImage")!.Get<Image>()!.Color.A));
    }

    [Fact]
    public void What_bursts_out_of_a_wheel_can_land_at_once()
    {
        int landed = 0;
        // The null entry is skipped: four entries give three pieces.
        Flights.PlayCustomBounceItemAnim([Icon, null, Icon, Icon], Root.Position, [_bag], 40, 80, onPerComplete: () => landed++);
        Until(static () => Flying.Count == 3);
        Flights.ClearCustomDropQueue();
        Assert.Equal((3, 0), (landed, Flying.Count));
        // Clearing again, or letting time pass, must not land the same pieces twice.
        Flights.ClearCustomDropQueue();
        Step(200);
        Assert.Equal(3, landed);
    }

    [Fact]
    public void Without_a_main_menu_nothing_flies_but_the_game_goes_on()
    {
        GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView)!.SetLayoutInstance(null);
        int ends = 0;
        // The end is still reported, once for the whole burst and not per loaf, so a caller that
        // waits for it isn't stuck.
        Flights.PlayBounceItemAnim(Loaves(2), default, () => ends++);
        Flights.PlayClaimItemAnim(new BagItemData(1402), default, static () => Assert.Fail("nothing flies"));
        Step(200);
        Assert.Equal((0, 1), (Flying.Count, ends));
    }

    [Fact]
    public void What_is_won_while_the_menu_comes_back_flies_when_it_is_there()
    {
        GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView)!.SetLayoutInstance(null);
        GUIManager.Instance.ShowLayout(LayoutType.MainMenuView);
        Flights.PlayBounceItemAnim(Loaves(2), default);
        // Nothing may fly yet, as the menu has only been asked for; the burst is kept until the
        // menu is there.
        Assert.Empty(Flying);
        Until(static () => Flying.Count == 2, 3);
    }

    [Fact]
    public void A_countdown_falls_in_and_shrinks_away()
    {
        Flights.PlayCountDownAnim("3", 0, 1);
        Node? number = null;
        // The condition also stores the node it finds, so number is set once Until returns.
        Until(() => (number = Root.Find("UICountDownAnim")?.GetBelow<Text>()?.Node) is not null);
        Assert.Equal(10, number!.LocalScale.X, 0.01f);
        Step(17);
        Assert.Equal(1.1f, number.LocalScale.X, 0.1f);
        Step(60);
        Assert.False(number.Active);
    }
}

/// <summary>
/// An empty window that carries whatever buttons a test hangs below it; GoldTests uses it, too.
/// </summary>
public sealed class SampleMenu : LayoutBase;
