using Town.Server;

namespace Town.Tests;

/// <summary>Maps that are open for a while only: nobody is sent to the title because of them, and nothing is won on them afterwards.</summary>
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
        var heap = MapManager.Instance.GetGameObjectDict().Values.First(static data => data.type == OBJECT_TYPE.RESOURCE && !data.IsInFog());
        Net.Disconnect();
        Server.World.Ahead += TimeSpan.FromDays(1);
        Enter("attic");
        Assert.Equal("1", ZOZire.moduleUser.GetMapId());
        Assert.Null(Wait(Net.SendAsync(new { op = "mine", mapId = ATTIC, itemId = $"{heap.id}" })));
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
