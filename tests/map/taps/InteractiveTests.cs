/*
 * Taps buildings that switch a scene effect on and off, and checks who owns the effect afterwards.
 * Build places a building and waits for its live object; Tap clicks it, waits for the switch to
 * end and returns the effect's name, which is empty when it is off.
 */
using static Town.Tests.TestMaps;

namespace Town.Tests;

/// <summary>Buildings that answer to taps.</summary>
public sealed class InteractiveTests : ClientTest
{
    static MapManager Map => MapManager.Instance;

    public InteractiveTests()
    {
        WriteTables(Content);
        // The number before the star matches the resource id that the test gives to Build, so each
        // building has its own effect.
        Content.Table("InteractiveTemplate", """
            {"1": {"id": "1", "triggerParam": ["211*1"], "effectType": 4, "effectParam": "20031"},
             "2": {"id": "2", "triggerParam": ["212*1"], "effectType": 4, "effectParam": "20032"}}
            """);
        Start();
        OpenGround(Content, 40, 40);
        Step(5);
    }

    BaseGameObject Build(int id, int resource)
    {
        var data = new BaseGameObjectData { id = id, type = OBJECT_TYPE.BUILD, resource_id = resource, logic_pos = new(10 + 5 * id, 10) };
        Map.CreateMapGameObject(data, null);
        Until(() => data.mBaseGameObject is not null);
        return data.mBaseGameObject!;
    }

    string Tap(BaseGameObject building)
    {
        InteractiveManager.OnSceneObjectClick(building);
        Until(static () => !Map.IsSwitchingEff);
        Step(30);
        return building.Get<InteractiveManager>()!.sceneEffName;
    }

    [Fact]
    public void One_building_takes_the_map_from_another_and_one_tap_takes_it_back()
    {
        var first = Build(1, 211);
        var second = Build(2, 212);
        Assert.Equal("effect", Tap(first));
        Assert.Equal("effect", Tap(second));
        Assert.Equal("", first.Get<InteractiveManager>()!.sceneEffName);
        // Had the first building kept its state when the second took over, this tap would switch
        // it off instead of on.
        Assert.Equal("effect", Tap(first));
        Assert.Equal("", Tap(first));
    }
}
