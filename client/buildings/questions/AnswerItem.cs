namespace Town;

/// <summary>One of the answers to a question.</summary>
public sealed class AnswerItem : Component
{
    public Text txt_answer;

    int _index = -1;
    string _desc = "";

    public void SetData(int index, string desc)
    {
        _index = index;
        _desc = desc;
        RefreshItem();
    }

    public void RefreshItem() => txt_answer.Value = UtilsFunc.I18n(_desc);

    /// <summary>The answer's index in the table, wherever it stands on the screen.</summary>
    public int GetIndex() => _index;
}
