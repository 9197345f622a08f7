/*
 * Checks that one queued change of gold is shown in steps as its pieces land. The test sets a
 * SampleMenu with a gold icon as the main menu, queues the change in
 * ModuleUser.money_change_queue, plays the burst, and collects in shown what the queue holds at
 * each PLAYER_MONEY_CHANGE.
 */
namespace Town.Tests;

/// <summary>Gold that the player wins, until it reaches its counter.</summary>
public sealed class GoldTests() : GameTest(sampleWorld: true)
{
    [Fact]
    public void Won_gold_counts_as_it_lands()
    {
        Start();
        Enter();
        var root = GUIManager.Instance.ugui_cache_root!;
        var menu = new Node("menu", root).Add<SampleMenu>();
        _ = new Node("spr_gold_icon", menu.Node).Rect;
        GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView)!.SetLayoutInstance(menu);
        int owned = moduleUser.GetFinance(QMConfig.PRICE_TYPE_MONEY);
        var shown = new List<(int, int)>();
        EventManager.Instance.RegisterEvent(EventConfig.PLAYER_MONEY_CHANGE, _ =>
        {
            while (ModuleUser.money_change_queue.TryDequeue(out var change)) shown.Add((change.old_money, change.new_money));
        });
        ModuleUser.money_change_queue.Clear();
        // A single change of nine is queued before the burst; three pieces worth three each must
        // split it into three steps that join.
        ModuleUser.money_change_queue.Enqueue(new() { old_money = owned - 9, new_money = owned });
        UIItemAnimationManager.Instance.PlayBounceItemAnim([.. Enumerable.Repeat(new ItemCountAnimData { item_id = 2, value_anim = 3 }, 3)],
            default);
        Step(240);
        Assert.Equal([(owned - 9, owned - 6), (owned - 6, owned - 3), (owned - 3, owned)], shown);
    }
}
