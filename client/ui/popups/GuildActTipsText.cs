namespace Town;

/// <summary>A tip inside a window that says one sentence.</summary>
public sealed class GuildActTipsText : GuildActTipsSimple
{
    public Text txt_tips;

    /// <param name="param">The key of the text.</param>
    public override void Show(Node target, params object?[] param)
    {
        if (param is [string key, ..]) txt_tips.Value = UtilsFunc.I18n(key);
        base.Show(target, param);
    }
}
