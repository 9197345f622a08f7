using System.Collections;

namespace Town;

/// <summary>Lights one element of the interface, or a rectangle, and darkens everything else.</summary>
public sealed class MaskOrthLightTrigger : StoryTrigger
{
    public enum FocusMode { Pixel, Target }

    const float SEARCH = 5, BETWEEN = 0.2f;

    /// <summary>How dark the rest gets. 0 ends the light of an earlier step; if a tap is awaited, it only means that
    /// nothing gets darker.</summary>
    public float alpha, softness;

    /// <summary>The radius of the corners, and the room around an element, in units of the canvas. So are half the width,
    /// half the height and the centre.</summary>
    public int Radius;

    /// <summary>Seconds until the step ends. 0 waits for a tap or, without is_click_end, leaves the light on for the next steps.</summary>
    public float wait_time;
    public FocusMode mode;
    public int width, height;
    public Vector2 center_pos;

    /// <summary>"window|list|button": each is looked for in the one before.</summary>
    public string item_name = "";

    /// <summary>Whether a tap anywhere ends the step.</summary>
    public bool is_click_end = true;

    Node? item;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        if (is_click_end)
        {
            StoryDataManager.Instance.current_button_name = MaskOrthLight.NAME;
            EventManager.Instance.RegisterEvent(EventConfig.EVENT_UI_DOWN, EventUINotify);
        }
        StartRoutine(SetOrthMaskPosition());
    }

    IEnumerator SetOrthMaskPosition()
    {
        yield return null;
        if (MaskOrthLight.Instance is not { } light || GUIManager.Instance.canvasScaler is not { } canvas)
        {
            OnEndTrigger();
            yield break;
        }
        if (alpha <= 0 && !is_click_end)
        {
            light.UnFocus(OnEndTrigger);
            yield break;
        }
        if (mode == FocusMode.Pixel)
        {
            float shift = SafeAreaHelper.Instance?.Node.Rect is { } safe ? (safe.AnchorMin.X - (1 - safe.AnchorMax.X)) / 2 : 0;
            light.FocusOn(alpha, width / canvas.width, height / canvas.height,
                new(shift + center_pos.X / canvas.width + 0.5f, center_pos.Y / canvas.height + 0.5f), softness, Radius, null);
        }
        else
        {
            double begin = Clock.RealSeconds;
            while (!FindItem())
            {
                if (Clock.RealSeconds - begin > SEARCH)
                {
                    OnEndTrigger();
                    yield break;
                }
                yield return Wait.Seconds(BETWEEN);
            }
            light.FoucsOnUIItem(item!, alpha, softness, Radius, null);
        }
        if (wait_time > 0)
        {
            yield return Wait.Seconds(wait_time);
            light.UnFocus(OnEndTrigger);
        }
        else if (!is_click_end) OnEndTrigger();
    }

    bool FindItem()
    {
        foreach (string name in item_name.Split('|')) item = item.Exists() ? item.Find(name) ?? item : Scene.Find(name);
        return item.Exists() && item.HasRect;
    }

    void EventUINotify(object?[] param)
    {
        if (param is [PointerEvent { Hovered: { } touched }, ..] && touched == MaskOrthLight.Instance?.Node) OnEndTrigger();
    }

    public override void OnEndTrigger()
    {
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_DOWN, EventUINotify);
        GUIManager.Instance.HideLayout(LayoutType.NPCAssistantView);
        if (is_click_end || is_cancel)
        {
            StopAllRoutines();
            MaskOrthLight.Instance?.UnFocus(null);
        }
        item = null;
        base.OnEndTrigger();
    }

    /// <summary>Ends the light with the story.</summary>
    protected override void OnDisabled()
    {
        EventManager.Instance.UnRegisterEvent(EventConfig.EVENT_UI_DOWN, EventUINotify);
        MaskOrthLight.Instance?.UnFocus(null);
    }
}
