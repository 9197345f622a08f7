namespace Town;

/// <summary>One block of fog and the objects whose first cell lies in it.</summary>
public sealed partial class FogGridData
{
    readonly List<BaseGameObjectData> registed_objs = [];
    int x_, y_;

    public FogGridData(int x, int y, int type) => (x_, y_, fog_type) = (x, y, type);

    public int GetGridX() => x_;

    public int GetGridY() => y_;

    public void RegisterObject(BaseGameObjectData obj_data)
    {
        if (!registed_objs.Contains(obj_data)) registed_objs.Add(obj_data);
    }

    public void UnRegisterObject(BaseGameObjectData obj_data) => registed_objs.Remove(obj_data);

    public List<BaseGameObjectData> GetObjsInFog() => registed_objs;

    /// <summary>What clearing everything here would cost.</summary>
    [ForScripts]
    public int GetUnlockCost() => registed_objs.Where(static data => data.type == OBJECT_TYPE.RESOURCE).Sum(static data => data.LeftCost);

    /// <summary>Whether the ground stops something on any of its cells.</summary>
    public bool IsHaveBlock(bool exceptSoftBlock, bool includeLockFog, bool exceptLockWalk)
    {
        for (int x = x_ * Fog.BLOCK; x < (x_ + 1) * Fog.BLOCK; x++)
            for (int y = y_ * Fog.BLOCK; y < (y_ + 1) * Fog.BLOCK; y++)
                if (BlockManager.Instance.IsBlock(x, y, exceptSoftBlock, includeLockFog, exceptLockWalk)) return true;
        return false;
    }

    /// <summary>Whether nothing here keeps the fog shut: no resource, and no unfinished building that opens fog.</summary>
    public bool IsGridEmpty() =>
        !registed_objs.Any(static data => (data.type == OBJECT_TYPE.RESOURCE && !IsGrowingBack(data))
            || (data.type == OBJECT_TYPE.BUILD && data.mBaseGameObject.OrNull() is BuildGameObject building && building.IsUnlockFog()));

    /// <summary>Whether it was cleared and grows back. Where everything does, that must not hold the fog,
    /// or nobody would get any further. In town lamps decide.</summary>
    static bool IsGrowingBack(BaseGameObjectData data) => data.cd_time > Now && !moduleMap.IsHomeMap();
}
