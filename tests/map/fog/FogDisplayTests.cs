/*
 * Lays fog over part of a map of 10 x 10 blocks, 4 x 4 cells each, and watches clouds and objects
 * while it opens. Pass brings the clouds up to date and has to run before they are looked at. Tree
 * puts an object on the map, and CloudsAt finds the ordinary clouds of a block. Most tests open
 * fog and then compare transparency or distance after a set number of frames.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>Clouds over the fog, and what can be seen of the objects beneath.</summary>
public sealed class FogDisplayTests : ClientTest
{
    static MapManager Map => MapManager.Instance;

    static FogManager Fog => FogManager.Instance;

    public FogDisplayTests()
    {
        WriteTables(Content);
        WriteClouds(Content);
        Content.Table("SoundTemplate", "{ fog_open: {id:'fog_open', type:2, resName:'fog_open', volume:100} }");
        Start();
        OpenGround(Content, 40, 40, FogFrom(3, 10, 10));
        Pass();
        Step(5);
    }

    void Pass()
    {
        Fog.UpdateFogEdgeEffect();
        Step(2);
    }

    /// <summary>
    /// The number comes from x alone, so two trees in one test need different columns.
    /// </summary>
    static BaseGameObject Tree(int x, int y)
    {
        var tree = new BaseGameObjectData
        {
            id = 100 + x, resource_id = 311, type = OBJECT_TYPE.RESOURCE, logic_pos = new(x, y), LeftCost = 1
        };
        Map.GetGameObjectDict()[tree.id] = tree;
        Map.RegisterObject(tree);
        Map.CreateGameObject(tree, null);
        return tree.mBaseGameObject!;
    }

    /// <summary>
    /// Finds the block by the world position of its first cell and fails unless there is just one,
    /// so open blocks need their node too. Large clouds, whose names end in "_8", are left out.
    /// </summary>
    static List<SpriteRenderer> CloudsAt(int x, int y) =>
        [.. Fog.GetFogRootObj().Children
            .Single(block => block.LocalPosition.xy() == MapManager.Logic2WorldPos(4 * x, 4 * y)).All<SpriteRenderer>()
            .Where(static cloud => !cloud.Node.Name.EndsWith("_8", StringComparison.Ordinal))];

    [Fact]
    public void Closed_blocks_have_one_cloud_and_no_large_one_covers_what_is_open()
    {
        for (int i = 0; i < 20; i++) Pass(); // each pass may add large ones
        // A set, because the same large cloud can be found from several blocks and should count
        // once.
        var larges = new HashSet<Node>();
        for (int x = 0; x < 10; x++)
            for (int y = 0; y < 10; y++)
            {
                bool isClosed = Fog.IsClosed(new(x, y));
                Assert.Equal(isClosed ? 1 : 0, CloudsAt(x, y).Count);
                if (Fog.GetRegistedFog8GameObject(x, y) is not { } large) continue;
                Assert.True(isClosed);
                larges.Add(large);
            }
        Assert.InRange(larges.Count, 1, 25); // they come by chance, and never share a block
    }

    [Fact]
    public void An_opening_thins_the_clouds_out_and_brings_the_objects_to_light()
    {
        // The trees stand in blocks 5,5, 3,1 and 1,1: deep in the fog without a model, at its edge
        // and seen through, and in the open.
        var far = Tree(20, 20);
        var edge = Tree(12, 4);
        var clear = Tree(4, 4);
        Step(5);
        Pass();
        Assert.Equal((null, OBJ_RENDER_STYLE.TRANSPARENT, OBJ_RENDER_STYLE.NORMAL),
            (far.current_child_obj, edge.RenderStyle, clear.RenderStyle));
        var cloud = CloudsAt(5, 5).Single();
        Assert.Equal(1, cloud.Color.A);

        Fog.SetFog(5, 5, setting: false, needFade: true);
        Step(2);
        // From nearly 1 down to 0.3 in 35 frames is about 0.02 a frame, so 40 more are enough for
        // the cloud to go.
        Assert.InRange(cloud.Color.A, 0.9f, 0.99f);
        Step(35);
        Assert.Equal(0.3f, cloud.Color.A, 0.03f);
        Step(40);
        Assert.Empty(CloudsAt(5, 5));
        Assert.NotNull(far.current_child_obj);
        Assert.Equal((false, OBJ_RENDER_STYLE.NORMAL), (far.IsHideModel(), far.RenderStyle));
        Assert.Null(Fog.GetRegistedFog8GameObject(5, 5));
        Assert.Single(CloudsAt(6, 6)); // its neighbours keep theirs
    }

    [Fact]
    public void Fog_rolls_away_from_where_it_opens_the_nearest_first()
    {
        var lamp = MapManager.Logic2WorldPos(8, 4);
        var near = CloudsAt(4, 1).Single();
        var far = CloudsAt(9, 9).Single();
        float Way(SpriteRenderer cloud) => Vector2.Distance(cloud.Node.Position.xy(), lamp);
        // Taken before the fog opens, so that the checks below measure how far the clouds have
        // drifted from the lamp.
        float nearWay = Way(near);
        float farWay = Way(far);
        Fog.CheckUnlockFog(null, new(), 8, 4);
        Step(48);
        Assert.True(near.Color.A < far.Color.A);
        Assert.InRange(Way(near) - nearWay, 1, 6);
        Step(20);
        Assert.InRange(Way(far) - farWay, 2, 6);
        Step(10);
        Assert.Empty(CloudsAt(9, 9));
    }

    [Fact]
    public void Fog_that_the_server_keeps_shut_has_its_clouds_again()
    {
        var found = new MapManager.TriggerParams();
        Fog.CheckUnlockFog(null, found, 8, 4);
        Step(48);
        Assert.True(CloudsAt(4, 1).Single().Color.A < 1);
        // Stops the opening halfway. The near cloud has already thinned and the far one lies at
        // the other end, and both must be whole again.
        Fog.Close(found);
        Step(10);
        foreach (var (x, y) in ((int, int)[])[(4, 1), (9, 9)]) Assert.Equal(1, CloudsAt(x, y).Single().Color.A);
    }

    [Fact]
    public void Fog_that_opens_before_its_cloud_has_come_stays_without()
    {
        Fog.Clear();
        // Empties the pool as well, so that the clouds have to come anew and the block is opened
        // while its cloud is still on the way.
        ObjectPoolManager.Instance.RecycleNoUsedObjects();
        Map.InitFog();
        Pass();
        Fog.SetFog(7, 7, setting: false, needFade: true);
        Step(100);
        Assert.Empty(CloudsAt(7, 7));
    }

    [Fact]
    public void Thin_fog_hides_smoke()
    {
        var house = Tree(13, 1);
        Pass();
        Assert.Equal(OBJ_RENDER_STYLE.TRANSPARENT, house.RenderStyle);
        var smoke = house.current_child_obj!.Add<Particles>();
        // Hiding and showing again must not switch the smoke on, though it was added after the
        // house had turned transparent. Only the normal style does.
        house.SetHideModel(true);
        house.SetHideModel(false);
        Assert.False(smoke.Enabled);
        house.SetRenderStyle(OBJ_RENDER_STYLE.NORMAL);
        Assert.True(smoke.Enabled);
    }
}
