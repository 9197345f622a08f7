/*
 * Checks how pep and the urn behave over time, what the menu says when pep runs out, and what
 * items give that are used at once. The tests change the server's record directly, move its clock
 * and step the game so that the client catches up. The item test takes snapshots with Owned and
 * compares their differences with Gain.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Pep comes back while time passes, and items that are used at once give the same however many come together.</summary>
public sealed class StaminaTests() : MenuTest("rich")
{
    /// <summary>
    /// Five hours at the maximum must earn nothing. After the loss of 20 the count starts anew, and
    /// ten intervals bring back one each, from maximum - 20 to maximum - 10.
    /// </summary>
    [Fact]
    public void Who_was_rested_for_hours_has_no_pep_in_reserve()
    {
        var record = Account.Record;
        Account.ChangeStamina(record.maxStamina - record.stamina);
        Server.World.Ahead += TimeSpan.FromHours(5);
        Step(120);
        Account.ChangeStamina(-20);
        Step(120);
        Assert.Equal((record.maxStamina - 20, record.maxStamina - 20), (record.stamina, PlayerDataManager.Instance.GetCurPower()));
        Server.World.Ahead += TimeSpan.FromSeconds(10 * record.staminaRecInterval);
        Step(120);
        Assert.Equal(record.maxStamina - 10, PlayerDataManager.Instance.GetCurPower());
    }

    [Fact]
    public void An_urn_that_was_full_for_hours_has_room_when_it_is_bigger()
    {
        var record = Account.Record;
        Account.ChangeStamina(record.maxStamina - record.stamina);
        // Pep and urn are both full before the hours pass, so that time must not be credited
        // later. The upgrade is asked for until the maximum changes, and the content must still be
        // the old maximum.
        record.staminaPotVal = record.staminaPotMax;
        int held = record.staminaPotMax;
        Later(5 * 3600);
        while (record.staminaPotMax == held) Ask(new ReqStaminaPotLevelup(autoBuy: true));
        Step(120);
        Assert.Equal(held, record.staminaPotVal);
    }

    /// <summary>No window comes between the player and what he is doing.</summary>
    [Fact]
    public void When_the_pep_ends_before_all_orders_are_done_the_menu_says_so_also_after_a_look_into_the_bag()
    {
        CloseWindows();
        var map = MapManager.Instance;
        var near = map.CurPlayerGameobject!.GetLogicPosition();
        var trees = map.GetGameObjectDict().Values
            .Where(static data => data is { type: OBJECT_TYPE.RESOURCE, LeftCost: > 0 } && !data.IsInFog())
            .OrderBy(data => (data.logic_pos - near).sqrMagnitude).Take(2).ToArray();
        // Pep is set to exactly what the nearer tree still costs. The second tree costs something
        // too, so it cannot be finished.
        Account.ChangeStamina(trees[0].LeftCost - Account.Record.stamina);
        Step(5);
        foreach (var tree in trees) map.NoticeActorMine(tree);
        var bag = Open<BagView>();
        Until(() => !trees.Any(map.IsTargetMining), 30);
        bag.Hide();
        Until(static () => Menu is { isShow: true, obj_power_tips.Node.Active: true }, 5);
        Assert.Null(Window<GemChargeView>());
    }

    /// <summary>Tries all items that are used as soon as they are received, except those with random contents.</summary>
    [Fact]
    public void Five_at_once_give_what_five_give_one_by_one()
    {
        foreach (var item in Account.Tables.Rows<TplItem>().Values
            .Where(static item => item is { autoUse: 1, logic: not QMConfig.ITEM_LOGIC_OPENBOX }).ToArray())
        {
            Account.Give(item.id, 1); // some can be had only once
            var before = Owned();
            Account.Give(item.id, 5);
            var between = Owned();
            for (int i = 0; i < 5; i++) Account.Give(item.id, 1);
            // The id stands on both sides only so that a failure names the item.
            Assert.Equal((item.id, Gain(before, between)), (item.id, Gain(between, Owned())));
        }
    }

    /// <summary>
    /// ToDictionary throws on a repeated key, so an id may occur only once among the stacks and
    /// stored buildings together.
    /// </summary>
    Dictionary<string, int> Owned() =>
        Account.Stacks.Select(static stack => (stack.tplId, stack.stack))
            .Concat(Account.StoredBuildings.Select(static stock => (stock.buildingId, stock.amount)))
            .Append(("gold", Account.Finance(QMConfig.PRICE_TYPE_MONEY))).Append(("gems", Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY)))
            .Append(("pep", Account.Record.stamina)).Append(("experience", Account.Record.exp)).ToDictionary();

    /// <summary>
    /// A kind that was missing before counts from zero, and unchanged ones are left out. Gold going
    /// from 10 to 15 with the same pep gives "5 gold". Sorting by key makes two results comparable
    /// as text.
    /// </summary>
    static string Gain(Dictionary<string, int> before, Dictionary<string, int> after) =>
        string.Join(' ', after.Select(now => (now.Key, More: now.Value - before.GetValueOrDefault(now.Key)))
            .Where(static now => now.More != 0).OrderBy(static now => now.Key).Select(static now => $"{now.More} {now.Key}"));
}
