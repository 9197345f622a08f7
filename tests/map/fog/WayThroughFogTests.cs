/*
 * Lifts the fog only with things that already stand outside it and checks that in the end nothing
 * on the map is hidden. The three theories differ in how they reach their maps: by entering
 * straight away, by opening a rift, or by finishing the patches of the quilt in turn. Each then
 * hands over to ClearAll, which loads the map and does the clearing. The last test looks from the
 * other side: LampFor must name a lamp for the same blocks which that lamp then clears.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>Clearing what is in sight leads through the fog of every map: nobody gets stuck.</summary>
public sealed class WayThroughFogTests : GameTest
{
    public WayThroughFogTests() : base(sampleWorld: true) => Start();

    [Theory]
    [InlineData(1)] // with a lamp for every quarter
    [InlineData(101)]
    [InlineData(102)]
    [InlineData(103)]
    [InlineData(201)]
    public void Clearing_what_one_sees_leads_to_everything(int map)
    {
        Enter(map == 101 ? "cove" : "lashwood"); // an account that has never been there
        ClearAll(map);
    }

    [Theory]
    [InlineData(401)]
    [InlineData(402)]
    [InlineData(403)]
    [InlineData(404)]
    [InlineData(405)]
    public void Clearing_what_one_sees_leads_to_everything_in_every_yawn(int map)
    {
        Enter("rift");
        Rifts.Open(Account, "1", $"{map}");
        Step(5);
        ClearAll(map);
    }

    [Theory]
    [InlineData(600)]
    [InlineData(601)]
    [InlineData(602)]
    public void Clearing_what_one_sees_leads_to_everything_inside_the_quilt(int map)
    {
        Enter("maze");
        // A patch is reached by finishing those before it: 602 goes through 600 and 601, while for
        // 600 the loop doesn't run.
        for (int patch = 600; patch < map; patch++)
        {
            Account.Record.currentMapId = $"{patch}";
            PlayerMap.Of(Account, $"{patch}").LiftFog();
            Assert.True(Wait(moduleMaze.FinishMazeMap()));
            Until(() => moduleMap.curMapId == $"{patch + 1}", 30);
        }
        ClearAll(map);
    }

    [Fact]
    public void Fog_asks_for_the_lamp_that_lifts_it()
    {
        const int SECOND_LAMP = 2010102;
        Enter("new");
        LoadMap(1);
        var lamp = MapManager.Instance.GetGameObjectDict().Values.Single(static data => data.resource_id == SECOND_LAMP);
        Assert.False(lamp.IsInFog());
        Vector2i[] fogged = [.. Enumerable.Range(0, FogManager.Instance.GetFogData()!.Length).Select(FogManager.Instance.Index2XY).Where(IsFog)];
        Vector2i[] asking = [.. fogged.Where(block => FogManager.Instance.LampFor(new(block.x * Fog.BLOCK, block.y * Fog.BLOCK)) == lamp)];
        Assert.NotEmpty(asking);
        FogManager.Instance.CheckUnlockFog(lamp, new());
        // The array was filled before the lamp was lit, but IsFog is asked again here, so the left
        // side is what the lamp has just cleared. Both sides keep the order of the block index and
        // can be compared as they are.
        Assert.Equal(fogged.Where(static block => !IsFog(block)), asking);

        static bool IsFog(Vector2i block) => FogManager.Instance.IsFog(block.x, block.y);
    }

    void ClearAll(int map)
    {
        LoadMap(map);
        Step(5);
        var cleared = new HashSet<int>();
        // The search starts over after each clearing, because that may have brought more things
        // out of the fog. Remembering the ids means nothing is used twice, so the loop ends once
        // nothing new is in sight.
        while (MapManager.Instance.GetGameObjectDict().Values.FirstOrDefault(data => !cleared.Contains(data.id)
            && (data.type == OBJECT_TYPE.RESOURCE || data.resource_id is >= 2010101 and <= 2010110) && !data.IsInFog()) is { } next)
        {
            cleared.Add(next.id);
            FogManager.Instance.CheckUnlockFog(next, new());
            if (moduleMap.IsHomeMap() || moduleTpl.GetMapResourceTpl(next.resource_id) is not { cdTime: > 0 and var time }) continue;
            // The thing stays on the map with a cooldown and is registered again, so what comes
            // next has to be reached with it still there.
            next.cd_time = Now + time; // it will grow back
            MapManager.Instance.RegisterObject(next);
        }
        Assert.Equal([], MapManager.Instance.GetGameObjectDict().Values.Where(static data => data.IsInFog())
            .Select(static data => $"{data.type} {data.resource_id} {data.logic_pos.x},{data.logic_pos.y}"));
        Assert.DoesNotContain(FogManager.Instance.GetFogData()!, static block => block == (int)FogGridType.Full);
    }
}
