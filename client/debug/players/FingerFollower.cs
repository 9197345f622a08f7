using System.Collections;

namespace Town;

/// <summary>A simulated player who has never seen the game: touches the screen while somebody talks, and otherwise only does what
/// a finger shows.</summary>
public static class FingerFollower
{
    const float THINKS = 0.8f;

    public static IEnumerator Act()
    {
        yield return Wait.Seconds(THINKS);
        var finger = GUIManager.Instance.HUDController?.GuildPanel.All<UIFingerAnim>().FirstOrDefault()?.Node ?? ArrowInMenu;
        if (finger is not null && GUIManager.Instance.m_ui_camera is { } camera)
        {
            var tip = camera.ToScreen(finger.Position).xy();
            yield return WorkedFields is { } fields ? Hand.Stroke(tip, Hand.WayThrough(tip, fields)) : Hand.Press(tip, tip);
        }
        else if ((GuideArrow.Target ?? MapManager.Instance.selected_res.OrNull()) is { } thing) // whatever shows its price can be tapped
        {
            var middle = Hand.PlaceOf(thing);
            yield return Hand.Press(middle, middle);
        }
        else if (StoryDataManager.Instance is { IsMapTargetAwaited: false, current_button_name: "" or NPCAssistantView.MASK } stories
                && stories.IsCurrentStoryPlaying())
            yield return Hand.Press(new(Screen.Width / 2f, Screen.Height * 0.9f), new(Screen.Width / 2f, Screen.Height * 0.9f));
    }

    /// <summary>The finger that shows a button.</summary>
    static Node? ArrowInMenu =>
        GuideArrow.Target is null && GuideArrow.Instance is { RootTransform.Active: true } arrow ? arrow.finger.Node : null;

    /// <summary>The fields that need a seed or the sickle; null while neither is offered.</summary>
    static IEnumerable<BaseGameObjectData>? WorkedFields =>
        IsOpen(LayoutType.CropsPlantView) ? Fields.Ready(empty: true)
        : IsOpen(LayoutType.CropsHarvestView) ? Fields.Ready(empty: false)
        : null;

    static bool IsOpen(LayoutType window) => GUIManager.Instance.GetLayoutData(window)?.LayoutIntance is not null;
}
