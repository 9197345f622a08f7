namespace Town;

// Star stones that are dragged over the map, to a well.
public partial class MapCameraController
{
    public bool is_stone;
    public int current_stone_map_obj_id;
    public string current_stone_id = "";

    /// <summary>Drops a star stone into the well under the finger. Returns whether there was one.</summary>
    public bool OnStarStoneMove(Vector3 touch_position)
    {
        if (Touched(touch_position, current_stone_map_obj_id, ref is_stone) is not { } well || !well.IsStarStoneEntrance()) return false;
        DropStone(well, current_stone_id).Forget();
        return true;
    }

    /// <summary>Drops a star stone into a well. It flies in only when the well has taken it.</summary>
    public static async Task DropStone(BuildGameObject well, string stone)
    {
        if (moduleStarStone.GetStarStoneData() is { } stones && StarStoneRules.IsFull(stones.statusList))
        {
            moduleView.ShowStaticTipsWithId("ui.starstone.full");
            return;
        }
        if (!await moduleStarStone.PutStarStoneToWell(moduleMap.curMapId, $"{well.GetID()}", stone) || !well.Exists()) return;
        Fly(stone, MiddleOnCanvas(well));
        SoundManager.Instance.PlayEffect("splash");
    }
}
