namespace Town;

// A speech bubble that tells of an event on a map where the player has never been.
public partial class MainMenuView
{
    const string NEXT_BUBBLE = "NextAlertBubbleCheckTime";
    const float POP = 0.3f, CALM = 0.3f;

    public AlphaGroup btn_activity_bubble;
    public Text txt_activity_bubble;

    int _hideTime = int.MaxValue, _bubbleTimer;

    /// <summary>Checks for a bubble a moment after the last change, when everything else that wants to open has done so.</summary>
    void CheckBubbleSoon()
    {
        TimerManager.Instance.DestroyTimer(_bubbleTimer);
        _bubbleTimer = TimerManager.Instance.DelayCallFunc(_ => { if (isShow) CheckBubbleDisplay(); }, CALM);
    }

    void CheckBubbleDisplay()
    {
        int map = moduleActivity.GetAlertBubbleActivityMapId(), now = Now;
        if (map < 1) HideBubble();
        else if (now >= UtilsFunc.GetInt(NEXT_BUBBLE) && !tips_task.Active && !StoryDataManager.Instance.IsCurrentStoryPlaying()
                && !GUIManager.Instance.HasViewOpenExceptMainMenu(true))
            ShowBubble(map, now);
    }

    /// <summary>Whether something is being said in the menu that the player should be able to read.</summary>
    public static bool IsSpeaking =>
        moduleView.GetLayout(LayoutType.MainMenuView) is MainMenuView menu
        && (menu.tips_task.Active || menu.btn_activity_bubble.Node.Active);

    void ShowBubble(int map, int now)
    {
        txt_activity_bubble.Value = UtilsFunc.I18n(moduleTpl.GetMapTpl(map)!.bubbleDesc);
        _hideTime = now + ModuleActivity.BUBBLE_SHOW_TIME;
        UtilsFunc.SetInt(NEXT_BUBBLE, now + ModuleActivity.BUBBLE_INTERVAL);
        var bubble = btn_activity_bubble.Node;
        ResetBubble();
        bubble.SetActive(true);
        btn_activity_bubble.Fade(1, POP);
        bubble.Scale(1, POP).SetEase(Ease.OutBack);
        bubble.OnTap(() =>
        {
            TaskDataManager.Instance.GotoMapID(map);
            HideBubble();
        });
    }

    void HideBubble()
    {
        var bubble = btn_activity_bubble.Node;
        if (!bubble.Active || _hideTime == int.MaxValue) return;
        _hideTime = int.MaxValue;
        btn_activity_bubble.Fade(0, POP);
        bubble.Scale(0, POP).SetEase(Ease.InBack).OnComplete(() => bubble.SetActive(false));
    }

    void ResetBubble()
    {
        Tweens.Kill(btn_activity_bubble);
        Tweens.Kill(btn_activity_bubble.Node);
        btn_activity_bubble.Alpha = 0;
        btn_activity_bubble.Node.LocalScale = Vector3.Zero;
        btn_activity_bubble.Node.SetActive(false);
    }
}
