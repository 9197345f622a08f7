/*
 * Loads small maps written by the tests themselves and compares the objects, blocked cells and fog
 * in the client with the layout and with what the server keeps. The constructor writes tables and
 * maps before the game starts and signs in; Load then starts a load and returns when the map is
 * there. Tests change the server's record, the files or the order of loads at different moments to
 * show which side wins. ExpectError accounts for the errors that a missing model leaves in the
 * log.
 */
using Town.Server;
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>Loading a map, from its files and the server's reply until it can be played on.</summary>
public sealed class LoadTests : GameTest
{
    static MapManager Map => MapManager.Instance;

    /// <summary>
    /// Many numbers below rest on these maps: 1 has a house at (10, 10), a tree at (20, 20) and
    /// another under fog at (30, 30); 2 has a single tree. They are written before Start so that
    /// the game finds them.
    /// </summary>
    public LoadTests()
    {
        WriteTables(Content);
        Write(Content, 1, Layout(40, 40, Thing(1, 222, 10, 10), Thing(2, 311, 20, 20), Thing(3, 311, 30, 30)), FogFrom(7, 10, 10));
        Write(Content, 2, Layout(20, 20, Thing(1, 311, 4, 4)));
        Start();
        Enter();
    }

    /// <summary>Starts a load and steps until the map is there.</summary>
    void Load(int map = 1, bool force = false)
    {
        LoadMap(map, force, seconds: 10);
        Step(2);
    }

    static BaseGameObject Live(int id) => Map.GetGameObjectData(id)!.mBaseGameObject!;

    [Fact]
    public void A_map_comes_whole()
    {
        Load();
        Assert.False(Map.isCreateObjs);
        Assert.Equal(MapManager.Logic2WorldPos(10, 10), Live(1).Node.Position.xy());
        Assert.Equal("house22", Live(1).current_child_obj!.Name);
        Assert.Null(Live(3).current_child_obj); // it lies under fog
        Assert.Equal(new Vector2i(5, 6), Map.CurPlayerGameobject!.GetLogicPosition());
        Assert.Equal(FRIEND, Map.CurFollowGameobjects!.Single().GetConfigID());
        // The house stands at (10, 10) but covers more than its own cell, so (11, 11) is blocked
        // as well.
        Assert.Equal(BlockType.BuildingOrRes, Map.GetBlockType(new(11, 11)));
        Assert.Equal(BlockType.Fog, Map.GetBlockType(new(30, 30)));

        Load(2);
        Assert.Equal((2, 20), (MapManager.CurMapId, Map.GetMapWidth()));
        Load(1);
        // The three things of the layout, the player and the friend. After going to map 2 and back
        // none may be there twice.
        Assert.Equal(5, Map.GetGameObjectDict().Count);
    }

    [Fact]
    public void What_came_to_a_map_later_gives_way_to_what_stood_there()
    {
        Load();
        var map = PlayerMap.Of(Account, "1");
        map.File.Objects["1"].can_edit = true;
        // Puts a second house on the cell of tree 2, which is expected to give way at the next
        // load. The first house is kept too and meets itself in the layout, so the check for what
        // is in the way must leave out the thing itself.
        map.Keep(map.Find("1")!, map.New("222", map.IndexOf(new(20, 20))));
        Load(2);
        Load(1);
        Assert.Null(Map.GetGameObjectData(2));
        Assert.NotNull(Map.GetGameObjectData(1)); // a house isn't in its own way
        Assert.NotNull(Map.GetGameObjectData(3));
    }

    [Fact]
    public void What_the_server_says_beats_the_layout_before_and_after_entering()
    {
        var kept = PlayerMap.Of(Account, "1");
        var house = kept.Find("1")!;
        // A posId is x + y * width. The map is 40 wide, so (12, 14) is 572.
        house.posId = 12 + 14 * 40;
        house.style = 1;
        kept.Change(house);
        kept.Remove("2");
        Load();
        Assert.Equal((new Vector2i(12, 14), 1), (Live(1).GetLogicPosition(), Live(1).GetStyle()));
        Assert.Null(Map.GetGameObjectData(2));
        Assert.Equal(1, Map.GetRegistObj(13, 15)!.id);

        var record = Map.GetGameObjectData(1);
        string added = kept.NewId();
        house.resourceId = "233";
        // From here on the changes reach a client that is already on the map. The new tree's posId
        // 2 is the cell (2, 0).
        kept.Change(house, new() { mapId = "1", itemId = added, resourceId = "321", resourceType = 1, posId = 2 });
        kept.Remove("3");
        Step(5);
        // The record must be changed in place, as others may hold on to it; a new one with the
        // same id would leave them with old data.
        Assert.Same(record, Map.GetGameObjectData(1));
        Assert.Equal((233, "house33_style1"), (Live(1).GetConfigID(), Live(1).m_data.GetResName()));
        // The new house is larger: from (12, 14) it reaches (14, 16), and the cells have to be
        // registered anew for it.
        Assert.Equal(1, Map.GetRegistObj(14, 16)!.id);
        Assert.Equal("tree21", Live(int.Parse(added)).current_child_obj!.Name);
        Assert.Null(Map.GetGameObjectData(3));
        ExpectError("_style1", times: 2); // turned houses have no models of their own here
    }

