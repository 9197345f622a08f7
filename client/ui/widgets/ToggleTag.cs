namespace Town;

/// <summary>A tab that looks different while it is chosen, and has a red dot.</summary>
[Serializable]
public sealed class ToggleTag
{
    /// <summary>The node that is tapped.</summary>
    public Node obj;
    public Node select, unselect;
    public Node? NewFlag, selectIcon, unselectIcon;

    public void Show(bool isChosen)
    {
        select.SetActive(isChosen);
        unselect.SetActive(!isChosen);
        selectIcon?.SetActive(isChosen);
        unselectIcon?.SetActive(!isChosen);
    }
}
