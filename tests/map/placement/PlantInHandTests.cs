/*
 * Checks that a garden plant taken in hand goes to the nearest free bed, and that none is taken up
 * when no bed is free. The constructor must run its steps in order: tables, start, open ground,
 * three beds, then the camera among them. The tests then act through the camera controller and
 * read back its input status and the plant's cell.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>A plant in hand looks for a free bed.</summary>
public sealed class PlantInHandTests : ClientTest
{
    const int BED = 244;

    static MapManager Map => MapManager.Instance;

    static MapCameraController MapCamera => MapCameraController.instance;

    /// <summary>
    /// Worked back from the node's world position, so it tells where the plant is shown.
    /// </summary>
    static Vector2i PlantAt => MapManager.World2LogicPos(MapCamera.TempPlantNode.Node.Position);

    public PlantInHandTests()
    {
        WriteTables(Content);
        Content.Table("MapBuildingTemplate",
            $"{{ {BED}: {{ id: '{BED}', logic: 'plantCultivation', resName: 'house44', sizeX: 4, sizeY: 4 }} }}");
        Start();
        OpenGround(Content, 80, 80);
        foreach (var (id, x, y) in new[] { (1, 40, 40), (2, 46, 40), (3, 40, 50) })
        {
            var bed = new BaseGameObjectData { id = id, resource_id = BED, type = OBJECT_TYPE.BUILD, logic_pos = new(x, y) };
            Map.GetGameObjectDict()[id] = bed;
            Map.RegisterObject(bed);
            Map.CreateGameObject(bed, null);
        }
        Step(5);
        // From (44, 44) the bed at (46, 40) is about 4.5 cells off and the one at (40, 40) about
        // 5.7, which settles where a new plant starts.
        var middle = MapManager.Logic2WorldPos(44, 44);
        MapCamera.SetCameraXYPosition(middle.X, middle.Y);
    }

    /// <summary>
    /// Distance runs from a bed's logic_pos: x 43 is 3 from both 40 and 46, x 44 is 4 from one and
    /// 2 from the other, and (40, 45) is 5 from two beds.
    /// </summary>
    [Theory]
    [InlineData(41, 39, 40, 40)]
    [InlineData(43, 40, 40, 40)] // equally far from both: the lower cell wins
    [InlineData(44, 40, 46, 40)]
    [InlineData(40, 45, 40, 45)] // more than four cells from every bed
    public void Beds_attract_a_plant_in_hand(int x, int y, int atX, int atY)
    {
        Assert.True(MapCamera.CreateGardenPlant("house11", isFirst: false));
        Step(2);
        // Nearest to the middle of the screen.
        Assert.Equal((MapInputStatus.MovingPlant, new Vector2i(46, 40)), (MapCamera.InputStatus, PlantAt));
        MapCamera.MoveTempPlantToClickPos(new(x, y));
        Assert.Equal(new Vector2i(atX, atY), PlantAt);
        MapCamera.CancelMovePlant();
        Assert.Equal(MapInputStatus.Normal, MapCamera.InputStatus);
    }

    [Fact]
    public void Without_a_free_bed_a_plant_stays_where_it_is()
    {
        // Plant data marks a bed as taken, so this leaves none free.
        foreach (var bed in Map.FindCultivationData()) bed.plant_data = new();
        Assert.False(MapCamera.CreateGardenPlant("house11", isFirst: false));
        Assert.Equal(MapInputStatus.Normal, MapCamera.InputStatus);
    }
}
