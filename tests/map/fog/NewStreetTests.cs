namespace Town.Tests;

public sealed class NewStreetTests : MenuTest
{
    static FogManager Fog => FogManager.Instance;

    /// <summary>A lamp at the edge of the screen lifts the fog beyond it: the player sees it go, and only then somebody talks.</summary>
    [Fact]
    public void The_fog_of_a_new_street_lifts_before_the_eyes_of_the_player()
    {
        const int LAMP = 2010102;
        const string STORY = "10120";
        Opened<LoginRewardView>().Hide();
        Until(static () => !GUIManager.Instance.IsMapCovered, 5);
        var lamp = MapManager.Instance.GetObjectDataByResourceID(LAMP)!;
        var before = Blocks();
        Fog.CheckUnlockFog(lamp, new());
        var street = before.Except(Blocks()).Select(static block => MapManager.Logic2WorldPos(block * 4 + new Vector2i(2, 2))).ToArray();
        Fog.UpdateFogEdgeEffect();
        Assert.True(StoryDataManager.Instance.TriggerStoryById(STORY));
        Step();
        var clouds = Fog.GetFogRootObj().All<SpriteRenderer>().FindAll(static cloud => cloud.Color.A == 1);
        Until(() => clouds.Exists(static cloud => cloud.Color.A < 1), 5);
        Assert.True(street.Length > 10);
        Assert.InRange(street.Count(static place => InView(place)), street.Length * 0.6f, street.Length);
        Until(() =>
        {
            Assert.True(!Fog.IsOpening || StoryDataManager.Instance.GetCurrentStory() is null, "somebody talks while the fog lifts");
            return !Fog.IsOpening;
        }, 5);
        Until(static () => StoryDataManager.Instance.GetCurrentStory() is not null, 5);

        static bool InView(Vector2 place) =>
            Camera.Main!.ToScreen(new(place, 0)).xy() is var at && at == Vector2.Clamp(at, default, new(Screen.Width, Screen.Height));
    }

    [Fact]
    public void A_wardrobe_that_comes_out_of_the_fog_tells_what_is_new_in_it()
    {
        const int WARDROBE = 2454001;
        var wardrobe = MapManager.Instance.GetObjectDataByResourceID(WARDROBE, find_in_fog: true)!;
        ZOZire.moduleDressUp.SetCostumeNewSign("5406", isNew: 1);
        Step(60);
        Assert.Equal((true, false), (wardrobe.IsInFog(), HasTip()));
        Fog.CheckUnlockFog(null, new(), wardrobe.logic_pos.x, wardrobe.logic_pos.y);
        Fog.UpdateFogEdgeEffect();
        Until(HasTip, 10);

        static bool HasTip() =>
            GUIManager.Instance.HUDController!.Node.Children.Any(static bubble => bubble is { Name: "hud_dress_tips", ActiveSelf: true });
    }

    static HashSet<Vector2i> Blocks() =>
        [.. from x in Enumerable.Range(0, 28) from y in Enumerable.Range(0, 28) where Fog.IsFog(x, y) select new Vector2i(x, y)];
}
