/*
 * Plays rifts from opening a key to closing the map, and compares the client's view in moduleRift
 * with the server's record in Truth. The account "rift" starts with no rift open, "yawning" starts
 * inside one, so each test enters the one it needs. A round goes through OpenMapByKey,
 * BuildWayHome and CloseMap in this order, since a map without its exit can't be closed. Then the
 * pause has to pass and a due chest has to be claimed before the next key works. Further tests
 * cover the drawn map file, the stories of events, exclusive items, hurrying and the event book.
 */
using Town.Server;
using Status = Town.ModuleRift.RiftMapStatus;

namespace Town.Tests;

/// <summary>Rifts, from the key to the way home and the chest at the end of the chain.</summary>
public sealed class RiftTests : GameTest
{
    /// <summary>
    /// The pause after closing a rift, in the seconds that Later takes. Tests wait one more, so as
    /// to be past its end.
    /// </summary>
    const int COOL = 1800;

    public RiftTests() : base(sampleWorld: true) => Start();

    /// <summary>
    /// What the server holds, which a test may change directly; moduleRift shows what the client
    /// has heard of it.
    /// </summary>
    Rift Truth => Rifts.Of(Account);

    /// <summary>Does something on the server, as if the player had done it.</summary>
    void There(Action happens)
    {
        happens();
        Step(10);
    }

    /// <summary>
    /// Reports the first building with the exit logic as finished on the open map. That rewards the
    /// station and allows CloseMap, so a rift has to be open when this is called.
    /// </summary>
    void BuildWayHome() => There(() =>
    {
        string exit = Account.Tables.Sorted<TplMapBuilding>().First(static row => row.logic == QMConfig.LOGIC_TYPE_RIFT_EXIT).id;
        Account.Did(Deeds.BuildingFinish, Truth.rift.mapId, exit);
    });

    /// <summary>The types of things in the open yawn.</summary>
    IEnumerable<string> WhatLiesAbout() =>
        DrawnMaps.Lay(Account, Server.World.Maps.Find(moduleRift.mapId)!, moduleRift.mapId).Layout.obj_json_data
            .Select(thing => $"{Account.Tables.Row<TplMapResource>(thing.resource_id)?.type}");

    /// <summary>
    /// The client's status of all stations in order, asked anew on each use.
    /// </summary>
    static Status[] Way => [.. Enumerable.Range(0, RiftRules.STATIONS).Select(static index => moduleRift.GetRiftMapInfo(index).status)];

    [Fact]
    public void A_chain_leads_from_the_first_bottle_to_the_last_chest()
    {
        Enter("rift");
        int chain = moduleRift.finishChapterNum;
        for (int station = 0; station < RiftRules.STATIONS; station++)
        {
            // At station 2 the way must read Finished, Finished, ToOpen and then only Locked.
            Assert.Equal([.. Enumerable.Repeat(Status.Finished, station), Status.ToOpen,
                .. Enumerable.Repeat(Status.Locked, RiftRules.STATIONS - station - 1)], Way);
            There(() =>
            {
                Account.Give(QMConfig.ITEM_MONEY, 100000);
                // Ends the wait of all bottles, so that refusals further down can't come from a
                // bottle that is still being filled.
                Truth.keys.ForEach(static bottle => bottle.refreshTime = 0);
            });
            var bottle = moduleTpl.GetRiftKeyTpl(moduleRift.GetRiftKeys()[0].tplId)!;
            Assert.True(Wait(moduleRift.OpenMapByKey(0)));
            Assert.Equal((bottle.mapList[0], Status.Running), (moduleRift.mapId, Way[station]));
            // Whatever types the bottle promises must lie in the map; other types may be there as
            // well.
            Assert.Empty(bottle.resTypeList.Except(WhatLiesAbout()));
            BuildWayHome();
            Assert.Equal((true, Status.Finished), (moduleRift.IsRewarded(), Way[station]));
            Assert.True(Wait(moduleRift.CloseMap()));
            Assert.Equal(("", Status.Finished), (moduleRift.mapId, Way[station]));

            // The Hill has to rest his jaw first, and no yawn opens while a chest waits to be claimed.
            Assert.False(Wait(moduleRift.OpenMapByKey(1)));
            Later(COOL + 1);
            // Takes the number of finished maps, which is one more than the station's index.
            // Stations without a chest go straight on to the next round.
            if (moduleRift.baseTpl.DueStation(station + 1, moduleRift.rewardIdx) is not { } chest) continue;
            // The pause is over by now, so only the waiting chest can still hold back the next
            // station.
            Assert.DoesNotContain(Status.ToOpen, Way);
            Assert.False(Wait(moduleRift.OpenMapByKey(1)));
            // Asking for a chest other than the due one gives null and must not use up the right
            // one.
            Assert.Null(Wait(moduleRift.GetRiftChapterReward(chest + 1)));
            Assert.NotNull(Wait(moduleRift.GetRiftChapterReward(chest)));
            Later(1);
        }
        // The last chest closes the chain: the chapter counts up, the finished maps go back to 0
        // and -1 says that no chest of the new chain is taken.
        Assert.Equal((chain + 1, 0, -1), (moduleRift.finishChapterNum, moduleRift.GetFinishedMapCount(), moduleRift.rewardIdx));
        Assert.Equal(Status.ToOpen, Way[0]);
    }

