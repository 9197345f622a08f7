namespace Town;

/// <summary>A tab of the guild's window.</summary>
public sealed class GuildItemTab : Component
{
    public Node unselect, selected;
    public Text txtUnselect, txtSelected;

    /// <summary>The mark for something new on this tab's page.</summary>
    public Node news;

    public bool IsSelected => selected.ActiveSelf;

    public void SetSelected(bool isSelected)
    {
        selected.SetActive(isSelected);
        unselect.SetActive(!isSelected);
    }

    /// <returns>The text that it had before.</returns>
    public string SetText(string text)
    {
        string before = txtSelected.Value;
        txtSelected.Value = txtUnselect.Value = text;
        return before;
    }

    public string SetTextId(string textId) => SetText(UtilsFunc.I18n(textId));
}
