namespace Town;

/// <summary>A tip about another guild, with a button that shows it.</summary>
public sealed class GuildActTipsGuild : GuildActTipsSimple
{
    public Text? txtName;
    public Node btnView;

    string _guildId = "";
    bool _isDismissed;

    protected override void OnCreated() => btnView.OnTap(() =>
    {
        Hide();
        if (_isDismissed) moduleView.ShowStaticTipsWithId("ui.guild.act.dismissed");
        else GuildMainView.Show(GuildMainView.Tab.Search, _guildId);
    });

    /// <param name="param">The guild's id, its name, and whether nobody is left there.</param>
    public override void Show(Node target, params object?[] param)
    {
        _guildId = param.ElementAtOrDefault(0) as string ?? "";
        _isDismissed = param.ElementAtOrDefault(2) is true;
        string name = param.ElementAtOrDefault(1) as string ?? "";
        txtName?.Node.SetActive(name != "");
        txtName?.Value = name;
        base.Show(target);
    }
}