    /// <summary>Otherwise players could fell a tree that stands elsewhere on the server, or doesn't exist there.</summary>
    [Fact]
    public void Client_and_server_draw_the_same_yawn()
    {
        Enter("rift");
        Assert.True(Wait(moduleRift.OpenMapByKey(0)));
        string file = moduleRift.GetMapFilePath();
        var drawn = Read(file);
        var laid = Server.World.Maps.Find(moduleRift.mapId)!;
        // The server's own drawing, as a table from the id of a thing to its resource, to compare
        // with the file that the client wrote.
        var here = DrawnMaps.Lay(Account, laid, moduleRift.mapId).Layout.obj_json_data
            .ToDictionary(static one => one.id, static one => one.resource_id);
        Assert.Equal(here, drawn);
        // At least one thing must differ from the map as it was laid out. Otherwise both sides
        // could agree simply because neither had drawn anything.
        Assert.Contains(laid.Layout.obj_json_data, one => drawn[one.id] != one.resource_id);
        Assert.All(Account.Tables.Sorted<TplRiftKey>().SelectMany(static key => key.resTypeList).Distinct()
                .SelectMany(type => Account.Tables.ResourcesOf(type.ToInt(), 2, 2) ?? []),
            // What costs hush couldn't be cleared by players who haven't dreamt yet.
            kind => Assert.Equal(0, Account.Need<TplMapResource>(kind).costType));

        // News that change nothing about the yawn leave its file alone. A lost file is drawn again.
        File.WriteAllText(file, "as it was");
        // The same data is pushed again, and the marker text shows whether the client has written
        // the file anew.
        There(() => Account.Push(new RespUpdateMapRiftData { data = Truth.rift }));
        Assert.Equal("as it was", File.ReadAllText(file));
        File.Delete(file);
        Assert.Equal(drawn, Read(moduleRift.GetMapFilePath()));

        // Order in the file doesn't matter, but an id that appears twice throws.
        static Dictionary<int, int> Read(string path) =>
            Json.Read<MapSaveData>(File.ReadAllText(path))!.obj_json_data.ToDictionary(static one => one.id, static one => one.resource_id);
    }

    /// <summary>Players who have cleared everything else still find work in the yawn.</summary>
    [Fact]
    public void A_job_for_things_of_any_kind_finds_them_in_the_open_yawn()
    {
        Enter("rift");
        // For jobs with this goLogic the itemNums hold kinds of things to look for, not amounts.
        int[] kinds = [.. moduleTpl.Sorted<TplMarathonOrder>()
            .Where(static job => job.goLogic.Contains(QMConfig.GO_LOGIC_RESOURCE_BY_ORDERTYPE)).SelectMany(static job => job.itemNums)];
        Assert.NotEmpty(kinds);
        Assert.All(kinds, static kind => Assert.False(moduleRift.FindResByOrderType(kind, null))); // none is open
        Assert.True(Wait(moduleRift.OpenMapByKey(0)));
        // The ids of all things in the map, used below to pretend that everything has been
        // cleared.
        string[] all =
            [.. Json.Read<MapSaveData>(File.ReadAllText(moduleRift.GetMapFilePath()))!.obj_json_data.Select(static one => $"{one.id}")];
        // With nothing deleted a thing of the kind must be found, with everything deleted none, so
        // cleared things don't count as work.
        Assert.All(kinds, kind =>
            Assert.Equal((true, false),
                (moduleRift.FindResByOrderType(kind, new()), moduleRift.FindResByOrderType(kind, new() { mapDelete = all }))));
    }

