/*
 * Gives the rows behind the mini-games: mazes, magnifier, one-stroke, water sorting and others.
 * Single rows come by key through Row, while the members that take a library id use Group to
 * gather the rows that share it. The order within a group is part of the answer, so each of these
 * passes its own sort key. For an unknown library they give null.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplMaze? GetMazeTpl(object? key) => Row<TplMaze>(key);
    public TplMazeGoodsLib? GetMazeGoodsTpl(object? key) => Row<TplMazeGoodsLib>(key);
    public TplMazeExclusiveItem? GetMazeExclusiveItemTpl(object? key) => Row<TplMazeExclusiveItem>(key);
    public TplTaskMaze? GetTaskMazeTpl(object? key) => Row<TplTaskMaze>(key);
    public TplTaskMazeSub? GetTaskMazeSubTpl(object? key) => Row<TplTaskMazeSub>(key);
    public TplMagnifier? GetMagnifierTpl(object? key) => Row<TplMagnifier>(key);
    public TplMagnifierItem? GetMagnifierItemTpl(object? key) => Row<TplMagnifierItem>(key);
    public TplTurkeyDraw? GetTurkeyDrawTpl(object? key) => Row<TplTurkeyDraw>(key);
    public TplWhackAMole? GetWhackAMoleTpl(object? key) => Row<TplWhackAMole>(key);
    public TplOneStroke? GetOneStrokeTpl(object? key) => Row<TplOneStroke>(key);
    public TplOneStrokeLayout? GetOneStrokeLayoutTpl(object? key) => Row<TplOneStrokeLayout>(key);
    public TplWaterSorting? GetWaterSortingTpl(object? key) => Row<TplWaterSorting>(key);
    public TplWaterSortingReward? GetWaterSortingRewardTpl(object? key) => Row<TplWaterSortingReward>(key);
    public TplFlyingCake? GetFlyingCakeTpl(object? key) => Row<TplFlyingCake>(key);
    public TplLumberTool? GetLumberToolTpl(object? key) => Row<TplLumberTool>(key);

    /// <summary>
    /// Lowest condition first, so a caller may go through the array from the easiest to reach to
    /// the highest number. Null if no reward has this libId, so check before indexing.
    /// </summary>
    public TplOneStrokeReward[]? GetOneStrokeRewardLib(object? key) =>
        Group<TplOneStrokeReward>(static row => row.libId, static row => row.condition)[key];

    /// <summary>
    /// Ascending by id, which makes the position in the array the place of a level within its
    /// library, not its id.
    /// </summary>
    public TplWaterSortingLevel[]? GetWaterSortingLevelTplsByLibId(string libId) =>
        Group<TplWaterSortingLevel>(static row => row.libId, static row => row.id)[libId];

    /// <summary>The rewards of a library, the one for the slowest time first.</summary>
    public TplWaterSortingReward[]? GetWaterSortingRewardTplsByLibId(string libId) =>
        Group<TplWaterSortingReward>(static row => row.libId, static row => -row.maxSpentTime)[libId];
}
