namespace Town;

/// <summary>What is on a cell: the codes in a map's ground file, and those that the running map adds.</summary>
public enum BlockType : byte { None, HardBlock, Fog, BuildingOrRes, SoftBlock, LockFog, LockWalk }

/// <summary>The ground of a map, one code for each cell, row after row.</summary>
public static class Ground
{
    /// <summary>Whether a cell with this code blocks the way. Unknown codes always do.</summary>
    public static bool Blocks(byte code, bool exceptSoftBlock, bool includeLockFog, bool exceptLockWalk) => (BlockType)code switch
    {
        BlockType.None => false,
        BlockType.SoftBlock => !exceptSoftBlock,
        BlockType.LockFog => includeLockFog,
        BlockType.LockWalk => !exceptLockWalk,
        _ => true
    };

    /// <summary>Whether a building may stand on a cell with this code.</summary>
    public static bool Carries(BlockType code) => code is BlockType.None or BlockType.LockFog;
}
