/*
 * Labels one button for each language, marks the current one, and reports a different choice
 * through the callback after closing.
 */
namespace Town;

/// <summary>Lets the player choose the language of a guild.</summary>
public sealed class GuildLangView : LayoutBase
{
    public Node mask, btnClose;

    /// <summary>One for each language, in the order of <see cref="LanguageEnum"/>, from 1 on.</summary>
    public Node[] buttons;

    Action<LanguageEnum>? _callback;

    [Sample("circle-language")] static void Show() => Show(LanguageEnum.en, static _ => { });

    public static void Show(LanguageEnum current, Action<LanguageEnum> callback) =>
        Open<GuildLangView>(view => view._SetData(current, callback));

    void _SetData(LanguageEnum current, Action<LanguageEnum> callback)
    {
        _callback = callback;
        foreach (var (i, button) in buttons.Index())
        {
            // Buttons count from 0 and languages from 1, so buttons[0] stands for language 1 and
            // buttons[4] for language 5. Reordering the buttons alone would make them choose other
            // languages.
            var language = (LanguageEnum)(i + 1);
            foreach (var look in button.All<Styles>(inactiveToo: true)) look.Apply(language == current ? "on" : "off");
            button.GetBelow<Text>(inactiveToo: true)!.Value = language.GetName();
            button.OnTap(() => Choose(language, current));
        }
    }

    void Choose(LanguageEnum language, LanguageEnum current)
    {
        // Taken out and cleared before closing, so that a second tap finds null and reports
        // nothing.
        var callback = _callback;
        _callback = null;
        Hide();
        // Choosing the current language again just closes the window.
        if (language != current) callback?.Invoke(language);
    }
}
