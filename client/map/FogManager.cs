#pragma warning disable CS0169, CS0414 // until the last topic of this class is written
namespace Town;

/// <summary>The fog over the map: where it lies, and what comes to light when it opens.</summary>
public sealed partial class FogManager
{
    int width_, height_;

    /// <summary>The file's own bytes, changed in place; they travel to the server as they are. Null while no map is there.</summary>
    byte[]? fog_grid_data;
    readonly Dictionary<int, FogGridData> all_fog_data = [];
    bool _needUpdateFog;

    public static FogManager Instance { get; } = new();

    public void Init(int width, int height, byte[] data) => (width_, height_, fog_grid_data) = (width, height, data);

    public void Clear() => fog_grid_data = null;

    public int XY2Index(int x, int y) => x + y * width_;

    public Vector2i Index2XY(int index) => new(index % width_, index / width_);

    /// <summary>A <see cref="FogGridType"/> as a number.</summary>
    public int GetFogGridType(int x, int y) => fog_grid_data is null ? (int)FogGridType.Full : IsInside(XY2Index(x, y)) ? fog_grid_data[XY2Index(x, y)] : 0;

    /// <summary>Where there is no map there is fog. Only the index is bounded: beside a row lies the next row.</summary>
    public bool IsFog(int x, int y) => !IsInside(XY2Index(x, y)) || fog_grid_data![XY2Index(x, y)] != 0;

    /// <summary>The block over a cell of the map.</summary>
    public FogGridData? GetFogGridData(int x, int y) => all_fog_data.GetValueOrDefault(XY2Index(x / Fog.BLOCK, y / Fog.BLOCK));

    public bool IsGridEmpty(int x, int y) => GetFogGridData(x, y)?.IsGridEmpty() ?? false;

    public void SetFog(int x, int y, bool setting, bool needFade) { }

    /// <summary>Edges and clouds are looked over once, late in this frame.</summary>
    public void UpdateFogEdgeEffect() => _needUpdateFog = true;

    /// <summary>Opens the fog from where something was removed, or from a cell. True when it came further than the first block.</summary>
    public bool CheckUnlockFog(BaseGameObjectData? delete_obj, MapManager.TriggerParams trigger_params, int pos_x = -1, int pos_y = -1) => false;

    public byte[]? GetFogData() => fog_grid_data;

    public void UpdateFogFromServer(byte[] fog_data) { }

    /// <summary>A clear block whose first cell is free; null when there is none.</summary>
    public Vector2i? GetRandomNotFogPoint() => null;

    bool IsInside(int index) => index >= 0 && fog_grid_data is not null && index < fog_grid_data.Length;
}
