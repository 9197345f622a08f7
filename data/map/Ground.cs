namespace Town;

/// <summary>What lies on a cell: the codes of a map's ground file, and what the running map makes of them.</summary>
public enum BlockType : byte { None, HardBlock, Fog, BuildingOrRes, SoftBlock, LockFog, LockWalk }

/// <summary>The ground of a map, one code for each cell, row after row.</summary>
public static class Ground
{
    /// <summary>Whether something is stopped here. Codes that nobody knows stop everything.</summary>
    public static bool Blocks(byte code, bool exceptSoftBlock, bool includeLockFog, bool exceptLockWalk) => (BlockType)code switch
    {
        BlockType.None => false,
        BlockType.SoftBlock => !exceptSoftBlock,
        BlockType.LockFog => includeLockFog,
        BlockType.LockWalk => !exceptLockWalk,
        _ => true
    };
}
