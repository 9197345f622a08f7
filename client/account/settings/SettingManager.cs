/*
 * Keeps the player's choices in Preferences and reads them back at each access; only the system's
 * language is held in memory. Switches go through IsOn and Set as 1 or 0, the language is stored
 * as the number of its enum value. Setting CurLanguage does no more than store it:
 * LanguageSwitchView also informs the platform and moduleLang, then asks for a restart.
 */
namespace Town;

/// <summary>The player's settings on this machine.</summary>
public sealed class SettingManager
{
    const string LANGUAGE = "QZ_LANGUAGE_SETTING", GEMS = "GEM_TIPS_SETTING", EFFECTS = "SOUND_EFFECT_SETTING", MUSIC = "SOUND_BGM_SETTING",
        SPEED = "DEVICE_SPEED_MODE";

    public static SettingManager Instance { get; } = new();

    /// <summary>The chosen language; until the player chooses one, that of the system.</summary>
    public LanguageEnum CurLanguage
    {
        get
        {
            var language = (LanguageEnum)Preferences.GetInt(LANGUAGE, (int)OfSystem);
            // A stored number that is none or outside the enum is overwritten with English, and
            // the assignment yields that value as the result.
            return Enum.IsDefined(language) && language != LanguageEnum.none ? language : CurLanguage = LanguageEnum.en;
        }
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

    /// <summary>Whether to ask before gems are spent.</summary>
    public bool CurGemCostTips { get => IsOn(GEMS, otherwise: false); set => Set(GEMS, value); }

    public bool IsSoundEffectOn { get => IsOn(EFFECTS, otherwise: true); set => Set(EFFECTS, value); }

    public bool IsSoundBGMOn { get => IsOn(MUSIC, otherwise: true); set => Set(MUSIC, value); }

    /// <summary>Whether the map is shown without darkness, which helps slow machines.</summary>
    public bool IsSpeedModeOn
    {
        get => IsOn(SPEED, otherwise: false);
        set
        {
            Set(SPEED, value);
            // Applies the change to a light mask that exists now; without one, the setting is just
            // stored.
            LightMask.instance.OrNull()?.CheckActive();
        }
    }

    /// <summary>
    /// Worked out once, when the class is initialised. The arms are tried from the top, so the
    /// Traditional Chinese tags must stay above the "zh" prefix, or "zh-TW" would give zh. "de-AT"
    /// gives de by its first two letters, and "nl" falls through to en.
    /// </summary>
    static LanguageEnum OfSystem { get; } = SystemLanguage.First switch
    {
        "zh-TW" or "zh-HK" or "zh-Hant" => LanguageEnum.zh_TW,
        ['z', 'h', ..] => LanguageEnum.zh,
        ['f', 'r', ..] => LanguageEnum.fr,
        ['d', 'e', ..] => LanguageEnum.de,
        ['i', 't', ..] => LanguageEnum.it,
        ['j', 'a', ..] => LanguageEnum.ja,
        ['k', 'o', ..] => LanguageEnum.ko,
        ['p', 't', ..] => LanguageEnum.pt,
        ['r', 'u', ..] => LanguageEnum.ru,
        ['e', 's', ..] => LanguageEnum.es,
        _ => LanguageEnum.en
    };

    /// <summary>
    /// The default counts only while the key is missing: a stored 0 stays off even where otherwise
    /// is true.
    /// </summary>
    static bool IsOn(string key, bool otherwise) => Preferences.GetInt(key, otherwise ? 1 : 0) == 1;

    static void Set(string key, bool value) => Preferences.Set(key, value ? 1 : 0);
}
