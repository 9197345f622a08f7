/*
 * Plays the stories of a map to their end, or breaks them off at each step, and checks that the
 * game is usable again. Come loads the map and picks its stories, and Begin makes the account and
 * the client forget one and starts it. Tell then drives it with GoOn while it measures time and
 * looks for hidden speakers; CutShort drives it to one step and ends it by force. Both finish in
 * GetBack, which also hides the menu again for the next story.
 */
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

    /// <summary>
    /// The second number is the least count of stories on the map. Without it an empty list would
    /// pass, since there would be nothing to tell.
    /// </summary>
    [Theory]
    [InlineData("1", 23)]
    [InlineData("101", 2)]
    [InlineData("102", 1)]
    [InlineData("103", 2)]
    public void Each_story_is_a_breath_and_gives_the_game_back(string map, int least)
    {
        var told = Come(map);
        Assert.True(told.Length >= least);
        Assert.All(told, Tell);
    }

    [Theory]
    [InlineData("1")]
    [InlineData("101")]
    [InlineData("102")]
    [InlineData("103")]
    public void Each_story_can_be_cut_short_at_every_step_and_counts_as_told_only_from_its_checkpoint_on(string map)
    {
        // The number of steps is known only once the story runs, so length starts at 1 and is
        // corrected in the first round. A story of three steps is begun three times and cut at 0,
        // 1 and 2.
        foreach (var story in Come(map))
            for (int at = 0, length = 1; at < length; at++)
            {
                Begin(story);
                Until(static () => Stories.GetCurrentStory() is not null, 5);
                var steps = Stories.GetCurrentStory()!.triggers;
                length = steps.Count;
                // The checkpoint is -1 if no step saves the story.
                CutShort(story, at, steps.FindIndex(static step => step.save_end_trigger));
            }
    }

    [Fact]
    public void People_who_give_thanks_on_the_square_do_not_stand_in_each_other()
    {
        Come("1");
        foreach (string thanks in (string[])["10610", "10620", "10630"]) Tell(moduleTpl.GetStoryTpl(thanks)!);
        const int HOB = 25006, EBB = 25007, JUNO = 25008;
        int[] people = [HOB, EBB, JUNO];
        var places = people.Select(static who => MapManager.Instance.GetActorObjectData(who)!.mBaseGameObject!.GetLogicPosition());
        Assert.Equal(people.Length, places.Distinct().Count());
    }

    [Fact]
    public void The_balloon_comes_for_the_first_time_with_its_story()
    {
        var guide = moduleTpl.GetStoryTpl(ModuleStory.STORY_ID_GUIDE_AIRSHIP_BOMB)!;
        Account.Get<ToldStories>().status.Remove(guide.id);
        LoadMap(guide.mapId.ToInt());
        GUIManager.Instance.ShowMainMenu();
        // The balloon must be missing before its story, or finding it afterwards would prove
        // nothing.
        Never(static () => MapManager.Instance.GetAirShipBomb() is not null, 2);
        Tell(guide);
        Assert.NotNull(MapManager.Instance.GetAirShipBomb());
    }

    TplStory[] Come(string map)
    {
        LoadMap(map.ToInt());
        GUIManager.Instance.ShowMainMenu();
        Step(120);
        // With the menu hidden beforehand, GetBack can tell that the story has brought it back.
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]);
        return Array.FindAll(moduleTpl.stories, story => story.mapId == map);
    }

    /// <summary>
    /// Clears the story both in the account and in the client, so that one which was told before
    /// can begin again.
    /// </summary>
    void Begin(TplStory story)
    {
        Account.Get<ToldStories>().status.Remove(story.id);
        Stories.SetStoryFinishLocal(story.id.ToInt(), finished: false);
        Assert.True(Stories.TriggerStoryById(story.id));
    }

    /// <summary>Does what the story waits for, or touches the screen. Returns false while slides are shown: players may look at them as
    /// long as they like.</summary>
    static bool GoOn()
    {
        if (Scene.Find(StoryReviewView.NEXT) is { } next)
        {
            EventListener.Get(next).onClick?.Invoke(next);
            return false;
        }
        // The two names are joined so that one comparison shows whether a button or a swipe is
        // awaited; null counts as empty. Such a step is passed by force, as a plain touch is not
        // what it waits for.
        if (Stories.IsMapTargetAwaited || Stories.current_button_name + Stories.current_slip_obj_name != "")
            Stories.ForceEnterNextTrigger(false);
        else Stories.GetCurrentStory()?.Touch();
        return true;
    }

    void Tell(TplStory story)
    {
        Begin(story);
        int frames = 0;
        var hidden = new Dictionary<StoryTrigger, string>();
        // Stops after 3600 frames, which is a minute and well above A_BREATH, so that a story that
        // hangs fails below and doesn't block the run.
        for (; Stories.IsCurrentStoryPlaying() && frames < 60 * 60; frames += 4)
        {
            // Looks only at stories in which somebody walks. Each look replaces the one before for
            // the same line, so what counts is where the speaker stands when the line ends.
            if (Stories.GetCurrentStory() is { } play && play.GetCurrentTrigger() is NPCTalkTriggerEx line
                    && play.triggers.Exists(static step => step is NPCMoveTrigger))
                hidden[line] = WhatHides(line.resource_id);
            // Cancels the 4 that the loop adds, so slides cost no time.
            if (!GoOn()) frames -= 4;
            Step(4);
        }
        Assert.Empty(hidden.Values.Where(static what => what != "").Distinct().Select(what => $"{story.id}: {what}"));
        Assert.InRange(frames / 60f, 0, A_BREATH);
        Step(120);
        Assert.True(Account.IsTold(story.id) || !moduleStory.IsSavedByServer(story.id));
        GetBack();
    }

    /// <summary>Names the thing in which a speaker stands, or the house that hides part of the face; empty if there is neither.</summary>
    static string WhatHides(int speaker)
    {
        if (MapManager.Instance.GetActorObjectData(speaker)?.mBaseGameObject.OrNull() is not { } actor || actor.IsHideModel()) return "";
        var (x, y) = (actor.GetLogicPosition().x, actor.GetLogicPosition().y);
        // A negative number means that nothing stands there.
        if (MapManager.Instance.GetRegistObjNotPlayer(x, y) is >= 0 and var thing) return $"{speaker} in {thing} at {x},{y}";
        // Looks at three heights above the middle of the figure; a house in front of any of them
        // is enough.
        var house = new[] { 0.2f, 0.7f, 1.2f }
            .Select(up => Camera.Main!.ToScreen(actor.GetCenterWorldPos() + new Vector3(0, up, 0)))
            .Select(MapManager.Instance.GetObjectByScreenPos)
            .OfType<BuildGameObject>().FirstOrDefault();
        return house is null ? "" : $"{speaker} behind {house.GetConfigID()} at {actor.GetLogicPosition()}";
    }

    /// <summary>
    /// Ends the story at the given step and compares the account with what the checkpoint promises.
    /// </summary>
    void CutShort(TplStory story, int at, int checkpoint)
    {
        while (Stories.GetCurrentStory() is { } playing && playing.current_trigger_index < at)
        {
            GoOn();
            Step(4);
        }
        Step(at % 3 * 20); // as it begins, in its middle, and later
        // This has to be read before the story is ended. With the checkpoint at step 2, a story at
        // step 2 is not yet saved and at step 3 it is; without a checkpoint it must be over.
        bool isSaved = Stories.GetCurrentStory() is not { } now || (checkpoint >= 0 && now.current_trigger_index > checkpoint)
            || now.IsOver;
        if (!Stories.IsCurrentStoryPlaying()) // its last pointing finger may stay
        {
            GuideArrow.Hide();
            EventManager.Instance.PostEvent(EventConfig.CLEAR_FINGER);
        }
        var end = Stories.ForceEndCurrentStory();
        // The end is complete only when the skipping has been switched off too, or the next story
        // would start under it.
        Until(() => end.IsCompleted && !Stories.IsCurrentStoryPlaying() && !Stories.skip_all_story, 10);
        Step(60);
        string where = $"{story.id}, step {at}";
        // Stories that the server doesn't save are left out of the comparison.
        Assert.True(!moduleStory.IsSavedByServer(story.id) || isSaved == Account.IsTold(story.id), where);
        Assert.False(StoryMask.instance!.Node.Active || GuideArrow.Instance!.Node.Active || StoryText.instance!.Node.Active, where);
        Assert.Empty(GUIManager.Instance.HUDController!.GuildPanel.All<UIFingerAnim>());
        Assert.True(GUIManager.Instance.HUDController.Node.Active, where);
        GetBack();
    }

    /// <summary>Checks that the menu is back, or a window that keeps it away, and that nothing else is left of the story.</summary>
    void GetBack()
    {
        Assert.True(GUIManager.AutoHideMainMenuViews.Any(static type => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is not null)
            || GUIManager.Instance.GetLayoutData(LayoutType.MainMenuView)?.LayoutIntance is { isShow: true });
        // Wick may have a word of his own.
        Until(static () => !GUIManager.Instance.HUDController!.TalkPanel.Children.Any(static bubble => bubble.ActiveSelf), 15);
        GUIManager.Instance.HideLayouts([LayoutType.MainMenuView]); // whatever the last finger has opened
        Step(30);
        Assert.Empty(Lent.Changed(template => Wait(template)));
    }
}
