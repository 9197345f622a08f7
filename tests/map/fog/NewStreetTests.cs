/*
 * Opens fog in a running game and checks what waits for it or shows up with it: stories, tap
 * effects and the tip over a wardrobe. The tests call the fog manager directly and then let frames
 * pass until the expected sign appears.
 */
namespace Town.Tests;

public sealed class NewStreetTests : MenuTest
{
    static FogManager Fog => FogManager.Instance;

    [Fact]
    public void Nobody_talks_before_the_fog_of_a_new_street_has_lifted()
    {
        const int LAMP = 2010102;
        const string STORY = "10120";
        Opened<LoginRewardView>().Hide();
        Until(static () => !GUIManager.Instance.IsMapCovered, 5);
        var lamp = MapManager.Instance.GetObjectDataByResourceID(LAMP)!;
        Fog.CheckUnlockFog(lamp, new());
        Fog.UpdateFogEdgeEffect();
        // The story is accepted at once, but it may begin only when the fog has lifted.
        Assert.True(StoryDataManager.Instance.TriggerStoryById(STORY));
        Step();
        var clouds = Fog.GetFogRootObj().All<SpriteRenderer>().FindAll(static cloud => cloud.Color.A == 1);
        // Waits until a cloud that was whole gets thinner. Without this the next wait could end
        // before the lifting had begun.
        Until(() => clouds.Exists(static cloud => cloud.Color.A < 1), 5);
        Until(() =>
        {
            Assert.True(!Fog.IsOpening || StoryDataManager.Instance.GetCurrentStory() is null, "somebody talks while the fog lifts");
            return !Fog.IsOpening;
        }, 5);
        Until(static () => StoryDataManager.Instance.GetCurrentStory() is not null, 5);
    }

    [Fact]
    public void What_a_tap_takes_off_the_fog_is_drawn_over_its_clouds()
    {
        var cloud = Fog.GetFogRootObj().All<SpriteRenderer>()[0];
        var hand = MapCameraController.instance;
        hand.ShowClickEffect(hand.main_camera.ToScreen(cloud.Node.Position + Vector3.UnitY));
        Step(5);
        Assert.Equal(cloud.SortingLayer, Scene.Find("tap_cloud")!.All<Particles>()[0].SortingLayer);
    }

    [Fact]
    public void A_wardrobe_that_comes_out_of_the_fog_tells_what_is_new_in_it()
    {
        const int WARDROBE = 2454001;
        // The wardrobe still lies in the fog, so the search has to be told to look there.
        var wardrobe = MapManager.Instance.GetObjectDataByResourceID(WARDROBE, find_in_fog: true)!;
        moduleDressUp.SetCostumeNewSign("5406", isNew: 1);
        Assert.True(wardrobe.IsInFog());
        // The sign for something new is already set, so only the fog can hold the tip back.
        Never(HasTip, 1);
        Fog.CheckUnlockFog(null, new(), wardrobe.logic_pos.x, wardrobe.logic_pos.y);
        Fog.UpdateFogEdgeEffect();
        Until(HasTip, 10);

        static bool HasTip() =>
            GUIManager.Instance.HUDController!.Node.Children.Any(static bubble => bubble is { Name: "hud_dress_tips", ActiveSelf: true });
    }
}
