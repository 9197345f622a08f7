/*
 * Two story steps that open or close a window chosen by their fields. Both do their work inside
 * OnEnterTrigger and call OnEndTrigger in the same pass, so the story doesn't wait for the player
 * to deal with the window.
 */
namespace Town;

/// <summary>Opens a window and goes on.</summary>
public sealed class OpenUITrigger : StoryTrigger
{
    /// <summary>
    /// The members count from 0 in this order, so one inserted in the middle changes the numbers of
    /// those after it.
    /// </summary>
    public enum UIType { GuildActView, SlotView, MemoirView, SeasonPassView, MarathonView, MazeView, GuildMineAltarView }

    /// <summary>Which memoir.</summary>
    public string param = "";
    public UIType uiType;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        switch (uiType)
        {
            case UIType.GuildActView: Town.GuildActView.Show((int)Town.GuildActView.Tab.Auto); break;
            case UIType.SlotView: moduleSlot.SelectSlotView(); break;
            case UIType.SeasonPassView: SeasonPassView.Show(); break;
            case UIType.MazeView: Town.MazeView.Show(Town.MazeView.Tab.Auto); break;
            case UIType.GuildMineAltarView: Town.GuildMineAltarView.Show(Town.GuildMineAltarView.GuildMineTab.Goal); break;
            // Opens the marathon, or the rewards that it has left.
            case UIType.MarathonView: moduleActivity.CheckScoreActivityReward(isClick: true, isUpdate: false); break;
            // With an empty param no case matches: nothing opens, and the step still ends below.
            case UIType.MemoirView when param != "": MemoirView.Show(param, default, default, posFromUI: true); break;
        }
        OnEndTrigger();
    }
}

/// <summary>Closes a window and goes on.</summary>
public sealed class CloseUITrigger : StoryTrigger
{
    public LayoutType layout_type;

    public override void OnEnterTrigger(StoryTriggerManager manager)
    {
        base.OnEnterTrigger(manager);
        GUIManager.Instance.HideLayout(layout_type);
        OnEndTrigger();
    }
}
