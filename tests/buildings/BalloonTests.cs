/*
 * Plays the airship story by tapping the middle of the screen until it awaits a target on the map,
 * then checks that a tap on the object under the guide arrow opens AirshipBombView, which stays
 * open.
 */
using Town.Server;

namespace Town.Tests;

/// <summary>The balloon's first visit.</summary>
public sealed class BalloonTests() : MenuTest("lashwood", map: 101)
{
    static StoryDataManager Stories => StoryDataManager.Instance;

    [Fact]
    public void The_first_tap_to_which_her_story_leads_opens_her_offer()
    {
        Windows.HideLayouts([LayoutType.MainMenuView]);
        Until(static () => !Stories.IsCurrentStoryPlaying(), 60);
        Stories.TriggerStoryById($"{ModuleStory.STORY_ID_GUIDE_AIRSHIP_BOMB}");
        // The limit of 200 taps ends the loop even if the story never awaits a target.
        for (int i = 0; i < 200 && !Stories.IsMapTargetAwaited; i++) Touch(new(Screen.Width / 2f, Screen.Height / 2f)); // reads on
        Until(static () => GuideArrow.Target is BuildAirShipBomb { can_edit: true }, 60);
        Step(60);
        Touch(Hand.PlaceOf(GuideArrow.Target!));
        Opened<AirshipBombView>();
        Step(120);
        Assert.True(Window<AirshipBombView>() is { isShow: true } && MapManager.Instance.GetAirShipBomb() is { can_edit: true });
    }

    void Touch(Vector2 at)
    {
        Input.Feed(TouchPhase.Began, at);
        Step(2);
        Input.Feed(TouchPhase.Ended, at);
        Step(20);
    }
}
