using Town.Server;

namespace Town.Tests;

/// <summary>Maps that are open for a while only: nobody is sent to the title because of them,
/// and nothing is won on them afterwards.</summary>
public sealed class ClosedMapTests : GameTest
{
    const string ATTIC = "201", HICCUP_HOLLOW = "302", SIGNPOST = "2450014";

    public ClosedMapTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
    }

    [Fact]
    public void Whoever_left_the_game_on_a_map_that_has_closed_begins_at_home()
    {
        Enter("attic");
        LoadMap(ATTIC.ToInt());
        var heap = MapManager.Instance.GetGameObjectDict().Values
            .First(static data => data.type == OBJECT_TYPE.RESOURCE && !data.IsInFog());
        Net.Disconnect();
        Server.World.Ahead += TimeSpan.FromDays(1);
        Enter("attic");
        Assert.Equal("1", ZOZire.moduleUser.GetMapId());
        Assert.Null(Wait(Net.SendAsync(new { op = "mine", mapId = ATTIC, itemId = $"{heap.id}" })));
    }

    /// <summary>Whatever somebody says who isn't there: on a map that is still locked, and on one that is only announced.</summary>
    [Theory]
    [InlineData("new", "101")]
    [InlineData("nightlight", HICCUP_HOLLOW)]
    public void Nothing_can_be_done_where_nobody_may_go(string account, string mapId)
    {
        Enter(account);
        List<string> done = [];
        string[] things;
        lock (Server.World.Lock) things = [.. PlayerMap.Of(Account, mapId).Objects.Select(static item => item.itemId)];
        foreach (string itemId in things)
            foreach (object request in new object[]
                     {
                         new { op = "openCard", mapId, itemId }, new { op = "wamGameStart", mapId, itemId },
                         new { op = "submitItemsToNpc", mapId, itemId, costId = "" }, new { op = "receiveChest", mapId, itemId },
                         new { op = "answerBuildingQuestion", mapId, itemId, answer = 1 },
                         new { op = "hunting", mapId, itemId, useLuckItem = false }
                     })
                if (Wait(Net.SendAsync(request)) is { } reply) done.Add($"{reply["op"]} {itemId}");
        Assert.Equal([], done);
    }

    /// <summary>It stands in the list of maps days before it opens.</summary>
    [Fact]
    public void No_way_leads_to_an_event_that_is_only_announced()
    {
        Enter("nightlight");
        LoadMap(1);
        Assert.Equal(QMConfig.MAP_STATUS_UNLOCK, ZOZire.moduleMap.GetMapInfo(HICCUP_HOLLOW)!.status);
        MapManager.Instance.GetObjectDataByResourceID(SIGNPOST.ToInt(), find_in_fog: true)!.mBaseGameObject!.OnClick();
        Step(60);
        Assert.Null(Window<ConfirmView>());
        MapChapterDataManager.Instance.RequestSwitchMap(HICCUP_HOLLOW.ToInt());
        Step(60);
        Assert.Equal("1", ZOZire.moduleMap.curMapId);
    }
}