    [Theory]
    [InlineData("tree11")]
    [InlineData("hero")]
    [InlineData("bg_scene1")]
    public void A_missing_picture_keeps_nobody_out(string model)
    {
        // Removed before the load, which must still come to its end and leave only an error that
        // names the model.
        Content.Remove(Town.Pack.Job.Bundles + model);
        Load();
        ExpectError(model);
    }

    [Fact]
    public void A_map_without_objects_comes_too()
    {
        Write(Content, 2, Layout(20, 20));
        Load(2);
        Assert.Equal(HERO, Map.GetGameObjectDict().Values.Single().resource_id);
    }

    /// <summary>
    /// Goes through four fates of a model: 50 gets its own, 51 is given another one while waiting,
    /// 52 is given one that doesn't exist, and 53 is destroyed. A callback has to come exactly once
    /// in each case, or whoever waits for the object would wait forever or go on twice.
    /// </summary>
    [Fact]
    public void An_object_settles_once_whatever_becomes_of_its_model()
    {
        Load();
        int[] settled = new int[4];
        var objects = settled.Select(static (_, i) =>
            new BaseGameObjectData { id = 50 + i, type = OBJECT_TYPE.BUILD, resource_id = 244, logic_pos = new(1, 1) }).ToArray();
        foreach (var (data, i) in objects.Select(static (data, i) => (data, i)))
        {
            Map.CreateGameObject(data, null);
            data.mBaseGameObject!.WhenSettled(() => settled[i]++);
        }
        Live(51).SetModelName("house11"); // another one before the first is there
        Live(52).SetModelName("nothing");
        Map.DestroyGameObject(53);
        // Only the destroyed object settles at once; the others wait for their models until the
        // steps below.
        Assert.Equal([0, 0, 0, 1], settled);
        Step(10);
        Assert.Equal([1, 1, 1, 1], settled);
        Assert.Equal(["house44", "house11", null], objects[..3].Select(static data => data.mBaseGameObject!.current_child_obj?.Name));
        ExpectError("nothing");
    }

    [Fact]
    public void The_last_of_two_loads_wins()
    {
        // Listens before the first load begins, so the event can't be missed.
        var loaded = moduleMap.EventTask(ModuleMap.EVENT_MAP_INIT_FINISH);
        Map.LoadMap(1, force: false);
        Step();
        Map.LoadMap(2, force: false);
        Until(() => loaded.IsCompleted);
        Assert.Equal((2, 2), (MapManager.CurMapId, Map.GetSceneID()));
        // Gives the overtaken first load time to add its objects, if it still could. Map 2 has
        // only its tree and the player.
        Step(60);
        Assert.Equal(2, Map.GetGameObjectDict().Count);
    }

    [Fact]
    public void Opened_fog_lies_the_same_after_a_new_login()
    {
        Load();
        var gate = Map.GetGameObjectData(2)!;
        gate.logic_pos = new(26, 26); // at the edge of the fog
        var found = new MapManager.TriggerParams();
        Map.UpdateAllRegisterObject();
        // The object goes first, but its data stays usable: the fog is opened from the position in
        // gate, and found takes in what changed.
        Map.DestroyGameObject(2, now: true);
        FogManager.Instance.CheckUnlockFog(gate, found);
        Assert.True(found.fog_changed);
        var fog = new ReqSetFogData("1", Convert.ToBase64String(FogManager.Instance.GetFogData()!), [], [], [], "");
        Ask(fog);
        FogManager.Instance.UpdateFogEdgeEffect();
        Step();
        // A copy, so that later changes to the manager's own bytes can't alter what is compared
        // after the new login.
        byte[] seen = [.. FogManager.Instance.GetFogData()!];
        Assert.Equal(seen, PlayerMap.Of(Account, "1").FogBytes);

        moduleNet.Disconnect();
        Enter();
        Load(force: true);
        Assert.Equal(seen, FogManager.Instance.GetFogData());
        Refused(ErrorCodes.WRONG_FOG, fog with { fogData = "AAAA" });
        Refused(ErrorCodes.NO_SUCH_MAP, new ReqEnterMap("../1"));
    }
}