    [Fact]
    public void What_only_yawns_know_turns_into_something_that_lasts()
    {
        Enter("yawning");
        string inside = moduleRift.mapId;
        Assert.False(Wait(moduleRift.CloseMap())); // there is no way home yet
        Assert.Equal((inside, false), (moduleRift.mapId, moduleRift.HasExclusiveRewards()));
        BuildWayHome();
        // The exclusive items that the player owns, noted before closing because it takes them all
        // away.
        var rows = Account.Tables.Sorted<TplRiftExclusiveItem>().Where(row => Account.Count(row.itemId) > 0).ToArray();
        Assert.NotEmpty(rows);
        Assert.True(Wait(moduleRift.CloseMap()));
        Assert.All(rows, row => Assert.Equal(0, Account.Count(row.itemId)));
        Assert.True(moduleRift.HasExclusiveRewards());
        Assert.True(moduleRift.GetExclusiveShowData(out var from, out var counts));
        // Each kind of item that was owned must appear once among the sources, and what it turned
        // into must be more than nothing.
        Assert.Equal(rows.Length, from.Values.Sum(static items => items.Count));
        Assert.All(counts.Values, static count => Assert.True(count > 0));
        // Fetching ends the display; the exchange itself was done when the map closed.
        moduleRift.GetExclusiveRewards();
        Assert.False(moduleRift.HasExclusiveRewards());
        Assert.Equal(QMConfig.MAP_STATUS_LOCKED, moduleMap.GetMapInfo(inside)!.status);
    }

    [Fact]
    public void Events_that_come_out_of_the_fog_during_a_story_are_told_after_it()
    {
        Enter("yawning");
        LoadMap(moduleRift.mapId.ToInt());
        List<string> told = [];
        // Notes the id of a story each time one starts, which gives both the order and any
        // repetition.
        moduleStory.RegistListener(ModuleStory.EVENT_STORY_START, (_, param) => told.Add($"{param[0]}"));
        var events = Truth.rift.eventList;
        int[] things = [.. events.Select(static happens => happens.itemIds[0].ToInt())];
        // With a single event there would be no order to check.
        Assert.True(things.Length >= 2);
        var here = MapManager.Instance.CurPlayerGameobject!.m_data.logic_pos;
        // Nearest to the player first; squared distances sort the same way as real ones.
        string[] expected = [.. things.OrderBy(id => (MapManager.Instance.GetGameObjectData(id)!.logic_pos - here).sqrMagnitude)
            .Select(static id => moduleRift.GetEventId(id)!)];

        moduleRift.TriggerStory([.. things, 1]); // nothing here has the number 1
        // The nearest thing becomes the target at once, whatever its place in the list that was
        // handed over.
        Assert.Equal(moduleRift.eventTargetId, $"{things.Single(id => moduleRift.GetEventId(id) == expected[0])}");
        // The same things are reported again while the first story may still be running, which
        // must not queue them twice.
        moduleRift.TriggerStory([.. things]);
        // Touches the current story every four frames until all are told and none is playing. The
        // bound of 3600 rounds keeps a stuck story from hanging the test.
        for (int i = 0; i < 3600 && (told.Count < events.Length || StoryDataManager.Instance.IsCurrentStoryPlaying()); i++)
        {
            StoryDataManager.Instance.GetCurrentStory()?.Touch();
            Step(4);
        }
        Assert.Equal(moduleTpl.GetRiftEventTpl(expected[0])!.storyId, told[0]);
        Assert.Equal(events.Length, told.Distinct().Count());
        // Events that have been told stay silent, so the number of starts must not grow any more.
        moduleRift.TriggerStory([.. things]);
        Step(30);
        Assert.Equal(events.Length, told.Count);
    }

