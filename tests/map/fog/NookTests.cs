/*
 * Lights the three lamps of a district and then clears two rockfalls, checking after which step
 * the warm stones leave the fog. Remove opens the fog from a thing and only then takes it off the
 * map.
 */
namespace Town.Tests;

/// <summary>What an author hides behind rocks stays hidden when the lamp of its district is lit.</summary>
public sealed class NookTests() : GameTest(sampleWorld: true)
{
    const int ROCKFALL = 31013, WARM_STONE = 2010209;

    /// <summary>
    /// Looks through the map anew at each use. Single and First are done with that before Remove
    /// changes the table.
    /// </summary>
    static IEnumerable<BaseGameObjectData> Things(int kind) =>
        MapManager.Instance.GetGameObjectDict().Values.Where(data => data.resource_id == kind);

    [Fact]
    public void Warm_stones_come_to_light_when_both_rockfalls_are_gone()
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("new");
        LoadMap(1);
        foreach (int lamp in (int[])[2010101, 2010102, 2010103]) Remove(Things(lamp).Single());
        Assert.All(Things(WARM_STONE), static stone => Assert.Equal(FogGridType.Full, stone.GetFogGridType()));
        for (int i = 0; i < 2; i++)
        {
            // Holds in the second round too, so one rockfall alone must not free all the stones.
            Assert.Contains(Things(WARM_STONE), static stone => stone.IsInFog());
            Remove(Things(ROCKFALL).First(static rock => !rock.IsInFog() && rock.logic_pos.y > 80));
        }
        Assert.All(Things(WARM_STONE), static stone => Assert.False(stone.IsInFog()));
    }

    static void Remove(BaseGameObjectData thing)
    {
        FogManager.Instance.CheckUnlockFog(thing, new());
        MapManager.Instance.RemoveGameObject(thing.id);
    }
}
