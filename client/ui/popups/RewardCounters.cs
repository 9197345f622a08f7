namespace Town;

/// <summary>Where the rewards of a window fly: to the counters of the main menu, or to where those would be while it is away.</summary>
public sealed class RewardCounters : Component
{
    public Node Of(int kind, string id) => Named(UIItemAnimationManager.CounterOf(kind, id));

    /// <param name="name">A button of the main menu.</param>
    public Node Named(string name)
    {
        var menu = moduleView.GetLayout(GUIManager.Instance.MainMenuType);
        if (menu?.Node.FindDeep(name) is { Active: true } counter) return counter;
        return Node.Find("to_" + name) ?? Node.Find("to_" + UIItemAnimationManager.BAG) ?? Node;
    }
}
