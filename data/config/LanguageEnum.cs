/*
 * Lists the languages and maps each to its own name and to a culture code. Both lookups give an
 * empty text for none and for numbers outside the list.
 */
namespace Town;

/// <summary>
/// The order matters: GetCultureCode takes what lies between none and zh as its own code.
/// </summary>
public enum LanguageEnum { none, en, de, es, fr, ja, it, ko, pt, ru, zh, zh_TW }

public static class LanguageEnumExtension
{
    /// <summary>What speakers of the language call it.</summary>
    public static string GetName(this LanguageEnum lang) => lang switch
    {
        LanguageEnum.en => "English",
        LanguageEnum.de => "Deutsch",
        LanguageEnum.es => "Español",
        LanguageEnum.fr => "Français",
        LanguageEnum.ja => "日本語",
        LanguageEnum.it => "Italiano",
        LanguageEnum.ko => "한국어",
        LanguageEnum.pt => "Português",
        LanguageEnum.ru => "Русский",
        LanguageEnum.zh => "简体中文",
        LanguageEnum.zh_TW => "繁體中文",
        _ => ""
    };

    /// <summary>
    /// The named cases come first; fr falls to the range test and gives "fr". A language added
    /// after zh needs its own case, or it gets "".
    /// </summary>
    [ForScripts] public static string GetCultureCode(this LanguageEnum lang) => lang switch
    {
        LanguageEnum.en => "en-US",
        LanguageEnum.pt => "pt-PT",
        LanguageEnum.zh => "zh-Hans",
        LanguageEnum.zh_TW => "zh-Hant",
        _ when lang > LanguageEnum.none && lang < LanguageEnum.zh => lang.ToString(),
        _ => ""
    };
}
