/*
 * Logs how large an area a story covers and where its key cell lies in it, from a frame drawn
 * around that cell and those CellsOf reads from the steps.
 */
namespace Town;

// For authors: writes to the log how much room a story needs that can be told around other cells.
public sealed partial class StoryTriggerManager
{
    [ForScripts] public void GetStoryLogicSizeAndKeyPosOffset()
    {
        if (key_pos == Nowhere)
        {
            Log.Error("未设置key_pos，无法实时计算story面积和目标点偏移量！");
            return;
        }
        // The key cell is in the array even when no step names a cell, so Min and Max have
        // something to work on.
        Vector2i[] cells = [key_pos, .. Node.All<StoryTrigger>().SelectMany(CellsOf).Where(static cell => cell != Nowhere)];
        var low = new Vector2i(cells.Min(static cell => cell.x), cells.Min(static cell => cell.y));
        var high = new Vector2i(cells.Max(static cell => cell.x), cells.Max(static cell => cell.y));
        // With key (5,5) and one cell (3,7), high goes from (5,7) to (6,7): size 5 by 4, offset 3
        // and 1.
        if (high.x == key_pos.x) high.x++;
        if (high.y == key_pos.y) high.y++;
        Log.Info($"播放该story所需的sizeX为{high.x - low.x + 2}，sizeY为{high.y - low.y + 2}");
        Log.Info($"该story触发点的targetOffsetX为{key_pos.x - low.x + 1}，targetOffsetY为{key_pos.y - low.y + 1}");
    }

    static IEnumerable<Vector2i> CellsOf(StoryTrigger step) => step switch
    {
        NPCAppearTrigger appears => [appears.position],
        NPCSavePositionTrigger saves => [saves.position],
        NPCMoveTrigger walks => [walks.start_pos, walks.end_pos],
        NPCAllMoveTrigger all => all.npcs.SelectMany(static one => (Vector2i[])[one.start_pos, one.end_pos]),
        _ => []
    };
}
