/*
 * Places a yard by way of the map camera, upgrades its stalls through moduleMap and checks the
 * models shown, what a tap selects and when the yard can be put away. Yard and Stall look their
 * objects up anew at each use, so they stay right after Load or a second Place. A yard must be on
 * the map, exactly once, before either is read.
 */
namespace Town.Tests;

/// <summary>A yard whose two stalls are built one by one.</summary>
public sealed class PartitionTests : GameTest
{
    const int YARD = 2010031;

    static MapManager Map => MapManager.Instance;

    static MapCameraController MapCamera => MapCameraController.instance;

    public PartitionTests() : base(sampleWorld: true)
    {
        Start();
        Enter("builder");
        Load();
    }

    void Load()
    {
        LoadMap(1);
        Step(5);
    }

    static BuildGameObject Yard =>
        (BuildGameObject)Map.GetGameObjectDict().Values.Single(static data => data.resource_id == YARD).mBaseGameObject!;

    static BuildGameObject Stall(string partitionId) =>
        (BuildGameObject)Map.GetGameObjectData(Partition.GlobalId(Yard.GetID(), partitionId))!.mBaseGameObject!;

    /// <summary>
    /// A stall without a model gives an empty name, so the comparison fails instead of throwing.
    /// </summary>
    static string[] Models => [.. new[] { "1", "2" }.Select(static id => Stall(id).current_child_obj?.Name ?? "")];

    /// <summary>
    /// The order matters: the building is first held at the player's spot, then moved to free
    /// ground, then set down.
    /// </summary>
    void Place()
    {
        MapCamera.PreCreatBuilding($"{YARD}", Map.CurPlayerGameobject!.GetLogicPosition(), isPrize: false);
        MapCamera.MoveToFreePlace();
        MapCamera.CreateOrMoveBuilding();
        Step(40);
    }

    void Raise(string partitionId)
    {
        var data = Stall(partitionId).m_data;
        Assert.True(Wait(moduleMap.BuildUpgrade(data.id, data.resource_id, data.status, new(), null, null)));
        Step(10);
    }

    [Fact]
    public void Stalls_are_raised_one_by_one_and_stay_with_their_yard()
    {
        Place();
        Assert.Equal(["honey-stall_1", "flower-stall_1"], Models);
        Yard.OnClick(); // a tap beside both stalls
        Opened<BuildBuildingsView>().Hide();
        Step(20);
        Raise("1");
        Assert.Equal(["honey-stall", "flower-stall_1"], Models);
        Assert.Same(Yard, Stall("1").GetSelectableObj()); // a finished stall is selected with its yard
        Assert.Same(Stall("2"), Stall("2").GetSelectableObj());
        // Storing waits for both stalls: refused with one raised, allowed after the second.
        Assert.False(Yard.CanStore);
        Load();
        Assert.Equal(["honey-stall", "flower-stall_1"], Models);

        Raise("2");
        Assert.True(Yard.CanStore);
        Assert.True(Wait(moduleMap.BuildPackup(Yard.GetID())));
        Step(5);
        Assert.DoesNotContain(Map.GetGameObjectDict().Values, static data => data.isPartition);
        Place();
        Assert.Equal(["honey-stall", "flower-stall"], Models); // stalls that were paid for stay built
    }
}
