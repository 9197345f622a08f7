using Town.Server;

namespace Town.Tests;

/// <summary>Every story of the sample world, told to somebody who touches the screen as soon as it answers.</summary>
public sealed class AllStoriesTests : GameTest
{
    /// <summary>Seconds that a story may take by itself. What the player reads and does comes on top.</summary>
    const float A_BREATH = 20;

    static StoryDataManager Stories => StoryDataManager.Instance;

    public AllStoriesTests() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("stage");
    }

    [Theory]
    [InlineData("1", 23)]
    [InlineData("101", 2)]
    [InlineData("102", 1)]
    [InlineData("103", 2)]
    public void Each_is_a_breath_and_gives_the_game_back(string map, int least)
    {
        LoadMap(map.ToInt());
        GUIManager.Instance.ShowMainMenu();
        Step(120);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        var told = Array.FindAll(ZOZire.moduleTpl.stories, story => story.mapId == map);
        Assert.True(told.Length >= least);
        Assert.All(told, Tell);
    }

    [Fact]
    public void The_balloon_comes_for_the_first_time_with_its_story()
    {
        var guide = ZOZire.moduleTpl.GetStoryTpl(ModuleStory.STORY_ID_GUIDE_AIRSHIP_BOMB)!;
        lock (Server.World.Lock) Account.Get<ToldStories>().status.Remove(guide.id);
        LoadMap(guide.mapId.ToInt());
        GUIManager.Instance.ShowMainMenu();
        Step(120);
        Assert.Null(MapManager.Instance.GetAirShipBomb());
        Tell(guide);
        Assert.NotNull(MapManager.Instance.GetAirShipBomb());
    }

    void Tell(TplStory story)
    {
        lock (Server.World.Lock) Account.Get<ToldStories>().status.Remove(story.id);
        Assert.True(Stories.TriggerStoryById(story.id));
        int frames = 0;
        for (; Stories.IsCurrentStoryPlaying() && frames < 60 * 60; frames += 4)
        {
            if (Scene.Find(StoryReviewView.NEXT) is { } next)
            {
                EventListener.Get(next).onClick?.Invoke(next);
                frames -= 4; // an evening takes as long as one likes to look
            }
            else if (Stories.IsMapTargetAwaited || Stories.current_button_name + Stories.current_slip_obj_name != "") Stories.ForceEnterNextTrigger(false);
            else Stories.GetCurrentStory()?.Touch();
            Step(4);
        }
        Assert.InRange(frames / 60f, 0, A_BREATH);
        Step(120);
        Assert.True(Account.IsTold(story.id) || !ZOZire.moduleStory.IsKept(story.id));
        Assert.True(GUIManager.AutoHideMainMenuViews.Any(static type => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is not null) || GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView)?.LayoutIntance is { isShow: true });
        Until(static () => !GUIManager.Instance.HUDController!.TalkPanel.Children.Any(static bubble => bubble.ActiveSelf), 5); // Wick may have a word of his own
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]); // whatever the last finger has opened
        Step(30);
    }
}
