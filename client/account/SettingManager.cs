/*
 * Reads and writes Preferences on each access, so there is no copy in memory to keep in step.
 */
namespace Town;

/// <summary>What the player has set on this machine: language, music, effects.</summary>
public sealed class SettingManager
{
    /// <summary>
    /// Keys of values already saved on players' machines; changing one makes its setting fall back
    /// to the default.
    /// </summary>
    const string LANGUAGE = "QZ_LANGUAGE_SETTING", EFFECTS = "SOUND_EFFECT_SETTING", MUSIC = "SOUND_BGM_SETTING";

    public static SettingManager Instance { get; } = new();

    public LanguageEnum CurLanguage
    {
        // A stored number that isn't a LanguageEnum member counts as English, as does a missing
        // one.
        get => (LanguageEnum)Preferences.GetInt(LANGUAGE, (int)LanguageEnum.en) is var language && Enum.IsDefined(language) ? language : LanguageEnum.en;
        set => Preferences.Set(LANGUAGE, (int)value);
    }

    /// <summary>What the platform calls this language.</summary>
    public string VexaLangType => CurLanguage switch
    {
        LanguageEnum.en => "en_us",
        LanguageEnum.de => "deu",
        LanguageEnum.es => "sp",
        LanguageEnum.fr => "fr",
        LanguageEnum.ja => "jp",
        LanguageEnum.it => "it",
        LanguageEnum.ko => "kr",
        LanguageEnum.pt => "br",
        LanguageEnum.ru => "by",
        LanguageEnum.zh => "zh_cn",
        LanguageEnum.zh_TW => "zh_hk",
        _ => ""
    };

    /// <summary>
    /// On unless something else was stored: 1 is on, any other number is off.
    /// </summary>
    public bool IsSoundEffectOn { get => Preferences.GetInt(EFFECTS, 1) == 1; set => Preferences.Set(EFFECTS, value ? 1 : 0); }

    public bool IsSoundBGMOn { get => Preferences.GetInt(MUSIC, 1) == 1; set => Preferences.Set(MUSIC, value ? 1 : 0); }
}
