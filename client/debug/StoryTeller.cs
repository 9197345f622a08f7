using System.Collections;

namespace Town;

/// <summary>Plays a story for scripted players: touches the screen after each line, and skips steps in which a player would have
/// to do something.</summary>
static class StoryTeller
{
    const float READS = 1.4f;

    /// <param name="id">"on" for the story that is already playing, and those that follow it.</param>
    /// <param name="picture">Called with a name for every moment in which the story waits.</param>
    public static IEnumerator Tell(string id, Func<string, IEnumerator> picture)
    {
        var stories = StoryDataManager.Instance;
        if (id != "on" && !stories.TriggerStoryById(id)) throw new InvalidOperationException("this story can't start here and now");
        StoryTrigger? seen = null;
        for (int shown = 0; stories.IsCurrentStoryPlaying();)
        {
            if (stories.GetCurrentStory()?.GetCurrentTrigger() is not { } step || step.IsTriggerEnd())
            {
                yield return null;
                continue;
            }
            yield return Wait.Seconds(READS);
            if (!step.Exists() || step != stories.GetCurrentStory()?.GetCurrentTrigger() || step.IsTriggerEnd()) continue;
            if (step != seen) yield return picture($"{stories.GetCurrentStoryConfig()?.id}-{++shown:D2}");
            seen = step;
            if (stories.IsMapTargetAwaited || stories.current_button_name + stories.current_slip_obj_name != "")
                stories.ForceEnterNextTrigger(false);
            else yield return Hand.Press(new(Screen.Width / 2f, Screen.Height * 0.9f), new(Screen.Width / 2f, Screen.Height * 0.9f));
        }
    }
}
