namespace Town;

/// <summary>Where the rewards of a window fly: to the counters of the main menu, or to where those would be while it is away.</summary>
public sealed class RewardCounters : Component
{
    public Node Of(int kind, string id)
    {
        string name = UIItemAnimationManager.CounterOf(kind, id);
        var menu = ZOZire.moduleView.GetLayout(GUIManager.Instance.MainMenuType);
        if (menu?.Node.FindDeep(name) is { Active: true } counter) return counter;
        return Node.Find("to_" + name) ?? Node.Find("to_" + UIItemAnimationManager.BAG) ?? Node;
    }
}
