namespace Town;

/// <summary>The ground of the map, cell by cell, as its file gives it.</summary>
public sealed class BlockManager
{
    /// <summary>The file's own bytes, changed in place. Null while no map is there.</summary>
    byte[]? block_data;
    int width_;
    [ForScripts] int height_;

    public static BlockManager Instance { get; } = new();

    public void Init(int width, int height, byte[] data) => (width_, height_, block_data) = (width, height, data);

    public void Clear() => block_data = null;

    public byte[]? GetBlockData() => block_data;

    public int XY2Index(int x, int y) => x + y * width_;

    /// <summary>Whether a cell is blocked. Only the index is checked: what lies beside a row is the next row.</summary>
    public bool IsBlock(int x, int y, bool exceptSoftBlock, bool includeLockFog, bool exceptLockWalk) =>
        CodeAt(x, y) is not { } code || Ground.Blocks(code, exceptSoftBlock, includeLockFog, exceptLockWalk);

    public bool IsSoftBlock(int x, int y) => CodeAt(x, y) is null or (byte)BlockType.SoftBlock;

    [ForScripts] public bool IsLockFogBlock(int x, int y) => CodeAt(x, y) is null or (byte)BlockType.LockFog;

    [ForScripts] public bool IsLockWalkBlock(int x, int y) => CodeAt(x, y) is null or (byte)BlockType.LockWalk;

    public void SetBlock(int x, int y, BlockType setting)
    {
        if (CodeAt(x, y) is not null) block_data![XY2Index(x, y)] = (byte)setting;
    }

    [ForScripts] public void SetSoftBlock(int x, int y, bool setting) => SetBlock(x, y, setting ? BlockType.SoftBlock : BlockType.None);

    [ForScripts] public void SetLockFogBlock(int x, int y, bool setting) => SetBlock(x, y, setting ? BlockType.LockFog : BlockType.None);

    [ForScripts] public void SetLockWalkBlock(int x, int y, bool setting) => SetBlock(x, y, setting ? BlockType.LockWalk : BlockType.None);

    /// <summary>Null outside the map.</summary>
    byte? CodeAt(int x, int y) =>
        XY2Index(x, y) is >= 0 and var index && block_data is not null && index < block_data.Length ? block_data[index] : null;
}