    [Fact]
    public void A_story_that_had_to_wait_is_told_at_its_own_thing()
    {
        Enter("yawning");
        LoadMap(moduleRift.mapId.ToInt());
        string[] things = [.. Truth.rift.eventList.Select(static happens => happens.itemIds[0])];
        string? at = null;
        // Keeps only the target of the first story, since the second one would overwrite it.
        moduleStory.RegistListener(ModuleStory.EVENT_STORY_START, (_, _) => at ??= moduleRift.eventTargetId);
        // An open layout holds stories back, so the first event has to wait while the second one
        // arrives.
        GUIManager.Instance.ShowLayout(LayoutType.TaskView);
        Step(30);
        moduleRift.TriggerStory([things[0].ToInt()]);
        Assert.Null(at);
        moduleRift.TriggerStory([things[1].ToInt()]); // comes out of the fog meanwhile
        GUIManager.Instance.HideLayout(LayoutType.TaskView);
        Until(() => at is not null, 10);
        // The later event must not have replaced the target of the one that was waiting.
        Assert.Equal(things[0], at);
    }

    /// <summary>Otherwise the next yawn on the same map would keep silent.</summary>
    [Fact]
    public void Stories_are_forgotten_with_their_yawn_though_the_answer_got_lost()
    {
        Enter("yawning");
        string key = $"RiftStoryStatus_{moduleUser.userId}", story = moduleTpl.GetRiftEventTpl(Truth.rift.eventList[0].eventId)!.storyId;
        moduleRift.SetStoryStatus(story, 1);
        // The map is saved along with the story, under a key of the player's own.
        Assert.Equal($"{moduleRift.mapId}|{story}", Preferences.GetText(key));
        BuildWayHome();
        // CloseMap reports failure because of this fault, and still both the open map and the
        // saved stories have to be gone.
        Server.Faults.Next("closeMapRift", Fault.Deny(ErrorCodes.SERVER));
        Assert.False(Wait(moduleRift.CloseMap()));
        Assert.Equal(("", ""), (moduleRift.mapId, Preferences.GetText(key)));
    }

    [Fact]
    public void A_gem_and_a_bottle_are_paid_for_once()
    {
        Enter("rift");
        Assert.True(Wait(moduleRift.DeleteKey(0)));
        // While the bottle is being filled it can be neither thrown away nor opened.
        Assert.False(Wait(moduleRift.DeleteKey(0))); // it is being filled again already
        Assert.False(Wait(moduleRift.OpenMapByKey(0)));
        int wait = moduleRift.GetRiftKeys()[0].refreshTime - Now, gems = Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY);
        // Both calls succeed, but the second finds no wait left and must cost nothing.
        for (int tap = 0; tap < 2; tap++) Assert.True(Wait(moduleRift.SpeedupKey(0)));
        // The price falls while time passes between reading the wait and paying, so a difference
        // of one gem is allowed.
        Assert.Equal(RiftRules.HurryPrice(wait, ModuleRift.KeySpeedupCost), gems - Account.Finance(QMConfig.PRICE_TYPE_SUPERMONEY), 1d);
    }

    /// <summary>Otherwise the leaf would come to rest among the pages of another tab.</summary>
    [Fact]
    public void No_tap_reaches_the_tabs_of_the_dream_book_while_a_leaf_turns()
    {
        Enter("yawning");
        RiftEventView.Show(QMConfig.RIFT_EVENT_MAPTYPE);
        var book = Opened<RiftEventView>();
        book.InitEventData(moduleTpl.GetRiftEventTypeIdsByType(QMConfig.RIFT_EVENT_MAPTYPE)[0]);
        book.DoFlipAnim(is_next: true);
        Step(5);
        // Five frames into the turn, the mask has to catch a touch at the place of the tab.
        Assert.Equal(book.flip_mask, PointerEvents.Hit(Hand.PlaceOf(book.toggle_chain.obj)!.Value));
        Step(40);
        // The turn is over by now, so the tab must be reachable again.
        MustBeInFront(book.toggle_chain.obj);
    }
}
