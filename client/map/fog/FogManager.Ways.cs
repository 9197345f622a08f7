namespace Town;

// The way to something that still lies under fog.
public partial class FogManager
{
    /// <summary>What a block costs that only opens when something is built or solved there.</summary>
    const int RIDDLE = 100;

    /// <summary>What has to be cleared next so that the fog leaves a cell, on the way that costs the least pep.
    /// Null where clearing doesn't help.</summary>
    public BaseGameObjectData? NextTowards(Vector2i cell)
    {
        var done = new HashSet<Vector2i>();
        var ways = new PriorityQueue<Vector2i, int>([(new(cell.x / Fog.BLOCK, cell.y / Fog.BLOCK), 0)]);
        while (ways.TryDequeue(out var block, out int cost))
        {
            if (!done.Add(block)) continue;
            if (!IsFog(block.x, block.y)) // only what borders on fog holds it
            {
                if (MapManager.Instance.Nearest(all_fog_data[XY2Index(block.x, block.y)].GetObjsInFog().Where(CanBeCleared)) is { } first)
                    return first;
                continue;
            }
            foreach (var next in Fog.Around.Select(step => block + step))
            {
                if (next.x < 0 || next.y < 0 || next.x >= width_ || next.y >= height_) continue;
                var beside = all_fog_data[XY2Index(next.x, next.y)];
                if (!beside.IsHaveBlock(exceptSoftBlock: true, includeLockFog: true, exceptLockWalk: true))
                    ways.Enqueue(next, cost + 1 + CostOf(beside));
            }
        }
        return null;

        static int CostOf(FogGridData block)
        {
            if (block.IsGridEmpty()) return 0;
            return block.GetUnlockCost() is > 0 and var pep ? pep : RIDDLE;
        }
    }

    /// <summary>At home only lamps open the fog, one after the other: the first that is in sight and not lit yet.</summary>
    public static BaseGameObjectData? NextLamp() =>
        MapManager.Instance.GetGameObjectDict().Values
            .Where(static data => data is { type: OBJECT_TYPE.BUILD, status: > 0 } && data.mBaseGameObject.Exists() && !data.IsInFog()
                && ZOZire.moduleTpl.GetMapBuildingTpl(data.resource_id) is { unlockFog: > 0 })
            .MinBy(static data => (MapBuildingConfig.GetRow(data.resource_id)?.unlock.FirstOrDefault(), data.resource_id));

    /// <summary>Whether it can be cleared now, and opens fog.</summary>
    public static bool CanBeCleared(BaseGameObjectData data) =>
        data.type == OBJECT_TYPE.RESOURCE && data.cd_time <= ZOZire.moduleNet.sysTime && data.mBaseGameObject.Exists()
        && ZOZire.moduleTpl.GetMapResourceTpl(data.resource_id) is { unlockFog: > 0, cost: > 0 };
}
