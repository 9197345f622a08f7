namespace Town;

/// <summary>Gives a label its text once, when it first appears.</summary>
[ForScripts]
public sealed class I18nHelper : Component
{
    /// <summary>The id of the text.</summary>
    public string i18nkey = "";

    protected override void OnStarted()
    {
        if (Node.Get<Text>() is { } label) label.Value = UtilsFunc.I18n(i18nkey);
    }
}
