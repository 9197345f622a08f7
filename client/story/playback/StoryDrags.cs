namespace Town;

/// <summary>Ends those steps of stories that wait until the player has dragged something where it belongs.</summary>
public static class StoryDrags
{
    public static void EndDragStep(this StoryDataManager story)
    {
        if (!story.is_button_dragging_trigger) return;
        story.is_button_dragging_trigger = false;
        story.current_button_name = "";
        story.CheckEndTrigger(false);
    }
}
