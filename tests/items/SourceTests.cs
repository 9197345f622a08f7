/*
 * Checks that collectable items have a source and that draws from one drop list do not repeat too
 * early. The first test gathers the rewards of tasks and wishes, adds what chests and home events
 * can drop by following their lists with Open, and compares that set with the places waiting. The
 * second draws from the account and looks at what was collected.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Everything that has a place on a shelf, in a set or in the lamplighter's log can be found somewhere.</summary>
public sealed class SourceTests : GameTest
{
    public SourceTests() : base(sampleWorld: true) => Start();

    [Fact]
    public void Whatever_has_a_place_waiting_for_it_lies_somewhere()
    {
        Login();
        var tables = Account.Tables;
        // OfType leaves out the ids for which no map was found.
        var maps = tables.Sorted<TplMap>().Select(map => Server.World.Maps.Find(map.id)).OfType<MapFile>();
        string[] chests = [.. maps.SelectMany(static map => map.Layout.obj_json_data).Where(static one => one.type == OBJECT_TYPE.CHEST)
            .Select(static one => $"{one.resource_id}"), .. tables.Sorted<TplHomeEvent>().Select(static happens => happens.resourceId)];
        HashSet<string> found = [.. tables.Sorted<TplTaskMain>().SelectMany(static task => task.rewardIds),
            .. tables.Sorted<TplNPCTask>().SelectMany(static wish => wish.rewardIds)];
        foreach (string list in chests.Select(tables.Row<TplMapChest>).OfType<TplMapChest>()
                .Select(static chest => chest.dropListId).Distinct())
            Open(list);

        // Except keeps the items without a source, so a failure lists just those.
        Assert.Empty(tables.Sorted<TplDiary>().Where(static page => page.logic == QMConfig.DIARY_UNLOCK_LOGIC_RECEIVEITEM)
            .Select(static page => page.param).Except(found));
        Assert.Empty(tables.Sorted<TplSpecialCollection>().SelectMany(static shelf => shelf.castItemIds).Except(found));
        Assert.Empty(tables.Sorted<TplCollection>().SelectMany(static set => set.castItemIds).Except(found));

        void Open(string list)
        {
            // Add returns false for an item already found, so a box is followed once at most, and
            // boxes that contain each other cannot recurse forever.
            foreach (var row in tables.Sorted<TplDropList>().Where(row => row.dropListId == list && found.Add(row.itemId)))
                if (tables.Row<TplItem>(row.itemId) is { logic: QMConfig.ITEM_LOGIC_OPENBOX } box) Open(box.dropListId);
        }
    }

    [Fact]
    public void Small_wonders_come_twice_only_when_all_have_come_once()
    {
        Login();
        var shelves = Account.Tables.Sorted<TplSpecialCollection>();
        int places = shelves.Sum(static shelf => shelf.castItemIds.Length);
        // There are as many draws as wonders. If each has been collected once at the end, none can
        // have come twice before all had come.
        for (int i = 0; i < places; i++)
            Assert.NotEqual("1860", Assert.Single(Account.Drop("51702", "").ExceptBy(["1702", "2"], static drop => drop.itemId)).itemId);
        Assert.All(shelves.SelectMany(static shelf => shelf.castItemIds), wonder => Assert.Equal(1, Account.Collected(wonder)));
    }
}
